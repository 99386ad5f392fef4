/*
 * Runs the drawing saver against a host held in memory: a map stands for the stored drawings of
 * each event, plain variables for the events, the clip played last and a failing store. A test
 * reports a list with changed, then flushes or loads, and reads the map. The host looks the
 * variables up at each call, so a test can change them while its saver lives.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import type { DrawingElement } from '../../drawing/drawingElement';
import type { EventDrawing } from '../../session/drawings/EventDrawingsProvider';
import { createDrawingSaver, type DrawingPlace } from './drawingSaver';

const drawn = (id: string, startTime = 10): DrawingElement => ({ id, tool: 'pen', startTime });
const event = (id: string, timestamp: number, videoId: string): MatchEvent =>
  ({ id, timestamp, videoId, type: 'pass', teamId: 'home' }) as MatchEvent;

let stored: Map<string, DrawingElement[]>;
let events: MatchEvent[];
let playedId: string | undefined;
let failure: Error | null;
let onFailure: () => void;

function openSaver() {
  return createDrawingSaver({
    drawings: () => ({
      loadDrawings: async (id) => {
        const elements = stored.get(id);
        return elements ? ({ elements, canvasWidth: 1920, canvasHeight: 1080 } satisfies EventDrawing) : null;
      },
      saveDrawings: async (id, _match, elements) => {
        if (failure) throw failure;
        stored.set(id, elements);
      },
    }),
    getEvents: () => events,
    eventsOfVideo: (videoId) => events.filter((known) => known.videoId === videoId),
    getShown: () => ({ playhead: 0, playedId }),
    onFailure,
  });
}

/**
 * A new match id for each test keeps scenes that an earlier one saved out of sight; beforeEach
 * renews only the map.
 */
let match = 0;
const place = (change: Partial<DrawingPlace> = {}): DrawingPlace => ({
  matchId: `m${match}`,
  videoId: 'v1',
  eventId: null,
  ...change,
});
/**
 * Gives undefined where nothing was stored, but an empty string for a list that was emptied.
 */
const idsOf = (list: readonly DrawingElement[] | undefined) => list?.map(({ id }) => id).join();

beforeEach(() => {
  match += 1;
  stored = new Map();
  events = [event('e1', 10, 'v1'), event('e2', 60, 'v1'), event('other half', 11, 'v2')];
  playedId = undefined;
  failure = null;
  onFailure = vi.fn();
});
afterEach(() => vi.useRealTimers());

test('drawings without an event join those that its clip has, each once, and can go again', async () => {
  stored.set('e1', [drawn('old'), drawn('new')]);
  const saver = openSaver();
  await saver.load(place());
  saver.changed(place(), [drawn('new'), drawn('newer')]);
  await saver.flush();
  expect(idsOf(stored.get('e1'))).toBe('old,new,newer');
  // The saver still knows that it gave "new" to e1, so its absence now means deletion; "old" was
  // never on this canvas and stays.
  saver.changed(place(), [drawn('newer')]);
  await saver.flush();
  expect(idsOf(stored.get('e1'))).toBe('old,newer');
  saver.changed(place(), []);
  await saver.flush();
  expect(idsOf(stored.get('e1'))).toBe('old');
  expect(await saver.load(place())).toEqual([]);
});

test('drawings beside all clips stay with their match and video', async () => {
  const saver = openSaver();
  await saver.load(place());
  // Second 30 lies on no clip of v1, so the drawing gets no owner and goes to the scene of its
  // match and video.
  saver.changed(place(), [drawn('far', 30)]);
  expect(idsOf(await saver.load(place()))).toBe('far');
  expect(await saver.load(place({ videoId: 'v2' }))).toEqual([]);
  expect(await saver.load(place({ matchId: 'another' }))).toEqual([]);
  expect(stored.size).toBe(0);
});

test('what was drawn last belongs to its event, whichever is open by then', async () => {
  const saver = openSaver();
  saver.changed(place({ eventId: 'e1' }), [drawn('a')]);
  expect(await saver.load(place({ eventId: 'e2' }))).toEqual([]);
  expect(idsOf(await saver.load(place({ eventId: 'e1' })))).toBe('a');
  // With e1 gone from the events, the next save writes nothing and the earlier list stays in the
  // map.
  events = events.filter(({ id }) => id !== 'e1');
  saver.changed(place({ eventId: 'e1' }), [drawn('b')]);
  await saver.flush();
  expect(idsOf(stored.get('e1'))).toBe('a');
});

test('who asks for all to be stored also waits for what is on its way', async () => {
  const saver = openSaver();
  saver.changed(place(), [drawn('a')]);
  // This call takes the pending change; the second finds none and returns the promise of the write
  // under way.
  void saver.flush();
  await saver.flush();
  expect(idsOf(stored.get('e1'))).toBe('a');
});

test('a save that failed is tried again, and tells the user', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const saver = openSaver();
  const stop = saver.start();
  failure = new Error('full');
  saver.changed(place({ eventId: 'e1' }), [drawn('a')]);
  // The delay of 400 ms is over and the write has failed, so the change is pending again for the
  // retry at 3000 ms.
  await vi.advanceTimersByTimeAsync(500);
  expect(onFailure).toHaveBeenCalledOnce();
  failure = null;
  await vi.advanceTimersByTimeAsync(3000);
  expect(idsOf(stored.get('e1'))).toBe('a');
  stop();
});

test('each drawing belongs to the clip on which it was made, whatever is drawn, changed or deleted later', async () => {
  // The clips of both reach from 10 to 15 seconds.
  events.push(event('overlapping', 15, 'v1'));
  const saver = openSaver();
  await saver.load(place());
  const draw = async (...elements: DrawingElement[]) => {
    saver.changed(place(), elements);
    await saver.flush();
    return ['e1', 'overlapping', 'e2'].map((id) => idsOf(stored.get(id)));
  };
  // By nearness alone, a at 13 would go to "overlapping" (2 seconds away, e1 is 3) and b at 12 to
  // e1; the clip played last decides otherwise.
  const [first, second, third] = [drawn('a', 13), drawn('b', 12), drawn('c', 61)];
  playedId = 'e1';
  await draw(first);
  playedId = 'overlapping';
  await draw(first, second);
  playedId = 'e2';
  expect(await draw(first, second, third, drawn('far', 30))).toEqual(['a', 'b', 'c']);
  // The new start time is near e2, but the owner noted at the first save holds. The missing b is
  // taken out of "overlapping", whose list becomes empty.
  expect(await draw({ ...first, startTime: 62, color: 'red' }, third)).toEqual(['a', '', 'c']);
  expect(stored.get('e1')).toMatchObject([{ color: 'red' }]);
  expect(await saver.takenBy('e2')).toEqual(['c']);
  expect(await draw(third, drawn('far', 30))).toEqual(['', '', 'c']);
  expect(idsOf(await saver.load(place()))).toBe('far');
  // The load above has emptied the table of owners.
  expect(await saver.takenBy('e2')).toEqual([]);
});
