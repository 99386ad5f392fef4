import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { buildAllReportsDemo } from '../ui/app/demo/allReportsDemo';
import { eventsInPanelScope } from '../ui/model/panelScope';
import { panelReportHtml } from '../ui/reports/panelReport';

const ROUNDS = 5;

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!;

/** The document that the demo page exports; without its logo, which costs next to nothing. */
function phasesDocument(): string {
  const { match, events, panels } = buildAllReportsDemo();
  const { id, name, buttons } = panels[0]!;
  return panelReportHtml(
    {
      kind: 'phases',
      panelLabel: name,
      match,
      events: eventsInPanelScope(events, name, id),
      buttons,
      lang: 'en',
    },
    { cover: null, header: null },
  );
}

/** What a report costs beside the printing of its finished document. */
export async function measureReports(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await page.evaluate(() => {
      window.location.hash = '/demo-all-reports';
    });
    const button = page.getByRole('button', { name: 'Export Game Phases PDF (EN)' });
    await button.waitFor();
    const html = phasesDocument();
    const print = () =>
      page.evaluate(async (document) => {
        const startedAt = performance.now();
        await window.zvDesktop!.pdf.fromHtml(document);
        return performance.now() - startedAt;
      }, html);
    const report = async () => {
      const asked = page.evaluate(
        () =>
          new Promise<number>((done) => {
            let startedAt = 0;
            window.addEventListener(
              'click',
              () => {
                startedAt = performance.now();
              },
              { capture: true, once: true },
            );
            window.zvDesktop!.fs.saveFile = async () => {
              done(performance.now() - startedAt);
              return null;
            };
          }),
      );
      await button.click();
      return asked;
    };
    // The first one starts the printing browser.
    await print();
    await report();
    const [printed, reported]: number[][] = [[], []];
    for (let round = 0; round < ROUNDS; round += 1) {
      printed!.push(await print());
      reported!.push(await report());
    }
    const [alone, whole] = [median(printed!), median(reported!)];
    return [
      `a report asks for its place ${whole.toFixed(0)} ms after the click, ${(whole / alone).toFixed(2)} times what printing alone takes`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}
