/*
 * Tags a playing video with mouse and keyboard and compares the rows in the database with the
 * presses that made them. The position of the video is noted in the page at the very moment of a
 * press, because asking for it afterwards would give a later one. The tests then make things hard
 * for the app: double speed, no network, a restart, a sudden kill, a quick series of presses, and
 * an Arabic keyboard. Since a restart replaces the page, what is stored is read through app.page
 * afterwards.
 */
import { spawnSync } from 'node:child_process';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { reload } from './browser';
import { chooseVideo, createMatch } from './quickMatch';

/** Moves the video as the user does, by steps of five seconds, and waits until it shows the place. */
async function skip(page: Page, seconds: number) {
  const from = await page.evaluate(() => document.querySelector('video')!.currentTime);
  // 100 seconds are 20 presses to the right, -60 are 12 to the left. A number that is no multiple
  // of five is overshot: 7 gives two presses.
  for (let left = Math.abs(seconds); left > 0; left -= 5) {
    await page.keyboard.press(seconds > 0 ? 'ArrowRight' : 'ArrowLeft');
  }
  // The video may be playing meanwhile, so anything less than one step away counts as there. The
  // target has to lie within the video, or the wait runs out.
  await page.waitForFunction(
    (moved) => Math.abs(document.querySelector('video')!.currentTime - moved) < 5,
    from + seconds,
  );
}

/** The position of the video at the moment of a press. */
async function positionAt(page: Page, event: 'pointerdown' | 'keydown', press: () => Promise<void>) {
  // The promise is parked on the window and not returned, as evaluate would otherwise wait here
  // for a press that only comes later.
  const listening = page.evaluate((name) => {
    // Listens on the window in the capture phase, so it reads the time before the handlers of the
    // button itself run. It takes the first press only.
    const listen = (resolve: (time: number) => void) =>
      window.addEventListener(name, () => resolve(document.querySelector('video')!.currentTime), {
        capture: true,
        once: true,
      });
    Object.assign(window, { pressedAt: new Promise<number>(listen) });
  }, event);
  // The listener has to be in place before the press, or the press goes by unnoticed.
  await listening;
  await press();
  // Here evaluate does wait for the promise and hands over its time. The page must not be reloaded
  // in between, as the promise would be lost.
  return page.evaluate(() => (window as unknown as { pressedAt: Promise<number> }).pressedAt);
}

/** How long a phase lasts until the next is tagged. */
const PHASE_MS = 700;

/** Clicks a button of the board. */
const tag = (page: Page, label: string) =>
  positionAt(page, 'pointerdown', () =>
    page.locator('aside').getByRole('button', { name: label }).first().click(),
  );

const storedEvents = (page: Page) =>
  page.evaluate(() =>
    window.zvDesktop!.db.all(
      `SELECT event_type AS type, start_clip_seconds AS start, end_clip_seconds AS stop, sub_tags AS subTags
       FROM match_events WHERE event_type LIKE 'phase-%' AND _deleted = 0 ORDER BY created_at, end_clip_seconds`,
    ),
  );

