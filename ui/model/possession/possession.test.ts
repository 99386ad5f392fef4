/*
 * Checks the way from tagged events to a team's possession summary, for both sources: phase
 * markers and single players' actions. Short match texts or hand-made markers become events, the
 * window functions turn these into spells with a side, and the summary counts seconds, shares and
 * regains from the spells. The expected values fix the limits that are easy to shift by accident:
 * when neighbouring spells join, how far an event without a clip reaches, and how long a regain
 * may take.
 */
import { expect, test } from 'vitest';
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { readMatch } from '../samples/matchText';
import { phaseMarkerSide } from './phaseSides';
import {
  matchPossessionFromIndividual,
  matchPossessionFromPhases,
  possessionFromIndividualEvents,
  possessionFromPhaseMarkers,
} from './possessionSummary';
import { individualPossessionWindows, type PossessionWindow, phaseMarkerWindows } from './possessionWindows';

/**
 * A text line gives a time or a from-to span, then the team and the type, and for single actions
 * also a player and a place.
 */
const eventsOf = (text: string) => readMatch(text).events;

const spans = (windows: readonly PossessionWindow[]) =>
  windows.map(({ side, start, end }) => `${start}-${end} ${side}`);

/**
 * Has no clip unless the fields bring one, so the windows must work out its span from the
 * timestamp. The fields come last and can replace any default.
 */
const marker = (type: string, timestamp: number, fields: Partial<MatchEvent> = {}): MatchEvent => ({
  ...{ id: `${type}-${timestamp}`, type, timestamp, playerId: '', teamId: 'home' },
  ...fields,
});

// The type decides first, and sub-tags settle set pieces and goals. "action-1" is in no list, so
// its label decides: one sign between "Low" and "Block" is accepted, two blanks are not.
test.each([
  ['phase-att-3rd', '', {}, 'neutral'],
  ['phase-kick-off', '', {}, 'possession'],
  ['phase-goal', 'Goal', { Side: 'Att' }, 'possession'],
  ['phase-goal', 'Goal', { Side: 'Def' }, 'out'],
  ['phase-corner-kick', 'Corner Kick', {}, 'neutral'],
  ['phase-corner-kick', 'Corner Kick', { Side: 'Def' }, 'out'],
  ['phase-Throw-In', 'Throw-in', { Side: 'هجوم' }, 'possession'],
  ['action-1', 'Low/Block', {}, 'out'],
  ['action-1', 'Boxatt', {}, 'possession'],
  ['action-1', 'Low  Block', {}, 'neutral'],
  ['action-1', 'تقدم', {}, 'possession'],
  ['', undefined, {}, 'neutral'],
])('the marker %j labelled %j with %j says "%s"', (type, eventLabel, tags, side) => {
  // The category plays no part in the result, as the side is read from the value alone.
  const subTags = Object.entries(tags).map(([category, value]) => ({ category, value }));
  expect(phaseMarkerSide({ type, eventLabel, subTags })).toBe(side);
});

test('a match by its phases: who had the ball, who pressed, how fast it was won back', () => {
  const events = eventsOf(`
    10-40 home phase-build-up, 40-70 home phase-high-press, 70-90 home phase-att-trans,
    85-100 home phase-final-third, 100-104 home phase-low-block
    40-60 away phase-build-up`);
  const { home, away, sport } = matchPossessionFromPhases({ sport: 'football', events });
  expect(sport).toBe('football');
  expect(spans(home.segments)).toEqual([
    '10-40 possession',
    '40-70 out',
    // Two phases of the attack that touch are one.
    '70-100 possession',
    '100-104 out',
  ]);
  // 60 of 94 tagged seconds are 63.8 percent. There are two spells without the ball but one
  // regain, since nothing follows the low block; its 4 seconds still count in secPerRegain, (30 +
  // 4) / 1. The joined attack carries the type of its later phase.
  expect(home).toMatchObject({
    ...{ possessionSec: 60, outSec: 34, possessionPct: 63.8, outPct: 36.2 },
    ...{ possessionWindows: 2, outWindows: 2, regains: 1, avgRegainSec: 30, secPerRegain: 34 },
    pressByHeight: { high: { windows: 1, durationSec: 30 }, low: { windows: 1, durationSec: 4 } },
    regainSamples: [
      {
        lostAt: 40,
        regainedAt: 70,
        pressHeight: 'high',
        outType: 'phase-high-press',
        inType: 'phase-final-third',
      },
    ],
  });
  // The away team has no spell without the ball, so its share is 100 percent of its own 20 tagged
  // seconds, whatever the home team's tags say.
  expect(away).toMatchObject({ possessionSec: 20, possessionPct: 100, regains: 0, medianRegainSec: null });
});

