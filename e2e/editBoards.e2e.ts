/*
 * Drives the desktop application by mouse, keyboard and file dialogs, and checks that boards of
 * tag buttons survive being made, used, undone, exported, imported and merged between two
 * computers. Helpers bring an application as far as an open match with a video, and find a board's
 * buttons in the sidebar. Results are read from the screen, from localStorage or from the local
 * database behind `window.zvDesktop`. Most writes settle after the click that causes them, so such
 * results are polled. A restart brings a new page, and locators of the old one must not be used
 * after it.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { TagPanel } from '../ui/model/tagPanel';
import { type App, startApp, startSecondApp } from './app';
import { chooseVideo, createMatch } from './quickMatch';

/**
 * Both languages need the same keys, as one test runs the same steps with either. The words must
 * match the interface exactly, apart from the two patterns for sub tags, which only fix how the
 * tab's name begins.
 */
const WORDS = {
  English: {
    newBoard: 'New board',
    create: 'Create',
    edit: 'Edit board',
    mainTag: 'Main Tag',
    group: 'Group',
    label: 'Label',
    receiver: 'Receiver',
    subTags: /^Sub Tags/,
    newCategory: 'New category (e.g. Outcome)',
    newValue: 'New value…',
    save: 'Save',
    cancel: 'Cancel',
    more: 'More',
    export: 'Export JSON',
    import: 'Import JSON',
    subTag: 'Sub Tag',
  },
  Arabic: {
    newBoard: 'لوحة جديدة',
    create: 'إنشاء',
    edit: 'تعديل اللوحة',
    mainTag: 'تاج رئيسي',
    group: 'مجموعة',
    label: 'الاسم',
    receiver: 'مستلم تمريرة',
    subTags: /^التاجات الفرعية/,
    newCategory: 'فئة جديدة (مثل Outcome)',
    newValue: 'قيمة جديدة…',
    save: 'حفظ',
    cancel: 'إلغاء',
    more: 'المزيد',
    export: 'تصدير JSON',
    import: 'استيراد JSON',
    subTag: 'التاج الفرعي',
  },
};

/** As a hand does it, with more than one movement. */
async function dragSlowly(page: Page, from: Locator, to: Locator) {
  // Both places are measured before the button goes down, so the target must not move during the
  // drag. An element that is not visible has no box, and the drag then fails at once.
  const [start, end] = [(await from.boundingBox())!, (await to.boundingBox())!];
  await page.mouse.move(start.x + 10, start.y + 10);
  await page.mouse.down();
  // Five steps give the page moves in between: from x 10 to x 110 it sees 30, 50, 70, 90 and 110.
  await page.mouse.move(end.x + 10, end.y + 5, { steps: 5 });
  await page.mouse.up();
}

/**
 * The order matters: the names are alphabetical, so events sorted by label can be compared with
 * this list directly, with Alpha first and Juliet last. No name may contain another, because
 * `boardButton` looks for a part of the text.
 */
const BUTTONS = 'Alpha Bravo Charlie Delta Echo Foxtrot Golf Hotel India Juliet'.split(' ');

/**
 * The match and its video are set up before the language changes, so those two helpers meet the
 * interface as it starts. Later steps need the words of the chosen language.
 */
async function openMatch(app: App, language: keyof typeof WORDS) {
  const page = await createMatch(app);
  await chooseVideo(page);
  if (language === 'Arabic') await page.getByRole('button', { name: 'عربي', exact: true }).click();
  return page;
}

/**
 * Writes three home players straight into the database and then opens the match from its list. A
 * match must exist already, since its id and its user are copied into each player.
 */
async function addSquad(page: Page) {
  await page.evaluate(async () => {
    const { db } = window.zvDesktop!;
    const [match] = await db.all('SELECT id, user_id FROM matches');
    for (const name of ['Omar', 'Ali', 'Weber']) {
      await db.run(
        `INSERT INTO players(id, user_id, match_id, team, name, number, position) VALUES(?, ?, ?, 'home', ?, 7, 'CM')`,
        [crypto.randomUUID(), match!.user_id!, match!.id!, name],
      );
    }
  });
  // Accepts the team names of either language, so the caller need not say which one is in use.
  await page
    .getByRole('button', { name: /Home.*Away|المضيف.*الضيف/ })
    .first()
    .click();
  // Until the metadata is there the duration is NaN, and NaN > 500 is false, as is the 0 that
  // stands for no video at all. The wait therefore ends only with a loaded video of more than 500
  // seconds.
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
}

