/*
 * Checks the numbers behind the match report without rendering anything: pages per button, the
 * outcome filter, team membership, leading figures and the player tables. Most tests share one
 * short written match and the buttons of the football scouting board. Expected values are worked
 * out from that match by hand, so a change to its lines shifts the counts in several tests.
 */
import { expect, test } from 'vitest';
import { reportButtonsOf } from '../../boards/reportButtons';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { ratedBoard } from '../../model/ratings/playerRating';
import { readMatch } from '../../model/samples/matchText';
import { event, times } from '../../model/samples/testEvents';
import { DEFAULT_MATCH } from '../../model/sport';
import { computeGoalkeeperMetrics } from '../../model/stats/goalkeeping';
import { keptMatchOf } from '../../model/stats/goalsAgainst';
import { splitByHalf } from '../../model/stats/halves';
import type { OutcomeFilter } from '../../model/stats/outcomeFilter';
import { formatCountSuccessRate, type OutcomeStats } from '../../model/stats/outcomes';
import { actionPage, buttonsWithEvents } from './actions/actionPages';
import { playerTypeRows } from './actions/playerTypeRows';
import { matchReportKpis } from './matchReportKpis';
import { reportedTeam } from './reportedTeam';
import { teamPlayerRows } from './teamPlayerRows';
import { typesOfSides } from './typesOfSides';

const scouting = createDefaultPanelsForSport('football').find(({ name }) => name === 'Scouting')!;
const buttons = reportButtonsOf(scouting.buttons);
/**
 * Gives the statistics in the form the expectations are written in: "3 / 2 67%" for three events
 * with two successes, "1" where no outcome was recorded, and a dash where there are no events.
 */
const textOf = ({ total, success, rate }: OutcomeStats) => formatCountSuccessRate(total, success, rate);

/**
 * Home has four passes, three in the first half and one in the second. The pass at 30 has neither
 * an outcome nor a place, so three are located and the success rate is 2 of 3, or 67%, and not 2
 * of 4.
 */
const { events, homePlayers, awayPlayers } = readMatch(`
  0 home match-start 1st_Half
  10 home pass 7→9 Complete @80,20
  20 home pass 7→9 Incomplete @60,20
  30 home pass 9→7
  2700 home match-start 2nd_Half
  2710 home pass 7→9 Complete @90,10
  2720 home shot 9 Goal @95,50
  2730 away pass 4 Complete @10,10`);
const players = [...homePlayers, ...awayPlayers];
const home = reportedTeam('home', DEFAULT_MATCH, players, events);
/**
 * Splits home's events by the half starts of the whole match, in the same way as the section that
 * renders the pages.
 */
const halves = splitByHalf(home.events, events);

test('a page for each button with a place, the busiest first; a name in other letters is the same button', () => {
  // The shot page reaches three events: the goal in the match, the custom event whose label equals
  // the button's once both are in lower case, and the bare shot. The four passes put the pass page
  // ahead of it.
  const pages = buttonsWithEvents(buttons, [
    ...home.events,
    event('custom', {}, { eventLabel: 'SHOT' }),
    event('shot'),
  ]);
  expect(pages.map(({ button, matched }) => [button.eventType, matched.length])).toEqual([
    ['pass', 4],
    ['shot', 3],
  ]);
  // The same events yield no page at all once the buttons stop asking for a place.
  const placeless = buttons.map((button) => ({ ...button, locationMode: 'none' as const }));
  expect(buttonsWithEvents(placeless, home.events)).toEqual([]);
});

// Each row reads match, first half, second half. With "all", player 7 has two of three passes
// complete, split into 1 of 2 and 1 of 1. With "fail" only his incomplete pass at 20 is left, so
// the view shrinks to 1 while his match figure stays at 3 / 2 67%.
test.each<{ filter: OutcomeFilter; filtered: number; view: number; h1: number; h2: number; rows: string[] }>([
  {
    filter: 'all',
    filtered: 4,
    view: 4,
    h1: 3,
    h2: 1,
    rows: ['7: 3 / 2 67% | 2 / 1 50% | 1 / 1 100%', '9: 1 | 1 | —'],
  },
  {
    filter: 'fail',
    filtered: 1,
    view: 1,
    h1: 1,
    h2: 0,
    rows: ['7: 3 / 2 67% | 1 / 0 0% | —', '9: 1 | — | —'],
  },
  // Nothing passes: the pictures show everything, the halves of the players don't.
  {
    filter: 'on_target',
    filtered: 0,
    view: 4,
    h1: 3,
    h2: 1,
    rows: ['7: 3 / 2 67% | — | —', '9: 1 | — | —'],
  },
])('what a page of passes counts with the filter "$filter"', ({ filter, ...expected }) => {
  // The first page is the pass page, as four passes outnumber the single shot.
  const [passes] = buttonsWithEvents(buttons, home.events);
  const page = actionPage(passes!, filter, home.players, halves);
  expect({
    filtered: page.filteredCount,
    view: page.view.length,
    h1: page.split.h1.length,
    h2: page.split.h2.length,
    rows: page.byPlayer.map(
      ({ player, match, h1, h2 }) => `${player?.number}: ${[match, h1, h2].map(textOf).join(' | ')}`,
    ),
  }).toEqual(expected);
  // Whatever the filter.
  expect([textOf(page.stats), page.located]).toEqual(['4 / 2 67%', 3]);
});

