/*
 * Tests how drawings stay with the players they follow: reading a place from a track, finding the
 * anchors of an element, moving it, and changing tracks after a correction, a cut or a deletion.
 * Small builders make tracks with one point a second on row 0, so most expectations are plain
 * columns. Several constants serve more than one check, so the tested functions must not change
 * what they are given. Where `toBe` compares elements or lists, getting the same object back is
 * the sign that nothing has moved.
 */
import { describe, expect, test } from 'vitest';
import type { DrawingElement, FollowMap, FollowTrack } from '../drawingElement';
import { applyFollowTracks, applyFollowTracksToElement, followTrackOffsetAt } from './applyFollowTracks';
import { reindexFollowNodesAfterDelete, shiftFollowTracksFrom, truncateFollowTracks } from './editTracks';
import { followAnchorsOf } from './followAnchors';
import { type FindFeet, seedFollowAnchors, settleMovedElement } from './seeds';
import { followTrackPositionAt, trackElementPositionAt } from './trackPosition';

const element = (tool: string, fields: Partial<DrawingElement> = {}): DrawingElement => ({
  id: 'el-1',
  tool,
  ...fields,
});
/** One point a second, at these columns. */
const track = (...xs: number[]): FollowTrack => ({
  startT: 0,
  endT: xs.length - 1,
  points: xs.map((x, t) => ({ t, x, y: 0 })),
});
const seed = { t: 0, x: 0, y: 0 };
const following = (key: string, way: FollowTrack): FollowMap => ({ [key]: { seed, track: way } });
/**
 * Works for maps with a tracked 'center' only; the pairs are second and column.
 */
const columns = (follow: FollowMap) => follow.center!.track!.points.map(({ t, x }) => [t, x]);

describe('where a followed player is', () => {
  // The curve gives 5.625 and not the 5 of a straight line: (9·0 + 9·10 − 0 − 0) / 16, the middle
  // of a Catmull-Rom piece. Outside its time a track stays at its first or last point.
  test.each([
    ['between two points', [0, 10, 20, 30], 1.5, 15],
    ['on a curve through its points', [0, 0, 10, 0], 1.5, 5.625],
    ['before the track', [5, 10], -1, 5],
    ['behind it', [5, 10], 9, 10],
    ['with a single point', [7], 3, 7],
    ['without any', [], 3, undefined],
  ])('%s', (_, xs, t, x) => expect(followTrackPositionAt(track(...xs), t)?.x).toBe(x));

  test('foreign tracks without points move nothing', () => {
    const broken = { startT: 0, endT: 1 } as FollowTrack;
    // Two nulls are long enough for a track; `isTracked` turns them away because the first and
    // last point must exist.
    const empty = following('center', { ...broken, points: [null, null] as never });
    const still = element('circle', { x: 1, y: 1, follow: empty });
    expect(applyFollowTracksToElement(still, 1)).toBe(still);
    expect(followTrackOffsetAt(broken, 1)).toEqual({ dx: 0, dy: 0 });
    const ring = element('circle', { x: 1, y: 1, follow: following('center', broken) });
    expect(applyFollowTracksToElement(ring, 1)).toBe(ring);
    // `mapTracks` passes over an anchor whose track has no points, so the cut does not even set
    // `endT`.
    expect(truncateFollowTracks(ring.follow!, 1)).toEqual(ring.follow);
  });

  // The later point is listed first, so the result depends on the times and not on the order in
  // the list: half a second of two is a quarter of the way, 2.5 of 10.
  test('elements with a path of their own are followed along it', () => {
    const path = element('motion-path', {
      points: [
        { t: 2, x: 10, y: 0 },
        { t: 0, x: 0, y: 0 },
      ],
    });
    expect(trackElementPositionAt(path, 0.5).x).toBe(2.5);
  });
});

describe('anchors', () => {
  const points = [0, 1, 2, 3].map((x) => ({ x, y: 0 }));
  const line = { x: 1, y: 2, endX: 3, endY: 4 };
  // In the link the third point is tied to token 'a' and drops out, while the fourth has no entry
  // in `nodeIds` at all and still counts as free.
  test.each([
    ['the ends of a line', element('line', line), ['start', 'end']],
    [
      'but not the one tied to a player of the tactics layer',
      element('line', { ...line, tactical: { kind: 'movement', startId: 'a' } }),
      ['end'],
    ],
    [
      'the free points of a link',
      element('connect-nodes', { points, tactical: { kind: 'zone', nodeIds: [null, null, 'a'] } }),
      ['node-0', 'node-1', 'node-3'],
    ],
    ['the place of a ring', element('circle', { x: 1, y: 2 }), ['center']],
    ['none of a plain area', element('area', { points }), []],
  ])('%s', (_, drawn, keys) => expect(followAnchorsOf(drawn).map(({ key }) => key)).toEqual(keys));
});

