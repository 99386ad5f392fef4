// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { toast } from 'sonner';
import { beforeEach, expect, test, vi } from 'vitest';
import { backendClient } from '../core/data/backendClient';
import { LanguageProvider } from '../core/texts/lang';
import { MatchProvider, useMatchData, useMatchPlaying } from '../session/MatchContext';
import { readRunningNotes, writeRunningNote } from '../session/match/runningNotes';
import { data, MATCH, setUpTestMatch, USER, VIDEO, wait } from '../session/testMatch';
import { useVideoSource, VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import { changeBoards } from './boardEdits/changeBoard';
import { saveButton } from './boardEdits/editButtons';
import { removeButtons } from './boardEdits/removeButtons';
import { countClips } from './press/pressClip';
import { useTagging } from './useTagging';

// No platform-wide board defaults reach these tests; vitest hoists this call above the imports, so
// it holds for them as well.
vi.mock('../boards/platformPanels', () => ({ fetchGlobalTagPanelDefaults: async () => null }));

setUpTestMatch();

/**
 * A second video of the same match. The test of passes borrows the id for a receiver, where it
 * serves merely as a value to find again.
 */
const SECOND = '00000000-0000-4000-8000-000000000002';

// Events go, so that each test counts its own. The two players have their team's name as id, which
// is why 'home' and 'away' turn up below as player ids. The auth stub returns a subscription,
// since whoever listens will want to unsubscribe.
beforeEach(() => {
  data.table('match_events').clear();
  data.table('match_videos').set(SECOND, { id: SECOND, match_id: MATCH, label: 'Video 2', created_at: 9 });
  for (const team of ['home', 'away']) {
    data.table('players').set(team, { id: team, match_id: MATCH, team, name: team, number: 7 });
  }
  vi.spyOn(backendClient.auth, 'onAuthStateChange').mockReturnValue({
    data: { subscription: { unsubscribe() {} } },
  } as never);
});

/**
 * Opens the tagging screen as one hook that joins tagging, playback, match data and video, under
 * the providers they read from. Without a board it shows the one last chosen for the match in this
 * session, or else the default. Opening again after close() stands for coming back to the match,
 * as the tables and the browser's storage outlive the screen.
 */
async function openTagging(board?: string) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <LanguageProvider>
      <VideoSourceProvider matchId={MATCH} userId={USER}>
        <MatchProvider matchId={MATCH} userId={USER}>
          {children}
        </MatchProvider>
      </VideoSourceProvider>
    </LanguageProvider>
  );
  const { result, unmount } = renderHook(
    () => ({ ...useTagging(), ...useMatchPlaying(), match: useMatchData(), video: useVideoSource() }),
    { wrapper },
  );
  // Gives the match time to load before its state is used.
  await wait(10);
  const screen = {
    now: () => result.current,
    // The callback gets the state as last rendered. Calls within one do() therefore share the same
    // functions and values; a step that needs the outcome of another goes into a do() of its own.
    do: (change: (tagging: typeof result.current) => void) => act(async () => change(result.current)),
    at: (time: number) => screen.do(({ match }) => match.setCurrentTime(time)),
    press: (buttonId: string) => screen.do(({ press }) => press.press(buttonId)),
    close: unmount,
  };
  // The video is chosen here because nothing can be tagged without one, as the first test shows.
  await screen.do(({ setActiveBoardId, video }) => {
    if (board) setActiveBoardId(board);
    video.selectVideo(VIDEO);
  });
  return screen;
}

/**
 * Reads the rows of the table rather than the screen's state: type, start and end of the clip, and
 * video. Writes may come later than the press, hence the waits before most uses.
 */
const stored = () =>
  [...data.table('match_events').values()].map((row) => [
    row.event_type,
    row.start_clip_seconds,
    row.end_clip_seconds,
    row.video_id,
  ]);

