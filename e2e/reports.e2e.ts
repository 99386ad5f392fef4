/*
 * Exports the demo reports to PDF and checks names, page counts and pictures in the saved files.
 * The save dialogs are answered one at a time, each after the file before it exists, which ties
 * every file to one report. The run is then repeated for two reports with printing made to fail.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { startApp } from './app';
import { ownFolder } from './fixtures';

const SAVE_LIMIT = { timeout: 60_000, interval: 20 };

const countIn = (file: string, pattern: RegExp) => readFileSync(file, 'latin1').match(pattern)?.length ?? 0;
/**
 * The word boundary keeps out `/Type /Pages`, the node that groups the pages and is not one
 * itself.
 */
const pagesOf = (file: string) => countIn(file, /\/Type \/Page\b/g);

test('reports that are started together are saved one after the other, also without the printer of the shell', async () => {
  const folder = ownFolder();
  const { page, answerDialog, openedDialogs } = await startApp();
  await page.evaluate(() => {
    window.location.hash = '/demo-all-reports';
  });
  /** Presses the buttons, and answers each question for a place when it comes. */
  const save = async (way: string, buttons: string[], count = buttons.length) => {
    const files = Array.from({ length: count }, (_, index) => join(folder, `${way} ${index}.pdf`));
    // The first answer has to be ready before any button is pressed; each later one is set once
    // the file before it is there.
    answerDialog(files[0]!);
    for (const name of buttons) await page.getByRole('button', { name, exact: true }).click();
    for (const [index, file] of files.entries()) {
      await vi.waitUntil(() => existsSync(file), SAVE_LIMIT);
      if (files[index + 1]) answerDialog(files[index + 1]!);
    }
    return files;
  };

  const all = await save('printed', ['Export all English PDFs (9)'], 9);
  await page.getByText('All exports queued').waitFor();
  const names = openedDialogs().map((call) => call.match(/[\w-]+\.pdf/)?.[0]);
  // The proposed name at an index and the file at that index belong to the same dialog, so a
  // report out of turn shows up here.
  expect(all.map((file, index) => `${names[index]}: ${pagesOf(file)}`)).toEqual([
    'panel-report-Game_Phases.pdf: 6',
    'Individual2-Match-England-vs-Metro_Athletic-en.pdf: 6',
    'Individual2-Player-9-G_Holloway-en.pdf: 6',
    'Individual2-Players-England-vs-Metro_Athletic-en.pdf: 23',
    'Match-Report-England.pdf: 20',
    'players-report-England.pdf: 12',
    'player-report-E_Winslow.pdf: 15',
    'panel-report-Scouting.pdf: 13',
    'scouting-player-G_Holloway.pdf: 5',
  ]);
  for (const file of all) expect(countIn(file, /\/Subtype \/Image/g)).toBeGreaterThan(0);

  await page.evaluate(() => {
    window.zvDesktop!.pdf.fromHtml = async () => ({ ok: false, error: 'no printer' });
  });
  const captured = await save('captured', ['Scouting panel PDF', 'Scouting player ST PDF']);
  // The same page counts as for these two reports in the list above, 13 and 5, now without the
  // printer.
  expect(captured.map(pagesOf)).toEqual([13, 5]);
});
