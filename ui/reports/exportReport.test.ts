// @vitest-environment happy-dom
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../../bridge/channels';
import { DEFAULT_MATCH } from '../model/sport';
import {
  type ExportResult,
  exportProPanelReportPdf,
  exportScoutingPanelPdf,
  type PanelReport,
} from './exportReport';

const report: PanelReport = {
  kind: 'custom',
  panelLabel: 'Teams Stats / AR',
  match: DEFAULT_MATCH,
  events: [],
  buttons: [],
  lang: 'en',
};

beforeEach(() => {
  // Answers each fetch with a 404, so the tests need no network.
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  // Assigned directly rather than stubbed, so `unstubAllGlobals` would leave it for the next test.
  window.zvDesktop = undefined;
  vi.unstubAllGlobals();
});

test('each report is printed and saved before the next, and a failed one says so in that of the screen', async () => {
  const steps: string[] = [];
  window.zvDesktop = {
    pdf: {
      async fromHtml(html: string) {
        // The first name in the heading tells which report is being printed.
        steps.push(`print ${html.match(/<h1><bdi>(.*?)</)?.[1]}`);
        return { ok: true, data: new Uint8Array(1) };
      },
    },
    fs: {
      async saveFile({ defaultName }: { defaultName: string }) {
        // Gives a following export time to print before this save has ended, which would show in
        // the order of the steps.
        await new Promise((done) => setTimeout(done, 5));
        steps.push(`save ${defaultName}`);
        // Null stands for a save that the user called off, a path for one that succeeded.
        return defaultName.includes('Last') ? null : '/saved';
      },
    },
  } as unknown as DesktopBridge;
  const error = vi.spyOn(toast, 'error');
  const ends: ExportResult[] = [];
  // Resolves when the export has ended, not when it has started.
  const start = (change: Partial<PanelReport>) =>
    new Promise<void>((done) => {
      const started = exportProPanelReportPdf({ ...report, ...change }, (result) => {
        ends.push(result);
        done();
      });
      // True comes back at once, while the export is still waiting or running.
      expect(started).toBe(true);
    });
  // Null events make the building of the page throw. Its language is Arabic, yet the notice below
  // is expected in English, that of the screen.
  const broken = { events: null as unknown as PanelReport['events'], lang: 'ar' } as const;
  // All three are started without waiting, so only the queue keeps them in order.
  await Promise.all([start({}), start(broken), start({ panelLabel: 'Last' })]);
  // The broken report leaves no step, as it fails before printing, and the one after it still
  // runs.
  expect(steps).toEqual([
    'print Teams Stats / AR',
    'save panel-report-Teams_Stats_AR.pdf',
    'print Last',
    'save panel-report-Last.pdf',
  ]);
  expect(ends).toEqual(['saved', 'failed', 'cancelled']);
  expect(error).toHaveBeenCalledTimes(1);
  expect(error).toHaveBeenCalledWith('The report could not be exported', expect.anything());
});

test('teams that nobody named are named in the language of the report', async () => {
  const fromHtml = vi.fn(async () => ({ ok: true, data: new Uint8Array(1) }));
  window.zvDesktop = { pdf: { fromHtml }, fs: { saveFile: async () => null } } as unknown as DesktopBridge;
  const match = { ...DEFAULT_MATCH, awayTeam: { ...DEFAULT_MATCH.awayTeam, name: '' } };
  await new Promise((done) => exportProPanelReportPdf({ ...report, match, lang: 'ar' }, done));
  // The mock is declared without parameters, so its calls need a cast before the HTML can be read.
  const [[html]] = fromHtml.mock.calls as unknown as [[string]];
  // The dot doesn't match a line break, so both names must stand on one line.
  expect(html).toMatch(/الفريق المضيف.*الضيف/);
  expect(html).not.toContain('Home Team');
});

test('the tables of a board are saved under its name and its teams, and a failure reaches the caller', async () => {
  const saveFile = vi.fn(async () => null);
  window.zvDesktop = { fs: { saveFile } } as unknown as DesktopBridge;
  const { awayTeam, homeTeam } = DEFAULT_MATCH;
  const match = {
    ...DEFAULT_MATCH,
    homeTeam: { ...homeTeam, name: 'Home FC' },
    awayTeam: { ...awayTeam, name: 'أهلي U.' },
  };
  const pdf = { match, events: [], players: [], panelLabel: 'Teams Stats' };
  expect(await exportScoutingPanelPdf({ ...pdf, lang: 'en' })).toBe('cancelled');
  // The space and the full stop in the names each become an underscore, while Arabic letters stay.
  const defaultName = 'scouting-report-Teams_Stats-Home_FC-vs-أهلي_U_-en.pdf';
  expect(saveFile).toHaveBeenCalledWith(expect.objectContaining({ defaultName }));
  // This export doesn't go through the queue, which would turn the error into "failed"; here the
  // promise itself rejects.
  await expect(exportScoutingPanelPdf({ ...pdf, lang: 'ar' })).rejects.toThrow();
});