test('without a video nothing starts, and a half can be started once there is one', async () => {
  const error = vi.spyOn(toast, 'error');
  const screen = await openTagging('panel-game-phases');
  await screen.do(({ video }) => video.selectVideo(null));
  await screen.press('gp-build-up');
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  // One message for the press and one for the half.
  expect(error).toHaveBeenCalledTimes(2);
  expect(screen.now().press.desk.state.get().recordings).toEqual([]);
  expect(screen.now().currentHalf).toBeUndefined();

  await screen.do(({ video }) => video.selectVideo(VIDEO));
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  expect(screen.now().currentHalf).toBe('1st Half');
  const notes = () => screen.now().match.events.map((event) => event.notes);
  expect(notes()).toEqual(['Half started: 1st Half']);
  // Starting the running half again adds no second event.
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  expect(notes()).toHaveLength(1);
  // Undo takes the start back, so the same choice has to add it anew. Were the half remembered
  // apart from the events, the list would stay empty here.
  await screen.do(({ match }) => match.undo());
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  expect(notes()).toHaveLength(1);
});

// The half carries over to the next video as a guess, with isHalfInDoubt set. Choosing the same
// half there does add an event, unlike in the video where it already runs, and that settles the
// doubt.
test('in the next video each board asks which half it is, until one has been started there', async () => {
  const screen = await openTagging('panel-game-phases');
  const half = () => [screen.now().currentHalf, screen.now().isHalfInDoubt];
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  expect(half()).toEqual(['1st Half', false]);
  await screen.do(({ video }) => video.selectVideo(SECOND));
  expect(half()).toEqual(['1st Half', true]);
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  expect(half()).toEqual(['1st Half', false]);
  expect(screen.now().match.events.map(({ videoId }) => videoId)).toEqual([VIDEO, SECOND]);
});

test('a half that was started too early starts at the playhead once it is chosen again, until something is tagged', async () => {
  const screen = await openTagging('panel-game-phases');
  // Returns the times of all half starts, so a single number also proves that the start was moved
  // and not added a second time.
  const startAt = async (time: number) => {
    await screen.at(time);
    await screen.do(({ startHalf }) => startHalf('1st Half'));
    return screen
      .now()
      .match.events.flatMap(({ type, timestamp }) => (type === 'match-start' ? timestamp : []));
  };
  expect(await startAt(5)).toEqual([5]);
  expect(await startAt(200)).toEqual([200]);
  expect(await startAt(180)).toEqual([180]);
  await screen.at(300);
  // The first press starts the recording and the second ends it. With that event tagged, choosing
  // the half at 900 leaves its start at 180.
  await screen.press('gp-build-up');
  await screen.at(310);
  await screen.press('gp-build-up');
  expect(await startAt(900)).toEqual([180]);
});

test('back in the video of the first half, a board is in the first half', async () => {
  const screen = await openTagging('panel-game-phases');
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  await screen.do(({ video }) => video.selectVideo(SECOND));
  await screen.do(({ startHalf }) => startHalf('2nd Half'));
  await screen.do(({ video }) => video.selectVideo(VIDEO));
  // The half follows the video on show and not the one started last, which was the second.
  expect([screen.now().currentHalf, screen.now().isHalfInDoubt]).toEqual(['1st Half', false]);
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  expect(screen.now().match.events).toHaveLength(2);
  await screen.do(({ video }) => video.selectVideo(SECOND));
  expect(screen.now().currentHalf).toBe('2nd Half');
});