describe('drawings run with their players', () => {
  test('each end of an arrow with its own, and its bend with both', () => {
    const arrow = element('arrow', {
      x: 0,
      y: 0,
      endX: 100,
      endY: 0,
      bendX: 50,
      bendY: 20,
      follow: { ...following('start', track(0, 10)), ...following('end', track(100, 130)) },
    });
    // The start has gone 10 and the end 30, so the bend goes their mean of 20, from 50 to 70.
    expect(applyFollowTracksToElement(arrow, 1)).toMatchObject({ x: 10, endX: 130, bendX: 70, bendY: 20 });
  });

  test('a list in which nobody has moved stays the same list', () => {
    // The step of 0.04 is below `STILL_PX`, so no offset is recorded and no copy is made.
    const elements = [element('circle', { x: 5, y: 5, follow: following('center', track(5, 5.04)) })];
    expect(applyFollowTracks(elements, 1)).toBe(elements);
  });

  test('a ring keeps its own offsets from the track to which it is bound', () => {
    // The ring stands 5 beside its track. It is moved by the 20 the player has gone, to 25, and
    // not put on the track's own place.
    const ring = element('circle', { x: 5, y: 5, offsetX: 0, follow: following('center', track(0, 20)) });
    expect(applyFollowTracksToElement(ring, 1)).toMatchObject({ x: 25, offsetX: 0 });
  });
});

describe('changes of tracks', () => {
  const way = following('center', { ...track(0, 10, 20), lostAt: 2 });
  // The place at 1.5 seconds, before and after a shift of 5. It is not 15, because the curve
  // flattens towards the last point: (9·10 + 9·20 − 0 − 20) / 16.
  const [before, after] = [expect.closeTo(15.625, 9), expect.closeTo(20.625, 9)];

  test('a correction begins where it was made', () => {
    // No point lies at 1.5, so two are put in: one a millisecond earlier at the old place, which
    // keeps the way until there as it was, and one at the corrected place.
    expect(columns(shiftFollowTracksFrom(way, 1.5, 5, 0))).toEqual([
      [0, 0],
      [1, 10],
      [1.499, before],
      [1.5, after],
      [2, 25],
    ]);
    // Here a point lies at the very moment; it is shifted itself, and none is added.
    expect(columns(shiftFollowTracksFrom(way, 1, 5, 0))).toEqual([
      [0, 0],
      [1, 15],
      [2, 25],
    ]);
  });

  test('a track that is cut ends there, and nobody is lost any more', () => {
    const cut = truncateFollowTracks(way, 1.5);
    expect(columns(cut)).toEqual([
      [0, 0],
      [1, 10],
      [1.5, before],
    ]);
    expect(cut.center!.track).toMatchObject({ endT: 1.5 });
    // `toMatchObject` passes over additional fields, so the absence of `lostAt` needs a check of
    // its own.
    expect(cut.center!.track).not.toHaveProperty('lostAt');
  });

  test('what belongs to later points moves up when one is deleted', () => {
    // Each seed carries its first index as its column, which shows afterwards whose anchor stands
    // under which key: the 2 of 'node-2' is found under 'node-1'.
    const follow = Object.fromEntries(
      ['node-0', 'node-1', 'node-2', 'start'].map((key, x) => [key, { seed: { ...seed, x } }]),
    );
    const left = reindexFollowNodesAfterDelete(follow, 1);
    expect(Object.entries(left).map(([key, anchor]) => [key, anchor.seed.x])).toEqual([
      ['node-0', 0],
      ['node-1', 2],
      ['start', 3],
    ]);
  });
});