test('phase after phase without an answer, at double speed, after going back and without a network', async () => {
  const app = await startApp();
  const page = await createMatch(app);
  await chooseVideo(page);
  await skip(page, 100);
  await page.getByRole('button', { name: '1x' }).click();
  await page.getByRole('menuitemradio', { name: '2x' }).click();

  // Label and position of every press in order; the expected starts and ends below are picked from
  // it by index.
  const presses: [string, number][] = [];
  for (const label of ['Build Up', 'Progression', 'High Press']) {
    presses.push([label, await tag(page, label)]);
    await page.waitForTimeout(PHASE_MS);
  }
  // A second press on the phase that is recording ends it and starts none, so nothing records
  // while the video goes back.
  presses.push(['High Press', await tag(page, 'High Press')]);
  await skip(page, -60);
  // From here on nothing can reach a server, so the last two phases have to be stored locally.
  await page.context().setOffline(true);
  for (const label of ['Def Trans', 'Low Block', 'Low Block']) {
    presses.push([label, await tag(page, label)]);
    await page.waitForTimeout(PHASE_MS);
  }
  await page.getByRole('button', { name: 'Confirm tag' }).click();
  // What is read below has thus survived the end of the app and does not merely live in the page.
  await app.restart();

  // Makes sure that the way back really led before the first press, so that later phases lie
  // earlier in the video.
  expect(presses[4]![1]).toBeLessThan(presses[0]![1]);
  const events = await storedEvents(app.page);
  // A phase starts 3 seconds before its press and ends at the next one. Seven presses make five
  // phases, because the second press on High Press and on Low Block only ends them.
  const wanted = [
    ['phase-build-up', presses[0]![1] - 3, presses[1]![1]],
    ['phase-progression', presses[1]![1] - 3, presses[2]![1]],
    ['phase-high-press', presses[2]![1] - 3, presses[3]![1]],
    ['phase-def-trans', presses[4]![1] - 3, presses[5]![1]],
    ['phase-low-block', presses[5]![1] - 3, presses[6]![1]],
  ] as const;
  expect(events.map(({ type }) => type).sort()).toEqual(wanted.map(([type]) => type).sort());
  for (const [type, start, stop] of wanted) {
    // Finding by type is enough, as the comparison above has shown that each type occurs once.
    const event = events.find((known) => known.type === type)!;
    expect(Math.abs(Number(event.start) - start), `start of ${type}`).toBeLessThan(0.1);
    expect(Math.abs(Number(event.stop) - stop), `end of ${type}`).toBeLessThan(0.1);
  }
});

/** Ends a process and all that it has started at the same moment. */
function killTree(pid: number) {
  // The filter is needed for a process without children: the empty output would become the number
  // 0, and a kill of 0 goes to the process group of the test itself.
  const childrenOf = (parent: number): number[] =>
    spawnSync('ps', ['-o', 'pid=', '--ppid', String(parent)], { encoding: 'utf8' })
      .stdout.split(/\s+/)
      .filter(Boolean)
      .map(Number);
  const all = [pid];
  // The list grows while it is walked, so grandchildren and those below them are found too. All
  // are collected before the first is killed, since children of a dead process get another parent
  // and could no longer be found by it.
  for (const parent of all) all.push(...childrenOf(parent));
  for (const one of all) {
    try {
      // SIGKILL cannot be caught, so no process gets the chance to store anything on its way out.
      process.kill(one, 'SIGKILL');
    } catch {
      // It has ended by itself.
    }
  }
}

test('cut off while questions are open: every phase that ended is there, and what recorded', async () => {
  const app = await startApp();
  await createMatch(app);
  const openAgain = () =>
    app.page
      .getByRole('button', { name: /Home.*Away/ })
      .first()
      .click();
  // The browser brings a new sign-in to the disk late, or when it ends in order.
  await app.restart();
  await openAgain();
  const { page } = app;
  await chooseVideo(page);
  // Four presses end three phases; High Press is still recording when the app is cut off.
  for (const label of ['Build Up', 'Progression', 'Build Up', 'High Press']) {
    await tag(page, label);
    await page.waitForTimeout(PHASE_MS);
  }
  await page.getByRole('button', { name: 'Success', exact: true }).first().click();
  // What records is noted every second.
  await page.waitForTimeout(1000);
  killTree(app.pid);
  await app.kill();
  await app.start();
  const types = async () => (await storedEvents(app.page)).map(({ type }) => String(type)).sort();
  // Right after the start only the ended phases are there. The one that was recording comes back
  // when its match is opened again.
  expect(await types()).toEqual(['phase-build-up', 'phase-build-up', 'phase-progression']);

  await openAgain();
  await expect.poll(types, { timeout: 10_000 }).toContain('phase-high-press');
});

