// @vitest-environment happy-dom
import { act, render, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { sharedHistory } from '../core/page/sharedHistory';
import { announce, onAnnounced } from '../core/page/windowEvents';
import { liveTagEngine } from './live/liveTagEngine';
import {
  type MatchOperations,
  type MatchParts,
  MatchProvider,
  useMatchData,
  useMatchOperations,
  useMatchPart,
} from './MatchContext';
import {
  add,
  data,
  MATCH,
  openMatch,
  setUpTestMatch,
  storeElsewhere,
  tag,
  USER,
  VIDEO,
  wait,
} from './testMatch';
import { VideoSourceProvider } from './videos/VideoSourceProvider';

setUpTestMatch();

// Without any video, and with the id of a video that does not exist, the event is refused and the
// caller gets false. An accepted one stays with the video named in the call, whichever video is
// open.
test('addEvent tells whether it took the event, and keeps the video of the press', async () => {
  data.table('match_videos').clear();
  const device = await openMatch();
  expect(device.match().addEvent('shot')).toBe(false);
  expect(device.match().addEvent('shot', '', [], { videoId: 'gone' })).toBe(false);

  // The rows are written straight into the stored table, so the match is closed and opened again
  // to load them. The event for v1 then appears in events but not in filteredEvents.
  data.table('match_videos').set('v1', { id: 'v1', match_id: MATCH, created_at: 2 });
  data.table('match_videos').set('v2', { id: 'v2', match_id: MATCH, created_at: 1 });
  device.close();
  const next = await openMatch();
  await next.do((match) => expect(match.addEvent('shot', '', [], { id: 'x', videoId: 'v1' })).toBe(true));
  expect(next.match().events.find(({ id }) => id === 'x')?.videoId).toBe('v1');
  expect(next.match().filteredEvents.map(({ id }) => id)).not.toContain('x');
});

/**
 * The match provider sits inside the video provider, so that the context of the video is within
 * its reach.
 */
const wrapper = ({ children }: { children: ReactNode }) => (
  <VideoSourceProvider matchId={MATCH} userId={USER}>
    <MatchProvider matchId={MATCH} userId={USER}>
      {children}
    </MatchProvider>
  </VideoSourceProvider>
);

test('a playing video redraws only those who read the time', async () => {
  let draws = 0;
  const { result } = renderHook(
    () => {
      // Runs on each render of the hook, so the number rises whether or not the value it returns
      // has changed.
      draws += 1;
      return useMatchData();
    },
    { wrapper },
  );
  // Loading the match causes renders of its own. The count is taken only after they have settled,
  // or they would be blamed on the playhead.
  await wait(2000);
  const [drawn, value] = [draws, result.current];
  // Each step has its own act, so twenty updates cannot merge into a single render. The last time
  // set is 19, and the getter must return it although nothing was redrawn.
  for (let time = 0; time < 20; time += 1) act(() => value.setCurrentTime(time));
  act(() => value.setIsPlaying(true));
  expect(draws).toBe(drawn);
  // The value must be the very same object: a new one with equal content would redraw everything
  // that reads it.
  expect(result.current).toBe(value);
  expect(value.getCurrentTime()).toBe(19);
});

type OnDraw = (name: string, value: unknown) => void;

/**
 * Reports from within its render, so an entry in the map means that this reader was drawn again,
 * together with the value it saw.
 */
function PartReader({ name, onDraw }: { name: keyof MatchParts; onDraw: OnDraw }) {
  onDraw(name, useMatchPart(name));
  return null;
}

function OperationsReader({ onDraw }: { onDraw: OnDraw }) {
  onDraw('operations', useMatchOperations());
  return null;
}

// The readers are siblings whose props stay the same, so after loading, only a change in what they
// read from the match can redraw them.
test('a change redraws only those who read the changed part', async () => {
  const drawn = new Map<string, unknown>();
  const onDraw: OnDraw = (name, value) => drawn.set(name, value);
  render(
    <>
      <OperationsReader onDraw={onDraw} />
      <PartReader name="homePlayers" onDraw={onDraw} />
      <PartReader name="selectedTeamId" onDraw={onDraw} />
      <PartReader name="events" onDraw={onDraw} />
      <PartReader name="canUndo" onDraw={onDraw} />
    </>,
    { wrapper },
  );
  await wait(2000);
  // Caught from the first draws and used for all later changes. No later list contains
  // 'operations', which shows that this object is not replaced when the match changes.
  const match = drawn.get('operations') as MatchOperations;
  // Clears the record, makes the change and waits long enough for delayed follow-up renders to be
  // counted too. The names come back in the order in which the readers were first drawn.
  const drawnBy = async (change: () => void) => {
    drawn.clear();
    await act(async () => change());
    await wait(2000);
    return [...drawn.keys()];
  };

  expect(await drawnBy(() => match.setSelectedTeamId('away'))).toEqual(['selectedTeamId']);
  expect(drawn.get('selectedTeamId')).toBe('away');
  // The first shot turns canUndo from false to true, so two parts change. After the second shot it
  // is still true, and only the events are redrawn.
  expect(await drawnBy(() => match.addEvent('shot', '', [], { timestamp: 15 }))).toEqual([
    'events',
    'canUndo',
  ]);
  expect(drawn.get('events')).toHaveLength(4);
  expect(await drawnBy(() => match.addEvent('shot', '', [], { timestamp: 16 }))).toEqual(['events']);
});

describe('the playhead', () => {
  const SECOND = '00000000-0000-4000-8000-000000000002';
  // The last tag starts at 100, but its clip runs to 250, so the end of the clip and the start of
  // the tag can be told apart. The second video has no tags.
  beforeEach(() => {
    data.table('match_videos').set(SECOND, { id: SECOND, match_id: MATCH, label: 'Video 2' });
    storeElsewhere(tag('last', 100, { endClip: 250 }));
  });

  test('goes on behind the last tag, or where the video was left', async () => {
    // The stored position of 120 lies before the end of the last clip, so the match opens at 250.
    // A position of 300 lies behind it and wins at the next opening. The wait gives it time to be
    // stored before the device is killed.
    localStorage.setItem(`zv_playback_m1_${VIDEO}`, '120');
    const device = await openMatch();
    expect(device.match().currentTime).toBe(250);
    await device.do((match) => match.setCurrentTime(300));
    await wait(1000);
    device.kill();
    expect((await openMatch()).match().currentTime).toBe(300);
  });

  // Changing the video also stops playback. The second video starts at 0 because it has neither
  // tags nor a stored position, and the first one finds its 300 again.
  test('each video has its own', async () => {
    const device = await openMatch();
    await device.do((match) => match.setCurrentTime(300));
    await device.do((match) => match.setIsPlaying(true));
    await device.do((match) => match.video.selectVideo(SECOND));
    expect(device.match()).toMatchObject({ currentTime: 0, isPlaying: false });
    await device.do((match) => match.video.selectVideo(VIDEO));
    expect(device.match().currentTime).toBe(300);
  });

  // The content of the file tells the two cases apart, as both use the same file name. The known
  // file leaves two videos and goes on at 300; the other adds a third, which starts at 0.
  test.each([
    { name: 'the same file again', file: '123456789', goesOnAt: 300, videos: 2 },
    { name: 'another file', file: 'other', goesOnAt: 0, videos: 3 },
  ])('choosing $name does not change where the video goes on', async ({ file, goesOnAt, videos }) => {
    const device = await openMatch();
    await device.do((match) => match.setCurrentTime(300));
    // The time is set to 0 in the same step as the file is chosen. That zero must not overwrite
    // the 300 remembered for the first video, which the last lines check in both cases.
    await device.do((match) => {
      match.video.setVideoFile(new File([file], 'a.mp4'));
      match.setCurrentTime(0);
    });
    await wait(1000);
    expect(device.match().video.videos.length).toBe(videos);
    expect(device.match().currentTime).toBe(goesOnAt);
    await device.do((match) => match.video.selectVideo(VIDEO));
    expect(device.match().currentTime).toBe(300);
  });

  // The tag is stored from outside, so the match has to reload before it knows the id. Playing its
  // clip then switches to the second video and keeps the range 1 to 9 with it.
  test('a clip of another video waits for it; another choice by hand drops the clip', async () => {
    const device = await openMatch();
    storeElsewhere(tag('there', 5, { videoId: SECOND }));
    await device.do((match) => match.reloadMatch());
    await device.do((match) => match.playClip(1, 9, 'there'));
    expect(device.match().video.activeVideoId).toBe(SECOND);
    expect(device.match().clipPlayback).toMatchObject({ start: 1, end: 9, videoId: SECOND });
    // A video chosen by hand cancels the clip, so that a range meant for one video is never
    // applied to another. Going to the event switches the video again and lands on the tag's time,
    // 5.
    await device.do((match) => match.video.selectVideo(VIDEO));
    expect(device.match().clipPlayback).toBeNull();
    await device.do((match) => match.goToEvent('there'));
    expect(device.match().video.activeVideoId).toBe(SECOND);
    expect(device.match().currentTime).toBe(5);
  });
});

test('what lies in the past of a running camera is shown in its recording', async () => {
  const device = await openMatch();
  // The engine is made to look as if it were recording. Its snapshot is the recording so far, and
  // null means that there is nothing to show yet.
  vi.spyOn(liveTagEngine, 'isActive').mockReturnValue(true);
  const snapshot = vi.spyOn(liveTagEngine, 'snapshotPartialFile').mockResolvedValue(null);
  // The session has to exist before its id can be given out, so the engine's video id is mocked
  // with the result of the call that creates it.
  await device.do(async ({ video }) => {
    vi.spyOn(liveTagEngine, 'getVideoId').mockReturnValue(await video.ensureLiveVideoSession());
  });
  await device.do((match) => match.addEvent('shot', '', [], { id: 'now', timestamp: 7 }));
  // With no snapshot there is no recording to play from, so the clip must not start.
  await device.do((match) => match.playClip(2, 12, 'now'));
  expect(device.match().clipPlayback).toBeNull();

  // Once a snapshot exists, both ways into the past are tried. Going to the event opens the review
  // at 7; after leaving it, playing the clip has to open it again by itself.
  snapshot.mockResolvedValue(new File(['so far'], 'review.webm'));
  await device.do((match) => match.goToEvent('now'));
  expect([device.match().video.isLiveReviewMode, device.match().currentTime]).toEqual([true, 7]);
  await device.do(({ video }) => video.exitLiveReviewMode());
  await device.do((match) => match.playClip(2, 12, 'now'));
  expect(device.match().video.isLiveReviewMode).toBe(true);
  expect(device.match().clipPlayback).toMatchObject({ start: 2, end: 12 });
});

// The position 1944 belongs to the earlier video. The live session is already the source here,
// though nothing has been recorded, and it must begin at 0.
test('a camera that has not begun yet does not take over the playhead of the video before', async () => {
  const device = await openMatch();
  await device.do((match) => match.setCurrentTime(1944));
  await device.do(async ({ video }) => void (await video.ensureLiveVideoSession()));
  expect([device.match().video.isLiveSource, device.match().currentTime]).toEqual([true, 0]);
});

// Undo is offered only after an event was added in this session, since the events loaded with the
// match do not count as steps.
test('the undo keys belong to an open drawing, and come back to the match when it closes', async () => {
  const device = await openMatch();
  expect(sharedHistory()?.canUndo).toBe(false);
  await add(device, 'new', 15);
  expect(sharedHistory()?.canUndo).toBe(true);

  const drawing = { undo: vi.fn(), redo: vi.fn(), canUndo: true, canRedo: false };
  // While this global holds a history it takes precedence, even though the match has steps of its
  // own to undo.
  Object.assign(window, { __drawingCanvasHistory: drawing });
  await add(device, 'newer', 16);
  expect(sharedHistory()).toBe(drawing);
  // Emptying the global gives no signal by itself, so the change is announced as well. The next
  // undo must then remove the latest event of the match.
  Object.assign(window, { __drawingCanvasHistory: null });
  announce('drawing-canvas-history-change', null);
  await act(async () => sharedHistory()?.undo());
  expect(device.shown().map(([id]) => id)).not.toContain('newer');
  device.close();
  expect(sharedHistory()).toBeNull();
});

// Three caches are set up: one with an empty record of changes, one with a change still waiting,
// and one with no record at all. Only the first may go, because a missing record does not prove
// that everything was saved.
test('caches of other matches go once they hold nothing unsaved', async () => {
  const unsaved = { id: 'x', event: tag('x', 1), fields: 'all' };
  const record = (changed: object[]) => JSON.stringify({ changed, removed: [] });
  for (const [id, changed] of [
    ['clean', []],
    ['waiting', [unsaved]],
  ] as const) {
    localStorage.setItem(`zv_events_cache_${id}`, '[]');
    localStorage.setItem(`zv_events_unsaved_${id}`, record([...changed]));
  }
  localStorage.setItem('zv_events_cache_old', '[]');
  // Opening any match triggers the clearing, so the caches under test belong to other matches than
  // the one opened.
  await openMatch();
  // The open match writes its own a moment later.
  await wait(600);
  const caches = Object.keys(localStorage).filter((key) => key.startsWith('zv_events_cache_'));
  expect(caches.sort()).toEqual(['zv_events_cache_m1', 'zv_events_cache_old', 'zv_events_cache_waiting']);
});

test('a match that is not there is told of; one that was open stays open', async () => {
  const missing = vi.fn();
  const stop = onAnnounced('match-missing', missing);
  const device = await openMatch();
  // Both tables are emptied while the match is open, so the reload finds nothing. It must neither
  // announce the match as missing nor close it; only a fresh opening does the former.
  for (const table of ['matches', 'match_events'] as const) data.table(table).clear();
  await device.do((match) => match.reloadMatch());
  expect(missing).not.toHaveBeenCalled();
  device.close();
  await openMatch();
  expect(missing).toHaveBeenCalledWith(MATCH);
  // Ends the subscription, so that this listener hears nothing from later tests.
  stop();
});

// A selection is made automatically only on opening. A player who joins an open match leaves it
// empty, a choice by hand survives further arrivals, and deleting the chosen player empties it
// again.
test('the first player is selected as the match opens; of a squad that comes later nobody is', async () => {
  const join = (id: string, team = 'home') =>
    data.table('players').set(id, { id, match_id: MATCH, team, name: id, number: 7 } as never);
  const device = await openMatch();
  // The change goes to the stored table behind the match's back, so a reload is needed before the
  // selection can react to it.
  const selectedAfter = async (change: () => unknown) => {
    change();
    await device.do((match) => match.reloadMatch());
    return device.match().selectedPlayerId;
  };
  expect(await selectedAfter(() => join('omar'))).toBe('');
  await device.do((match) => match.setSelectedPlayerId('omar'));
  expect(await selectedAfter(() => join('ali', 'away'))).toBe('omar');
  expect(await selectedAfter(() => data.table('players').delete('omar'))).toBe('');
  device.close();
  // Only ali, of the away team, is left from before. On the new opening the choice falls on sami,
  // who is in the home team.
  join('sami');
  expect((await openMatch()).match().selectedPlayerId).toBe('sami');
});
