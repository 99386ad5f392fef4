/*
 * Checks how phase markers become press windows and how the passes, defensive actions and
 * recoveries around them become a team's PPDA. Matches are mostly written as short text, where a
 * range is a clip and a single number a moment, so expected times can be worked out from it. Where
 * PPDA is computed, home presses and attacks to the right, so a large x means a high press.
 */
import { expect, test } from 'vitest';
import type { MatchEvent, Sport } from '../../core/data/records';
import { readMatch } from '../samples/matchText';
import { event } from '../samples/testEvents';
import { matchPossessionFromPhases } from './possessionSummary';
import { computePpda } from './ppda';
import { pressHeightOfMarker } from './pressHeights';
import { pressWindowsFromPhaseMarkers } from './pressWindows';

const eventsOf = (text: string) => readMatch(text).events;
const ppdaOfHome = (events: MatchEvent[], more = {}) =>
  computePpda({ sport: 'football', events, teamId: 'home', attackRight: true, ...more });

const spans = (events: MatchEvent[]) =>
  pressWindowsFromPhaseMarkers(events, 'home', 'football').map(
    ({ height, start, end }) => `${start}-${end} ${height}`,
  );

// A known type decides first, and among those only a defensive transition lets a sub-tag for the
// third change its height: mid alone, low with 'Def 3rd'. For other types the words decide, and
// formations are read from the label with optional spaces and dash, so '6 – 0' is low.
test.each<[string, string, Record<string, string>, Sport, string | null]>([
  ['phase-high-press', '', {}, 'football', 'high'],
  ['phase-def-trans', '', {}, 'football', 'mid'],
  ['phase-def-trans', '', { Third: 'Def 3rd' }, 'football', 'low'],
  ['phase-def-trans', '', { Third: 'ثلث هجومي' }, 'football', 'high'],
  ['hb-phase-5-1-defence', '5-1 Defence', {}, 'handball', 'mid'],
  ['hb-phase-attack-to-defence', 'Attack to Defence', { Third: 'Att 3rd' }, 'handball', 'high'],
  ['action-1', '6 – 0', {}, 'handball', 'low'],
  ['action-1', 'ضغط عالٍ', {}, 'football', 'high'],
  ['action-1', 'Low-Block', {}, 'football', null],
  // Types of users' buttons are times: they mean nothing, nor do digits within longer numbers.
  ['action-1766651600123', 'Counter', {}, 'football', null],
  ['action-1', 'Minute 51', {}, 'football', 'mid'],
  ['action-1', 'Drill 151', {}, 'football', null],
  ['action-1', 'Zone 6 05', {}, 'football', null],
])('the marker %j labelled %j with %j presses in %s: %s', (type, eventLabel, tags, sport, height) => {
  expect(pressHeightOfMarker(event(type, tags, { eventLabel }), sport)).toBe(height);
});

test('a press lasts until another phase begins, but keeps the seconds before the next button was pressed', () => {
  // The recorded attack starts three seconds before its press, which ended the high press.
  expect(spans(eventsOf('10-40 home phase-high-press, 37-60 home phase-att-trans'))).toEqual(['10-40 high']);
  expect(spans(eventsOf('10-40 home phase-high-press, 30-60 home phase-att-trans'))).toEqual(['10-30 high']);
  // A marker with a press height of its own ends the press even in those last seconds, so the
  // windows meet at 37 and do not overlap.
  expect(spans(eventsOf('10-40 home phase-high-press, 37-60 home phase-mid-press'))).toEqual([
    '10-37 high',
    '37-60 mid',
  ]);
  expect(spans(eventsOf('10-40 home phase-high-press, 20-60 away phase-build-up'))).toEqual(['10-40 high']);
});

test('markers without clips press until the next phase or the end of the match', () => {
  const phase = (type: string, timestamp: number, fields = {}) =>
    event(type, {}, { id: `${type}${timestamp}`, timestamp, ...fields });
  // The high press runs to the marker at 20, which has no height and opens no window. The low
  // block has only a clip end, 2 seconds after its timestamp, so as much is taken before it: 50 -
  // 2 = 48.
  expect(
    spans([
      phase('phase-high-press', 10),
      phase('phase-goal', 20),
      phase('phase-low-block', 50, { endClip: 52 }),
      phase('pass', 80),
    ]),
  ).toEqual(['10-20 high', '48-52 low']);
  expect(spans([phase('phase-high-press', 10), phase('pass', 80)])).toEqual(['10-81 high']);
});

