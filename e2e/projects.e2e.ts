/*
 * Walks through the app as a new user does, from signing up to a match with two full squads, then
 * starts it again on the same data folder with no backend to reach. The squads come in by two file
 * formats, after files that hold no squad have been refused. The first app is closed before the
 * second one opens the folder, so what the second shows was stored on disk.
 */
import { mkdtempSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { utils, write } from '@e965/xlsx';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { startApp } from './app';

const SQUAD = Array.from({ length: 25 }, (_, index) => ({ number: index + 1, name: `Player ${index + 1}` }));

/**
 * Semicolons and Arabic headings, number first. The workbook below has English headings and the
 * name first, so the two imports together show that columns are found by their heading and not by
 * their place.
 */
const csv = Buffer.from(`الرقم;اسم اللاعب\n${SQUAD.map((row) => `${row.number};${row.name}`).join('\n')}`);

function xlsx() {
  const sheet = utils.aoa_to_sheet([['Name', 'No.'], ...SQUAD.map((row) => [row.name, row.number])]);
  return Buffer.from(write({ SheetNames: ['Squad'], Sheets: { Squad: sheet } }, { type: 'array' }));
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click();

async function signUp(page: Page) {
  await press(page, 'Sign up');
  await page.locator('input[name=email]').fill('ana@example.org');
  await page.locator('input[type=password]').first().fill('Match-day-2026');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Quick match' }).waitFor({ timeout: 20_000 });
}

const importFile = (page: Page, name: string, buffer: Buffer) =>
  page.locator('input[type=file]').setInputFiles({ name, mimeType: 'application/octet-stream', buffer });

async function addTeam(page: Page, name: string) {
  await press(page, 'Team');
  await page.getByLabel('Team name').fill(name);
  await press(page, 'Create');
  await press(page, name);
}

test('from the first quick match to a match with two squads, all of it there again without a network', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'zv-projects-'));
  // Files of an app that is just ending may still be held, so the removal is tried again up to 20
  // times.
  onTestFinished(() => rm(userData, { recursive: true, force: true, maxRetries: 20, retryDelay: 50 }));
  const online = await startApp({ userData });
  const { page } = online;
  await signUp(page);

  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  await press(page, 'Back');
  await page.getByRole('button', { name: /^Home vs Away/ }).waitFor();

  await press(page, 'Teams & Players');
  await press(page, 'Team');
  // The bytes are no picture in spite of the name, and the dialog has to survive that: it is then
  // cancelled and the team created afresh.
  await importFile(page, 'logo.png', Buffer.from('no picture'));
  await page.getByText('Could not read the file').waitFor();
  await press(page, 'Cancel');
  await addTeam(page, 'الأهلي');
  // Text with neither a heading nor a player must end in a message; the same team then takes the
  // real list.
  await importFile(page, 'notes.txt', Buffer.from('{"no": "roster"}\n{"at": "all"}'));
  await page.getByText('No players found in this file').waitFor();
  await importFile(page, 'squad.csv', csv);
  await page.getByText('25 players', { exact: true }).waitFor();
  await press(page, 'Back');
  await addTeam(page, 'Rangers');
  await importFile(page, 'squad.xlsx', xlsx());
  await page.getByText('25 players', { exact: true }).waitFor();
  await press(page, 'Back');
  await press(page, 'Back');

  await press(page, 'Projects');
  await press(page, 'New');
  await page.getByLabel('Project name').fill('League');
  await page.keyboard.press('Enter');
  await press(page, 'League');
  await press(page, 'New match');
  for (const [index, team] of ['الأهلي', 'Rangers'].entries()) {
    // The first button is for the home side, the second for the away side. `nth(1)` relies on the
    // home button staying there after its team is chosen.
    await page.getByRole('button', { name: 'From library' }).nth(index).click();
    await page.getByRole('menuitem', { name: team }).click();
  }
  // 25 players of each team make the 50.
  await press(page, 'Review squads (50 players)');
  await press(page, 'Create match with squads');
  await press(page, 'Back');

  // Leaving the match leads back to its project.
  await press(page, 'Edit match and players');
  await page.getByLabel('Away score').fill('3');
  await page.getByLabel('Player name').first().fill('Captain');
  await press(page, 'Save changes');
  await page.getByText('Changes saved').waitFor();
  await online.close();

  // Backend and web origin both point at a local port where no server of the test listens, so the
  // match can only come from `userData`.
  const nowhere = 'http://127.0.0.1:9';
  const offline = await startApp({
    userData,
    env: {
      ZV_BACKEND_URL: nowhere,
      ZV_BACKEND_KEY: 'key',
      ZV_WEB_ORIGIN: nowhere,
      DESKTOP_AUTH_SECRET: 'key',
    },
  });
  await offline.page.getByRole('button', { name: /^الأهلي vs Rangers/ }).waitFor();
  await press(offline.page, 'Details');
  await offline.page.getByLabel('Away score').waitFor();
  expect(await offline.page.getByLabel('Away score').inputValue()).toBe('3');
  const names = offline.page.getByLabel('Player name');
  // Still 50 names, with the first one changed: the edit has replaced a player and neither added
  // nor lost one.
  expect([await names.count(), await names.first().inputValue()]).toEqual([50, 'Captain']);
}, 120_000);