const dialog = (page: Page) => page.getByRole('dialog');

/**
 * Matches a part of the text, whatever its case, and takes the first hit. The locator searches
 * afresh at each use, so it outlives a redrawn sidebar.
 */
const boardButton = (page: Page, name: string) =>
  page.locator('aside [data-main-tag-id]').filter({ hasText: name }).first();

test.each(['English', 'Arabic'] as const)('a board of one’s own, made in %s', async (language) => {
  const words = WORDS[language];
  const app = await startApp();
  let page = await openMatch(app, language);
  // Reads `page` at the moment of the call, not when it is defined. `exact` keeps "Group" from
  // matching longer names; it has no effect on a pattern.
  const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).first().click();

  await press(words.newBoard);
  // Typed without choosing a field, so this also requires that the name field has the focus once
  // the board is begun.
  await page.keyboard.type('Wing play');
  await press(words.create);
  await press(words.edit);
  await press(words.group);
  await press(words.group);
  // Whoever thinks better of it has no button of it.
  await press(words.mainTag);
  await dialog(page).getByRole('button', { name: words.cancel, exact: true }).click();
  // The cancelled tag must leave nothing behind: the count of buttons after the loop would
  // otherwise be eleven.
  await dialog(page).waitFor({ state: 'detached' });
  for (const [index, name] of BUTTONS.entries()) {
    await press(words.mainTag);
    await dialog(page).getByLabel(words.label, { exact: true }).fill(name);
    if (name === 'Juliet') await dialog(page).getByRole('checkbox', { name: words.receiver }).click();
    if (name === 'Alpha') {
      await dialog(page).getByRole('tab', { name: words.subTags }).click();
      // The category comes first, and Enter adds it; the field for a value is looked for only
      // after that.
      await dialog(page).getByPlaceholder(words.newCategory).fill('Lane');
      await page.keyboard.press('Enter');
      await dialog(page).getByPlaceholder(words.newValue).fill('Far');
      await page.keyboard.press('Enter');
    }
    await dialog(page).getByRole('button', { name: words.save, exact: true }).click();
    await dialog(page).waitFor({ state: 'detached' });
    // Index 0 goes to Group 1, index 1 to Group 2, index 2 to Group 1 again, so each group gets
    // four. India and Juliet, at 8 and 9, stay outside, which covers buttons without a group too.
    if (index < 8) {
      const group = page.locator('aside').getByText(`Group ${1 + (index % 2)}`);
      await dragSlowly(page, boardButton(page, name), group);
    }
  }
  await press(words.edit);
  expect(await page.locator('aside [data-main-tag-id]').count()).toBe(BUTTONS.length);
  // From here the board can only come from what was stored, as the page that made it is gone.
  await app.restart();
  page = app.page;
  await addSquad(page);
  await page.getByRole('tab', { name: 'Wing play' }).click();
  for (const name of BUTTONS) {
    await boardButton(page, name).click();
    if (name === 'Alpha') {
      await page.getByRole('button', { name: words.subTag }).first().click();
      await page.locator('aside').getByRole('button', { name: 'Far' }).click();
    }
  }
  // Juliet was already clicked in the loop, yet the list expected below has a single event for it.
  // Omar is chosen first and becomes the event's player; Ali comes second, as the receiver.
  await boardButton(page, 'Juliet').click();
  await dialog(page).getByRole('button', { name: 'Omar' }).click();
  await dialog(page).getByRole('button', { name: 'Ali' }).click();
  await dialog(page).waitFor({ state: 'detached' });

  // The LEFT JOIN keeps events that have no player, which an inner join would drop from the list.
  const stored = () =>
    page.evaluate(() =>
      window.zvDesktop!.db.all(`SELECT event_type, event_label, panel_name, sub_tags, players.name AS player
        FROM match_events LEFT JOIN players ON players.id = player_id ORDER BY event_label`),
    );
  // Juliet's player is the last thing to be written, so the whole list is read only once it is
  // there. While the table is empty, `at(-1)` is undefined and the poll goes on.
  await expect.poll(async () => (await stored()).at(-1)?.player).toBe('Omar');
  const events = await stored();
  expect(events.map(({ event_type, event_label }) => [event_type, event_label])).toEqual(
    BUTTONS.map((name) => [name.toLowerCase(), name]),
  );
  expect(new Set(events.map(({ panel_name }) => panel_name))).toEqual(new Set(['Wing play']));
  expect(JSON.parse(String(events[0]!.sub_tags))).toEqual([{ category: 'Lane', value: 'Far' }]);
  expect(events.at(-1)).toMatchObject({ player: 'Omar', sub_tags: expect.stringContaining('__receiver') });
});

