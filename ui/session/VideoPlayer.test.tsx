// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { replaceBackendClient } from '../core/data/backendClient';
import { flushAllPersist } from '../core/page/persistFlush';
import { UserSettingsProvider } from '../core/settings/userSettings';
import { LanguageProvider } from '../core/texts/lang';
import { PlayerTrackProvider } from './drawings/PlayerTrackProvider';
import { PLAYER_DEFAULTS, saveLiveTagBootConfig, takeFirstHalf } from './live/liveTagBoot';
import { liveTagEngine } from './live/liveTagEngine';
import { MatchProvider, useMatch } from './MatchContext';
import { PlaylistProvider, usePlaylist } from './playlists/PlaylistProvider';
import { MATCH, setUpTestMatch, storeElsewhere, tag, USER, wait } from './testMatch';
import VideoPlayer from './VideoPlayer';
import { useVideoSource, VideoSourceProvider } from './videos/VideoSourceProvider';

const NO_ROWS = { data: [], error: null };
/**
 * Each backend query in these tests succeeds with an empty result.
 */
const request = {
  // The filters return the same object, so they chain in any order and number; only `order` and
  // `upsert` end the chain with a promise.
  select: () => request,
  eq: () => request,
  or: () => request,
  order: async () => NO_ROWS,
  upsert: async () => NO_ROWS,
};
replaceBackendClient({ from: () => request });

type PlayerProps = ComponentProps<typeof VideoPlayer>;

type Stores = ReturnType<typeof useMatch> &
  ReturnType<typeof usePlaylist> &
  ReturnType<typeof useVideoSource>;
/**
 * Replaced at each render of the player. Tests must read it again after a change, because an
 * object they kept would show the old values.
 */
let stores: Stores;

function PlayerAndStores(props: PlayerProps) {
  stores = { ...useMatch(), ...usePlaylist(), ...useVideoSource() };
  return <VideoPlayer {...props} />;
}

async function openPlayer(props: PlayerProps = {}) {
  // Building the same tree for the first render and for each later one lets the providers keep
  // their state while only the player's props change.
  const page = (props: PlayerProps) => (
    <LanguageProvider>
      <UserSettingsProvider>
        <VideoSourceProvider matchId={MATCH} userId={USER}>
          <MatchProvider matchId={MATCH} userId={USER}>
            <PlaylistProvider matchId={MATCH} userId={USER}>
              <PlayerTrackProvider matchId={MATCH} userId={USER}>
                <PlayerAndStores {...props} />
                <input aria-label="notes" />
              </PlayerTrackProvider>
            </PlaylistProvider>
          </MatchProvider>
        </VideoSourceProvider>
      </UserSettingsProvider>
    </LanguageProvider>
  );
  const { rerender, unmount } = render(page(props));
  // Gives the loading that mounting starts time to settle before a test acts.
  await wait(20);
  return {
    // A function rather than the object itself, so that each call gives the values of the latest
    // render.
    match: () => stores,
    show: (props: PlayerProps) => rerender(page(props)),
    close: unmount,
    // Keys are sent to the body unless a target is given; the event bubbles, so a handler higher
    // up can still see which element it came from.
    press: (key: string, options: object = {}, target: Element = document.body) =>
      fireEvent.keyDown(target, { key, ...options }),
  };
}

/**
 * The content is no real video, so nothing here supplies a length; a test that needs one sets it
 * by hand.
 */
const pickFile = () =>
  act(async () => stores.setVideoFile(new File(['123456789'], 'a.mp4', { type: 'video/mp4' })));

setUpTestMatch();

// Each case begins at 30 s. A key that is taken moves the playhead, to 40 or 25, and a key that
// belongs to something else leaves it at 30.
test.each([
  { name: 'l goes on by 10 s', key: 'l', time: 40 },
  { name: 'its place counts on an Arabic keyboard', key: 'م', options: { code: 'KeyL' }, time: 40 },
  { name: 'the left arrow goes back', key: 'ArrowLeft', time: 25 },
  { name: 'Ctrl+L belongs to others', key: 'l', options: { ctrlKey: true }, time: 30 },
  { name: 'a text field takes its letters', key: 'l', within: 'notes', time: 30 },
  { name: 'the volume takes the arrows', key: 'ArrowLeft', within: 'Volume', time: 30 },
])('keys: $name', async ({ key, options, within, time }) => {
  const { match, press } = await openPlayer();
  act(() => match().setCurrentTime(30));
  press(key, options, within ? screen.getByLabelText(within) : undefined);
  expect(match().currentTime).toBe(time);
});

