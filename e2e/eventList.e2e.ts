/*
 * Works through the event list in the sidebar: filtering it, correcting several events at once,
 * collecting and playing them, exporting their clips, and undoing a large edit. Two tests start
 * from a tagged match and compare the screen with the rows of `match_events`. The third opens a
 * gallery page and checks only where a click lands. Rows are chosen by their position, so a filter
 * must have taken effect before the first checkbox is clicked.
 */
import { execFileSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { ownFolder } from './fixtures';
import { openGallery } from './gallery';
import { openTaggedMatch } from './taggedMatch';

/**
 * Both languages need the same keys. The 2 in several texts is the number of events that the test
 * selects, so the two have to change together.
 */
const TEXTS = {
  en: {
    showEvents: 'Show the events',
    scouting: 'Scouting',
    event: 'Event',
    pass: /^Pass/,
    player: 'Player',
    select: 'Select',
    edit: 'Edit (2)',
    team: 'Away',
    apply: 'Apply to 2 events',
    analysis: 'Analysis',
    filters: /^Filters/,
    add: 'Add (2)',
    confirm: 'Confirm',
    play: 'Play',
    export: 'Export all',
    chooseFolder: 'Choose folder & export',
    exported: /Exported 2\/2 clips/,
  },
  ar: {
    showEvents: 'عرض الأحداث',
    scouting: 'سكوتينج',
    event: 'حدث',
    pass: /^تمرير/,
    player: 'اللاعب',
    select: 'تحديد',
    edit: 'تعديل (2)',
    team: 'الضيف',
    apply: 'تطبيق على الأحداث (2)',
    analysis: 'التحليل',
    filters: /^فلاتر/,
    add: 'إضافة (2)',
    confirm: 'تأكيد',
    play: 'تشغيل',
    export: 'تصدير الكل',
    chooseFolder: 'اختيار المجلد والتصدير',
    exported: /تم تصدير .*2\/2/,
  },
};

const rows = (page: Page) => page.locator('aside [data-event-id]');

test.each(['en', 'ar'] as const)(
  'the passes of one player: found, corrected, collected, played and exported: %s',
  async (language) => {
    const app = await startApp();
    const { page } = app;
    const text = TEXTS[language];
    // Chosen before the match is opened, since the very first step afterwards already looks for
    // words of this language.
    await page.evaluate((lang) => localStorage.setItem('zv_lang', lang), language);
    await openTaggedMatch(app);
    const panel = page.locator('aside');
    await panel.getByRole('tab', { name: text.scouting }).click();
    await panel.getByRole('button', { name: text.showEvents }).click();

    await panel.getByRole('combobox', { name: text.event }).click();
    await page.getByRole('option', { name: text.pass }).click();
    await panel.getByRole('combobox', { name: text.player }).click();
    await page.getByRole('option', { name: /Ali/ }).click();
    // Waits for the filter to reach the list. Clicking earlier would select the first two rows of
    // the unfiltered list, whoever their player is.
    await expect.poll(() => rows(page).first().textContent()).toContain('Ali');
    // Searches anew at each use, so the same locator serves again below, when the list holds other
    // events.
    const boxes = rows(page).getByRole('checkbox');
    for (const index of [0, 1]) await boxes.nth(index).click();

    await panel.getByRole('button', { name: text.edit }).click();
    const dialog = page.getByRole('dialog');
    await dialog.getByRole('radio', { name: text.team }).first().click();
    await dialog.getByRole('button', { name: text.apply }).click();
    // No event may belong to the away team beforehand, because exactly the two corrected ones are
    // expected. Their player is null, as the change of team takes him off the event.
    const moved = () =>
      page.evaluate(() =>
        window.zvDesktop!.db.all(`SELECT player_id AS player FROM match_events WHERE team = 'away'`),
      );
    // Ali stays with his team, so the list of his passes does not hold them any more.
    await expect.poll(moved).toEqual([{ player: null }, { player: null }]);

    await page.getByRole('button', { name: text.analysis, exact: true }).click();
    await panel.getByRole('button', { name: text.filters }).click();
    await panel.getByRole('combobox', { name: text.player }).click();
    await page.getByRole('option', { name: /Ali/ }).click();
    // Positions 0 and 1 are now other events of Ali: the corrected two no longer have him as their
    // player.
    for (const index of [0, 1]) await boxes.nth(index).click();
    await panel.getByRole('button', { name: text.add }).first().click();
    await page.getByRole('button', { name: text.confirm }).click();
    await panel.getByRole('button', { name: text.play, exact: true }).click();
    // Playback counts as begun when the video is no longer paused; the click alone would not prove
    // it.
    await page.waitForFunction(() => !document.querySelector('video')!.paused);

    const target = ownFolder();
    app.answerDialog(target);
    // Above it the list has a button of the same name.
    await panel.getByRole('button', { name: text.export }).last().click();
    await page.getByRole('button', { name: text.chooseFolder }).click();
    await page.getByText(text.exported).waitFor();
    const files = readdirSync(target);
    expect(files).toHaveLength(2);
    for (const file of files) {
      const length = ['-show_entries', 'format=duration', '-of', 'csv=p=0'];
      // With these options ffprobe prints nothing but the duration, such as "8.000000", which
      // becomes 8. Output that is no number becomes NaN and fails the comparison too.
      const seconds = Number(
        execFileSync('ffprobe', ['-v', 'error', ...length, join(target, file)], { encoding: 'utf8' }),
      );
      expect(seconds).toBeGreaterThan(3);
    }
  },
);

test('a thousand events edited at once are as before after one undo, also after a restart', async () => {
  const app = await startApp();
  await openTaggedMatch(app);
  const panel = app.page.locator('aside');
  // Sorted by id, so two readings can be compared as whole lists. It takes `app.page` at each call
  // and therefore still works after the restart.
  const stored = () =>
    app.page.evaluate(() =>
      window.zvDesktop!.db.all(
        `SELECT id, team, player_id, event_type, sub_tags FROM match_events WHERE _deleted = 0 ORDER BY id`,
      ),
    );
  const before = await stored();
  await panel.getByRole('tab', { name: 'Scouting' }).click();
  await panel.getByRole('button', { name: 'Show the events' }).click();
  await panel.getByRole('button', { name: 'Select all' }).click();
  await panel.getByRole('button', { name: 'Edit (1000)' }).click();
  const dialog = app.page.getByRole('dialog');
  await dialog.getByRole('radio', { name: 'Away' }).click();
  // Team and half are applied together, and a single undo has to take back the whole edit.
  await dialog.getByRole('radio', { name: '2nd Half' }).click();
  await dialog.getByRole('button', { name: 'Apply to 1000 events' }).click();
  // Serves as the sign that an edit or its undo has reached all the rows: 1000 after the one, 0
  // after the other. Writing so many takes time, hence the 20 seconds.
  const countAway = async () => (await stored()).filter(({ team }) => team === 'away').length;
  await expect.poll(countAway, { timeout: 20_000 }).toBe(1000);

  await app.page.keyboard.press('Control+z');
  await expect.poll(countAway, { timeout: 20_000 }).toBe(0);
  // No away events is not enough; players, types and sub tags must also be what they were.
  expect(await stored()).toEqual(before);
  await app.restart();
  expect(await stored()).toEqual(before);
});

test('in a small window no tool lies over the name of an event: a click there selects it', async () => {
  const page = await openGallery('tagView.html?view=analysis&events=40', {
    viewport: { width: 1024, height: 640 },
  });
  const row = page.getByRole('group').filter({ hasText: 'Build Up 01' });
  const name = row.getByRole('button', { name: /^Build Up/ });
  // Brings out whatever the row shows only under the pointer before the click is tried.
  await row.hover();
  const { width, height } = (await name.boundingBox())!;
  // For a name of 200 x 30 pixels the click lands at 120, 10. Playwright waits until the name
  // itself would receive it, so a tool lying over that point makes the click fail after ten
  // seconds.
  await name.click({ position: { x: width * 0.6, y: height / 3 }, timeout: 10_000 });
  await expect.poll(() => name.getAttribute('aria-current')).toBe('true');
});
