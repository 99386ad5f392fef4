// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { buildHandballLiveReport } from '../../model/handballLive/liveReport';
import { buildLiveHandballMatch } from '../../model/samples/liveHandballMatch';
import { event } from '../../model/samples/testEvents';
import { handballLiveCsv } from './liveCsv';
import { handballLiveReportHtml } from './liveReportHtml';

/**
 * The home name begins with "=" and holds quotes, which tests the cells of the table; the away
 * name holds markup characters, which tests the escaping in the HTML.
 */
const NAMES = { home: '=1+1 "Reds"', away: 'A <b>& Co' };

/**
 * Events passed in replace those of the sample before the report is built, so the report and the
 * returned events belong together. An empty list is a valid argument and gives the report of a
 * match in which nothing was tagged.
 */
function reported(events = buildLiveHandballMatch({ names: NAMES }).events) {
  const match = { ...buildLiveHandballMatch({ names: NAMES }), events };
  return { ...match, report: buildHandballLiveReport(match) };
}

test('the table says what the report says, and nothing in it becomes a formula or a date', () => {
  const { match, events, report, homePlayers } = reported();
  const csv = handballLiveCsv({ match, report, events, players: homePlayers, lang: 'en', scope: 'full' });
  const lines = csv.replace('\uFEFF', '').split('\n');
  expect(lines[2]).toBe(`"'=1+1 ""Reds"""`);
  const [top] = report.homePlayers;
  expect(lines[4]).toMatch(`"${top!.number}","${top!.name}","${top!.goals}","${top!.shots}"`);
  // The 2 skips the "Events" line and the column heads below it, which leaves one row for each
  // event.
  const rows = lines.slice(lines.indexOf('"Events"') + 2);
  expect(rows).toHaveLength(events.length);
  expect(rows.filter((row) => row.includes('"Goal"'))).toHaveLength(report.home.goals + report.away.goals);
  // A suspension was given, and ended.
  expect(new Set(rows.map((row) => row.split(',').at(-1)))).toContain('"even"');
  expect(rows.some((row) => /"(6v7|7v6)"$/.test(row))).toBe(true);
  // "3/5" and "3-3".
  expect(csv).not.toMatch(/"\d+[/-]\d+"/);
});

function printed(events?: MatchEvent[]) {
  const { match, report, homePlayers } = reported(events);
  const html = handballLiveReportHtml({ match, report, lang: 'en', scope: 'full' });
  const page = new DOMParser().parseFromString(html, 'text/html');
  // Finds a card by the beginning of its heading, so a title may go on with an opponent's name.
  // The first match in page order wins.
  const cardOf = (title: string) =>
    [...page.querySelectorAll('.card')].find((one) =>
      one.querySelector('h2')?.textContent?.startsWith(title),
    )!;
  return { report, homePlayers, cardOf };
}

test('only shots are misses, and each shot is of one phase', () => {
  const { report, cardOf } = printed();
  const ends = report.attackByAttack.map(({ result }) => result);
  // Makes sure that the sample holds attacks that ended without a shot; otherwise the count of
  // misses below would prove little.
  expect(ends).toEqual(expect.arrayContaining(['steal', 'yellow']));
  const misses = ends.filter((result) => ['miss', 'post', 'block'].includes(result));
  expect(cardOf('Attack by attack').querySelectorAll('.pill.miss')).toHaveLength(misses.length);

  const phases = [...cardOf('Our attack by phase').querySelectorAll('.phase-frac')];
  // The text of a box reads "goals/shots", so part 0 adds up the goals and part 1 the shots.
  const sum = (part: number) =>
    phases.reduce((all, { textContent }) => all + Number(textContent!.match(/\d+/g)![part]), 0);
  // Without a throw from 7 m in the sample, counting such throws in two phases would go unnoticed
  // by the sums.
  expect(report.home.sevenMAtt).toBeGreaterThan(0);
  expect([sum(0), sum(1)]).toEqual([report.home.goals, report.home.shots]);
});

test.each([
  ['', '1/2 0/0 1/1 0/0'],
  ['fast_break', '1/2 1/1 1/1 0/0'],
  ['empty_goal', '1/2 0/0 1/1 1/1'],
])('a throw from 7 m with the flags "%s" leaves the organized attacks as they are', (HbFlags, phases) => {
  // The two plain events give the organized 1/2, and this throw gives the 1/1 under 7m in each row
  // of the table. A flag adds 1/1 to its own phase but must not turn the organized attacks into
  // 2/3.
  const throwFrom7m = event('hb-live-goal', { HbLiveZone: 'seven_m', HbFlags });
  const { cardOf } = printed([event('hb-live-goal'), event('hb-live-miss'), throwFrom7m]);
  const shown = [...cardOf('Our attack by phase').querySelectorAll('.phase-frac')];
  expect(shown.map(({ textContent }) => textContent).join(' ')).toBe(phases);
});

test('each row of zones adds up to its total, and a corner where every ball goes in is bad at our goal only', () => {
  const { homePlayers, cardOf } = printed();
  // The first cell, the player, is dropped. A dash has no digits and counts as 0 of 0, so the
  // remaining cells can be added up.
  const rows = [...cardOf('Zones per player').querySelectorAll('tbody tr')].map((row) =>
    [...row.querySelectorAll('td')]
      .slice(1)
      .map(({ textContent }) => (textContent ?? '').match(/\d+/g) ?? ['0', '0']),
  );
  // Players who did not shoot have no row, and the sample must contain some for that to be tested.
  expect(homePlayers.length).toBeGreaterThan(rows.length);
  for (const [total, ...places] of rows) {
    const sum = (index: number) => places.reduce((all, place) => all + Number(place[index]), 0);
    expect([sum(0), sum(1)]).toEqual(total!.map(Number));
  }
  // Collects the classes of the corners where goals equal shots: the back reference accepts "3/3"
  // but not "3/4", and the leading digit rules out "0/0".
  const looks = (title: string) =>
    new Set(
      [...cardOf(title).querySelectorAll('.gcell')]
        .filter(({ textContent }) => /^([1-9]\d*)\/\1$/.test(textContent ?? ''))
        .map(({ className }) => className),
    );
  expect([looks('Our GK'), looks('Their GK')]).toEqual([new Set(['gcell bad']), new Set(['gcell ok'])]);
});

test.each([
  { name: 'a whole match', shown: reported() },
  { name: 'a match without events', shown: reported([]) },
])('the document of $name is complete in both languages', ({ shown: { match, report } }) => {
  for (const lang of ['en', 'ar'] as const) {
    const html = handballLiveReportHtml({ match, report, lang, scope: 'full', isOver: false });
    expect(html).toContain('A &lt;b&gt;&amp; Co');
    // In the heads of its pages no name draws the score to its side.
    expect(html).toMatch(/content: "\u2068.+\u2069 \d+–\d+ \u2068.+\u2069"/);
    // Traces of a missing value or of an object put into a string, which the match without events
    // is the likeliest to bring out.
    expect(html).not.toMatch(/NaN|undefined|null|\[object/);
    expect(html.match(/<section/g)!.length).toBe(html.match(/<\/section>/g)!.length);
  }
});