test('a press while the video is still loading does not lose the place in it', async () => {
  const { match, press } = await openPlayer();
  await pickFile();
  act(() => match().setCurrentTime(3000));
  // The step must count from the 3000 s just set, although the element has not loaded that far:
  // 3000 + 10 = 3010.
  press('l');
  expect(match().currentTime).toBe(3010);
});

test('playing a video that is over begins it again', async () => {
  const { match, press } = await openPlayer();
  await pickFile();
  // The length has to be known before the playhead at 90 can count as the end.
  act(() => match().setVideoDuration(90));
  act(() => match().setCurrentTime(90));
  press(' ');
  expect([match().currentTime, match().isPlaying]).toEqual([0, true]);
});

test('each press goes to another event, though its clip begins before it', async () => {
  const { match, press, show } = await openPlayer();
  await pickFile();
  act(() => match().setCurrentTime(0));
  // The id of the event whose clip plays after each press.
  const played: (string | undefined)[] = [];
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowLeft']) {
    press(key, { shiftKey: true });
    played.push(match().clipPlayback?.eventId);
  }
  // A clip starts before its event, so after a jump the playhead lies ahead of that same event.
  // Searching from the playhead alone would find 'a' again instead of going on to 'b'.
  expect(played).toEqual(['a', 'b', 'c', 'b']);

  act(() => match().clearClipPlayback());
  const open = match().events.find(({ id }) => id === 'b');
  // With no clip playing, the event open for trimming is the starting point: from 'b' the next one
  // is 'c'.
  await act(async () => show({ hideLiveUpload: true, clipScopedTimeline: true, trimEvent: open }));
  press('ArrowRight', { shiftKey: true });
  expect(match().clipPlayback?.eventId).toBe('c');
});

test('a video that cannot be played can be replaced at once', async () => {
  const { match } = await openPlayer();
  await pickFile();
  fireEvent.error(document.querySelector('video')!);
  // After the error the file is still set, yet the clip must be refused.
  act(() => match().playClip(5, 10, 'a'));
  expect(match().clipPlayback).toBe(null);
  // Finding this text shows that the drop area is back without the user having to remove the
  // broken file first.
  const area = screen.getByText('Choose video').closest('div')!;
  const file = new File(['converted'], 'b.mp4', { type: 'video/mp4' });
  await act(async () => fireEvent.drop(area, { dataTransfer: { files: [file] } }));
  expect([match().videoFile, Boolean(document.querySelector('video'))]).toEqual([file, true]);
});

test('without a video the clock runs by itself', async () => {
  const { match, press } = await openPlayer();
  act(() => match().setCurrentTime(5398.5));
  press(' ');
  await wait(1000);
  // One second of running adds one second: 5398.5 + 1 = 5399.5.
  expect(match().currentTime).toBe(5399.5);
  await wait(5000);
  // Five more seconds would give 5404.5, but the clock stops at 5400.
  expect(match().currentTime).toBe(5400);
  press(' ');
  expect(match().isPlaying).toBe(false);
});

test('what pauses a video leaves the camera running; the analysis screen stops at the latest picture', async () => {
  // Makes the engine report a running session, so no real recording is needed.
  const isActive = vi.spyOn(liveTagEngine, 'isActive').mockReturnValue(true);
  const { match, show } = await openPlayer();
  await act(async () => void (await stores.ensureLiveVideoSession()));
  // A pause request is ignored while the camera runs, so the clock must still be playing
  // afterwards.
  await act(async () => stores.setIsPlaying(false));
  expect(match().isPlaying).toBe(true);
  // Switching the same player to the analysis screen is what stops it.
  await act(async () => show({ hideLiveUpload: true }));
  expect(match().isPlaying).toBe(false);
  isActive.mockRestore();
});