const boardsOf = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tag-template-v15') ?? '[]') as TagPanel[]);

test('edits are undone by key, and a file brings boards back', async () => {
  const app = await startApp();
  const page = await openMatch(app, 'English');
  const words = WORDS.English;
  const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).first().click();
  // The menu must be opened for each choice, since its items are looked for only after the press.
  const chooseMore = async (name: string) => {
    await press(words.more);
    await page.getByRole('menuitem', { name }).click();
  };
  await press(words.edit);
  await boardButton(page, 'Build Up').waitFor();
  // May be undefined, as `boardsOf` gives an empty list when nothing is stored yet. The comparison
  // after the undo is then left out.
  const start = (await boardsOf(page))[0];

  const buildUp = (await boardButton(page, 'Build Up').boundingBox())!;
  await page.mouse.move(buildUp.x + 20, buildUp.y + 10);
  await page.mouse.down();
  // The first of five edits moves the button by 40 pixels to the right and 80 down. It also leaves
  // the button selected, which the Delete key relies on.
  await page.mouse.move(buildUp.x + 60, buildUp.y + 90, { steps: 8 });
  await page.mouse.up();
  await page.keyboard.press('Delete');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await boardButton(page, 'Build Up').waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: 'Game Phases' }).click({ button: 'right' });
  const copy = page.getByRole('tab', { name: 'Game Phases (Copy)' });
  // The copy needs its new name before the next step: "Game Phases" also matches "Game Phases
  // (Copy)", and a locator that finds two tabs fails.
  await copy.dblclick();
  await page.keyboard.type('Ours');
  await page.keyboard.press('Enter');
  // Without the mouse: Playwright overlooks the beginning of a drag when the page is busy at that moment.
  const dataTransfer = await page.evaluateHandle(() => new DataTransfer());
  // Both events share one DataTransfer, so the drop can read what the start of the drag put into
  // it.
  await page.getByRole('tab', { name: 'Ours' }).dispatchEvent('dragstart', { dataTransfer });
  await page.getByRole('tab', { name: 'Game Phases' }).dispatchEvent('drop', { dataTransfer });
  await expect
    .poll(() => page.getByRole('tab').allTextContents())
    .toEqual(['Ours', 'Game Phases', 'Individual', 'Scouting']);

  const file = join(app.userData, 'boards.json');
  // The answer has to be ready before the export opens its dialog.
  app.answerDialog(file);
  await chooseMore(words.export);
  await expect.poll(() => existsSync(file)).toBe(true);
  expect(JSON.parse(readFileSync(file, 'utf8'))).toHaveLength(4);

  // One undo for each edit: the reordering, the new name, the copy, the deletion and the move. The
  // export in between must not count as a step.
  for (let step = 0; step < 5; step += 1) await page.keyboard.press('Control+z');
  await boardButton(page, 'Build Up').waitFor();
  expect((await boardsOf(page)).map(({ name }) => name)).toEqual(['Game Phases', 'Individual', 'Scouting']);
  if (start) expect((await boardsOf(page))[0]).toEqual(start);

  await page.locator('aside input[type=file]').setInputFiles(file);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Replace' }).click();
  await page.getByRole('tab', { name: 'Ours' }).waitFor();
  await expect
    .poll(() => page.getByRole('tab').allTextContents())
    .toEqual(['Ours', 'Game Phases', 'Individual', 'Scouting']);

  // The least that a board can be: views have defaults for the rest.
  const foreign = join(app.userData, 'foreign.json');
  // Each layout is shown both outside and inside the edit mode, because a default missing in one
  // view would not show in the other.
  for (const layout of ['free', 'grid']) {
    writeFileSync(
      foreign,
      JSON.stringify({ name: `Foreign ${layout}`, layout, buttons: [{ label: 'Long Ball' }] }),
    );
    await page.locator('aside input[type=file]').setInputFiles(foreign);
    await page.getByRole('tab', { name: `Foreign ${layout}` }).waitFor();
    await boardButton(page, 'Long Ball').waitFor();
    await press(words.edit);
    await boardButton(page, 'Long Ball').waitFor();
    await press(words.edit);
  }
});