test('a tag counts for the match and writes no board; its event keeps the video of the press', async () => {
  const screen = await openTagging('panel-game-phases');
  // Whatever opening the board stores should be in the snapshot before the tag is made; otherwise
  // it would look like a write caused by the tag.
  await wait(3000);
  const boards = Object.entries({ ...localStorage }).filter(([key]) => key.startsWith('tag-template'));
  await screen.at(10);
  await screen.press('gp-build-up');
  await screen.at(20);
  await screen.press('gp-build-up');
  // The question about the clip is still open while the video changes. Confirming it must complete
  // the event without moving it to the second video.
  await screen.do(({ video }) => video.selectVideo(SECOND));
  await screen.do(({ press }) => press.confirmSubTagPick());
  await wait(3000);

  // The clip starts 3 seconds before the press at 10 and ends with the press at 20.
  expect(stored()).toEqual([['phase-build-up', 7, 20, VIDEO]]);
  expect(screen.now().tagCount).toBe(1);
  const count = () => screen.now().board?.buttons.find(({ id }) => id === 'gp-build-up')?.clickCount;
  expect(count()).toBe(1);
  expect(Object.entries({ ...localStorage }).filter(([key]) => key.startsWith('tag-template'))).toEqual(
    boards,
  );
  expect(data.table('user_tag_panels').size).toBe(0);

  // Counted from the desk's clips and the match's events together, so the number falls to 0 with
  // undo and is back at 1 after redo.
  const clips = () => countClips(screen.now().press.desk.state.get().clips, screen.now().match.events);
  expect(clips()).toBe(1);
  await screen.do(({ match }) => match.undo());
  expect([count(), screen.now().tagCount, clips()]).toEqual([0, 0, 0]);
  await screen.do(({ match }) => match.redo());
  expect(clips()).toBe(1);
  // Resetting touches the counter alone: once the match is opened again its event is still there,
  // while tagCount is 0.
  await screen.do(({ resetButtonCounter }) => resetButtonCounter('gp-build-up'));
  expect(count()).toBe(0);
  screen.close();
  const again = await openTagging('panel-game-phases');
  expect([again.now().match.events.length, again.now().tagCount]).toEqual([1, 0]);
});

test('a pass has its receiver among the sub-tags before it is loaded again', async () => {
  const screen = await openTagging('panel-scouting');
  const added = () => screen.now().match.events.at(-1)!;
  await screen.do(({ match }) =>
    match.addEvent('pass', undefined, undefined, { playerId: '', receiverId: SECOND }),
  );
  // Taken now, because added() reads the last event and would give the second pass later on.
  const [first] = [added()];
  await screen.do(({ match }) =>
    match.addEvent('pass', undefined, undefined, { playerId: '', timestamp: 90 }),
  );
  // The undefined subTags are passed on purpose: they must not wipe out the receiver given along
  // with them.
  await screen.do(({ match }) => match.completeEvent(added().id, { receiverId: SECOND, subTags: undefined }));
  const receiver = [{ category: '__receiver', value: SECOND }];
  expect([first.subTags, added().subTags]).toEqual([receiver, receiver]);
  await wait(3000);
  // What is held in memory has to equal what is loaded afterwards, so the receiver can't be
  // something that only loading adds.
  const before = screen.now().match.events;
  screen.close();
  expect((await openTagging()).now().match.events).toEqual(before);
});

test('presses that follow each other before the screen has drawn still build on each other', async () => {
  const screen = await openTagging('panel-game-phases');
  const chip = (value: string) => ({ category: value, value, parentButtonId: 'gp-build-up' });
  // All in one do(), so each call works with functions from the same render. If they relied on
  // that render's values, the second startHalf would add another event and 'Long' would replace
  // 'Left' instead of joining it.
  await screen.do(({ match, press, startHalf }) => {
    startHalf('1st Half');
    startHalf('1st Half');
    match.addEvent('phase-build-up', undefined, undefined, { timestamp: 10 });
    match.setCurrentTime(10);
    press.press('left', chip('Left'));
    press.press('long', chip('Long'));
  });
  expect(screen.now().match.events.map(({ subTags }) => subTags?.map(({ value }) => value))).toEqual([
    ['1st Half'],
    ['Left', 'Long'],
  ]);
});

test('taking back the last event means the one tagged last, wherever the video stands by now', async () => {
  const screen = await openTagging('panel-game-phases');
  // Added last is 620, which is neither the latest in the video (4800) nor the nearest to the
  // playhead at 605 (600). Only the order of tagging leads to it.
  for (const timestamp of [600, 4800, 620]) {
    await screen.do(({ match }) => match.addEvent('shot', undefined, undefined, { timestamp }));
  }
  await screen.at(605);
  await screen.do(({ removeLastEvent }) => removeLastEvent());
  expect(screen.now().match.events.map(({ timestamp }) => timestamp)).toEqual([600, 4800]);
});