// A marker without a clip starts 5 seconds before its timestamp: 20 gives 15, 61 gives 56 and 100
// gives 95. The last one runs to the match end passed in, 120.
test('markers without clips last until the next one, and take nothing twice', () => {
  const imported = [
    marker('phase-build-up', 20),
    marker('phase-high-press', 60, { startClip: 57, endClip: 58 }),
    marker('phase-att-trans', 61),
    marker('phase-low-block', 100),
  ];
  // The third reaches back to 56, over the press and into the build-up.
  expect(spans(phaseMarkerWindows(imported, 'home', 120))).toEqual([
    '15-56 possession',
    '56-95 possession',
    '95-120 out',
  ]);
  // 41 seconds and 39 seconds: the overlap is not counted twice.
  expect(possessionFromPhaseMarkers(imported, 'home', 120).possessionSec).toBe(80);
});

// Phases of one side join over a gap of less than half a second: 0.49 joins, 0.5 does not. Two
// phases over the same span leave one window, even when their sides differ.
test.each([
  ['0-10 home phase-build-up, 10.49-20 home phase-progression', 1],
  ['0-10 home phase-build-up, 10.5-20 home phase-progression', 2],
  ['0-10 home phase-build-up, 0-10 home phase-progression', 1],
  ['0-10 home phase-high-press, 0-10 home phase-progression', 1],
])('phases "%s" make %d windows', (text, count) => {
  expect(phaseMarkerWindows(eventsOf(text), 'home')).toHaveLength(count);
});

test('actions of one side are one spell while they are less than 10 seconds apart', () => {
  // The clip runs for one second from the given start, and the gap is measured from its end: after
  // a pass at 0, one at 10.9 is 9.9 seconds away and one at 11 is 10.
  const pass = (from: number) => marker('pass', from + 0.5, { startClip: from, endClip: from + 1 });
  const spell = (...starts: number[]) => spans(individualPossessionWindows(starts.map(pass), 'home'));
  expect(spell(0, 10.9)).toEqual(['0-11.9 possession']);
  expect(spell(0, 11)).toEqual(['0-1 possession', '11-12 possession']);
});

test('single actions tell the same of both teams, each in its own direction', () => {
  const events = eventsOf(`
    10 home pass 7, 20 home ball-loss 7, 25 home pressure 9 @80,50, 40 home ball-recovery 9, 44 home pass 9
    10 away pressure 4 @80,50, 15 away tackle 4 @80,50, 30 away interception 4`);
  const { home, away } = matchPossessionFromIndividual({ sport: 'football', events });
  // An action reaches from 3 seconds before to 5 after its time. The loss at 20 and the pressure
  // at 25 overlap and become 17-30, and the ball is back at 37, which makes the regain 20 seconds.
  expect(spans(home.segments)).toEqual(['7-15 possession', '17-30 out', '37-49 possession']);
  expect(home).toMatchObject({ regains: 1, avgRegainSec: 20, pressByHeight: { high: { windows: 1 } } });
  // Both pressures are at x = 80, which is high up for the home team and low for the away team.
  expect(away).toMatchObject({ regains: 1, pressByHeight: { high: { windows: 0 }, low: { windows: 1 } } });

  // The type is trimmed and the disabled button ignored, so passes alone count. The away team made
  // none and has no percentage.
  const buttons = [{ eventType: ' pass ' }, { eventType: 'pressure', disabled: true }];
  const passesOnly = matchPossessionFromIndividual({ sport: 'football', events, buttons });
  expect(passesOnly.home).toMatchObject({ outSec: 0, possessionPct: 100 });
  expect(passesOnly.away.possessionPct).toBeNull();
});

// The time runs from the start of the press at 0, not from its end at 9, and the limit of 180
// seconds still counts.
test.each([
  [180, 1],
  [180.5, 0],
])('a ball won back after %d seconds gives %d regains', (gap, regains) => {
  const events = eventsOf(`0-9 home phase-high-press, ${gap}-200 home phase-build-up`);
  expect(possessionFromPhaseMarkers(events, 'home').regains).toBe(regains);
});

// A time that is no number, a team in other spelling, a missing type and an unrelated type must
// all drop out without turning a sum into NaN.
test('what says nothing of possession changes nothing', () => {
  const noise = [
    marker('phase-build-up', Number.NaN),
    marker('pass', Number.NaN),
    marker('pass', 10, { teamId: 'Home' as TeamSide }),
    { ...marker('', 12), type: undefined } as unknown as MatchEvent,
    marker('highlight', 14),
  ];
  for (const events of [[], noise]) {
    for (const of of [possessionFromPhaseMarkers, possessionFromIndividualEvents]) {
      expect(of(events, 'home')).toMatchObject({
        ...{ possessionSec: 0, possessionPct: null, outPct: null, avgRegainSec: null, secPerRegain: null },
        segments: [],
      });
    }
  }
});
