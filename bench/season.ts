/*
 * Fills the application's database with a season of projects, teams, matches and players, then
 * clicks through the screens and times each until a button of the next one appears. The rows are
 * written by SQL before a reload. After that the order of the clicks matters, because each press
 * needs a button on the screen that the former press has opened. Some steps are taken without
 * keeping their time, just to reach the next screen.
 */
import type { Page } from 'playwright-core';
import { reload } from '../e2e/browser';
import startDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { signIn } from '../e2e/signIn';
import { msUntilButton } from './parts/msUntilButton';

/**
 * Also the number of teams. Both are numbered from 0, so the last team is `Team 39`, which the
 * final step waits for.
 */
const PROJECTS = 40;
const MATCHES = 400;
const PLAYERS_PER_MATCH = 25;
/** So many matches lie in one project, as quick matches do. */
const LARGEST_PROJECT = 200;
/** A picture of 30 KB as a data URL, in SQL. */
const LOGO = `'data:image/png;base64,' || hex(zeroblob(20000))`;

/** From a click to the screen with its lists, in the real window on the real store. */
export async function measureSeason(): Promise<string[]> {
  const endDisplay = await startDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    const { userId } = await signIn(page);
    await fillSeason(page, userId);
    await reload(page);
    await page.getByRole('heading', { name: 'Quick match' }).waitFor();
    const home = await timeOf(page, 'Projects', 'Project 1');
    const back = await timeOf(page, 'Home', 'Details');
    // Leads back to the list; its time is not kept. Project 0 is the one that gets the first 200
    // matches.
    await timeOf(page, 'Projects', 'Project 0');
    const project = await timeOf(page, 'Project 0', 'Edit match and players');
    const frame = await frameWhileScrolling(page);
    const edit = await timeOf(page, 'Edit match and players', 'Save changes');
    // Two steps back, from the match to its project and from there to the list of projects.
    await timeOf(page, 'Back', 'Back to Projects');
    await timeOf(page, 'Back to Projects', 'Projects');
    const teams = await timeOf(page, 'Teams & Players', 'Team 39');
    return [
      `${PROJECTS} projects: ${home}`,
      `recent ones of ${MATCHES} matches: ${back}`,
      `a project with ${LARGEST_PROJECT} matches: ${project}`,
      `a frame while its list scrolls: ${frame.toFixed(0)} ms`,
      `a match with ${PLAYERS_PER_MATCH} of ${MATCHES * PLAYERS_PER_MATCH} players: ${edit}`,
      `${PROJECTS} teams with logos: ${teams}`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

async function fillSeason(page: Page, userId: string) {
  // Counts from 0 to count - 1: for 40 the recursion goes on while n < 39, so 39 is the last row.
  const rows = (count: number) =>
    `WITH RECURSIVE season(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM season WHERE n < ${count - 1})`;
  // Matches 0 to 199 go to project 0, the others by remainder: match 207 to project 207 % 40 = 7.
  // Players are dealt out the same way, so 10,000 of them over 400 matches make 25 in each. Each
  // statement has a single `?`, the user's id.
  const statements = [
    `INSERT INTO projects(id, user_id, name) ${rows(PROJECTS)} SELECT 'p' || n, ?, 'Project ' || n FROM season`,
    `INSERT INTO teams(id, user_id, name, logo_url) ${rows(PROJECTS)}
      SELECT 't' || n, ?, 'Team ' || n, ${LOGO} FROM season`,
    `INSERT INTO matches(id, user_id, project_id, home_team_name, away_team_name, home_team_logo, away_team_logo)
      ${rows(MATCHES)} SELECT 'm' || n, ?, 'p' || (CASE WHEN n < ${LARGEST_PROJECT} THEN 0 ELSE n % ${PROJECTS} END),
        'Team ' || (n % ${PROJECTS}), 'Team ' || ((n + 7) % ${PROJECTS}), ${LOGO}, ${LOGO} FROM season`,
    `INSERT INTO players(id, user_id, match_id, team, name, number) ${rows(MATCHES * PLAYERS_PER_MATCH)}
      SELECT 'n' || n, ?, 'm' || (n % ${MATCHES}), CASE n % 2 WHEN 0 THEN 'home' ELSE 'away' END, 'Player ' || n,
        n % 99 FROM season`,
  ];
  await page.evaluate(
    (list) => window.zvDesktop!.db.execMany(list),
    statements.map((sql) => ({ sql, params: [userId] })),
  );
}

async function timeOf(page: Page, pressed: string, awaited: string): Promise<string> {
  const button = page.getByRole('button', { name: pressed, exact: true }).first();
  return `${(await msUntilButton(button, awaited)).toFixed(0)} ms`;
}

/** The middle one. Without a graphics card even a list that runs no code takes two or three frames' time. */
const frameWhileScrolling = (page: Page) =>
  page.evaluate(async () => {
    // The list is found by its size: the first div with more than 1000 pixels out of sight.
    const list = [...document.querySelectorAll('div')].find(
      (element) => element.scrollHeight > element.clientHeight + 1000,
    );
    const frames: number[] = [];
    let last = await new Promise<number>(requestAnimationFrame);
    // One step of 90 pixels for each frame, up to 10,800 in all.
    for (let step = 0; step < 120; step += 1) {
      list?.scrollBy(0, 90);
      const now = await new Promise<number>(requestAnimationFrame);
      frames.push(now - last);
      last = now;
    }
    return frames.sort((a, b) => a - b)[frames.length >> 1]!;
  });
