import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import type { jsPDF } from 'jspdf';
import { beforeEach, expect, test, vi } from 'vitest';
import { readMatch } from '../../model/samples/matchText';
import { DEFAULT_MATCH } from '../../model/sport';
import { buttonTimingRows } from '../../model/stats/eventDurations';
import { panelReportHtml } from '../panelReport';
import { reportTexts } from '../reportTexts';
import { drawMaps } from './mapPages';
import { buildScoutingPanelPdf } from './panelPdf';
import type { PanelPdf } from './panelPdfInput';
import { pdfButtons } from './pdfButtons';
import type { Paper } from './pdfPaper';

/** Without the fonts a document holds plain letters, which can be read back. */
beforeEach(() => {
  // Every request answers 404, so no test here touches the network and the fonts stay unavailable
  // unless a test replaces this stub.
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/**
 * Two markers of the halves and four tagged events: three of home and one of away. The last shot
 * has no outcome, which the counts of outcomes below rely on.
 */
const { events, homePlayers, awayPlayers } = readMatch(`
  0 home match-start 1st_Half, 3600 home match-start 2nd_Half
  10 home pass 7→9, 2700 away shot 9 Goal, 2750 home shot 9 Off_Target, 3700 home shot 9`);
/**
 * The reports get these four events; the markers reach them only through allEvents where a test
 * passes it.
 */
const own = events.filter(({ type }) => type !== 'match-start');

/**
 * Streams in the file are compressed, so each is cut out and inflated. Latin-1 turns every byte
 * into one character and back, which keeps the binary data intact on its way through strings and
 * the regular expression.
 */
function contentsOf(pdf: jsPDF): string {
  const file = Buffer.from(pdf.output('arraybuffer')).toString('latin1');
  return [...file.matchAll(/stream\r?\n(.*?)\r?\nendstream/gs)]
    .map(([, data = '']) => inflateSync(Buffer.from(data, 'latin1')).toString('latin1'))
    .join('\n');
}

async function textsOf(change: Partial<PanelPdf>): Promise<string> {
  const pdf = await buildScoutingPanelPdf({
    match: { ...DEFAULT_MATCH, homeScore: 3, awayScore: 1 },
    events: own,
    players: [...homePlayers, ...awayPlayers],
    lang: 'en',
    ...change,
  });
  // Collects what each Tj operator prints and removes the backslashes that PDF puts before
  // brackets. Joined by bars, neighbouring cells can be checked in one string, which proves their
  // order as well.
  const texts = [...contentsOf(pdf).matchAll(/\((.*)\) Tj/g)].map(([, text = '']) =>
    text.replace(/\\(.)/g, '$1'),
  );
  return texts.join('|');
}

test('the tables hold what was tagged', async () => {
  // The first event keeps a label that no button has, and the other three get the label of one
  // button while their type fits two.
  const labelled = own.map((event, at) =>
    at === 0
      ? { ...event, eventLabel: 'Pas' }
      : { ...event, eventLabel: 'Long-range', notes: 'Duration: 4s [auto]' },
  );
  // The list with the markers is passed separately, so the halves can be told apart although the
  // events themselves hold no marker.
  const texts = await textsOf({
    events: labelled,
    allEvents: events,
    panelLabel: 'Attack',
    panelButtons: [
      { label: 'Long-range', eventType: 'shot' },
      { label: 'Shot', eventType: 'shot' },
      { label: 'Pass', eventType: 'pass' },
    ],
    includePlayers: true,
    panelHasLocation: false,
  });
  expect(texts).toContain('Attack Panel');
  // Home and away; an event with the label of another button is none of "Shot", and "Pas" was renamed since.
  expect(texts).toContain(
    '|Share of tagged events|75%|25%|Total Events|3|1|Long Range|2|1|Shot|0|0|Pass|1|0|',
  );
  // The second half begins at 3600 seconds. Before it lie the pass, the away shot and the home
  // shot at 2750, so 3 events, 2 of home and 1 of away; the shot at 3700 is left for the second
  // half.
  expect(texts).toContain('|1st Half|3|2|1|2nd Half|1|1|0|');
  // Three shots but only two rows with a figure, because the shot without an outcome counts for
  // none of these.
  expect(texts).toContain('|Goal|1|On Target|0|Off Target|1|');
  expect(texts).toContain('|9|Home 9|-|2|2|0|0|');
  expect(texts).toContain('|Goal · Duration: 4s|');
  // The receiver by his name, not by his id.
  expect(texts).toContain('|1|00:10|Pas|Home 7|');
  expect(texts).toContain('9 Home 9');
  // Raw player ids and failed calculations would show up as these words anywhere in the document.
  expect(texts).not.toMatch(/home-9|NaN|undefined/);
});

test('copied and deleted buttons have the same figures in the dashboard, the printed report and the tables', async () => {
  const { events: tagged } = readMatch(`
    10 home phase-high-press, 20 home phase-high-press, 30 away phase-high-press
    40 home phase-high-press, 50 away phase-high-press, 60 home phase-box-att`);
  // The fourth and fifth events carry the copied button's label. That leaves two home and one away
  // for the first button, and one each for the copy.
  const named = tagged.map((event, at) =>
    at === 3 || at === 4 ? { ...event, eventLabel: 'Our Press' } : event,
  );
  const buttons = ['High Press', 'Our Press'].map((label) => ({ label, eventType: 'phase-high-press' }));
  const counts = buttonTimingRows(named, buttons).map(({ label, home, away }) => [label, home, away]);
  // The last row has no button in the list and still appears, so events of a deleted button are
  // not lost.
  expect(counts).toEqual([
    ['High Press', 2, 1],
    ['Our Press', 1, 1],
    ['Box Att', 1, 0],
  ]);
  const tables = await textsOf({ events: named, panelButtons: buttons });
  // The same figures have to follow the totals in the PDF: four home events and two away.
  expect(tables).toContain(`|Total Events|4|2|${counts.flat().join('|')}|`);
  const match = { ...DEFAULT_MATCH, homeScore: 0, awayScore: 0 };
  const printed = panelReportHtml(
    { kind: 'phases', panelLabel: 'Phases', match, events: named, buttons, lang: 'ar' },
    { cover: null, header: '' },
  );
  const rows = [...printed.matchAll(/class="strong"><bdi>([^<]*)<\/bdi><\/td><td class="num">(\d+)</g)];
  // The printed report shows one number per button, the sum of both teams: 2 + 1, 1 + 1 and 1 + 0.
  // The button's own label is not translated, while the built-in ones are.
  expect(rows.map(([, name, count]) => [name, count])).toEqual([
    ['ضغط عالٍ', '3'],
    ['Our Press', '2'],
    ['هجوم داخل المنطقة', '1'],
  ]);
});

test('the summary speaks of maps only where the report has them', async () => {
  expect(await textsOf({})).not.toContain('heatmap');
});

test.each([
  ['en', ['Pass (1) 40', 'Shot (2) 308', 'Long Range (1) 40']],
  ['ar', ['تمرير (1) 560', 'تسديد (2) 292', 'بعيدة المدى (1) 560']],
] as const)('each button has its map, from where reading begins: %s', async (lang, expected) => {
  // There is no browser here, so the canvas is replaced by one without a context. The pictures do
  // not matter, as the paper below ignores them.
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => null }) });
  const names: string[] = [];
  // Holds only the members that drawMaps uses, hence the cast further down. Captions are noted
  // with their x, which is how the expected positions 40 and 308, or 560 and 292 in Arabic, come
  // about.
  const paper = {
    lang,
    width: 600,
    height: 800,
    pick: (en: string) => en,
    newPage: () => {},
    title: () => {},
    image: async () => {},
    text: (name: string, x: number) => names.push(`${name} ${x}`),
  };
  // Every event gets a place on the pitch, as events without one would have no card. "Passing"
  // matches no current button and is still expected under Pass.
  const located = own.map((event, at) => ({
    ...event,
    x: 50,
    y: 50,
    eventLabel: ['Passing', 'Long-range', 'Shot', 'Shot'][at],
  }));
  const panelButtons = [
    // Renamed since.
    { label: 'Pass', eventType: 'pass' },
    { label: 'Shot', eventType: 'shot' },
    { label: 'Long-range', eventType: 'shot' },
  ];
  const report = { match: DEFAULT_MATCH, events: located, players: [], lang };
  await drawMaps(
    paper as unknown as Paper,
    report,
    pdfButtons({ ...report, panelButtons }, reportTexts(lang)),
  );
  expect(names).toEqual(expected);
});