test('a session whose camera was refused begins as it was asked for, once the camera opens', async () => {
  // Collects the audio setting of each granted camera request; a refused one throws before it is
  // noted.
  const asked: unknown[] = [];
  // A real `EventTarget`, so that listeners can be attached to the track as to one from a camera.
  const track = Object.assign(new EventTarget(), { stop() {}, getSettings: () => ({ deviceId: 'side' }) });
  const tracks = () => [track];
  const stream = Object.assign(new MediaStream(), { getTracks: tracks, getVideoTracks: tracks });
  // Read at each request, so changing it later lets the next attempt succeed within the same page.
  let isRefused = true;
  const mediaDevices = {
    enumerateDevices: async () => [{ kind: 'videoinput', deviceId: 'side', label: 'Side' }],
    addEventListener() {},
    removeEventListener() {},
    async getUserMedia({ audio }: MediaStreamConstraints) {
      if (isRefused) throw new DOMException('No', 'NotAllowedError');
      asked.push(audio);
      return stream;
    },
  };
  Object.assign(navigator, { mediaDevices });
  // Runs even when the test fails, so the fake devices do not leak into the tests after it.
  onTestFinished(() => void Reflect.deleteProperty(navigator, 'mediaDevices'));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const options = { ...PLAYER_DEFAULTS, audio: true, autoHalfStart: true, deviceId: 'side' };
  const session = { projectId: 'p1', homeTeam: 'A', awayTeam: 'B', createdAt: 0 };
  // Must be stored before the player opens, since mounting is what makes the first attempt at the
  // camera.
  saveLiveTagBootConfig({ ...options, ...session, matchId: MATCH });
  await openPlayer({ userId: USER });
  expect(liveTagEngine.isActive()).toBe(false);

  isRefused = false;
  fireEvent.click(screen.getByRole('button', { name: 'Live Tag' }));
  await wait(100);
  expect(liveTagEngine.isActive()).toBe(true);
  // Exactly one request was granted, with sound on, and the first half is still waiting to be
  // taken: the refusal used up neither option.
  expect([asked, takeFirstHalf()]).toEqual([[true], '1st Half']);
  // The engine is shared by the whole module, so a session left open would be active in the next
  // test.
  await liveTagEngine.abort();
});

test('the controls rest on the analysis screen until there is a video to draw on', async () => {
  await openPlayer({ hideLiveUpload: true });
  // Looks for an inert ancestor, which is how the controls are put out of reach while they remain
  // on the page.
  const rests = () => Boolean(screen.getByLabelText('Volume').closest('[inert]'));
  expect(rests()).toBe(true);
  await pickFile();
  expect(rests()).toBe(false);
});

test('a stopped clip is not followed by the next one of its playlist', async () => {
  const { match } = await openPlayer();
  await pickFile();
  let playlist = '';
  act(() => {
    playlist = match().createPlaylist('Press');
  });
  // Makes two clips, 5 to 10 and 50 to 55, so there is a second one that could wrongly follow.
  for (const start of [5, 50]) {
    act(() => match().addClip(playlist, { label: 'x', start, end: start + 5 }));
  }
  act(() => match().startPlayback(playlist));
  expect(match().clipPlayback?.start).toBe(5);
  fireEvent.click(screen.getByLabelText('Stop clip'));
  // Leaves time for a delayed start of the second clip to happen before the check.
  await wait(1000);
  expect([match().clipPlayback, match().playingPlaylistId]).toEqual([null, null]);
});

test('a clip that was stopped does not start again in the player of another view', async () => {
  const { match, show, press } = await openPlayer();
  await pickFile();
  act(() => match().playClip(5, 10, 'a'));
  press(' ');
  act(() => match().setCurrentTime(50));
  // The new key remounts the player while the providers above keep their state, as a change of
  // view does. The cast is needed because `key` is not among the player's props.
  act(() => show({ key: 'another view' } as PlayerProps));
  await wait(20);
  // A restarted clip would have moved the playhead back to 5 and set it playing.
  expect([match().isPlaying, match().currentTime]).toEqual([false, 50]);
});

