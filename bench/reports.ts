/*
 * Exports a match report and a squad report in the real application and sets the time against that
 * of printing the same finished HTML alone. The reports are built here from demo data and handed
 * to functions that `prepare` leaves in the page, where the report modules are loaded from the
 * development server. `measure` repeats export and plain printing by turns and takes medians. At
 * the end the squad's pages are drawn one by one, to judge how long the whole export keeps the
 * page from answering.
 */
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { startUiServer } from '../e2e/uiServer';
import { defaultIndividualReportButtons } from '../ui/boards/reportButtons';
import { buildIndividualReportsDemo } from '../ui/model/samples/individualReportsDemo';
import type { MatchReport, SquadReport } from '../ui/reports/exportReport';
import { atMost } from './parts/limit';
import { median } from './parts/median';

const ROUNDS = 5;
/** Of the squad report: a cover, and one for each player. */
const PAGES = 20;

/** A squad of any size: the demo's eleven, and substitutes who did the same. */
function reportsOfOneTeam(count: number): { squad: SquadReport; match: MatchReport } {
  const { match, homePlayers, events } = buildIndividualReportsDemo();
  const players = Array.from({ length: count }, (_, index) => {
    // The demo's players are taken in turn: with eleven of them, index 11 is the first again, now
    // as `player-11` with number 12. `starter` keeps the id of the one copied.
    const starter = homePlayers[index % homePlayers.length]!;
    return { ...starter, id: `player-${index}`, number: index + 1, starter: starter.id };
  });
  // Each copy gets all events of its model. The player's id goes in front of the event's, since
  // two copies of one model would otherwise share event ids.
  const teamEvents = players.flatMap(({ id, starter }) =>
    events
      .filter(({ playerId }) => playerId === starter)
      .map((event) => ({ ...event, id: `${id}-${event.id}`, playerId: id })),
  );
  const all = { allEvents: teamEvents, countedEvents: teamEvents };
  const team = {
    ...all,
    match,
    teamEvents,
    lang: 'en',
    teamKey: 'home',
    teamLabel: match.homeTeam.name,
  } as const;
  return {
    squad: { ...team, players },
    match: {
      ...team,
      teamPlayers: players,
      indEvents: teamEvents,
      buttons: defaultIndividualReportButtons(),
    },
  };
}

interface Export {
  /** The finished document. */
  html: string;
  /** From the request until it is printed and asks where it goes. */
  wholeMs: number;
  /** The longest time meanwhile in which the page did not answer. */
  busyMs: number;
}

/** What is called in the page, which the development server gives its parts one by one. */
interface InPage {
  /**
   * `name` is that of a function which the module `exportReport.ts` exports.
   */
  exportOnce: (name: string, report: object) => Promise<Export>;
  /** The longest time without an answer while the pages are drawn, and neither printed nor saved. */
  drawOnly: (report: object) => Promise<number>;
}

/**
 * Returns a handle to functions that live in the page. `busyDuring` lets two ports message each
 * other and keeps the longest gap, including the one still open when the work ends. `exportOnce`
 * wraps the bridge's print function to catch the HTML and puts the original back afterwards. It
 * also replaces `saveFile`: the call to it marks the end of the export, and its answer null stands
 * for no chosen place. The logos are loaded once beforehand, so `drawOnly` does not count them.
 */
