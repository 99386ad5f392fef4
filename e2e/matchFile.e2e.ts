/*
 * Exports a tagged match to a JSON file, adds a board to that file and imports it into a second
 * match of the same application. It then links the video, first with a wrongly named copy and then
 * with the original, and checks the board and the stored events. The dialog's answer is set before
 * the export, and the file is changed between export and import.
 */
import { copyFileSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { ownFolder } from './fixtures';
import { chooseVideo, createMatch, tagPhase } from './quickMatch';

test('a match goes into another as a file, with its boards, and its video is linked again', async () => {
  const folder = ownFolder();
  const app = await startApp();
  const page = await createMatch(app);
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  // Reads the events of all matches, so that the original and the imported one can be compared at
  // the end.
  const events = () =>
    page.evaluate(() =>
      window.zvDesktop!.db.all(
        'SELECT match_id, event_type FROM match_events WHERE _deleted = 0 ORDER BY created_at',
      ),
    );
  await chooseVideo(page);
  await tagPhase(page, 'Build Up');
  await expect.poll(events).toHaveLength(1);

  const path = join(folder, 'match.json');
  app.answerDialog(path);
  await press('Settings');
  await press('Export');
  await page.getByRole('dialog').getByText('Project file exported').waitFor();
  const pack = JSON.parse(readFileSync(path, 'utf8'));
  expect([pack.events.length, pack.videos.length]).toEqual([1, 1]);
  await page.keyboard.press('Escape');

  // Into a new match; the boards of the open screen change with it.
  await press('Home');
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  const [board] = pack.tagPanelsBySport.football;
  // A copy of an existing board with its own id and name. Its tab can come from nowhere but the
  // file, so finding it later proves the import of boards.
  pack.tagPanelsBySport.football.push({ ...board, id: 'panel-own', name: 'Set pieces', kind: 'custom' });
  writeFileSync(path, JSON.stringify(pack));
  await press('Settings');
  const dialog = page.getByRole('dialog');
  await dialog.locator('input[type=file]').first().setInputFiles(path);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Replace' }).click();
  await page.getByText('Imported: 1 event · 0 players. Link original video files.').waitFor();

  const other = join(folder, 'other.webm');
  // The content is the same, so the name alone has to cause the warning.
  copyFileSync(join(import.meta.dirname, 'match.webm'), other);
  const choose = async (file: string) => {
    // The wait is set up before the press, or the chooser could open unnoticed.
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press('Choose file')]);
    await chooser.setFiles(file);
  };
  await choose(other);
  await page
    .getByText(/Name or size does not match/)
    .first()
    .waitFor();
  await choose(join(import.meta.dirname, 'match.webm'));
  await page.getByText('Link video files').waitFor({ state: 'detached' });
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: 'Set pieces' }).waitFor();
  const stored = await events();
  expect(stored.map(({ event_type }) => event_type)).toEqual(['phase-build-up', 'phase-build-up']);
  // Two different match ids show that the import added an event and left the first match its own.
  expect(new Set(stored.map(({ match_id }) => match_id)).size).toBe(2);
});