test('a clip of a video whose file is missing is refused', async () => {
  const { match } = await openPlayer();
  // No file was picked in this test, so the match knows of a video that it cannot show.
  expect(match().videoMismatch).toBe(true);
  act(() => match().playClip(5, 10, 'a'));
  expect(match().clipPlayback).toBe(null);
  expect(screen.getByRole('status').textContent).toContain('not here');
});

test('marks moved just before the user goes on to another event, or closes the window, are kept', async () => {
  // Gives 'a' marks of its own, while 'b' has none and falls back to 5 s on either side of its
  // time.
  storeElsewhere(tag('a', 60, { startClip: 50, endClip: 70 }));
  // Shares its time with 'b', so the player can tell the two apart by id only.
  storeElsewhere(tag('at the same moment as b', 20));
  const { match, show, close } = await openPlayer();
  await pickFile();
  const clipOf = (id: string) => {
    const event = match().events.find((event) => event.id === id);
    return [event?.startClip, event?.endClip];
  };
  const edit = (id: string) =>
    show({
      hideLiveUpload: true,
      clipScopedTimeline: true,
      trimEvent: match().events.find((event) => event.id === id),
    });
  await act(async () => edit('a'));
  fireEvent.click(screen.getByLabelText('Extend clip start −1s'));
  fireEvent.click(screen.getByLabelText('Extend clip start −1s'));
  // Both clicks are still pending here: the event keeps its old marks until something saves them.
  expect(clipOf('a')).toEqual([50, 70]);
  await act(async () => edit('b'));
  // Going on to 'b' saves both steps for 'a', 50 - 2 = 48, and the next line checks that they did
  // not land on 'b'.
  expect(clipOf('a')).toEqual([48, 70]);
  expect(clipOf('b')).toEqual([undefined, undefined]);

  fireEvent.click(screen.getByLabelText('Extend clip end +1s'));
  await act(async () => edit('at the same moment as b'));
  fireEvent.click(screen.getByLabelText('Extend clip end +1s'));
  // Stands for the closing of the window, which has to save the pending marks without waiting.
  await act(async () => void flushAllPersist());
  // The event is at 20 s, so its clip runs from 15 to 25 by default, and one step at the end gives
  // 26. Saving writes both marks, including the start that was not moved.
  expect(clipOf('b')).toEqual([15, 26]);
  expect(clipOf('at the same moment as b')).toEqual([15, 26]);
  close();
});

test('edits of a clip build on each other, though the event shows them late', async () => {
  const { match, show } = await openPlayer();
  await pickFile();
  const event = () => match().events.find(({ id }) => id === 'b');
  // Hands the player the event as it is stored now; until the next call the player keeps the older
  // copy.
  const showEvent = () =>
    act(async () => show({ hideLiveUpload: true, clipScopedTimeline: true, trimEvent: event() }));
  const press = (name: string) => fireEvent.click(screen.getByLabelText(name));
  await showEvent();
  press('Extend clip end +1s');
  await wait(500);
  press('Shorten end −1s');
  await wait(500);
  // The player still holds the copy from before the first step. Counting from the edit gives 25 +
  // 1 - 1 = 25, whereas counting from that copy would give 24.
  expect(event()?.endClip).toBe(25);

  press('Extend clip end +1s');
  await wait(500);
  press('Extend clip end +1s');
  // The third step is still pending when the event is shown again, so the copy handed over ends at
  // 26 and not at 27.
  await showEvent();
  press('Extend clip end +1s');
  await wait(500);
  // 25 + 3 = 28. Starting from the copy just shown would lose the pending step and end at 27.
  expect(event()?.endClip).toBe(28);
});

// The second file has no type, so it has to be recognised by its extension, in capitals too.
test.each([
  { name: 'notes.txt', type: 'text/plain', taken: false },
  { name: 'HALF 1.MKV', type: '', taken: true },
])('dropping $name', async ({ name, type, taken }) => {
  const { match } = await openPlayer();
  const area = screen.getByText('Choose video').closest('div')!;
  await act(async () => fireEvent.drop(area, { dataTransfer: { files: [new File(['x'], name, { type })] } }));
  expect(match().videoFile?.name).toBe(taken ? name : undefined);
  // A refused file must also be explained to the user, not just dropped.
  if (!taken) expect(screen.getByRole('status').textContent).toContain('Invalid file');
});
