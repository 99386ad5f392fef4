import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { readMatch } from '../samples/matchText';
import { event, times } from '../samples/testEvents';
import { computeGoalkeeperMetrics, goalkeeperMetricsByKeeper } from './goalkeeping';
import { goalMouthPoints } from './goalMouth';
import { keptMatchOf } from './goalsAgainst';

const metricsOf = (events: MatchEvent[], sport?: string) =>
  computeGoalkeeperMetrics({ ...keptMatchOf(events, sport), events });

test('three saves and a goal', () => {
  const metrics = metricsOf([
    ...times(3, 'gk-saved-shot', { Situation: 'Free kick' }),
    event('goal-against'),
    event('pass'),
  ]);
  expect(metrics.totals).toMatchObject({ saves: 3, conceded: 1, faced: 4, savePct: 75 });
  expect(metrics.rows.map(({ key, match }) => `${key} ${match.line}`)).toEqual([
    'shots-faced 4',
    'saves 3',
    'save-pct 4 / 3 75%',
    'conceded 1',
    'saved-shot 3',
  ]);
  expect(metrics.kpis.map(({ value, tone, sub }) => [value, tone, sub])).toEqual([
    ['3', 'good', '4 faced'],
    ['75%', 'good', '3/4'],
    ['1', 'neutral', undefined],
    ['0', 'neutral', undefined],
    ['0', 'neutral', undefined],
  ]);
  expect(metrics.situations.map(({ key, saves, conceded }) => [key, saves, conceded])).toEqual([
    ['free-kick', 3, 0],
    ['other', 0, 1],
  ]);
});

test.each([
  ['gk-primary', { Outcome: 'Saved' }, '', [1, 0]],
  ['gk-primary', {}, 'goal conceded', [0, 1]],
  ['gk-additional', { Type: 'Shots faced', Outcome: 'Save' }, '', [0, 0]],
  ['gk-additional', { Type: 'Faced save' }, '', [1, 0]],
  ['gk-additional', { Type: 'Goal Conceded' }, '', [0, 1]],
  ['gk-additional', { Type: 'Penalty Conceded' }, '', [0, 0]],
  ['gk-additional', { Type: 'Collected' }, '', [0, 0]],
  ['gk-sweeper', { Outcome: 'Save' }, '', [0, 0]],
])('%s with %j and "%s" in words', (type, tags, notes, counts) => {
  const { saves, conceded } = metricsOf([event(type, tags, { notes })]).totals;
  expect([saves, conceded]).toEqual(counts);
});

const SAVES = '100 home gk-saved-shot 1, 4000 home gk-saved-shot 1';

test.each([
  ['goals of the other team', `${SAVES}, 200 away shot 9 Goal, 4100 away goal-for 9`, [2, 50]],
  [
    'one that the keeper was tagged for, too',
    `${SAVES}, 200 away shot 9 Goal, 205 home gk-conceded-goal 1`,
    [1, 67],
  ],
  ['one told by two buttons', `${SAVES}, 200 away shot 9 Goal, 203 away goal-for 9`, [1, 67]],
  ['one that the team was tagged for', `${SAVES}, 200 home goal-against`, [1, 67]],
  ['one that team and keeper were', `${SAVES}, 200 home goal-against, 203 home gk-conceded-goal 1`, [1, 67]],
  ["a defender's own goal, which is no shot", `${SAVES}, 200 home goal-against 4 Own_Goal`, [1, 100]],
  [
    'one that another keeper let in',
    `${SAVES}, 300 home gk-saved-shot 12, 200 away shot 9 Goal, 203 home gk-conceded-goal 12`,
    [0, 100],
  ],
  ['one that names another keeper', `${SAVES}, 200 home goal-against 13`, [0, 100]],
  ['one that names who lost the ball', `${SAVES}, 200 home goal-against 4`, [1, 67]],
  [
    'by the side that the button of Game Phases was given',
    `${SAVES}, 200 home phase-goal Side=Def, 203 away phase-goal Side=Att, 900 away phase-goal Side=Def`,
    [1, 67],
  ],
  ['goals in a half in which he was never tagged', `${SAVES}, second:200 away shot 9 Goal`, [1, 67]],
  [
    'goals in a half without a save',
    `${SAVES}, second:100 home pass 1, second:200 away shot 9 Goal`,
    [1, 67],
  ],
  ['goals in a video that is not counted', `${SAVES}, other:200 away shot 9 Goal`, [0, 100]],
  ['no goal, though the score has two', SAVES, [null, null]],
  [
    'another keeper, who may have let it in',
    `${SAVES}, 300 home gk-saved-shot 12, 200 away shot 9 Goal`,
    [null, null],
  ],
  [
    'goals before and after he was substituted',
    `${SAVES}, 200 away shot 9 Goal, 4200 home substitution 1 PlayerOff=home-1 PlayerOn=home-12, 4300 home gk-saved-shot 12, 4400 away shot 9 Goal`,
    [1, 67],
  ],
])('conceded: %s', (_, text, [conceded, savePct]) => {
  const { events, homePlayers } = readMatch(text);
  const [keeper] = goalkeeperMetricsByKeeper({
    match: { sport: 'football', homeScore: 3, awayScore: 2 },
    allPlayers: homePlayers.map((player) => ({ ...player, position: player.number === 13 ? 'GK' : 'CB' })),
    allEvents: events,
    countedEvents: events.filter(({ videoId }) => videoId !== 'other'),
    teamEvents: events.filter(({ teamId }) => teamId === 'home'),
    players: homePlayers.filter(({ id }) => id === 'home-1'),
  }).byPlayer;
  expect(keeper?.metrics.totals).toMatchObject({ saves: 2, conceded, savePct });
  // Nobody named a situation: one row holds them all.
  expect(keeper?.metrics.situations).toMatchObject([{ saves: 2, conceded, savePct }]);
});

