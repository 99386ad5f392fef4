/*
 * Runs two apps against one backend and checks that what one computer tags, edits or deletes
 * arrives on the other. Rows with _dirty = 1 are those still to be sent, and tests that write
 * straight to the database have to set it themselves. The first test signs in and syncs through
 * the shell alone; the others share a large match that both computers have before they start. In
 * the end the two databases are compared row by row, which works because the rows are read in the
 * order of their ids.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Row } from '../bridge/channels';
import { type App, startApp, startSecondApp } from './app';
import { chooseVideo } from './quickMatch';
import { signIn } from './signIn';
import { openMatch, openTaggedMatch } from './taggedMatch';

const DESKTOP_AUTH_SECRET = 'shared-by-shell-and-web-origin';
/**
 * Signing up and logging in send the same spelling, with its capital letter and the space at the
 * end.
 */
const account = { email: 'Analyst@example.org ', password: 'Match-day-2026' };

test('a match tagged on one computer shows up on a second one', async () => {
  const one = await startApp({ env: { DESKTOP_AUTH_SECRET } });
  // The function runs in the page, so it gets the user's id as an argument and cannot use
  // variables of the test.
  await signInAndSync(one.page, 'signup', async (userId) => {
    const { db } = window.zvDesktop!;
    await db.run(
      `INSERT INTO matches(id, user_id, project_id, home_team_name, away_team_name, _dirty)
       VALUES('m', ?, 'p', 'الأهلي', 'Away', 1)`,
      [userId],
    );
    await db.run(
      `INSERT INTO match_events(id, user_id, match_id, event_type, team, sub_tags, _dirty)
       VALUES('e', ?, 'm', 'shot', 'home', '[{"category":"Outcome","value":"Goal"}]', 1)`,
      [userId],
    );
  });

  const two = await startSecondApp(one, { DESKTOP_AUTH_SECRET });
  await signInAndSync(two.page, 'login');
  const found = await two.page.evaluate(() =>
    window.zvDesktop!.db.all(
      'SELECT home_team_name, event_type, sub_tags FROM matches JOIN match_events ON match_id = matches.id',
    ),
  );
  // The tags come back with their keys in another order than they were written. As the column is
  // compared as text, the new order is expected here.
  expect(found).toEqual([
    { home_team_name: 'الأهلي', event_type: 'shot', sub_tags: '[{"value":"Goal","category":"Outcome"}]' },
  ]);
});

test('a thousand edits and their undo leave the work of a second computer alone, and both agree', async () => {
  const { one, two } = await startWithTaggedMatch();
  const before = await events(one.page);
  expect(before).toHaveLength(5000);
  expect(await events(two.page)).toEqual(before);

  const panel = one.page.locator('aside');
  // This board holds every fifth event, which makes the 1000 that the buttons below count.
  await panel.getByRole('tab', { name: 'Scouting' }).click();
  await panel.getByRole('button', { name: 'Show the events' }).click();
  await panel.getByRole('button', { name: 'Select all' }).click();
  await panel.getByRole('button', { name: 'Edit (1000)' }).click();
  const dialog = one.page.getByRole('dialog');
  await dialog.getByRole('radio', { name: 'Away' }).click();
  await dialog.getByRole('button', { name: 'Apply to 1000 events' }).click();
  // Meanwhile the second computer works on events that the first leaves as they are.
  await two.page.evaluate(async () => {
    const { db } = window.zvDesktop!;
    const now = Date.now();
    await db.run("UPDATE match_events SET notes = 'two', _dirty = 1, updated_at = ? WHERE id LIKE 'e1__1'", [
      now,
    ]);
    await db.run("UPDATE match_events SET _deleted = 1, _dirty = 1, updated_at = ? WHERE id LIKE 'e2__1'", [
      now,
    ]);
    await db.run(
      `INSERT INTO match_events(id, user_id, match_id, video_id, team, event_type, _dirty, updated_at)
       SELECT 'new' || id, user_id, match_id, video_id, team, event_type, 1, ?
       FROM match_events WHERE id LIKE 'e3__1'`,
      [now],
    );
  });
  await Promise.all([syncEvents(one.page), syncEvents(two.page)]);
  // The edits have been sent by now, so their undo is a change of its own that has to be synced as
  // well.
  await one.page.keyboard.press('Control+z');
  const teams = async () => new Set((await events(one.page)).map(({ team }) => team));
  await expect.poll(teams).toEqual(new Set(['home']));
  // The first sends its undo, the second fetches it and sends whatever it still has, and the first
  // then fetches that.
  for (const { page } of [one, two, one]) await syncEvents(page);

  const after = await events(one.page);
  expect(await events(two.page)).toEqual(after);
  const isNew = ({ id }: Row) => String(id).startsWith('new');
  expect(after.filter(isNew)).toHaveLength(100);
  // Everything else must be as before the edits: the hundred deleted events are gone, the hundred
  // with notes have them, and the rest are unchanged.
  expect(after.filter((event) => !isNew(event))).toEqual(
    before
      .filter(({ id }) => !/^e2..1$/.test(String(id)))
      .map((event) => (/^e1..1$/.test(String(event.id)) ? { ...event, notes: 'two' } : event)),
  );
});

