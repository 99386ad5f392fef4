import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';

const DESKTOP_AUTH_SECRET = 'shared-by-shell-and-web-origin';
const account = { email: 'Analyst@example.org ', password: 'Match-day-2026' };

test('a match tagged on one computer shows up on a second one', async () => {
  const one = await startApp({ env: { DESKTOP_AUTH_SECRET } });
  const { backendUrl = '', backendKey = '' } = await one.page.evaluate(() => window.zvSettings!);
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

  const two = await startApp({
    env: {
      DESKTOP_AUTH_SECRET,
      ZV_BACKEND_URL: backendUrl,
      ZV_BACKEND_KEY: backendKey,
      ZV_WEB_ORIGIN: backendUrl,
    },
  });
  await signInAndSync(two.page, 'login');
  const found = await two.page.evaluate(() =>
    window.zvDesktop!.db.all(
      'SELECT home_team_name, event_type, sub_tags FROM matches JOIN match_events ON match_id = matches.id',
    ),
  );
  expect(found).toEqual([
    { home_team_name: 'الأهلي', event_type: 'shot', sub_tags: '[{"value":"Goal","category":"Outcome"}]' },
  ]);
});

/** What the screens do, without them: sign in through the shell, write, and sync. */
async function signInAndSync(page: Page, mode: string, write?: (userId: string) => Promise<void>) {
  const answer = await page.evaluate((request) => window.zvDesktop!.auth.desktop(request), {
    ...account,
    mode,
  });
  const accessToken = String(answer.access_token);
  const userId = JSON.parse(atob(accessToken.split('.')[1]!)).sub as string;
  if (write) await page.evaluate(write, userId);
  const report = await page.evaluate(
    ({ accessToken, userId }) => {
      const { backendUrl = '', backendKey = '' } = window.zvSettings!;
      return window.zvDesktop!.sync.now({ url: backendUrl, anonKey: backendKey, accessToken }, userId);
    },
    { accessToken, userId },
  );
  expect(report).toMatchObject({ errors: [] });
}
