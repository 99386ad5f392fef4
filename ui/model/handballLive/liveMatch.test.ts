/*
 * Checks the path from stored live events to what is shown of them: the report, and the insights,
 * alerts, talk card, story, momentum, clips and suspensions. Matches are written as short lines of
 * text, which match splits and live turns into stored events; reportOf then builds a report of
 * them with two small squads. The expected figures are worked out by hand from these lines, so a
 * changed line changes several numbers at once.
 */
import { expect, test } from 'vitest';
import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import { eventPerson } from '../eventPerson';
import { buildHbLiveAlerts } from './alerts';
import { hbPlayerText } from './figures';
import {
  decodeHbLiveEvent,
  HB_LIVE_EVENT_TYPES,
  type HbLiveResult,
  hbLiveScore,
  isHandballLiveEvent,
} from './liveEvents';
import { buildHandballLiveReport } from './liveReport';
import { buildHbMatchStory } from './matchStory';
import { buildHbMomentum } from './momentum';
import { buildHbReportClips } from './reportClips';
import { withSquadPlayers } from './squadPlayers';
import { activeHbSuspensions, hbManpower, hbPlayersOnCourt, hbSuspensionsOf } from './suspensions';
import { buildHbTimeoutCard } from './timeoutCard';

/**
 * Shared by the whole file, so that equal lines still become events with ids of their own.
 */
let count = 0;

/** "75 home goal 7 left_9m fb c4 d5-1 a3-3": clock, side, result, shirt, then what is known of it. */
function live(text: string): MatchEvent {
  const [clock = '0', teamId, result, shirt, ...rest] = text.trim().split(' ');
  const side = teamId as TeamSide;
  // The letter must be followed by a digit: "c4" gives "4" and "d5-1" gives "5-1", while
  // "center_6m" is not taken for a corner.
  const tagged = (letter: string) => rest.find((word) => new RegExp(`^${letter}\\d`).test(word))?.slice(1);
  const flags = [rest.includes('fb') && 'fast_break', rest.includes('eg') && 'empty_goal'].filter(Boolean);
  // An empty text is stored as an empty tag, as for a zone that was not given; undefined leaves
  // the tag out.
  const tags: Record<string, string | undefined> = {
    HbLiveZone: rest.find((word) => word.includes('_') || word === 'long') ?? '',
    HbAttackSystem: tagged('a') ?? '',
    HbDefenseSystem: tagged('d') ?? '',
    HbHalf: Number(clock) >= 1800 ? '2' : '1',
    HbClock: clock,
    HbFlags: flags.join(',') || undefined,
    HbGoalCorner: tagged('c'),
  };
  const subTags = Object.entries(tags).flatMap(([category, value]) =>
    value === undefined ? [] : [{ category, value }],
  );
  count += 1;
  // "7" becomes "home-7" or "away-7", the form of the squad ids below. "#9" becomes "opp-shirt-9"
  // whatever the side, so it belongs in away lines. A missing shirt or "-" names nobody.
  const playerId =
    !shirt || shirt === '-' ? '' : shirt.startsWith('#') ? `opp-shirt-${shirt.slice(1)}` : `${side}-${shirt}`;
  const type = HB_LIVE_EVENT_TYPES[result as HbLiveResult];
  return { id: `e${count}`, type, timestamp: Number(clock), playerId, teamId: side, subTags };
}
/**
 * One string can hold several events, parted by commas.
 */
const match = (...lines: string[]) => lines.flatMap((line) => line.split(',')).map(live);
const times = (many: number, line: string) => Array.from({ length: many }, () => line);

const squad = (teamId: TeamSide, numbers: number[]): Player[] =>
  numbers.map((number) => ({ id: `${teamId}-${number}`, name: `P${number}`, number, position: '', teamId }));
const squads = { homePlayers: squad('home', [1, 4, 7, 9]), awayPlayers: squad('away', [2, 5]) };
/**
 * What is given in more comes last and can replace the events or squads.
 */
const reportOf = (events: MatchEvent[], more = {}) => buildHandballLiveReport({ events, ...squads, ...more });

