/*
 * Builds HTML reports on tag boards and checks their text by patterns and exact fragments, in
 * English and Arabic. Events come from a shared demo match, from short lines of text that are
 * parsed into events, or from objects written out in a test. Most tests go through one helper that
 * fills in a plain empty report and lets them change single fields. The expected counts depend on
 * the demo data, so a change there can shift them.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import { eventsInPanelScope } from '../model/panelScope';
import { buildAllReportsDemo } from '../model/samples/allReportsDemo';
import { readMatch } from '../model/samples/matchText';
import { panelReportHtml } from './panelReport';

const { match, events, panels } = buildAllReportsDemo();
const logos = { cover: null, header: 'data:image/png;base64,AA' };

/**
 * The change is spread last, so its fields win over the defaults; without any, the report is on a
 * custom board with no events and no buttons.
 */
const report = (change: Partial<Parameters<typeof panelReportHtml>[0]>) =>
  panelReportHtml(
    { kind: 'custom', panelLabel: 'Mine', match, events: [], buttons: [], lang: 'en', ...change },
    logos,
  );
/**
 * A long part repeats its heading on further sheets, so the set keeps the first of each, in
 * document order.
 */
const headings = (html: string) => [
  ...new Set([...html.matchAll(/<h2>(.*?)<\/h2>/g)].map(([, text]) => text)),
];
/** The rows of the tables under a heading, on all its sheets. */
const rowsUnder = (html: string, heading: string) =>
  html
    .split(`<h2>${heading}</h2>`)
    .slice(1)
    .flatMap((part) => part.split('</section>')[0]!.match(/<tr[^>]*><td/g) ?? []).length;

