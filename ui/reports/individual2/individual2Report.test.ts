// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import type { Language } from '../../core/data/records';
import { buildAllReportsDemo } from '../../model/samples/allReportsDemo';
import {
  exportIndividual2MatchPdf,
  exportIndividual2PlayerPdf,
  exportIndividual2PlayersPdf,
} from '../exportReport';
import { individual2FileName } from './individual2Input';
import { buildIndividual2MatchHtml } from './matchDocument';
import { buildIndividual2PlayerHtml } from './playerDocument';
import { buildIndividual2PlayersHtml } from './playersDocument';

/**
 * Shared by the tests below, which spread or copy it instead of changing it.
 */
const demo = buildAllReportsDemo();
const report = { ...demo, panelName: 'Individual', panelId: 'panel-individual-2', lang: 'en' as Language };
const allPlayers = [...demo.homePlayers, ...demo.awayPlayers];
const striker = demo.homePlayers.at(-1)!;
const noLogos = { cover: null, header: null };

const pageOf = (html: string) => new DOMParser().parseFromString(html, 'text/html');
/**
 * Finds a section by the exact text of its h2 and returns the cell texts of the body rows under
 * the same parent. The heading and its table must therefore share a parent that holds no other
 * table. A heading that is missing makes title undefined, and the test fails with a TypeError.
 */
const rowsUnder = (page: Document, heading: string) => {
  const title = [...page.querySelectorAll('h2')].find(({ textContent }) => textContent === heading);
  return [...title!.parentElement!.querySelectorAll('tbody tr')].map((row) =>
    [...row.children].map(({ textContent }) => textContent),
  );
};

test('the sheets of a match hold the players, types, sub-tags and latest events of the board', async () => {
  const page = pageOf(await buildIndividual2MatchHtml(report, noLogos));
  expect(rowsUnder(page, 'Squad matrix')).toHaveLength(22);
  const types = rowsUnder(page, 'Event type distribution');
  // The last cell of each row is the total of both teams, so the sum shows that each event is
  // counted once and none is lost between the types.
  expect(types.reduce((sum, row) => sum + Number(row.at(-1)), 0)).toBe(598);
  // Written in two ways, "outcome" and "Outcome".
  const subTags = rowsUnder(page, 'Sub-tags').map(([category, value]) => `${category}: ${value}`);
  // A Set drops repeats, so equal sizes mean that no category and value pair has two rows.
  expect(new Set(subTags).size).toBe(subTags.length);
  const log = rowsUnder(page, 'Event log');
  // The demo has more events than the log shows, so the log stops at its limit of 40. The first
  // row must be a late minute, because the log runs from the latest event backwards.
  expect(log).toHaveLength(40);
  expect(Number(log[0]![0]!.split(':')[0])).toBeGreaterThan(85);
});

