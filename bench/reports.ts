import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';

const ROUNDS = 5;

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!;

interface Export {
  /** From the click to the question where the file goes. */
  wholeMs: number;
  /** The longest time that the page did not answer before it was printed. */
  busyMs: number;
  /** The finished document. */
  html: string;
}

/** Presses the button and refuses to save. */
async function exportOnce(page: Page, button: string): Promise<Export> {
  const asked = page.evaluate(
    () =>
      new Promise<Export>((done) => {
        const bridge = window.zvDesktop!;
        const print = bridge.pdf.fromHtml;
        let startedAt = 0;
        let busyMs = 0;
        let html = '';
        const { port1, port2 } = new MessageChannel();
        let lastTurn = 0;
        port1.onmessage = () => {
          const now = performance.now();
          busyMs = Math.max(busyMs, now - lastTurn);
          lastTurn = now;
          if (!html) port2.postMessage(null);
        };
        window.addEventListener(
          'click',
          () => {
            startedAt = performance.now();
            lastTurn = startedAt;
            port2.postMessage(null);
          },
          { capture: true, once: true },
        );
        bridge.pdf.fromHtml = (document, options) => {
          html = document;
          return print(document, options);
        };
        bridge.fs.saveFile = async () => {
          bridge.pdf.fromHtml = print;
          done({ wholeMs: performance.now() - startedAt, busyMs, html });
          return null;
        };
      }),
  );
  await page.getByRole('button', { name: button }).click();
  return asked;
}

const printOnce = (page: Page, html: string) =>
  page.evaluate(async (document) => {
    const startedAt = performance.now();
    await window.zvDesktop!.pdf.fromHtml(document);
    return performance.now() - startedAt;
  }, html);

async function measure(page: Page, button: string) {
  // The first one starts the printing browser and loads the code.
  const { html } = await exportOnce(page, button);
  const exports: Export[] = [];
  const printed: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    printed.push(await printOnce(page, html));
    exports.push(await exportOnce(page, button));
  }
  const wholeMs = median(exports.map((one) => one.wholeMs));
  return {
    text: `asks for its place ${wholeMs.toFixed(0)} ms after the click, ${(wholeMs / median(printed)).toFixed(2)} times what printing alone takes`,
    busyMs: median(exports.map((one) => one.busyMs)),
  };
}

/** What reports cost beside the printing of their finished documents, and how long the application does not answer. */
export async function measureReports(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    const open = async (route: string) => {
      await page.evaluate((hash) => {
        window.location.hash = hash;
      }, route);
    };
    await open('/demo-all-reports');
    const phases = await measure(page, 'Export Game Phases PDF (EN)');
    await open('/demo-individual-reports');
    const squad = await measure(page, 'Export All 11 Players PDF (EN)');
    return [
      `the report on a tag board ${phases.text}`,
      `a squad of 11 ${squad.text}; meanwhile the application answers after ${squad.busyMs.toFixed(0)} ms at most`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}
