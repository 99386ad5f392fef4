import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { startApp } from './app';
import { reload } from './browser';
import { ownFolder } from './fixtures';
import { signIn } from './signIn';

const id = (number: number) => `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
const [PROJECT, FOOTBALL, HANDBALL, PASSER, RECEIVER, VIDEO] = [1, 2, 3, 4, 5, 6].map(id) as [
  string,
  string,
  string,
  string,
  string,
  string,
];
/** More than go into one request. */
const EVENTS = 600;

/** A project with a match of each sport, a drawing and a followed player. */
const season = (userId: string) =>
  [
    ['projects', { id: PROJECT, name: 'Season' }],
    [
      'matches',
      {
        id: FOOTBALL,
        project_id: PROJECT,
        home_team_name: 'الأهلي',
        away_team_name: 'Reds',
        sport: 'football',
      },
    ],
    [
      'matches',
      { id: HANDBALL, project_id: PROJECT, home_team_name: 'A', away_team_name: 'B', sport: 'handball' },
    ],
    ['players', { id: PASSER, match_id: FOOTBALL, team: 'home', name: 'Omar', number: 9, position: 'ST' }],
    ['players', { id: RECEIVER, match_id: FOOTBALL, team: 'home', name: 'Sami', number: 7, position: 'LW' }],
    ['match_videos', { id: VIDEO, match_id: FOOTBALL, label: 'Match', file_name: 'a.mp4', file_size: 5 }],
    ...Array.from({ length: EVENTS }, (_, index) => [
      'match_events',
      {
        id: id(100 + index),
        match_id: FOOTBALL,
        video_id: VIDEO,
        team: 'home',
        event_type: 'pass',
        player_id: PASSER,
        timestamp_seconds: index,
        sub_tags: JSON.stringify([{ category: '__receiver', value: RECEIVER }]),
      },
    ]),
    [
      'event_drawings',
      {
        id: id(20),
        match_id: FOOTBALL,
        event_id: id(100),
        video_id: VIDEO,
        elements: JSON.stringify([{ id: 'el-1', tool: 'arrow', x: 5, y: 6 }]),
      },
    ],
    [
      'player_tracks',
      {
        id: id(21),
        match_id: FOOTBALL,
        video_id: VIDEO,
        label: 'element:el-1|Omar',
        frames: JSON.stringify({ elementId: 'el-1', startT: 0, endT: 1, samples: [{ t: 0, x: 1, y: 2 }] }),
      },
    ],
  ].map(([table, fields]) => {
    const row: Record<string, string | number> = { ...(fields as object), user_id: userId, _dirty: 1 };
    const columns = Object.keys(row);
    return {
      sql: `INSERT INTO ${table}(${columns.join()}) VALUES(${columns.map(() => '?').join()})`,
      params: Object.values(row),
    };
  });

/** What a user has, with names in place of ids. */
async function contentOf(page: Page, userId: string) {
  const tables = await page.evaluate(async (user) => {
    const rows = (table: string, columns: string) =>
      window.zvDesktop!.db.all(`SELECT ${columns} FROM ${table} WHERE user_id = ? AND _deleted = 0`, [user]);
    return {
      matches: await rows('matches', 'id, home_team_name, away_team_name, sport, status'),
      players: await rows('players', 'id, match_id, team, name, number, position'),
      videos: await rows('match_videos', 'id, match_id, label, file_name, file_size'),
      events: await rows(
        'match_events',
        'id, match_id, video_id, team, event_type, player_id, timestamp_seconds, sub_tags',
      ),
      drawings: await rows('event_drawings', 'match_id, event_id, video_id, elements, canvas_width'),
      tracks: await rows('player_tracks', 'match_id, video_id, label, frames, color'),
    };
  }, userId);
  const names = new Map<unknown, string>();
  for (const { id, home_team_name } of tables.matches) names.set(id, `match ${home_team_name}`);
  for (const { id, name } of tables.players) names.set(id, `player ${name}`);
  for (const { id, label } of tables.videos) names.set(id, `video ${label}`);
  for (const { id, timestamp_seconds } of tables.events) names.set(id, `event ${timestamp_seconds}`);
  const named = JSON.stringify(tables).replace(
    /[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}/g,
    (known) => names.get(known) ?? known,
  );
  // The backend gives the members of JSON columns in another order.
  const parsed = JSON.parse(named, (_, value) =>
    typeof value === 'string' && /^[[{]/.test(value) ? JSON.parse(value) : value,
  ) as Record<string, { id?: string }[]>;
  for (const rows of Object.values(parsed)) rows.sort((one, other) => (one.id! < other.id! ? -1 : 1));
  return parsed;
}

/** The page's own synchronisation may be under way: this one comes after it. */
const sync = (page: Page, userId: string) =>
  page.evaluate(async (user) => {
    const { backendUrl = '', backendKey = '' } = window.zvSettings!;
    const accessToken = JSON.parse(localStorage.getItem('sb-127-auth-token')!).access_token;
    const backend = { url: backendUrl, anonKey: backendKey, accessToken };
    for (;;) {
      const report = await window.zvDesktop!.sync.now(backend, user);
      if (!('skipped' in report && report.skipped)) return report;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }, userId);

test('a project goes to another account as a file, whole, and both synchronise', async () => {
  const folder = ownFolder();
  const app = await startApp();
  const { page } = app;
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();

  const ana = await signIn(page, 'ana@example.com');
  await page.evaluate((rows) => window.zvDesktop!.db.execMany(rows), season(ana.userId));
  await reload(page);
  expect(await sync(page, ana.userId)).toMatchObject({ errors: [] });
  await press('Projects');
  const path = join(folder, 'season.json');
  app.answerDialog(null);
  await press('File');
  await page.getByRole('menuitem', { name: 'Export Project File' }).click();
  await expect.poll(() => app.openedDialogs().length).toBe(1);
  app.answerDialog(path);
  await press('File');
  await page.getByRole('menuitem', { name: 'Export Project File' }).click();
  await page.getByText('Project exported').waitFor();
  expect(JSON.parse(readFileSync(path, 'utf8')).matches).toHaveLength(2);
  const before = await contentOf(page, ana.userId);

  // On the same computer, where the ids of the file are taken.
  const ben = await signIn(page, 'ben@example.com');
  await press('Projects');
  await page.locator('input[type=file]').setInputFiles(path);
  await page.getByText(`2 matches · ${EVENTS} events · re-link 1 video(s) by name + size`).waitFor();
  await page.getByRole('button', { name: 'Season (مستورد)' }).waitFor();
  expect(await contentOf(page, ben.userId)).toEqual(before);
  expect(await contentOf(page, ana.userId)).toEqual(before);
  expect(await sync(page, ben.userId)).toMatchObject({ errors: [] });
});