const prepare = (page: Page) =>
  page.evaluateHandle<InPage>(`(async () => {
    const reports = await import('/reports/exportReport.ts');
    const { squadReportHtml } = await import('/reports/player/squadReport.ts');
    const { loadReportLogos } = await import('/reports/reportLogos.ts');
    const logos = await loadReportLogos();
    const bridge = window.zvDesktop;
    const print = bridge.pdf.fromHtml;

    async function busyDuring(act) {
      const { port1, port2 } = new MessageChannel();
      let busyMs = 0;
      let lastTurn = performance.now();
      port1.onmessage = () => {
        busyMs = Math.max(busyMs, performance.now() - lastTurn);
        lastTurn = performance.now();
        port2.postMessage(null);
      };
      port2.postMessage(null);
      await act();
      port1.close();
      return Math.max(busyMs, performance.now() - lastTurn);
    }
    async function exportOnce(name, report) {
      let html = '';
      let wholeMs = 0;
      bridge.pdf.fromHtml = (document, options) => print((html = document), options);
      const startedAt = performance.now();
      const busyMs = await busyDuring(() => new Promise((done) => {
        bridge.fs.saveFile = async () => {
          wholeMs = performance.now() - startedAt;
          done();
          return null;
        };
        reports[name](report);
      }));
      bridge.pdf.fromHtml = print;
      return { wholeMs, busyMs, html };
    }
    return { exportOnce, drawOnly: (report) => busyDuring(() => squadReportHtml(report, logos)) };
  })()`);

async function measure(
  page: Page,
  inPage: Awaited<ReturnType<typeof prepare>>,
  name: string,
  report: object,
) {
  const exportOnce = () =>
    page.evaluate(([{ exportOnce }, ...rest]) => exportOnce(...rest), [inPage, name, report] as const);
  // The first one starts the printing browser and loads the code.
  const { html } = await exportOnce();
  const exports: Export[] = [];
  const printed: number[] = [];
  // Printing alone and the whole export take turns, so that a slower spell of the machine touches
  // both.
  for (let round = 0; round < ROUNDS; round += 1) {
    printed.push(
      await page.evaluate(async (document) => {
        const startedAt = performance.now();
        await window.zvDesktop!.pdf.fromHtml(document);
        return performance.now() - startedAt;
      }, html),
    );
    exports.push(await exportOnce());
  }
  const wholeMs = median(exports.map((one) => one.wholeMs));
  // 1.0 would mean that building the report costs nothing beside its printing; 900 ms against 600
  // ms gives 1.5, which is still within the limit.
  const times = wholeMs / median(printed);
  const pages = html.match(/<section class="sheet/g)?.length;
  return {
    text: `(${pages} pages) asks for its place after ${wholeMs.toFixed(0)} ms, ${times.toFixed(2)} times what printing alone takes (${atMost(times, 1.5)})`,
    busyMs: median(exports.map((one) => one.busyMs)),
  };
}

/** What reports cost beside the printing of their finished documents, and how long the application does not answer. */
export async function measureReports(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const server = await startUiServer();
  const app = await launchApp({ env: { ZV_DEV_URL: server.address } });
  try {
    const { page } = app;
    const inPage = await prepare(page);
    // One page is the cover, so 20 pages need 19 players.
    const { squad, match } = reportsOfOneTeam(PAGES - 1);
    const ofMatch = await measure(page, inPage, 'exportMatchReportPdf', match);
    const ofSquad = await measure(page, inPage, 'exportPlayersActionsReportPdf', squad);
    const drawn: number[] = [];
    for (const player of squad.players) {
      const alone = { ...squad, players: [player] };
      drawn.push(await page.evaluate(([{ drawOnly }, report]) => drawOnly(report), [inPage, alone] as const));
    }
    // The slowest single page is the measure. Were all 19 players drawn in one go without a pause,
    // the ratio would lie far above the limit of 2.
    const busyTimes = ofSquad.busyMs / Math.max(...drawn);
    return [
      `the Match Report ${ofMatch.text}; meanwhile the application answers after ${ofMatch.busyMs.toFixed(0)} ms at most`,
      `a squad report ${ofSquad.text}`,
      `meanwhile the application answers after ${ofSquad.busyMs.toFixed(0)} ms at most, ${busyTimes.toFixed(2)} times what its slowest page takes alone (${atMost(busyTimes, 2)})`,
    ];
  } finally {
    await app.close();
    await server.close();
    endDisplay?.();
  }
}
