// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { defaultIndividualReportButtons } from '../../boards/reportButtons';
import type { MatchEvent, Player } from '../../core/data/records';
import { MATCH_REPORT_CATEGORIES } from '../../model/data/matchReportCategories';
import { eventsInPanelScope } from '../../model/panelScope';
import { buildAllReportsDemo } from '../../model/samples/allReportsDemo';
import { readMatch } from '../../model/samples/matchText';
import { categoryMarks } from './categoryCaptions';
import { matchReportHtml } from './matchReport';
import type { MatchReport } from './matchReportInput';

const { match, events, homePlayers, panels } = buildAllReportsDemo();
/**
 * The events of one panel stand for the board in view.
 */
const individual = eventsInPanelScope(events, 'Individual', 'panel-individual-2');
/**
 * With no images the cover writes a name instead, which a test below reads.
 */
const noLogos = { cover: null, header: null };

/**
 * The home team's report in English, where each test replaces only what it is about. `change` is
 * spread last so that it wins. Nothing is derived from it: a test that replaces teamEvents has to
 * pass indEvents too, or the demo's events stay in the report.
 */
const report = (change: Partial<MatchReport> = {}) =>
  matchReportHtml(
    {
      lang: 'en',
      match,
      teamKey: 'home',
      teamLabel: 'England',
      teamPlayers: homePlayers,
      teamEvents: individual.filter(({ teamId }) => teamId === 'home'),
      indEvents: individual,
      countedEvents: individual,
      buttons: [],
      ...change,
    },
    noLogos,
  );
/**
 * Parsed into a document, so that the tests look at elements and not at the spelling of the
 * markup.
 */
const sheetsOf = (html: string) => {
  const page = new DOMParser().parseFromString(html, 'text/html');
  return [...page.querySelectorAll('.sheet')];
};
/**
 * Texts come sheet by sheet in document order, which lets a test check the order of pages with one
 * comparison.
 */
const textsOf = (sheets: Element[], selector: string) =>
  sheets.flatMap((sheet) => [...sheet.querySelectorAll(selector)].map((one) => one.textContent?.trim()));
const chips = (sheets: Element[]) => textsOf(sheets, '.chip');

/**
 * Without an outcome the event has no sub-tags at all, which is "not judged" and differs from a
 * failure.
 */
const event = (id: string, type: string, outcome?: string, change: Partial<MatchEvent> = {}): MatchEvent => ({
  id,
  type,
  teamId: 'home',
  playerId: 'a',
  timestamp: 60,
  subTags: outcome ? [{ category: 'Outcome', value: outcome }] : [],
  ...change,
});
/**
 * The name defaults to the id, so a row in a table can be traced to its player.
 */
const player = (id: string, number: number, name = id): Player => ({
  id,
  number,
  name,
  position: 'CM',
  teamId: 'home',
});