test('what records ends where its video was left', async () => {
  const screen = await openTagging('panel-game-phases');
  await screen.at(10);
  await screen.press('gp-build-up');
  await screen.do(({ fastTag }) => fastTag.toggleFastTag());
  await screen.at(25);
  // Nothing is pressed to end the recordings. Leaving the video ends both at 25, the playhead
  // there, and they keep the video they were made in.
  await screen.do(({ video }) => video.selectVideo(SECOND));
  await wait(3000);
  expect(screen.now().press.desk.state.get().recordings).toEqual([]);
  // A button's clip reaches back 3 seconds, from 10 to 7, while a Fast Tag starts exactly where it
  // was pressed.
  expect(stored()).toEqual([
    ['phase-build-up', 7, 25, VIDEO],
    ['other', 10, 25, VIDEO],
  ]);
});

test('closing the screen keeps the recording, the open question and the Fast Tag', async () => {
  const screen = await openTagging('panel-game-phases');
  await screen.at(10);
  await screen.press('gp-build-up');
  await screen.at(20);
  // This press ends the build-up at 20, which opens its question, and starts a recording of its
  // own at 17. Thus a question, a recording and a Fast Tag are all open when the screen closes at
  // 30.
  await screen.press('gp-high-press');
  await screen.do(({ fastTag }) => fastTag.toggleFastTag());
  await screen.at(30);
  screen.close();
  await wait(3000);
  expect(stored()).toEqual([
    ['phase-build-up', 7, 20, VIDEO],
    ['phase-high-press', 17, 30, VIDEO],
    ['other', 20, 30, VIDEO],
  ]);
});

// A cut-off can't be had directly, since leaving the screen runs its cleanup, which stores what
// records and empties the running note. So the state is copied before closing and put back
// afterwards, as though the cleanup had not run.
test('the application is cut off: what has ended is there with its answers, what records as it stood', async () => {
  const screen = await openTagging('panel-game-phases');
  await screen.at(10);
  await screen.press('gp-build-up');
  await screen.at(20);
  await screen.press('gp-high-press');
  await screen.do(({ press }) => press.toggleSubTag('Outcome', 'Success'));
  await screen.do(({ fastTag }) => fastTag.toggleFastTag());
  await screen.at(30);
  // Long enough for the note that is taken once a second, so that it holds the recordings as they
  // stand at 30.
  await wait(1000);
  const onDevice = { ...localStorage };
  const rows = new Map(data.table('match_events'));
  // The reading is begun before the wait and awaited after it, which leaves the store time to
  // answer while the screen is still open.
  const reading = readRunningNotes(MATCH);
  await wait(10);
  const running = (await reading).events;
  screen.close();
  // Puts the note back together with the device's storage and the rows. If one were left out, the
  // next opening would meet a mix of the states before and after closing.
  writeRunningNote(MATCH, running);
  localStorage.clear();
  for (const [key, value] of Object.entries(onDevice)) localStorage.setItem(key, value);
  data.table('match_events').clear();
  for (const [id, row] of rows) data.table('match_events').set(id, row);

  // Before the match is opened again only the build-up is stored, as it alone had ended.
  expect(stored()).toEqual([['phase-build-up', 7, 20, VIDEO]]);
  const { now, close } = await openTagging('panel-game-phases');
  // Opening turns the notes into events. The build-up still has its answer, the recording had
  // none, and the Fast Tag has its own sub-tag.
  expect(now().match.events.map(({ subTags }) => subTags?.at(-1)?.value)).toEqual([
    'Success',
    undefined,
    'FastTag',
  ]);
  // The same rows as after a regular close at 30.
  expect(stored()).toEqual([
    ['phase-build-up', 7, 20, VIDEO],
    ['phase-high-press', 17, 30, VIDEO],
    ['other', 20, 30, VIDEO],
  ]);
  // Closing may write as well; the wait keeps that out of the next test.
  close();
  await wait(10);
});