test('two computers that edit different boards, one of them offline, end with both edits', async () => {
  const home = await startApp();
  const train = await startSecondApp(home);
  const storedBoards = (page: Page) =>
    page.evaluate(() => window.zvDesktop!.db.all('SELECT panels, _dirty FROM user_tag_panels'));
  // Compares the labels found with those wanted, so a failure shows which are missing: with only
  // "At home" stored, the result is ["At home"] instead of both. Without a row the text is
  // "undefined", and the poll goes on.
  const haveStored = (page: Page, labels: string[]) =>
    expect
      .poll(async () => {
        const [row] = await storedBoards(page);
        return labels.filter((label) => String(row?.panels).includes(label));
      })
      .toEqual(labels);
  const add = async (page: Page, board: string, label: string) => {
    await page.getByRole('tab', { name: board }).click();
    await page.getByRole('button', { name: 'Edit board' }).click();
    await page.getByRole('button', { name: 'Main Tag' }).click();
    await dialog(page).getByRole('tab', { name: 'General' }).click();
    await dialog(page).getByLabel('Label', { exact: true }).fill(label);
    await dialog(page).getByRole('button', { name: 'Save', exact: true }).click();
    await page.getByRole('button', { name: 'Edit board' }).click();
    await boardButton(page, label).waitFor();
  };
  /** The shell reaches the interface without a line, so that cutting off the page would be too much. */
  const setLine = (page: Page, isOnline: boolean) =>
    page.evaluate((onLine) => {
      // An own property hides the browser's getter, so code that reads `onLine` agrees with the
      // event sent next. It must be configurable, or the second call could not define it again.
      Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => onLine });
      window.dispatchEvent(new Event(onLine ? 'online' : 'offline'));
    }, isOnline);
  /** The application does so whenever the line comes back. */
  const sync = async (page: Page, edit: string, ...labels: string[]) => {
    // The page's own edit must be stored before the line is announced; a sync that starts earlier
    // would have nothing of it to send.
    await haveStored(page, [edit]);
    await setLine(page, true);
    await haveStored(page, [edit, ...labels]);
    await expect.poll(async () => (await storedBoards(page))[0]?._dirty).toBe(0);
  };
  const atHome = await openMatch(home, 'English');
  // Both computers first settle on the same boards, so that the later edits start from a common
  // state.
  await sync(atHome, 'Build Up');
  const inTrain = await openMatch(train, 'English');
  await sync(inTrain, 'Build Up');
  await setLine(inTrain, false);
  await add(inTrain, 'Scouting', 'In the train');
  await add(atHome, 'Game Phases', 'At home');
  await sync(atHome, 'At home');
  // The train's edit was made without knowledge of the one at home. Its sync must take in "At
  // home" without losing "In the train"; home then syncs once more to receive the train's edit.
  await sync(inTrain, 'In the train', 'At home');
  await sync(atHome, 'At home', 'In the train');
  for (const page of [atHome, inTrain]) {
    await page.getByRole('tab', { name: 'Scouting' }).click();
    await boardButton(page, 'In the train').waitFor();
    await page.getByRole('tab', { name: 'Game Phases' }).click();
    await boardButton(page, 'At home').waitFor();
  }
});
