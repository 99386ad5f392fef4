import { expect, test } from 'vitest';
import { buildHandballLiveReport } from '../../model/handballLive/liveReport';
import { buildLiveHandballMatch } from '../../model/samples/liveHandballMatch';
import { handballLiveCsv } from './liveCsv';
import { handballLiveReportHtml } from './liveReportHtml';

const NAMES = { home: '=1+1 "Reds"', away: 'A <b>& Co' };

function reported(events = buildLiveHandballMatch({ names: NAMES }).events) {
  const match = { ...buildLiveHandballMatch({ names: NAMES }), events };
  return { ...match, report: buildHandballLiveReport(match) };
}

test('the table says what the report says, and nothing in it becomes a formula or a date', () => {
  const { match, events, report, homePlayers } = reported();
  const csv = handballLiveCsv({ match, report, events, players: homePlayers, lang: 'en' });
  const lines = csv.replace('\uFEFF', '').split('\n');
  expect(lines[2]).toBe(`"'=1+1 ""Reds"""`);
  const [top] = report.homePlayers;
  expect(lines[4]).toMatch(`"${top!.number}","${top!.name}","${top!.goals}","${top!.shots}"`);
  const rows = lines.slice(lines.indexOf('"Events"') + 2);
  expect(rows).toHaveLength(events.length);
  expect(rows.filter((row) => row.includes('"Goal"'))).toHaveLength(report.home.goals + report.away.goals);
  // A suspension was given, and ended.
  expect(new Set(rows.map((row) => row.split(',').at(-1)))).toContain('"even"');
  expect(rows.some((row) => /"(6v7|7v6)"$/.test(row))).toBe(true);
  // "3/5" and "3-3".
  expect(csv).not.toMatch(/"\d+[/-]\d+"/);
});

test.each([
  { name: 'a whole match', shown: reported() },
  { name: 'a match without events', shown: reported([]) },
])('the document of $name is complete in both languages', ({ shown: { match, report } }) => {
  for (const lang of ['en', 'ar'] as const) {
    const html = handballLiveReportHtml({ match, report, lang, scope: 'full', isOver: false });
    expect(html).toContain('A &lt;b&gt;&amp; Co');
    expect(html).not.toMatch(/NaN|undefined|null|\[object/);
    expect(html.match(/<section/g)!.length).toBe(html.match(/<\/section>/g)!.length);
  }
});