test('a tagged match gives all pages, in their order and in both languages', async () => {
  // Used for the Arabic report below; the English one runs with no buttons.
  const { buttons } = panels.find(({ name }) => name === 'Individual')!;
  const sheets = sheetsOf(await report());
  expect(textsOf(sheets, '.bk-title').slice(0, 3)).toEqual([
    'Shots - England',
    'Dribbles - England',
    'Tackles - England',
  ]);
  // Numbers start at 2, after the cover, and run on without gaps although some categories are left
  // out.
  expect(textsOf(sheets, '.bk-page')).toEqual(['2', '3', '4', '5', '6', '7', '8']);
  // Category pages have no chip, so this lists the sheets after them. The two matrices are defence
  // and attack, in that order.
  expect(chips(sheets)).toEqual([
    'Matrix',
    'Matrix',
    'Pressure',
    'Player Press',
    'Top Pass',
    'Pass Matrix',
    'Sequences',
    'Goalkeeping',
  ]);
  // A matrix leaves nobody out who did anything of it.
  expect(sheets.find((sheet) => sheet.querySelector('.dense'))?.querySelectorAll('tbody tr')).toHaveLength(
    11,
  );

  const html = await report({ lang: 'ar', buttons: buttons as unknown as MatchReport['buttons'] });
  const arabic = sheetsOf(html);
  expect(html).toContain('<html lang="ar" dir="rtl">');
  // Traces of a caption or figure that was missing when the text was put together.
  expect(html).not.toMatch(/undefined|NaN|\[object/);
  expect(chips(arabic)).toHaveLength(8);
  expect(textsOf(arabic, '.cover-title')).toEqual(['تقرير المباراة']);
  // Looks for three Latin letters in a row. Every page title has them through the team label
  // "England", and no head of a matrix may, so the filtered list must equal the titles alone.
  expect(textsOf(arabic, '.dense th, .bk-title').filter((text) => /[a-z]{3}/i.test(text!))).toEqual(
    textsOf(arabic, '.bk-title'),
  );
});

test('without events there is the cover, with the name of the brand for its logo', async () => {
  // countedEvents still holds the demo's events: they alone must not bring up a page.
  const sheets = sheetsOf(await report({ teamEvents: [], indEvents: [] }));
  expect(sheets).toHaveLength(1);
  expect(textsOf(sheets, '.logo-cover')).toEqual(['Brellik System']);
});

test('cells of the matrix tell good from bad at 60 and 40 percent', async () => {
  // The first `good` events succeed and the rest fail; the player's id in front of the index keeps
  // event ids apart.
  const outcomes = (good: number, bad: number, playerId: string) =>
    Array.from({ length: good + bad }, (_, index) =>
      event(`${playerId}${index}`, 'tackle', index < good ? 'Successful' : 'Unsuccessful', { playerId }),
    );
  // Rates of 60, 40 and 39 %, so both bounds are met exactly and the lower one is also missed by
  // one. The tackle of "d" has no outcome and thus no rate, and "e" did nothing that belongs in
  // the defence matrix.
  const teamEvents = [
    ...outcomes(3, 2, 'a'),
    ...outcomes(2, 3, 'b'),
    ...outcomes(39, 61, 'c'),
    event('d', 'tackle', undefined, { playerId: 'd' }),
    event('e', 'carry', undefined, { playerId: 'e' }),
  ];
  const teamPlayers = ['a', 'b', 'c', 'd', 'e'].map((id, index) => player(id, index + 1));
  const sheets = sheetsOf(await report({ teamEvents, indEvents: teamEvents, teamPlayers }));
  // The first dense table is the defence matrix, since the report yields it before the attack
  // matrix and the pass matrix.
  const matrix = sheets.find((sheet) => sheet.querySelector('.dense'))!;
  const rows = [...matrix.querySelectorAll('tbody tr')].map((row) => [
    row.querySelector('bdi')?.textContent,
    row.children[1]!.className,
  ]);
  // The busiest player leads: 100 actions, then 5 and 5, then 1. At exactly 40 % the cell has no
  // class, and neither has the one without a rate; "e" has no row.
  expect(rows).toEqual([
    ['c', 'bad'],
    ['a', 'ok'],
    ['b', ''],
    ['d', ''],
  ]);
});

// The recoveries show that place outweighs outcome: the successful one is grey and the failed one
// blue. A goal counts as on target without any outcome tag.
test.each([
  ['shots', event('1', 'shot', 'Saved'), 'success'],
  ['shots', event('1', 'shot', 'Blocked'), 'fail'],
  ['shots', event('1', 'goal-for'), 'success'],
  ['recovery', event('1', 'ball-recovery', 'Successful', { x: 70 }), 'fail'],
  ['recovery', event('1', 'ball-recovery', 'Failed', { x: 30 }), 'success'],
  ['fouls-won', event('1', 'won-foul', 'Advantage'), 'success'],
  ['fouls-committed', event('1', 'foul-committed'), 'success'],
  ['fouls-committed', event('1', 'foul-committed', 'Tactical foul'), 'fail'],
  ['tackles', event('1', 'tackle', 'Lost'), undefined],
])('on the page of %s the colour of a marker is what the legend says', (key, one, expected) => {
  const spec = MATCH_REPORT_CATEGORIES.find((category) => category.key === key)!;
  // For tackles there is no rule to call, so undefined comes from the optional call and the
  // outcome decides the colour elsewhere.
  expect(categoryMarks(spec, true)?.(one)).toBe(expected);
});

test('where nobody said how an action ended, its page has no legend of success and failure', async () => {
  // One action without an outcome beside one with it, so that both kinds of page are in the same
  // report.
  const teamEvents = [event('1', 'clearance'), event('2', 'tackle', 'Won')];
  const sheets = sheetsOf(await report({ teamEvents, indEvents: teamEvents, teamPlayers: [player('a', 1)] }));
  // The first text is two captions run together, as textContent puts nothing between the spans;
  // the clearances' legend is empty.
  expect(textsOf(sheets, '.bk-legend')).toEqual(['Tackles SuccessfulTackles Unsuccessful', '']);
});

// Maps are spread evenly: 13 make sheets of 7 and 6, not of 12 and 1.
test.each([
  [12, [12]],
  [13, [7, 6]],
  [23, [12, 11]],
])('all of %d who pressed have a map, twelve on a sheet at most', async (count, expected) => {
  const teamPlayers = Array.from({ length: count }, (_, index) => player(`p${index}`, index + 1));
  // One event for each player, so the number of maps equals the number of players.
  const teamEvents = teamPlayers.map(({ id }) =>
    event(id, 'pressure', undefined, { playerId: id, x: 10, y: 10 }),
  );
  const sheets = sheetsOf(await report({ teamEvents, indEvents: teamEvents, teamPlayers }));
  // Sheets without small maps count 0, and filter(Boolean) drops them.
  expect(sheets.map((sheet) => sheet.querySelectorAll('.mini-grid > *').length).filter(Boolean)).toEqual(
    expected,
  );
});

test('attack sequences name actions as the buttons do', async () => {
  // The types differ from the names on the buttons: "foul-conceded" has to appear as "Foul Won"
  // and "dispossessed" as "Ball Lost".
  const { events: teamEvents, homePlayers: teamPlayers } = readMatch(
    '10 home foul-conceded 7, 12 home dispossessed 9, 14 home shot 9 Goal',
  );
  const buttons = defaultIndividualReportButtons();
  const sheets = sheetsOf(await report({ teamEvents, indEvents: teamEvents, teamPlayers, buttons }));
  expect(textsOf(sheets, '.seq bdi')).toEqual(['Foul Won', 'Ball Lost', 'Shot']);
});

test.each(['pass', 'hb-pass'])('%s is told on the pages of passes alone', async (eventType) => {
  // The second event proves that category pages are still made, so the missing page of passes is
  // no accident of an empty report.
  const teamEvents = [event('1', eventType, 'Successful'), event('2', 'hb-steal')];
  const buttons = [eventType, 'hb-steal'].map((type): MatchReport['buttons'][number] => ({
    id: type,
    label: type,
    eventType: type,
    locationMode: 'single',
    groupId: 'grp-ind-attack',
  }));
  const sheets = sheetsOf(
    await report({ teamEvents, indEvents: teamEvents, teamPlayers: [player('a', 1)], buttons }),
  );
  expect(textsOf(sheets, '.bk-title')).toEqual(['Hb Steal - England']);
  // The passes are not lost: they move to the passing pages.
  expect(chips(sheets)).toContain('Top Pass');
});

test('what users wrote is text, never part of the document', async () => {
  // The quote and bracket in front would end an attribute and its tag, so the text is tried inside
  // attributes as well as between tags.
  const evil = '"><img src=x onerror=alert(1)>';
  // Events chosen to bring up many kinds of page; the receiver is there for the pass matrix, and
  // one event has the text as its type.
  const teamEvents = [
    event('1', 'shot', 'Goal'),
    event('2', 'pass', 'Successful', { receiverId: 'b' }),
    event('3', 'pressure'),
    event('4', evil),
    event('5', 'gk-saved-shot'),
  ];
  // The number is forced through the type check, because it is printed beside the name.
  const html = await report({
    match: { ...match, competition: evil, date: evil, homeTeam: { ...match.homeTeam, name: evil } },
    teamLabel: evil,
    teamPlayers: [player('a', evil as unknown as number, evil), player('b', 2, evil)],
    teamEvents,
    indEvents: teamEvents,
    buttons: [{ id: '1', label: evil, eventType: evil, locationMode: 'single', groupId: 'grp-ind-attack' }],
  });
  const page = new DOMParser().parseFromString(html, 'text/html');
  // Makes sure that a page full of names was really drawn; without it, finding no image would
  // prove little.
  expect(chips(sheetsOf(html))).toContain('Pass Matrix');
  expect(page.querySelectorAll('img')).toHaveLength(0);
});
