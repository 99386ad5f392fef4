/*
 * Pins down how tagged events are classified and marked, and where keeper actions stand and can be
 * pressed. The first two tests are tables whose rows pair an event with the expected answer. The
 * keeper test goes from events to markers and then from a pressed point back to an event.
 */
import { expect, test } from 'vitest';
import { event } from '../samples/testEvents';
import { dashboardChallengeKind } from '../stats/dashboardChallenges';
import { plotMarkOf } from './actionPlot';
import { keeperEventAt, keeperMarkers } from './keeperMap';

// The same tag can count differently by type: "Dispossessed" leaves a tackle a tackle, but turns a
// pressure into "dispossessed".
test.each([
  ['tackle', { Context: 'Dispossessed' }, 'tackle'],
  ['ball-loss', {}, 'dispossessed'],
  ['ball-loss', { Outcome: 'Lost' }, 'fail'],
  ['pressure', {}, 'tackle'],
  ['pressure', { Context: 'Dispossessed' }, 'dispossessed'],
  ['aerial-duel', { Outcome: 'Won' }, 'shield'],
  ['aerial-duel', { Outcome: 'Lost' }, 'fail'],
  ['pass', { Type: 'Hold up' }, 'shield'],
  ['hb-fast-break', {}, 'dribble'],
  ['hb-turnover', {}, 'dispossessed'],
] as const)('a %s tagged %j is drawn as the challenge "%s"', (type, tags, kind) => {
  expect(dashboardChallengeKind(event(type, tags as Record<string, string>))).toBe(kind);
});

test.each([
  ['Goal', 'dot', '#facc15'],
  ['Saved', 'dot', '#8BC412'],
  ['Blocked', 'cross', '#DC2626'],
  ['', 'dot', '#cbd5e1'],
])('a shot with the outcome "%s" is a %s', (outcome, shape, color) => {
  expect(plotMarkOf(event('shot', { Outcome: outcome }), 'shot')).toMatchObject({ shape, color });
});

test('a keeper acts in front of the left goal, whichever he kept; a press plays the disc that is seen', () => {
  const at = (id: string, x: number, y: number) => event('gk-saved-shot', {}, { id, x, y });
  const [ofHome] = keeperMarkers([at('home', 10, 20)], true);
  // The places are mirrored in both directions, 10 and 20 against 90 and 80, so both must land on
  // one point.
  const [ofAway] = keeperMarkers([at('away', 90, 80)], false);
  expect(ofAway).toMatchObject({ x: ofHome!.x, y: ofHome!.y });

  const markers = keeperMarkers([at('under', 0, 0), at('over', 2, 0), event('gk-smother')], true);
  const [under, over] = markers;
  const hit = (x: number) => keeperEventAt(markers, { x, y: under!.y })?.id;
  // The last two presses bracket the reach of a disc: 15 to the right of its centre still hits, 17
  // misses.
  expect([hit(over!.x), hit(under!.x), hit(under!.x - 10), hit(over!.x + 15), hit(over!.x + 17)]).toEqual([
    'over',
    'under',
    'under',
    'over',
    undefined,
  ]);
});