// The timestamp of 95 tells where the clock came from: a stored "0" is a real second and is kept,
// whereas a missing or unreadable clock falls back to 95. Corner "0" is likewise a corner, and
// only the empty text gives null.
test.each([
  { name: 'a half that is neither', tags: { HbHalf: '3' }, meta: { half: 1 } },
  { name: 'second 0', tags: { HbClock: '0' }, meta: { clockSec: 0 } },
  { name: 'no clock', tags: {}, meta: { clockSec: 95 } },
  { name: 'a clock that is no number', tags: { HbClock: 'x' }, meta: { clockSec: 95 } },
  { name: 'the first corner', tags: { HbGoalCorner: '0' }, meta: { goalCorner: 0 } },
  {
    name: 'no corner, both flags',
    tags: { HbGoalCorner: '', HbFlags: 'fast_break,empty_goal' },
    meta: { goalCorner: null, fastBreak: true, emptyGoal: true },
  },
])('a stored event with $name is read', ({ tags, meta }) => {
  const subTags = Object.entries(tags).map(([category, value]) => ({ category, value }));
  expect(decodeHbLiveEvent({ type: 'hb-live-goal', timestamp: 95, subTags })).toMatchObject(meta);
});

test('the type alone makes a live event', () => {
  expect(['hb-live-2min', 'hb-goal'].map((type) => isHandballLiveEvent({ type }))).toEqual([true, false]);
  // Without live events the score is null, not 0:0, so that an entered result is not overruled.
  expect(hbLiveScore([])).toBeNull();
  // The save makes no goal.
  expect(hbLiveScore(match('5 away goal #9', '9 home save 7'))).toEqual({ home: 0, away: 1 });
});

test('shots, saves and losses count for the right team', () => {
  const { home, away, homePlayers } = reportOf(
    match(
      ...times(5, '10 home goal 7 left_9m a3-3 d6-0 c4'),
      '20 home save 7 left_9m a3-3 d6-0 c4,21 home miss 4 seven_m,22 home post 4,23 home block 4,24 home goal 9 fb eg,25 home goal 9 eg',
      '30 home turnover 7,31 home offensive_foul 7 left_wing,32 home steal 4,33 home timeout',
    ),
  );
  // Shots are 5 + 1 + 1 + 1 + 1 + 2 = 11, and the two losses make 13 attacks; the steal and the
  // timeout end none. So 7 of 11 gives 64 percent and 7 of 13 gives 54.
  expect(home).toMatchObject({
    goals: 7,
    shots: 11,
    shotPct: 64,
    attacks: 13,
    attackEff: 54,
    turnovers: 2,
    steals: 1,
  });
  // The goal with both flags counts as a fast break alone, which is why emptyGoals is 1 and not 2.
  // Without these two goals 5 of 7 goals and 9 of 11 shots remain.
  expect(home).toMatchObject({
    fbGoals: 1,
    emptyGoals: 1,
    orgGoals: 5,
    orgShots: 9,
    sevenMMade: 0,
    sevenMAtt: 1,
  });
  expect(home.goalGrid[4]).toEqual({ goals: 5, shots: 6 });
  // A save tagged for home is a home shot that was stopped, so it is credited to the away
  // goalkeeper.
  expect(away).toMatchObject({ gkSaves: 1, gkFaced: 10, gkPct: 10 });
  // Home's shots stand under the defence they met, on the away side. Those without a system share
  // one entry; the two losses add no attack to it.
  expect([...away.byDefenseSystem]).toEqual([
    ['6-0', { goals: 5, shots: 6, attacks: 6 }],
    ['—', { goals: 2, shots: 5, attacks: 5 }],
  ]);
  // The turnover has no zone and goes under "none".
  expect([...home.lossesByZone]).toEqual([
    ['none', 1],
    ['left_wing', 1],
  ]);
  expect(homePlayers.map(({ number, goals, shots, rating }) => [number, goals, shots, rating])).toEqual([
    ['7', 5, 6, 2],
    ['9', 2, 2, 2],
    ['4', 0, 3, -2],
  ]);
});

test('opponents in no squad are known by their shirts, and nobody by a question mark', () => {
  const { awayPlayers } = reportOf(match('5 away goal #9,6 away goal -'));
  expect(awayPlayers.map(hbPlayerText)).toEqual(['#9', '#?']);
});

