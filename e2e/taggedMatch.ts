/*
 * Fills the database of a signed-in user with one project, one match, its video, four players and
 * thousands of events, and opens that match in the app. The rows are written past the screens in a
 * single call, which is much quicker than tagging. Signing in comes first, because every row
 * carries the user's id, and the page is reloaded afterwards so that it starts with the rows in
 * place. The fixed ids and team names are relied on by the tests that build on this match.
 */
import { statSync } from 'node:fs';
import { basename } from 'node:path';
import type { Page } from 'playwright-core';
import type { App } from './app';
import { reload } from './browser';
import { VIDEO } from './quickMatch';
import { signIn } from './signIn';

/**
 * Spread evenly over 500 seconds, one every 0.1 seconds: the first is at 0, the last at 499.9.
 */
const EVENTS = 5000;
/**
 * Each name serves as the player's id as well, so events can refer to it directly.
 */
const PLAYERS = ['Omar', 'Ali', 'Hassan', 'Weber'];

/** Opens a match with 5,000 events: every fifth is a player's, on the Scouting board, the others are phases. */
export async function openTaggedMatch({ page }: App) {
  const { userId } = await signIn(page);
  // Puts the user's id in front of the other parameters. Every statement built with it must
  // therefore have user_id as its first placeholder.
  const owned = (sql: string, ...params: (string | number)[]) => ({ sql, params: [userId, ...params] });
  const isPlayers = (index: number) => index % 5 === 0;
  // Parents come before the rows that refer to them. Ids are padded to four digits, e0000 to
  // e4999, so that sorting them as text gives the order in time. For example, index 15 is at 1.5
  // seconds and a player's; 15 % 3 is 0, hence a dribble, and 15 / 5 = 3 picks Weber.
  const statements = [
    owned(`INSERT INTO projects(user_id, id, name) VALUES(?, 'p', 'Cup')`),
    owned(`INSERT INTO matches(user_id, id, project_id, home_team_name, away_team_name)
      VALUES(?, 'm', 'p', 'Reds', 'Blues')`),
    owned(
      `INSERT INTO match_videos(user_id, id, match_id, label, local_path, file_name, file_size)
        VALUES(?, 'v', 'm', 'Match', ?, ?, ?)`,
      VIDEO,
      basename(VIDEO),
      statSync(VIDEO).size,
    ),
    ...PLAYERS.map((name, index) =>
      owned(
        `INSERT INTO players(user_id, match_id, team, position, id, name, number) VALUES(?, 'm', 'home', 'CM', ?, ?, ?)`,
        name,
        name,
        index + 7,
      ),
    ),
    ...Array.from({ length: EVENTS }, (_, index) =>
      owned(
        `INSERT INTO match_events(user_id, match_id, video_id, team, sub_tags, id, timestamp_seconds,
          event_type, event_label, player_id, panel_id, panel_name, panel_kind)
        VALUES(?, 'm', 'v', 'home', '[]', ?, ?, ?, ?, ?, ?, ?, ?)`,
        `e${String(index).padStart(4, '0')}`,
        (index * 500) / EVENTS,
        ...(isPlayers(index)
          ? [
              index % 3 ? 'pass' : 'dribble',
              index % 3 ? 'Pass' : 'Dribble',
              PLAYERS[(index / 5) % PLAYERS.length]!,
              ...['panel-scouting', 'Scouting', 'individual'],
            ]
          : ['phase-build-up', 'Build Up', '', 'panel-game-phases', 'Game Phases', 'phases']),
      ),
    ),
  ];
  await page.evaluate((list) => window.zvDesktop!.db.execMany(list), statements);
  await reload(page);
  await openMatchVideo(page);
}

/**
 * Only clicks, without waiting for a video, so that it also serves where the video has yet to be
 * chosen.
 */
export const openMatch = (page: Page) =>
  page
    .getByRole('button', { name: /Reds.*Blues/ })
    .first()
    .click();

async function openMatchVideo(page: Page) {
  await openMatch(page);
  // The events reach up to 499.9 seconds, so the video has to be longer than 500 for all of them
  // to lie within it.
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
}