const PRESS = `
  10-40 home phase-high-press, 37-60 home phase-att-trans, 100-130 home phase-low-block
  12 away pass, 14 away pass, 15 away pass, 20 home pressure 9 @70,50, 39 home ball-recovery 9 @70,50
  45 away pass, 105 away pass, 110 home tackle 4, 150 home ball-recovery 4 @20,50`;

test('passes and defensive actions count inside the press, at its height', () => {
  // The windows are 10-40 and 100-130. Away passes at 12, 14, 15 and 105 fall inside, the one at
  // 45 does not; home defends at 20, 39 and 110, which gives 4 / 3 = 1.33. The recovery at 39
  // counts as a defensive action too.
  const stats = ppdaOfHome(eventsOf(PRESS));
  expect(stats).toMatchObject({
    ppda: 1.33,
    totals: { windows: 2, durationSec: 60, defActions: 3, oppPasses: 4, recoveries: 1 },
    byHeight: {
      high: { windows: 1, defActions: 2, oppPasses: 3, ppda: 1.5 },
      mid: { windows: 0, ppda: null },
      low: { defActions: 1, oppPasses: 1, ppda: 1 },
    },
    // The second recovery came 50 seconds after the press began, too late to belong to it.
    recovery: { count: 2, durations: [29], avgSec: 29, medianSec: 29, oppHalf: 1, oppHalfPct: 50 },
  });
  expect(stats.recovery.thirds).toEqual({ def: 1, mid: 0, att: 1, total: 2 });
  expect(stats.recovery.thirdPct).toEqual({ def: 50, mid: 0, att: 50 });
});

test.each([
  ['45', 45],
  ['45.5', undefined],
])('a recovery %s seconds after a press began takes %s', (seconds, duration) => {
  // The press is over at 10, so only its start ties the recovery to it, and that may lie at most
  // 45 seconds back.
  const events = eventsOf(`0-10 home phase-high-press, ${seconds} home ball-recovery 9`);
  expect(ppdaOfHome(events).recovery.durations[0]).toBe(duration);
});

test('without press markers only boards of single players have a PPDA, from all their actions', () => {
  const events = eventsOf(`
    1 away pass, 2 away pass, 4 home pressure 9 @80,50, 9 home ball-recovery 9 @20,50
    20 away pass, 21 away pass @80,50, 23 home tackle 4, 30 home pass 4`);
  expect(ppdaOfHome(events)).toMatchObject({
    ppda: null,
    totals: { windows: 0, defActions: 0, oppPasses: 0 },
    recovery: { count: 1, durations: [], oppHalfPct: 0 },
  });
  const fallback = ppdaOfHome(events, { individualFallback: true });
  // Heights now come from the place of each event, and one without a place counts as mid, as the
  // tackle and three passes do. The recovery at 9 took 8 seconds because the first window opens at
  // 1.
  expect(fallback).toMatchObject({
    ppda: 1.33,
    totals: { windows: 2, defActions: 3, oppPasses: 4, recoveries: 1 },
    byHeight: {
      high: { defActions: 1, oppPasses: 1 },
      mid: { defActions: 1, oppPasses: 3 },
      low: { defActions: 1 },
    },
    recovery: { durations: [8] },
  });
  const buttons = [{ eventType: 'pass' }, { eventType: 'tackle' }];
  expect(ppdaOfHome(events, { individualFallback: true, buttons }).ppda).toBe(4);
  expect(ppdaOfHome([], { individualFallback: true })).toMatchObject({ ppda: null, windows: [] });
});

test('a handball match has its own phases of defence', () => {
  const events = eventsOf(`
    0-30 home hb-phase-outside-9m, 30-60 home hb-phase-5-1-defence, 57-80 home hb-phase-fast-break
    40 away hb-pass, 45 away hb-pass, 58 home hb-steal 4`);
  // The fast break starts within the last seconds of the defence clip, so the press keeps its 30
  // seconds and the steal at 58 counts: 2 passes / 1 action.
  expect(ppdaOfHome(events, { sport: 'handball' })).toMatchObject({
    ppda: 2,
    byHeight: { mid: { windows: 1, durationSec: 30, recoveries: 1 } },
  });
  // Possession gives those seconds to the attack instead: 30 + 23 = 53 with the ball, 57 - 30 = 27
  // without.
  expect(matchPossessionFromPhases({ sport: 'handball', events }).home).toMatchObject({
    ...{ possessionSec: 53, outSec: 27, avgRegainSec: 27 },
    pressByHeight: { mid: { windows: 1 } },
  });
});