test('a press keeps its team and player, whoever is chosen for the next one', async () => {
  const screen = await openTagging('panel-scouting');
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  // Changes the buttons of the board on show and passes the other boards through as they are.
  await screen.do(({ boardEdits, board }) =>
    boardEdits.updateBoards((list) =>
      list.map((known) =>
        known.id === board!.id
          ? {
              ...known,
              buttons: known.buttons.map((button) => ({ ...button, mode: 'manual', postDuration: 0 })),
            }
          : known,
      ),
    ),
  );
  const selected = () => [screen.now().match.selectedTeamId, screen.now().match.selectedPlayerId];
  // The first event is the start of the half and is left out.
  const doers = () =>
    screen
      .now()
      .match.events.slice(1)
      .map(({ type, playerId }) => [type, playerId]);
  await screen.press('sco-shot');
  // The choice is made while the shot's question is open. It is kept for the next press: the shot
  // and the selection stay with 'home', and the pass is not taken yet.
  await screen.do(({ selectTeam }) => selectTeam('away'));
  await screen.press('sco-pass');
  expect([doers(), selected()]).toEqual([[['shot', 'home']], ['home', 'home']]);

  // Undo removes the shot and its question with it, so the pass is taken now, with the team chosen
  // in the meantime.
  await screen.do(({ match }) => match.undo());
  await screen.press('sco-pass');
  expect([doers(), selected()]).toEqual([[['pass', 'away']], ['away', 'away']]);
});

test('the pause after a clip does not stop the video chosen since', async () => {
  const screen = await openTagging('panel-scouting');
  // The wait is long enough for the pause after the clip to be due, so the result tells whether it
  // reached the video now on show.
  const playsOn = async (videoId: string) => {
    await screen.press('sco-shot');
    await screen.do(({ video }) => video.selectVideo(videoId));
    await screen.do(({ setIsPlaying }) => setIsPlaying(true));
    await wait(10_000);
    return screen.now().isPlaying;
  };
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  // The first run stays in the same video and shows that the pause does come; without it, the true
  // of the second run would prove little. It has to go first, as the second one leaves the video.
  expect([await playsOn(VIDEO), await playsOn(SECOND)]).toEqual([false, true]);
});

test('an event that is undone while it is asked about takes its question along', async () => {
  const screen = await openTagging('panel-game-phases');
  const asked = () => screen.now().press.desk.state.get().subTagPick;
  await screen.press('gp-build-up');
  await screen.press('gp-build-up');
  await screen.do(({ press }) => press.toggleSubTag('Outcome', 'Success'));
  expect(asked()).not.toBeNull();
  // One undo takes the event and the answer given to it, not just the answer.
  await screen.do(({ match }) => match.undo());
  expect(screen.now().match.events).toEqual([]);
  // Confirming now finds nothing to complete. It must not bring the event back or count it.
  await screen.do(({ press }) => press.confirmSubTagPick());
  expect([asked(), screen.now().tagCount, screen.now().match.events]).toEqual([null, 0, []]);
});

test('what is corrected in the event list while its question is open stays, and shows there', async () => {
  const outcomes = () =>
    screen
      .now()
      .match.events.at(-1)!
      .subTags?.map(({ value }) => value);
  // Corrects the last event through the match, as the event list would, past the open question.
  const correct = (value: string) =>
    screen.do(({ match }) =>
      match.updateEvent(match.events.at(-1)!.id, {
        subTags: [{ category: 'Outcome', value }],
        playerId: 'away',
      }),
    );
  const screen = await openTagging('panel-game-phases');
  await screen.press('gp-build-up');
  await screen.press('gp-build-up');
  await screen.do(({ press }) => press.toggleSubTag('Outcome', 'Success'));
  await correct('Fail');
  // The new answer builds on the corrected event: had the question kept answers of its own,
  // 'Success' would return here.
  await screen.do(({ press }) => press.toggleSubTag('Side', 'Left'));
  expect(outcomes()).toEqual(['Fail', 'Left']);
  // Toggling 'Fail' removes it, which shows that the question takes the corrected value as chosen.
  await screen.do(({ press }) => press.toggleSubTag('Outcome', 'Fail'));
  expect(outcomes()).toEqual(['Left']);
  await screen.do(({ press }) => press.confirmSubTagPick());

  // The same again for the quick question, which takes its answers through a function of those
  // given so far.
  await screen.do(({ setActiveBoardId }) => setActiveBoardId('panel-scouting'));
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  await screen.at(100);
  const clearance = screen.now().board!.buttons.find(({ label }) => label === 'Clearance')!;
  await screen.press(clearance.id);
  const answer = (value: string) =>
    screen.do(({ press }) =>
      press.answerQuickPending((answers) => ({
        ...answers,
        subTags: [...answers.subTags, { category: value, value }],
      })),
    );
  await answer('Head');
  await correct('Fail');
  await answer('Long');
  // 'Head' was replaced by the correction and stays away, 'Long' is added to what the correction
  // left, and the corrected player remains.
  expect(outcomes()).toEqual(['Fail', 'Long']);
  expect(screen.now().match.events.at(-1)!.playerId).toBe('away');
});