const SHOT = '200 away shot 9 Goal';

// The sheet is of the board of the saves; the second text is tagged on another one.
test.each([
  ['the shot here, the keeper there', SHOT, '203 home gk-conceded-goal 1', [1, 1]],
  ['the keeper here, the shot there', '203 home gk-conceded-goal 1', SHOT, [1, 1]],
  ['the keeper on both', '200 home gk-conceded-goal 1', '203 home gk-conceded-goal 1', [1, 1]],
  ['one goal on each', SHOT, '900 home gk-conceded-goal 1', [2, 2]],
  [
    'the other board knows which of two keepers it was',
    `${SHOT}, 4500 home gk-saved-shot 12, 4600 away shot 9 Goal`,
    '203 home gk-conceded-goal 1, 4603 home gk-conceded-goal 12',
    [2, 1],
  ],
])('team and keeper concede each goal once: %s', (_, here, there, conceded) => {
  const { events, homePlayers } = readMatch(`${SAVES}, ${here}`);
  const others = readMatch(there).events.map((one) => ({ ...one, id: `other-${one.id}`, panelId: 'other' }));
  const { team, byPlayer } = goalkeeperMetricsByKeeper({
    ...keptMatchOf([...events, ...others]),
    teamEvents: events.filter(({ teamId }) => teamId === 'home'),
    players: homePlayers,
  });
  expect([team.totals.conceded, byPlayer[0]?.metrics.totals.conceded]).toEqual(conceded);
});

test('handball counts its own saves only', () => {
  const events = [
    event('hb-gk-7m-save', { Situation: '7 m throw' }),
    event('hb-save'),
    event('gk-saved-shot'),
  ];
  const { totals, rows, situations } = metricsOf(events, 'handball');
  expect(totals.saves).toBe(2);
  expect(rows.at(-1)).toMatchObject({ key: '7m-saves', match: { total: 1 } });
  expect(situations.map(({ key }) => key)).toEqual(['penalty', 'other']);
});

test('a save that ended in the goal is a goal, and one on the post neither', () => {
  const events = ['Save', 'Goal', 'Post'].map((Outcome) =>
    event('hb-gk-7m-save', { Outcome, 'Goal-X': '5', 'Goal-Y': '5' }),
  );
  const { totals, kpis } = metricsOf(events, 'handball');
  expect(totals).toMatchObject({ saves: 1, conceded: 1, savePct: 50 });
  expect(kpis.at(-1)).toMatchObject({ key: '7m', value: '1' });
  expect(goalMouthPoints(events).map(({ kind }) => kind)).toEqual(['save', 'goal', 'save']);
});

test('keepers are those by position, and whoever stood in the goal', () => {
  const players = [
    { id: 'a', position: 'CB' },
    { id: 'b', position: 'GK' },
    { id: 'c', position: 'CM' },
  ];
  const teamEvents = [event('gk-saved-shot', {}, { playerId: 'c' }), event('pass', {}, { playerId: 'a' })];
  const { byPlayer, team } = goalkeeperMetricsByKeeper({ ...keptMatchOf(teamEvents), teamEvents, players });
  expect(byPlayer.map(({ player, metrics }) => [player.id, metrics.hasData])).toEqual([
    ['b', false],
    ['c', true],
  ]);
  expect(team.kpis).toHaveLength(5);
});

test('points in the goal, in both stored forms, by how the shot ended', () => {
  const place = { 'Goal-X': '120', 'Goal-Y': '0' };
  const points = goalMouthPoints([
    event('shot', { ...place, Outcome: 'Goal' }),
    event('shot', { GoalMouth: '50,50', Outcome: 'Saved' }),
    event('gk-saved-shot', place),
    event('gk-conceded-goal', place),
    event('hb-gk-conceded', place),
    event('shot', { 'Goal-X': 'abc', 'Goal-Y': '5' }),
  ]);
  expect(points.map(({ kind }) => kind)).toEqual(['goal', 'shot', 'save', 'goal', 'goal']);
  expect(points.slice(0, 2)).toMatchObject([
    { x: 100, y: 0 },
    { x: 50, y: 50 },
  ]);
});