/** Buttons that mark a phase instead of being one. */
const MARKS = /^gp-(success|unsuccess|(att|mid|def)-3rd|att|def)$/;

test.each([
  ['Football', 'Game Phases'],
  ['Handball', 'Handball Phases'],
])(
  '%s: 40 presses in ten seconds, answered or not, each make their event, and no button moves',
  async (sport, board) => {
    const app = await startApp();
    const page = await createMatch(app, sport);
    await chooseVideo(page);
    await page.getByRole('tab', { name: board }).click();
    // The tab that was clicked leaves the arrow keys to the video.
    await skip(page, 5);
    await page.locator('aside [data-main-tag-id]').first().waitFor();
    const placesNow = () =>
      page.locator('aside [data-main-tag-id]').evaluateAll((buttons) =>
        buttons.map((button) => {
          const { x, y, width, height } = button.getBoundingClientRect();
          return { id: (button as HTMLElement).dataset.mainTagId!, x: x + width / 2, y: y + height / 2 };
        }),
      );
    // Centres of the buttons before the first press. The clicks go to these points and not to the
    // elements, so a button that moved would be missed.
    const places = await placesNow();
    const phases = places.filter(({ id }) => !MARKS.test(id));

    const startedAt = Date.now();
    for (let press = 0; press < 40; press += 1) {
      // Goes round the phases in turn, so that each press is on another button than the one
      // before: it ends that phase and starts its own.
      const { x, y } = phases[press % phases.length]!;
      await page.mouse.click(x, y);
      // Answers presses 1, 4, 7 and so on up to 37, which are 13 of the 40. The others are left
      // unanswered.
      if (press % 3 === 1) await page.keyboard.press('Enter');
      // Waits for a moment counted from the start, not for a fixed time, so delays do not add up:
      // the first press is over after 250 ms, the last after 10,000. A press that is late already
      // is followed at once.
      await page.waitForTimeout(Math.max(0, startedAt + (press + 1) * 250 - Date.now()));
    }
    // A button that records looks pressed in, by one pixel.
    const now = await placesNow();
    // Compares by index, which needs the buttons to be in the same order both times.
    const hasMoved = ({ x, y }: (typeof places)[number], index: number) =>
      Math.hypot(now[index]!.x - x, now[index]!.y - y) > 1;
    expect(places.filter(hasMoved)).toEqual([]);
    // Leaving stores what still records.
    await page.getByRole('button', { name: 'Back' }).first().click();
    const stored = async () => {
      const [row] = await page.evaluate(() =>
        window.zvDesktop!.db.all(
          'SELECT COUNT(*) AS times FROM match_events WHERE coalesce(_deleted, 0) = 0',
        ),
      );
      return row!.times;
    };
    // The first 39 presses are each ended by the next, and the last is stored on leaving.
    await expect.poll(stored, { timeout: 10_000 }).toBe(40);
  },
);

/** Keys of the Scouting board, as an English and an Arabic keyboard give them. */
const KEYS = [
  { code: 'KeyD', en: 'd', ar: 'ي', type: 'dribble' },
  { code: 'KeyL', en: 'l', ar: 'م', type: 'clearance' },
  { code: 'KeyI', en: 'i', ar: 'ه', type: 'interception' },
];

async function addPlayers(page: Page) {
  await page.evaluate(async () => {
    const { db } = window.zvDesktop!;
    // Takes the owner and id from the first match found, so createMatch must have run before.
    const [match] = await db.all('SELECT id, user_id FROM matches');
    for (const number of [7, 9]) {
      await db.run(
        'INSERT INTO players(id, user_id, match_id, team, name, number, position) VALUES(?, ?, ?, ?, ?, ?, ?)',
        [crypto.randomUUID(), match!.user_id!, match!.id!, 'home', `Player ${number}`, number, 'CM'],
      );
    }
  });
  await reload(page);
}

