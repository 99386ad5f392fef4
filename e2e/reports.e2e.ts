import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { startApp } from './app';

const folder = mkdtempSync(join(tmpdir(), 'zv-reports-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

const SAVE_LIMIT = { timeout: 60_000, interval: 20 };

const countIn = (file: string, pattern: RegExp) => readFileSync(file, 'latin1').match(pattern)?.length ?? 0;
const describePdf = (file: string) => ({
  pages: countIn(file, /\/Type \/Page\b/g),
  hasPictures: countIn(file, /\/Subtype \/Image/g) > 0,
});

test('reports that are started together are saved one after the other, also without the printer of the shell', async () => {
  const { page, answerDialog, openedDialogs } = await startApp();
  await page.evaluate(() => {
    window.location.hash = '/demo-all-reports';
  });
  const exportAll = page.getByRole('button', { name: 'Export all English PDFs (2)' });
  const saveBoth = async (way: string) => {
    const files = ['phases', 'scouting'].map((name) => join(folder, `${way} ${name}.pdf`));
    answerDialog(files[0]!);
    await exportAll.click();
    await vi.waitUntil(() => existsSync(files[0]!), SAVE_LIMIT);
    answerDialog(files[1]!);
    await vi.waitUntil(() => existsSync(files[1]!), SAVE_LIMIT);
    return files.map(describePdf);
  };

  expect(await saveBoth('printed')).toEqual([
    { pages: 7, hasPictures: true },
    { pages: 8, hasPictures: true },
  ]);
  expect(openedDialogs().map((call) => call.match(/panel-report-\w+\.pdf/)?.[0])).toEqual([
    'panel-report-Game_Phases.pdf',
    'panel-report-Scouting.pdf',
  ]);

  await page.getByText('All exports queued').waitFor();
  await page.evaluate(() => {
    window.zvDesktop!.pdf.fromHtml = async () => ({ ok: false, error: 'no printer' });
  });
  expect(await saveBoth('captured')).toEqual([
    { pages: 7, hasPictures: true },
    { pages: 8, hasPictures: true },
  ]);
});