test('a key presses its button on an Arabic keyboard too, and goes no further', async () => {
  const screen = await openTagging('panel-scouting');
  // Listens on the window while the event bubbles, after the shortcuts, which listen on the
  // document while it is captured. It hears a key only if they let it pass.
  const further = vi.fn();
  window.addEventListener('keydown', further);
  const type = (key: string, code: string, repeat = false) =>
    act(async () => {
      // Has to bubble, or it would not get from the body to that listener even when no button
      // takes the key.
      document.body.dispatchEvent(
        new KeyboardEvent('keydown', { key, code, repeat, bubbles: true, cancelable: true }),
      );
    });
  await screen.do(({ startHalf }) => startHalf('1st Half'));
  await screen.at(100);
  // No button has 'م', so the place of the key decides: KeyL is L, the key of Clearance.
  await type('م', 'KeyL');
  expect(screen.now().press.desk.state.get().quickPending).toMatchObject({
    label: 'Clearance',
    timestamp: 100,
  });
  expect(further).not.toHaveBeenCalled();
  // K belongs to no button and goes on to the other listeners, where the player would get it.
  await type('k', 'KeyK');
  expect(further).toHaveBeenCalledOnce();
  window.removeEventListener('keydown', further);

  // The open question takes no other tag, except where a full-screen video hides it.
  const labels = () => screen.now().match.events.map(({ eventLabel }) => eventLabel);
  await type('d', 'KeyD');
  expect(labels()).toEqual(['Start · 1st Half', 'Clearance']);
  // Set on the document itself and put back to null right after the press, so that the tests below
  // don't run in full screen.
  Object.assign(document, { fullscreenElement: document.body });
  await type('d', 'KeyD');
  Object.assign(document, { fullscreenElement: null });
  expect(labels()).toEqual(['Start · 1st Half', 'Clearance', 'Dribble']);
});

test('a button that is deleted while it records leaves its clip; others record on', async () => {
  const screen = await openTagging('panel-game-phases');
  await screen.do(({ boardEdits }) =>
    boardEdits.updateBoards((boards) =>
      changeBoards(boards, (board) =>
        saveButton(board, 'gp-goal', { linkedMainCompanions: ['gp-build-up'] }),
      ),
    ),
  );
  await screen.at(20);
  await screen.press('gp-build-up');
  await screen.press('gp-goal');
  await screen.at(30);
  await screen.do(({ boardEdits }) =>
    boardEdits.updateBoards((boards) =>
      changeBoards(boards, (board) => removeButtons(board, ['gp-build-up'])),
    ),
  );
  // Deleting the button ends its recording at the playhead, from 20 - 3 = 17 to 30, and leaves the
  // goal recording.
  expect(
    screen
      .now()
      .press.desk.state.get()
      .recordings.map(({ buttonId }) => buttonId),
  ).toEqual(['gp-goal']);
  expect(stored()).toEqual([['phase-build-up', 17, 30, VIDEO]]);
  // The label and the board are kept in the event, as the button can no longer be asked for them.
  expect(screen.now().match.events[0]).toMatchObject({
    eventLabel: 'Build Up',
    panelId: 'panel-game-phases',
  });
});

test('coming back to a match shows the board that was left', async () => {
  const left = await openTagging('panel-scouting');
  left.close();
  // Opened without naming a board, so the choice can only come from what the first screen left in
  // the session's storage.
  const back = await openTagging();
  expect(back.now().board?.id).toBe('panel-scouting');
});