test('a board without events has its tables too, which share one page', async () => {
  const texts = await textsOf({ events: [] });
  // The dash of an empty share is the single byte 97 in the encoding of the standard PDF fonts,
  // and reading the file as Latin-1 shows it as that character.
  expect(texts).toContain('|Share of tagged events|\x97|\x97|Total Events|0|0|Pass|0|0|');
  expect(texts).toContain('|1st Half|0|0|0|2nd Half|0|0|0|');
  expect(texts).not.toMatch(/Shot outcome|Sub-tag/);
  expect(texts).toContain('|1 / 1');
});

test('without the fonts names lose their accents, and an Arabic report fails', async () => {
  const match = { ...DEFAULT_MATCH, competition: 'Kovačević Kupası' };
  // The expected text ends before the dotless last letter, which has no accent that could be taken
  // off.
  expect(await textsOf({ match })).toContain('Kovacevic Kupas');
  await expect(textsOf({ lang: 'ar' })).rejects.toThrow('fonts');
  // A successful answer that holds a web page instead of a font has to fail in the same way as a
  // missing file.
  vi.stubGlobal('fetch', async () => new Response('<!doctype html>'));
  await expect(textsOf({ lang: 'ar' })).rejects.toThrow('fonts');
});

// Last: whoever has read the fonts keeps them.
test('names in Greek and Cyrillic letters are printed in a font that has them', async () => {
  const folder = join(import.meta.dirname, '../../../node_modules/@expo-google-fonts');
  const files: Record<string, string> = {
    Amiri: 'amiri/400Regular/Amiri_400Regular.ttf',
    NotoSans: 'noto-sans/400Regular/NotoSans_400Regular.ttf',
  };
  // The family is read from the requested address, so Amiri-Bold.ttf gives "Amiri". Regular and
  // bold are both served from the regular file, which is enough to see which letters are covered.
  vi.stubGlobal('fetch', async (address: string) => {
    const [, font = ''] = /(\w+)-(?:Regular|Bold)\.ttf/.exec(address) ?? [];
    return new Response(readFileSync(join(folder, files[font]!)));
  });
  const lettersIn = async (competition: string, lang: 'en' | 'ar') => {
    const match = { ...DEFAULT_MATCH, competition };
    const pdf = await buildScoutingPanelPdf({ match, events: own, players: [], lang });
    // Each font lists the letters that were written with it.
    const contents = contentsOf(pdf);
    // Looks for each letter's code as four hexadecimal digits in angle brackets, so the Cyrillic И
    // is searched as <0418>. Returning the letters found, not a yes or no, lets a failure show
    // which ones are missing.
    return Array.from(competition).filter((letter) =>
      contents.includes(`<${letter.charCodeAt(0).toString(16).padStart(4, '0')}>`),
    );
  };
  // One word is tried in an English report and one in an Arabic report, since both have to cope
  // with letters outside their own script.
  expect((await lettersIn('Иван', 'en')).join('')).toBe('Иван');
  expect((await lettersIn('Γιώργος', 'ar')).join('')).toBe('Γιώργος');
});