test("a player's sheets tell his actions in the order of the match", async () => {
  // The events go in backwards so that the order in the sheets can only come from the builder.
  // toReversed returns a copy and leaves the shared demo as it was.
  const events = report.events.toReversed();
  const html = await buildIndividual2PlayerHtml(
    { ...report, events, player: striker, allPlayers, lang: 'ar' },
    noLogos,
  );
  expect(html).toContain('<html lang="ar" dir="rtl">');
  // Catches missing values, failed sums and objects that were written straight into a template.
  expect(html).not.toMatch(/undefined|NaN|\[object/);
  const steps = [...pageOf(html).querySelectorAll('.seq li')].map(({ textContent }) => textContent!);
  expect(steps).toHaveLength(43);
  // Each step must open with its time as minutes, a colon and two digits of seconds; otherwise
  // match gives null and the test fails. "12:05 " becomes 12 * 60 + 5 = 725.
  const seconds = steps.map((text) => {
    const [minutes, rest] = text
      .match(/^(\d+):(\d\d) /)!
      .slice(1)
      .map(Number);
    return minutes! * 60 + rest!;
  });
  // Compared with a sorted copy, so equal times side by side are allowed.
  expect(seconds).toEqual(seconds.toSorted((a, b) => a - b));
});

test('the players of both teams have a sheet each, after the cover', async () => {
  const page = pageOf(await buildIndividual2PlayersHtml(report, noLogos));
  // One cover and 22 players.
  expect(page.querySelectorAll('.sheet')).toHaveLength(23);
  // The busiest list ends at 24, the limit of an event list on a player's sheet.
  const longest = Math.max(...[...page.querySelectorAll('.seq')].map(({ children }) => children.length));
  expect(longest).toBe(24);
});

test('what users wrote is text, never part of the document', async () => {
  // The quote and bracket at its start would close an attribute and its tag if the text were
  // written unescaped, and the img would then become an element.
  const evil = '"><img src=x onerror=alert(1)>';
  const { match } = demo;
  const player = { ...striker, name: evil, number: evil as unknown as number, position: evil };
  // Puts the text wherever a user can write: team, player, shirt number, position, event label,
  // sub-tags and board name. The player is also made the receiver of his own events, so that his
  // name passes through the receiver text of the sequence too.
  const change = {
    match: { ...match, homeTeam: { ...match.homeTeam, name: evil } },
    events: report.events
      .filter(({ playerId }) => playerId === player.id)
      .map((event) => ({
        ...event,
        eventLabel: evil,
        receiverId: player.id,
        subTags: [{ category: evil, value: evil }],
      })),
    homePlayers: [player],
    panelName: evil,
  };
  const documents = await Promise.all([
    buildIndividual2MatchHtml({ ...report, ...change }, noLogos),
    buildIndividual2PlayersHtml({ ...report, ...change }, noLogos),
    buildIndividual2PlayerHtml({ ...report, ...change, player, allPlayers: [player] }, noLogos),
  ]);
  for (const html of documents) {
    // The first check proves that the text did reach the page, without which the second could pass
    // on an empty report. The second parses the page and finds no element made from it.
    expect(html).toContain('onerror');
    expect(pageOf(html).querySelectorAll('img')).toHaveLength(0);
  }
});

test('a long name leaves the kind and the language in the name of the file', () => {
  const long = 'Sporting Football and Handball Association of the Northern Province';
  expect(individual2FileName('Match', ['Home (U19)', 'نادي الصقور'], 'ar')).toBe(
    'Individual2-Match-Home_U19_-vs-نادي_الصقور-ar',
  );
  // The fixed parts and "Reds" take 18 + 4 + 4 + 3 = 29 characters, which leaves 51 of the 80 for
  // the long name. The short name is untouched, since only the longest loses letters.
  expect(individual2FileName('Match', [long, 'Reds'], 'en')).toBe(
    'Individual2-Match-Sporting_Football_and_Handball_Association_of_the_N-vs-Reds-en',
  );
  // With two long names the cuts alternate, so both keep a readable part, and the ending with the
  // language survives.
  expect(individual2FileName('Match', [long, long], 'ar')).toMatch(/^.{25,}-vs-.{20,}-ar$/);
});

test('without events on the board no export begins', () => {
  // The refusal has to come before any request, so the spy is set before the first export is
  // tried.
  const fetched = vi.spyOn(globalThis, 'fetch');
  const empty = { ...report, panelId: 'another', panelName: 'Another' };
  expect(exportIndividual2MatchPdf(empty)).toBe(false);
  expect(exportIndividual2PlayersPdf(empty)).toBe(false);
  // Here the board has events but there are no players to give a sheet to, which is refused as
  // well.
  expect(exportIndividual2PlayersPdf({ ...report, homePlayers: [], awayPlayers: [] })).toBe(false);
  expect(exportIndividual2PlayerPdf({ ...empty, player: striker, allPlayers })).toBe(false);
  expect(fetched).not.toHaveBeenCalled();
});