// Number 4 is worn in the home squad only, so it must not be given to the opponent's shirt 4. Once
// a twin also wears 5, "#5" is ambiguous and keeps its shirt id.
test('a typed number is the only player of that side who wears it, and stays a number otherwise', () => {
  const twins = [...squads.awayPlayers, { ...squads.awayPlayers[0]!, id: 'twin', number: 5 }];
  const events = match('5 away goal #2,6 away goal 2,7 away goal #5,8 away goal #4,9 away goal #0');
  const ids = (players: Player[]) => withSquadPlayers(events, players).map(({ playerId }) => playerId);
  const unknown = ['opp-shirt-4', 'opp-shirt-0'];
  expect(ids([...squads.homePlayers, ...squads.awayPlayers])).toEqual([
    'away-2',
    'away-2',
    'away-5',
    ...unknown,
  ]);
  expect(ids([...squads.homePlayers, ...twins])).toEqual(['away-2', 'away-2', 'opp-shirt-5', ...unknown]);
  // The events passed in are left as they were; the ids are replaced in copies.
  expect(events[0]?.playerId).toBe('opp-shirt-2');
  expect([events[0]!, events[3]!].map((event) => eventPerson(event, squads.awayPlayers))).toEqual([
    squads.awayPlayers.find(({ id }) => id === 'away-2')!.name,
    '#4',
  ]);
});

/**
 * Only number 7 and one opponent are on court, enough to follow one player's time.
 */
const seven = { home: ['home-7'], away: ['away-2'] };

// Each time holds the minutes and the goal difference of number 7. A finished match counts to 60
// minutes, a running one to its last event, at 2400 seconds or 40 minutes. The first half ends at
// 1800, so a line-up from 600 on gives 20. Leaving at 1200 spares him the goal at 2400: 2 instead
// of 1.
test.each([
  { name: 'nobody said who plays', more: {}, time: [null, null] },
  { name: 'the whole match', more: { lineupTimeline: [{ clockSec: 0, ...seven }] }, time: [60, 1] },
  {
    name: 'a match that still runs',
    more: { lineupTimeline: [{ clockSec: 0, ...seven }], isOver: false },
    time: [40, 1],
  },
  {
    name: 'he leaves the court, and concedes no more',
    more: {
      lineupTimeline: [
        { clockSec: 0, ...seven },
        { clockSec: 1200, home: [], away: [] },
      ],
    },
    time: [20, 2],
  },
  {
    name: 'the first half, while the second runs',
    more: { lineupTimeline: [{ clockSec: 0, ...seven }], scope: 'h1', isOver: false },
    time: [30, 2],
  },
  {
    name: 'the first half',
    more: { lineupTimeline: [{ clockSec: 600, ...seven }], scope: 'h1' },
    time: [20, 2],
  },
])('minutes and goal difference: $name', ({ more, time }) => {
  const events = match('60 home goal 7,700 home goal 9,2400 away goal 5');
  const { homePlayers } = reportOf(events, more);
  const row = homePlayers.find(({ number }) => number === '7');
  expect([row?.minutes, row?.plusMinus]).toEqual(time);
});

test('insights, alerts and the talk card name what stands out', () => {
  const events = match(
    ...times(4, '10 away goal 5 center_6m d5-1'),
    '11 away save 5 center_6m d5-1',
    ...times(2, '20 home goal 7 left_9m a3-3'),
    ...times(4, '21 home miss 7 left_9m a3-3'),
    ...times(3, '30 home goal 4 fb'),
    ...times(5, '40 home turnover 7'),
    '50 home two_min 7',
  );
  const report = reportOf(events);
  // The order is that of the rules. Their 4 of 5 is 80 percent, our 2 of 6 is 33. The run is 2 + 3
  // goals, since the misses between do not end it. Five turnovers stay below the 8 that would be
  // named.
  expect(report.insights.map(({ textEn }) => textEn)).toEqual([
    'Weakness: our 5-1 defense; they scored 4 of 5.',
    'Weakness: #7 P7; 2 of 6. Look for other solutions.',
    'Weakness: 9m left; 2 of 6. Not working today.',
    'Success: 5 consecutive goals for us.',
    'Watch: their #5 scored 4. Mark him closely.',
    'Success: 3 fast-break goals.',
  ]);
  const alerts = buildHbLiveAlerts({ events, ...squads });
  expect(alerts).toHaveLength(12);
  expect(alerts[6]).toMatchObject({ textEn: '2 min against us — stay calm in 6v7', clockSec: 50 });
  // toMatchObject compares the length of an array too, so there are exactly three things to do.
  expect(buildHbTimeoutCard({ report, homeName: 'A', awayName: 'B' })).toMatchObject({
    scoreLine: 'A 5 : 4 B',
    doNow: [
      { textEn: 'Calm build-up — no risky mid-court passes' },
      { textEn: 'Stabilize 5-1 defense — no gaps behind backs' },
      { textEn: 'Mark #5 — early help and pressure on reception' },
    ],
  });
});