test('what nobody of the squad did has a line of its own, so that the lines add up', () => {
  // The added pass names a player who is not in the squad, so no squad line can claim it.
  const matched = [...home.events, event('pass', { Outcome: 'Complete' }, { playerId: 'left the club' })];
  // The spread only lends the button; the matched events are replaced by the longer list.
  const { byPlayer, stats } = actionPage(
    { ...buttonsWithEvents(buttons, home.events)[0]!, matched },
    'all',
    home.players,
    halves,
  );
  // The line without a player is appended after sorting, so it comes last whatever its count.
  expect(byPlayer.at(-1)).toMatchObject({ player: null, match: { total: 1, success: 1 } });
  expect(byPlayer.reduce((sum, { match }) => sum + match.total, 0)).toBe(stats.total);
});

test('an event belongs to the team that it names and to that of its player', () => {
  const mixed = [
    event('pass', {}, { teamId: 'home', playerId: 'away-4' }),
    event('pass', {}, { teamId: '' as never, playerId: 'away-4' }),
  ];
  // Home gets the first event through its team id. Away gets both, because player 4 of away made
  // them.
  const count = (side: 'home' | 'away') => reportedTeam(side, DEFAULT_MATCH, players, mixed).events.length;
  expect([count('home'), count('away')]).toEqual([1, 2]);
});

// The first football case has events for seven kinds, and Pressure, last in the list, falls to the
// limit of six. In the second there is room for it, and the conceded goal yields no figure. In
// handball neither the conceded goal nor the dribble has a kind of its own.
test.each([
  [
    'football',
    ['shot', 'pass', 'dribble', 'tackle', 'ball-recovery', 'gk-saved-shot', 'pressure'],
    'Shots Passes Dribbles Tackles Recoveries Saves',
  ],
  ['football', ['pressure', 'gk-conceded-goal'], 'Pressure'],
  ['handball', ['hb-goal', 'hb-steal', 'hb-gk-conceded', 'hb-2min', 'dribble'], 'Shots Steals 2min'],
])('the leading figures of %s: %j', (sport, types, shown) => {
  const kpis = matchReportKpis(
    types.map((type) => event(type)),
    sport,
  );
  expect(kpis.map(({ en }) => en).join(' ')).toBe(shown);
});

test.each(['gk-saved-shot', 'hb-save'])('of %s the leading figure is a count, without a rate', (type) => {
  // All four events are marked as saved, yet the rate must be null and not 100%.
  const [saves] = matchReportKpis(times(4, type, { Outcome: 'Saved' }), type === 'hb-save' ? 'handball' : '');
  expect(saves!.stats).toMatchObject({ total: 4, rate: null });
});

test('saves are what the goalkeeping sheet counts, not all that a keeper did', () => {
  // Of these six keeper actions two count as saves. The goalkeeping metrics have to reach the same
  // number from the same events.
  const done = ['Save', 'Punch', 'Goal Conceded', 'Penalty Conceded', 'Shot Faced', 'Keeper Sweeper'];
  const events = done.map((Type) => event('gk-primary', { Type }));
  const [saves] = matchReportKpis(events, 'football');
  expect(saves!.events).toHaveLength(2);
  expect(computeGoalkeeperMetrics({ ...keptMatchOf(events), events }).totals).toMatchObject({
    saves: 2,
    conceded: 1,
  });
});

test('tables: players with the busiest first, types by the side of their button', () => {
  const types = typesOfSides(buttons, [...home.events, event('tackle'), event('gk-primary')]);
  expect([types.attack, types.defence]).toEqual([
    ['pass', 'shot'],
    expect.arrayContaining(['tackle', 'gk-primary']),
  ]);
  // Player 9 has one shot and one pass, so his total is 2 although only shots have a column.
  // Player 7 took no shot and gets no row.
  const rows = playerTypeRows(['shot'], home.events, home.players);
  expect(rows.map(({ player, total }) => [player.number, total])).toEqual([[9, 2]]);
  // Two carries lift player 9 to four events, ahead of the three passes of player 7. The carries
  // and his pass have no place, so only his shot counts as located.
  const scouted = [...home.events, ...times(2, 'carry', {}, { playerId: 'home-9' })];
  const board = ratedBoard(scouted, { ...keptMatchOf(scouted), isScouting: true, minutesOf: () => 90 });
  const rated = teamPlayerRows(home.players, board);
  expect(rated.map(({ player, top, located }) => [player.number, top[0], located])).toEqual([
    [9, { type: 'carry', count: 2 }, 1],
    [7, { type: 'pass', count: 3 }, 3],
  ]);
});