test('the report on a scouting board holds its pages and rows', () => {
  const panel = panels.find(({ name }) => name === 'Scouting')!;
  // Takes from the whole match what belongs to this board, as the report itself is only handed
  // events and doesn't choose them.
  const own = eventsInPanelScope(events, panel.name, panel.id);
  const html = report({ panelLabel: panel.name, events: own, buttons: panel.buttons });
  expect(headings(html)).toEqual([
    'Physical endurance',
    'Sub-tag composition by event',
    'Match timing by event',
    'Time share by event',
    'Event log',
  ]);
  // The log has a row for each event, while the two tables after it group them, hence the far
  // smaller numbers.
  expect(rowsUnder(html, 'Event log')).toBe(541);
  expect(rowsUnder(html, 'Sub-tag composition by event')).toBe(34);
  expect(rowsUnder(html, 'Match timing by event')).toBe(17);
  // Whose logo, and which match: on each sheet.
  expect(html.match(/<section .*\n?<div class="brand-bar"><img .*?England<\/bdi> <b><bdi>2/g)).toHaveLength(
    13,
  );
  expect(html).not.toMatch(/undefined|NaN|\[object/);

  const arabic = report({ panelLabel: panel.name, events: own, buttons: panel.buttons, lang: 'ar' });
  expect(arabic).toContain('<html lang="ar" dir="rtl">');
  expect(arabic).toContain('تحرك بدون كرة');
  expect(headings(arabic)).toHaveLength(5);
});

test('a completed pass counts as one, whatever the scout thinks of its impact', () => {
  // Three of the four passes are complete, which gives 3 / 4 = 75%. The low impact and the poor
  // decision must not take one away, nor may the excellent execution add the incomplete one.
  const { events: scouted } = readMatch(`
    10 home pass 7 Complete Impact=Low, 20 home pass 7 Complete Decision=Poor
    30 home pass 7 Complete, 40 home pass 7 Incomplete Execution=Excellent`);
  const html = report({ panelLabel: 'Scouting', events: scouted, buttons: [] });
  expect(html).toContain(
    '<span class="all">4</span> <span class="of">/ 3</span> <span class="rate">75%</span>',
  );
  expect(html).toContain('>4 / 3 75%<');
});

test('where nobody judged no figure stands under "Success"', () => {
  // The passes carry no result or rating, so a rate can't be worked out and a dash has to stand in
  // its place, not 0%.
  const { events: bare } = readMatch(Array.from({ length: 130 }, (_, at) => `${at} home pass 7`).join('\n'));
  const html = report({ events: bare });
  expect(html).toContain('<div class="n"><bdi dir="ltr">—</bdi></div><div class="l">Success</div>');
  expect(html.match(/<bdi dir="ltr">—<\/bdi><\/div><div[^>]*>Success/g)).toHaveLength(3);
});

test('a board knows the halves by the markers of its match, and says which video it is about', () => {
  // The second half starts at 3600 here, so the shot at 2750 still belongs to the first, although
  // 45 minutes end at 2700. That makes three shots before the marker and one after it.
  const { events: tagged } = readMatch(`0 home match-start 1st_Half, 3600 home match-start 2nd_Half
    10 home shot 9, 2700 away shot 9, 2750 home shot 9, 3700 home shot 9`);
  // The board's own events lack the markers; they reach the report through `allEvents` alone.
  const own = tagged.filter(({ type }) => type === 'shot');
  const html = report({ events: own, allEvents: tagged, videoLabel: 'Video 2', lang: 'ar' });
  expect(html).toMatch(
    /<div class="n">3<\/div><div class="l">الشوط الأول<\/div>.*<div class="n">1<\/div><div class="l">الشوط الثاني</s,
  );
  // Home against away in the first half: shots at 10 and 2750 against the one at 2700.
  expect(html).toContain('<bdi>2</bdi>/<bdi>1</bdi>');
  expect(html).toContain('الفيديو: <bdi>فيديو 2</bdi>');
});

test('every button of the phases has its Arabic name in the tables', () => {
  const panel = panels.find(({ name }) => name === 'Game Phases')!;
  const own = eventsInPanelScope(events, panel.name, panel.id);
  const html = report({ panelLabel: panel.name, events: own, buttons: panel.buttons, lang: 'ar' });
  const names = [...html.matchAll(/<td class="strong"><bdi>(.*?)<\/bdi>/g)].map(([, name]) => name);
  // Guards the next check, which would also pass if the pattern found no names at all.
  expect(names.length).toBeGreaterThan(100);
  expect(names.filter((name) => /[a-z]/i.test(name!))).toEqual([]);
});

test('the log names events without a label by their type', () => {
  const { events: tagged } = readMatch('10 home hb-2min 7, 20 home gk-saved-shot 1');
  // Removes the labels that parsing may have set, so that the names have to come from the types.
  const imported = tagged.map((event) => ({ ...event, eventLabel: undefined }));
  const names = (lang: 'en' | 'ar') =>
    [...report({ events: imported, lang }).matchAll(/class="time">.*?class="strong"><bdi>(.*?)</g)].map(
      ([, name]) => name,
    );
  expect(names('en')).toEqual(['2min', 'GK Saved Shot']);
  expect(names('ar')).toEqual(['دقيقتان', 'تصدي تسديدة']);
});

test('the board of team statistics compares the teams, also without events', () => {
  const html = report({ kind: 'standard', panelLabel: 'Teams Stats' });
  expect(headings(html)).toEqual([
    'Teams comparison',
    'Match timing by event',
    'Time share by event',
    'Event log',
  ]);
  expect(html.match(/<div class="vs">/g)).toHaveLength(15);
  // With no events neither side is ahead, so no figure may be marked as leading.
  expect(html).not.toContain(' leads"');
  for (const text of ['No data', 'No timing data', 'No events']) expect(html).toContain(text);

  // The type says nothing about goals; the sub-tag alone makes the event count as one.
  const goal = (id: string, teamId: MatchEvent['teamId']): MatchEvent => ({
    id,
    teamId,
    type: 'x',
    timestamp: 1,
    playerId: '',
    subTags: [{ category: 'TeamsStats', value: 'Goals' }],
  });
  const goals = { kind: 'standard', events: [goal('1', 'home'), goal('2', 'home'), goal('3', 'away')] };
  const scored = report(goals);
  expect(scored).toContain('<b class="vs-n home leads">2</b><span>Goals</span>');
  // Two of three goals are 66.7%, rounded to 67%.
  expect(scored).toContain('<b>67%</b>');
  expect(report({ ...goals, lang: 'ar' })).not.toMatch(/Goals|TeamsStats/);

  // The label is narrower than the type: the table must show the translation of "Shots on Target",
  // not the general word for a shot.
  const onTarget = { ...goal('4', 'home'), type: 'shot', eventLabel: 'Shots on Target', subTags: [] };
  const buttons = [{ label: 'Shots on Target', eventType: 'shot' }];
  const arabic = report({ ...goals, events: [onTarget], buttons, lang: 'ar' });
  expect(arabic).toContain('<td class="strong"><bdi>تسديدات على المرمى</bdi></td>');
  expect(arabic).not.toContain('<bdi>تسديد</bdi>');
});

test('what users wrote is text, never part of the document', () => {
  // Goes into the names, labels, types and sub-tags below, since each of them can end up in the
  // page.
  const evil = '<img src=x onerror=alert(1)>';
  const html = panelReportHtml(
    {
      kind: 'custom',
      panelLabel: evil,
      match: { ...match, competition: evil, homeTeam: { ...match.homeTeam, name: evil, shortName: evil } },
      events: [
        {
          id: '1',
          type: evil,
          eventLabel: evil,
          teamId: 'home',
          timestamp: Number.NaN,
          playerId: '',
          subTags: [{ category: evil, value: evil }],
        },
      ],
      buttons: [{ label: evil, eventType: evil }],
      lang: 'en',
    },
    { cover: null, header: null },
  );
  // Both logos are null, so an image tag could only come from the texts above.
  expect(html).not.toMatch(/<img/i);
  expect(html).toContain('<span class="logo">Brellik System</span>');
});