test('a match without events has empty figures and something to say', () => {
  const report = reportOf([]);
  expect(buildHbMomentum(report)).toEqual([{ t: 0, delta: 0, home: 0, away: 0 }]);
  const { doNow } = buildHbTimeoutCard({ report, homeName: 'A', awayName: 'B' });
  expect(doNow.map(({ textEn }) => textEn)).toEqual(['Keep attack rhythm — two clean defensive minutes']);
  expect(buildHbMatchStory({ report, homeName: 'A', awayName: 'B' }).paragraphsEn).toHaveLength(3);
});

test('momentum goes in steps of two minutes', () => {
  // The goal at 100 falls into the step that ends at 120. delta holds the goals of its own step,
  // home and away the score so far, so the second step has delta 0 but still 1:0.
  expect(buildHbMomentum(reportOf(match('100 home goal 7')))).toEqual([
    { t: 120, delta: 1, home: 1, away: 0 },
    { t: 240, delta: 0, home: 1, away: 0 },
  ]);
});

// The goal at 1900 belongs to the second half, hence 1:1 in the first and 1–2 in all. as const
// keeps the first column as literal types, as the standing option needs them.
test.each([
  ['halfTime', 'At half-time it is 1–2.'],
  ['running', 'It is 1–2. First half: 1:1.'],
  ['over', 'The match finished 1–2 (win for B). First half: 1:1.'],
] as const)('the story of a match: %s', (standing, first) => {
  const report = reportOf(match('1 home goal 7,2 away goal 5,1900 away goal 5'));
  const story = buildHbMatchStory({ report, homeName: 'A', awayName: 'B', standing });
  expect(story.paragraphsEn[0]).toBe(first);
});

test('clips stand in the order of the match, whatever video they are in', () => {
  // The latest event is given first, to show that the clips are sorted. The yellow card gets no
  // clip.
  const events = match('1900 away goal #9,2 home turnover 7,3 home yellow 7');
  const clips = buildHbReportClips({ events, ...squads });
  // A clip starts 4 seconds before its event, 1900 to 1896, but not before 0.
  expect(clips.map(({ labelEn, playerNumber, startClip }) => [labelEn, playerNumber, startClip])).toEqual([
    ['Turnover', '7', 0],
    ['Goal against', '9', 1896],
  ]);
  // Beside them stands the shooter.
  const saves = buildHbReportClips({ events: match('1 home save 7,2 away save 5'), ...squads });
  expect(saves.map(({ labelEn }) => labelEn)).toEqual(['Saved (their GK)', 'Our GK save']);
  expect(buildHbReportClips({ events, ...squads, filter: 'goals' })).toHaveLength(1);
});

test('a suspension lasts two minutes of the match, over half-time too', () => {
  // The squad passed in is only ours, so the opponent has a number and an empty name.
  const suspensions = hbSuspensionsOf(match('1790 home two_min 7,1795 away two_min #14'), squads.homePlayers);
  expect(suspensions.map(({ number, name }) => [number, name])).toEqual([
    ['7', 'P7'],
    ['14', ''],
  ]);
  // The first one runs from 1790 to 1910, the second from 1795 to 1915. At 1789.6 the first
  // already counts; at 1910 it has ended, so the last second is not included.
  const active = [1789, 1789.6, 1909, 1910].map((clock) => activeHbSuspensions(suspensions, clock).length);
  expect(active).toEqual([0, 1, 2, 1]);
  expect([1792, 1800, 1912].map((clock) => hbManpower(suspensions, clock))).toEqual(['6v7', 'even', '7v6']);
  // The doubled list holds two home suspensions at 1800; taking 2 from 1 must stop at 0.
  expect(hbPlayersOnCourt(1, [...suspensions, ...suspensions], 'home', 1800)).toBe(0);
});

test('in extra time, where the clock stands at 60:00, nobody stays suspended for ever', () => {
  // Two minutes from 3590 would end at 3710, which a clock that stands at 3600 does not reach. At
  // 3600 neither counts, not even the one that was given at that second.
  const suspensions = hbSuspensionsOf(match('3590 home two_min 7,3600 away two_min #14'), []);
  expect([3599, 3600].map((clock) => activeHbSuspensions(suspensions, clock).length)).toEqual([1, 0]);
});