test('with the same match open, each computer shows what the other tags, also while it tags itself', async () => {
  const { one, two } = await startWithTaggedMatch();
  await openMatch(two.page);
  await chooseVideo(two.page);
  const shown = ({ page }: App) =>
    page
      .locator('aside')
      .getByText(/^Events/)
      .textContent();

  // The panel shows the phases out of all events, and the 1000 events of players are the
  // difference: 4002 phases read as 4002/5002. Each computer has three seconds to get there.
  const bothTell = (phases: number) =>
    Promise.all(
      [one, two].map(async (app) => {
        await app.page.getByRole('button', { name: 'Show the events' }).click();
        await expect.poll(() => shown(app), { timeout: 3000 }).toContain(`${phases}/${phases + 1000}`);
        // The presses that follow need the buttons of the board again.
        await app.page.getByRole('button', { name: 'Show the board' }).click();
      }),
    );

  // Each press ends the phase before, and makes its event.
  for (const label of ['High Press', 'Mid Press', 'High Press']) await press(one.page, label);
  // Three presses end two phases, which come on top of the 4000 of the prepared match. The third
  // is still recording and does not count.
  await bothTell(4002);
  await press(two.page, 'Def Trans');
  for (const label of ['Att Trans', 'Def Trans']) await press(two.page, label);
  await press(one.page, 'Low Block');
  // The second computer has ended two more by its three presses, and Low Block has ended the High
  // Press of the first: 4002 + 3.
  await bothTell(4005);
  expect(await events(two.page)).toEqual(await events(one.page));
});

async function press(page: Page, label: string) {
  await page.locator('aside').getByRole('button', { name: label }).first().click();
  // The phase lasts until the next press.
  await page.waitForTimeout(700);
}

/** The first computer has a match with 5,000 events open, which the second has got as well. */
async function startWithTaggedMatch() {
  const one = await startApp();
  const two = await startSecondApp(one);
  await openTaggedMatch(one);
  const tables = ['projects', 'matches', 'match_videos', 'players', 'match_events'];
  // The rows were written without the screens, so they are marked as unsent here. Table names
  // cannot be bound as parameters and are therefore put into the text.
  await one.page.evaluate(
    (names) =>
      window.zvDesktop!.db.execMany(
        names.map((name) => ({ sql: `UPDATE ${name} SET _dirty = 1`, params: [] })),
      ),
    tables,
  );
  // The first has to be done sending before the second asks, or the second would find nothing to
  // fetch.
  await syncEvents(one.page);
  await signIn(two.page);
  await syncEvents(two.page);
  return { one, two };
}

const events = (page: Page) =>
  page.evaluate(() =>
    window.zvDesktop!.db.all(
      `SELECT id, team, player_id, event_type, notes, sub_tags FROM match_events WHERE _deleted = 0 ORDER BY id`,
    ),
  );

/** As whenever the line comes back. Waits for the end of a whole pass, and until nothing is unsent. */
async function syncEvents(page: Page) {
  // Before the first sync there is no stored time, and Number(null) gives 0, so any later time
  // counts as newer.
  const state = () =>
    page.evaluate(async () => {
      const [row] = await window.zvDesktop!.db.all(
        `SELECT (SELECT value FROM app_settings WHERE key = 'last_sync_ts') AS syncedAt,
          (SELECT count(*) FROM match_events WHERE _dirty = 1) AS unsent`,
      );
      return { syncedAt: Number(row?.syncedAt), unsent: row?.unsent };
    });
  // Has to be read before the event goes out, as a quick pass could otherwise be over already and
  // never be noticed.
  const { syncedAt } = await state();
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await expect
    .poll(async () => {
      const now = await state();
      // Needs both: a new time shows that a pass has ended, and the count shows that no event was
      // left over or marked again meanwhile.
      return now.syncedAt > syncedAt && now.unsent === 0;
    })
    .toBe(true);
}

/** What the screens do, without them: sign in through the shell, write, and sync. */
async function signInAndSync(page: Page, mode: string, write?: (userId: string) => Promise<void>) {
  const answer = await page.evaluate((request) => window.zvDesktop!.auth.desktop(request), {
    ...account,
    mode,
  });
  const accessToken = String(answer.access_token);
  // The middle part of the token is JSON in base64, and its sub field holds the user's id. It is
  // only read here, not verified.
  const userId = JSON.parse(atob(accessToken.split('.')[1]!)).sub as string;
  // Writing comes between signing in and syncing: it needs the user's id, and the sync is to send
  // what it wrote.
  if (write) await page.evaluate(write, userId);
  const report = await page.evaluate(
    ({ accessToken, userId }) => {
      const { backendUrl = '', backendKey = '' } = window.zvSettings!;
      return window.zvDesktop!.sync.now({ url: backendUrl, anonKey: backendKey, accessToken }, userId);
    },
    { accessToken, userId },
  );
  // The report may hold more than this, but its list of errors has to be empty.
  expect(report).toMatchObject({ errors: [] });
}
