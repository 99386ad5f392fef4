/*
 * Measures, in the page itself, whether the text of each tag button is large enough, uncut and not
 * covered. A sport's three window sizes share one application, which is started with a large squad
 * and kept in `app`, and a test only resizes its window. Each test walks through the tabs in
 * English, then in Arabic, and the last switch brings English back for the next size.
 */
import type { Page } from 'playwright-core';
import { describe, expect, test } from 'vitest';
import { share } from './fixtures';
import { type App, launchApp } from './launchApp';
import { signIn } from './signIn';

const WINDOWS = [
  { width: 1024, height: 640, leastLetters: 11 },
  { width: 1366, height: 768, leastLetters: 12 },
  { width: 1920, height: 1080, leastLetters: 12 },
];

/** Positions of a large squad, so that its pitch takes the most room. */
const POSITIONS = 'GK GK LB CB CB RB LB CB RB CDM CM CM LM RM CAM LW ST RW ST CF LW RW'.split(' ');

async function addSquad(page: Page) {
  await page.evaluate(async (positions) => {
    const { db } = window.zvDesktop!;
    // Takes the first match there is, so `start` has to open a quick match before it calls this.
    const [match] = await db.all('SELECT id, user_id FROM matches');
    for (const [index, position] of positions.entries()) {
      await db.run(
        'INSERT INTO players(id, user_id, match_id, team, name, number, position) VALUES(?, ?, ?, ?, ?, ?, ?)',
        [crypto.randomUUID(), match!.user_id!, match!.id!, 'home', `Player ${index}`, index + 1, position],
      );
    }
  }, POSITIONS);
}

/** What can't be seen or read on the open board. */
const faultsOfBoard = (page: Page, leastLetters: number) =>
  page.evaluate((least) => {
    const panel = document.querySelector('aside')!.getBoundingClientRect();
    // The live board asks its own questions. The steps above the court are no buttons to hit.
    const live = [...document.querySelectorAll<HTMLElement>('aside .hb-board > :not(ol) button')];
    const buttons = [...document.querySelectorAll<HTMLElement>('aside button[data-main-tag-id]'), ...live];
    const faults = buttons.flatMap((button) => {
      const caption = button.querySelector('bdi') ?? button;
      // A button without a `bdi` is its own caption. Its `scrollHeight` grows with text that
      // doesn't fit, which `offsetHeight` would not show.
      const height = caption === button ? button.scrollHeight : caption.offsetHeight;
      const room = button.getBoundingClientRect();
      const text = document.createRange();
      text.selectNodeContents(caption);
      // The range measures the letters and not their box, so text that sticks out sideways is
      // found even where it is clipped.
      const { left, right } = text.getBoundingClientRect();
      const isCut = left < room.left || right > room.right || height > button.clientHeight;
      // Outside the window `elementFromPoint` gives null, which no button contains, so such a
      // button counts as hidden too.
      const isHidden = !button.contains(
        document.elementFromPoint(room.left + room.width / 2, room.bottom - 3),
      );
      const letters = Number.parseFloat(getComputedStyle(caption).fontSize);
      return [
        letters < (live.length > 0 ? 11 : least) &&
          `${button.ariaLabel ?? button.textContent}: letters of ${letters} px`,
        isCut && `${button.ariaLabel ?? button.textContent}: cut`,
        (isHidden || room.bottom > panel.bottom) && `${button.ariaLabel ?? button.textContent}: out of sight`,
      ].filter(Boolean);
    });
    // A board that failed to load has no faults either, so ten buttons or fewer are a fault of
    // their own.
    return buttons.length > 10 ? faults : ['no buttons'];
  }, leastLetters);

describe.each(['Football', 'Handball'])('every button of every %s board is in sight and read', (sport) => {
  let app: App;
  const start = async () => {
    const started = await launchApp();
    const { page } = started;
    await signIn(page);
    await page.getByText(sport, { exact: true }).click();
    await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
    await page.getByRole('tab').first().waitFor();
    // The squad goes straight into the store. The match is left before and opened anew after, so
    // that its board loads with all players.
    await page.getByRole('button', { name: 'Back' }).first().click();
    await addSquad(page);
    await page
      .getByRole('button', { name: /Home.*Away/ })
      .first()
      .click();
    await page.getByRole('tab').first().waitFor();
    return started;
  };
  share(start, (started) => {
    app = started;
  });

  test.each(WINDOWS)('in $width × $height', async ({ width, height, leastLetters }) => {
    const { page } = app;
    await page.setViewportSize({ width, height });
    const faults: Record<string, unknown> = {};
    for (const language of ['English', 'Arabic']) {
      for (const board of await page.getByRole('tab').all()) {
        await board.click();
        const name = `${language}: ${await board.textContent()}`;
        faults[name] = await faultsOfBoard(page, leastLetters);
      }
      await page.getByRole('button', { name: language === 'English' ? 'عربي' : 'EN', exact: true }).click();
    }
    // Expects an empty list under each name, so a failure shows the faults of all boards and both
    // languages at once.
    expect(faults).toEqual(Object.fromEntries(Object.keys(faults).map((name) => [name, []])));
  });
});
