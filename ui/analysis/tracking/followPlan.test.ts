/*
 * Checks whom a run follows, how its tracks are merged into the drawing and what is told at its
 * end, all on small made-up links without a video. The first group passes plans from planFollowing
 * on to withTracks; the second feeds results to followNotices and compares the English texts.
 */
import { describe, expect, test } from 'vitest';
import type { DrawingElement, FollowTrack } from '../../drawing/drawingElement';
import { followNotices } from './followNotices';
import { type FollowPlan, planFollowing, withTracks } from './followPlan';

const seed = (t: number, x: number) => ({ t, x, y: 0 });
/**
 * One point per second: track(10, 0, 10, 20, 30) runs from 10 to 13, since the last point lies one
 * second less than the number of places after the start.
 */
const track = (from: number, ...xs: number[]): FollowTrack => ({
  startT: from,
  endT: from + xs.length - 1,
  points: xs.map((x, index) => ({ t: from + index, x, y: 0 })),
});
const link = (follow: DrawingElement['follow']): DrawingElement => ({
  id: 'link',
  tool: 'connect-nodes',
  endTime: 10.04,
  follow,
  points: [0, 100, 200].map((x) => ({ x, y: 0 })),
});
/**
 * The `!` only quiets the types: where nobody is found the result is still null, which the last
 * test of this group relies on.
 */
const plan = (element: DrawingElement, change: Partial<Parameters<typeof planFollowing>[1]> = {}) =>
  planFollowing(element, { mode: 'fresh', duration: 5, time: 12, videoSeconds: 600, ...change })!;
const placesOf = ({ targets }: FollowPlan) => targets.map(({ key, x }) => [key, x]);

describe('whom a drawing follows', () => {
  // Against a start at 10, the seed at 10.2 is within the 0.3 seconds allowed and the one at 12.1
  // is not; against a start at 12 it is the other way round.
  const tracked = link({
    'node-0': { seed: seed(10, 0), track: { ...track(10, 0, 10, 20, 30), lostAt: 13 } },
    'node-1': { seed: seed(10.2, 100) },
    'node-2': { seed: seed(12.1, 200) },
  });

  test('at first, all who were found at the moment of the first', () => {
    // The start is the earliest seed, 10, although the video stands at 12; five seconds more give
    // 15.
    const fresh = plan(tracked);
    expect(fresh).toMatchObject({ startT: 10, endT: 15, follow: { 'node-0': { seed: seed(10, 0) } } });
    expect(fresh.follow['node-0']!.track).toBeUndefined();
    expect(placesOf(fresh)).toEqual([
      ['node-0', 0],
      ['node-1', 100],
    ]);
  });

  test('later, those who run and those who have just joined', () => {
    const later = plan(tracked, { mode: 'continue', duration: 0 });
    // With duration 0 the run ends 120 seconds after its start, well before the 600 seconds of the
    // video.
    expect(later).toMatchObject({ startT: 12, endT: 132 });
    // node-0 comes from its track, which is at 20 by second 12, and not from its seed at 0. node-1
    // has no track and its seed is 1.8 seconds away, so it is left out.
    expect(placesOf(later)).toEqual([
      ['node-0', 20],
      ['node-2', 200],
    ]);
    const joined = withTracks(tracked, later, { 'node-0': track(12, 20, 60), 'node-2': track(12, 200, 250) });
    // Second 12 is in both the kept part and the new track but must appear once. The old lostAt
    // has to be gone too, or toEqual would fail.
    expect(joined.follow!['node-0']!.track).toEqual({
      startT: 10,
      endT: 13,
      points: [seed(10, 0), seed(11, 10), seed(12, 20), seed(13, 60)],
    });
    expect(joined.follow!['node-2']!.track!.startT).toBe(12);
    // The later of the old end, 10.04, and the last second followed, 13.
    expect(joined.endTime).toBe(13);
  });

  test('nobody, where nobody was found', () => {
    expect(plan(link({}))).toBeNull();
    // A seed at 3 is 9 seconds away from where the video stands, so it gives no target.
    expect(plan(link({ 'node-0': { seed: seed(3, 0) } }), { mode: 'continue' })).toBeNull();
  });
});

describe('what is told at the end', () => {
  const fresh = plan(link({ 'node-0': { seed: seed(10, 0) } }));
  const result = { tracks: { a: track(10, 0, 1, 2, 3), b: track(10, 0, 1) }, lost: [], missing: [] };
  const told = (change: object) => followNotices(fresh, { ...result, ...change }).map(({ en }) => en);
  // The tracks stay in the second row, which shows that a loss suppresses the success notice.
  test.each([
    ['all', {}, ['2 players tracked for 3.0s']],
    [
      'some',
      {
        missing: ['c'],
        lost: [
          { key: 'b', t: 11.04 },
          { key: 'a', t: 12 },
        ],
      },
      [
        "1 point had no player under it — move onto the player's feet and track again",
        'Player lost at 11.0s — drag the drawing onto him there, then right-click it: "Continue tracking from here"',
      ],
    ],
    ['none', { tracks: {}, error: 'aborted' }, ['Tracking cancelled']],
  ])('%s were followed', (_, change, texts) => expect(told(change)).toEqual(texts));
});