describe('on whom a drawing lies', () => {
  /** One stands at each hundred, with his feet on row 0. */
  const findFeet: FindFeet = ({ x }) => (x < 1000 ? { x: 100 * Math.round(x / 100), y: 0 } : null);
  // Moves at second 0 unless `rest` sets another time or names the dragged handle.
  const moved = (before: DrawingElement, after: Partial<DrawingElement>, rest = {}) =>
    settleMovedElement(before, { ...before, ...after }, { time: 0, findFeet, ...rest });
  const seedsOf = ({ follow }: Pick<DrawingElement, 'follow'>) =>
    Object.entries(follow ?? {}).map(([key, anchor]) => [key, anchor.seed.x]);

  test('rings need a player, points of a link do not', () => {
    const ring = element('circle', { x: 110, y: 5 });
    expect(seedFollowAnchors(ring, 3, findFeet)).toEqual({ center: { seed: { t: 3, x: 100, y: 0 } } });
    // From column 1000 on `findFeet` finds nobody. The ring then gets no anchors at all, while the
    // point of the link below is seeded where it lies.
    expect(seedFollowAnchors({ ...ring, x: 1500 }, 3, findFeet)).toBeNull();
    const link = element('connect-nodes', {
      points: [
        { x: 210, y: 0 },
        { x: 1500, y: 9 },
      ],
    });
    expect(seedsOf({ follow: seedFollowAnchors(link, 3, findFeet)! })).toEqual([
      ['node-0', 200],
      ['node-1', 1500],
    ]);
  });

  test('is found anew when it is moved, also at the start of its track', () => {
    const ring = element('circle', { x: 100, y: 0, follow: following('center', track(100, 150)) });
    const onOther = moved(ring, { x: 390 });
    expect(seedsOf(onOther)).toEqual([['center', 400]]);
    // The new seed names the other player, but the old track is left as it was.
    expect(onOther.follow!.center!.track).toEqual(track(100, 150));
    const alone = { ...ring, follow: { center: { seed } } };
    expect(moved(alone, { x: 1500 }).follow).toEqual({});
    // The place is unchanged, so nobody is looked for: a new search would have moved the seed from
    // 0 to 100.
    expect(moved(alone, { x: 100, radius: 70 })).toEqual({ ...alone, radius: 70 });
  });

  test('while it runs, only its way from there on is corrected', () => {
    const ring = element('circle', { x: 0, y: 0, follow: following('center', track(0, 10, 20)) });
    const corrected = moved(ring, { x: 5 }, { time: 1 });
    // The stored place stays at 0; the 5 by which the ring was dragged goes into the track from
    // second 1 on.
    expect(corrected.x).toBe(0);
    expect(columns(corrected.follow!)).toEqual([
      [0, 0],
      [1, 15],
      [2, 25],
    ]);
  });

  test('who was lost has run from where he was last seen to where he is shown again', () => {
    const lost = { ...track(0, 10), lostAt: 1 };
    const ring = element('circle', { x: 0, y: 0, follow: following('center', lost) });
    // At second 3 the track still rests at 10, and 50 more makes 60. No point is put in just
    // before, so the way runs evenly from the last sighting instead of jumping at the end.
    expect(columns(moved(ring, { x: 50 }, { time: 3 }).follow!)).toEqual([
      [0, 0],
      [1, 10],
      [3, 60],
    ]);
  });

  test('one point of a link is corrected alone; one without a track is looked for where it was put', () => {
    const points = [
      { x: 0, y: 0 },
      { x: 100, y: 0 },
      { x: 200, y: 0 },
    ];
    const follow: FollowMap = {
      ...following('node-0', track(0, 10, 20)),
      ...following('node-1', track(100, 110, 120)),
      'node-2': { seed },
    };
    const link = element('connect-nodes', { points, follow });
    // `with` copies the list, so both drags start from the same unmoved points.
    const dragged = (index: number, x: number) =>
      moved(link, { points: points.with(index, { x, y: 0 }) }, { time: 1, handle: `point-${index}` });
    const corrected = dragged(1, 130);
    expect(corrected.points).toEqual(points);
    // Only the anchor of the dragged handle is changed; the other one is even the same object.
    expect(corrected.follow!['node-0']).toBe(follow['node-0']);
    expect(followTrackPositionAt(corrected.follow!['node-1']!.track!, 2)!.x).toBe(150);
    const found = dragged(2, 690);
    expect(found.points![2]!.x).toBe(690);
    // Without a track there is nothing to correct: the point itself is stored at 690, and the seed
    // takes the feet found nearby at 700.
    expect(found.follow!['node-2']).toEqual({ seed: { t: 1, x: 700, y: 0 } });
  });
});