/** Moves on with Tab until the focus is where it is wanted. */
async function tabTo(page: Page, isThere: (focused: Element) => boolean) {
  // Presses before it looks, so an element that has the focus already does not count at first. The
  // limit turns a focus that goes in circles into a clear error.
  for (let step = 0; step < 80; step += 1) {
    await page.keyboard.press('Tab');
    // The function is sent to the page as source text. It may therefore use nothing but its
    // argument and what the page itself has.
    if (await page.evaluate(`(${isThere})(document.activeElement)`)) return;
  }
  throw new Error('Tab never gets there');
}

test.each(['en', 'ar'] as const)('a half tagged with the keyboard alone: %s', async (language) => {
  const app = await startApp();
  const page = await createMatch(app);
  await addPlayers(page);
  if (language === 'ar') await page.getByRole('button', { name: 'عربي' }).click();
  await chooseVideo(page);
  // Sends raw key events, because they can combine the place of a key with the letter an Arabic
  // layout gives there.
  const keyboard = await page.context().newCDPSession(page);
  const press = async ({ code, ...key }: (typeof KEYS)[number]) => {
    for (const type of ['keyDown', 'keyUp'] as const) {
      // The fourth letter of the code gives the key number: KeyD gives D, which is 68, in both
      // languages.
      const windowsVirtualKeyCode = code.charCodeAt(3);
      await keyboard.send('Input.dispatchKeyEvent', {
        type,
        code,
        key: key[language],
        windowsVirtualKeyCode,
      });
    }
  };

  await tabTo(page, (focused) => focused.getAttribute('role') === 'tab');
  for (const board of ['Individual', 'Scouting']) {
    // In Arabic the tabs run from right to left, so the next one is on the left.
    await page.keyboard.press(language === 'ar' ? 'ArrowLeft' : 'ArrowRight');
    await page.waitForFunction(
      (index) => document.querySelectorAll('[role=tab]')[index]?.getAttribute('aria-selected') === 'true',
      board === 'Individual' ? 1 : 2,
    );
  }
  // Enter opens the menu of this button and a second Enter takes the entry in focus. The
  // match-start event is left out of the query below.
  await tabTo(page, (focused) => focused.textContent!.startsWith('Start'));
  await page.keyboard.press('Enter');
  await page.getByRole('menu').waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('menu').waitFor({ state: 'detached' });

  await skip(page, 100);
  const positions: number[] = [];
  for (const key of KEYS) {
    // Each key opens a question on an svg that takes the focus. The keys that follow set a place
    // on it and confirm, all without the mouse.
    positions.push(await positionAt(page, 'keydown', () => press(key)));
    await page.locator('svg:focus').waitFor();
    await page.keyboard.press('Shift+ArrowRight');
    await page.keyboard.press('Space');
    await page.keyboard.press('Enter');
    // The next letter may only come when this question is closed, or it would go to the question
    // and not to the board.
    await page.locator('svg:focus').waitFor({ state: 'detached' });
  }

  const events = () =>
    page.evaluate(() =>
      window.zvDesktop!.db.all(
        `SELECT event_type AS type, timestamp_seconds AS time, start_x AS x, player_id IS NOT NULL AS hasPlayer
         FROM match_events WHERE panel_name = 'Scouting' AND event_type <> 'match-start' ORDER BY time`,
      ),
    );
  // Storing may take a moment, so the number of rows is awaited before they are compared one by
  // one.
  await expect.poll(async () => (await events()).length, { timeout: 10_000 }).toBe(KEYS.length);
  // The video only runs forward here, so sorting by time gives the order of KEYS. A time may
  // differ from that of its press by less than 0.05 seconds.
  expect(await events()).toEqual(
    KEYS.map(({ type }, index) => ({
      type,
      time: expect.closeTo(positions[index]!, 1),
      x: 60,
      hasPlayer: 1,
    })),
  );
});
