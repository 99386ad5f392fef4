/*
 * Runs the built web application from dist against a test backend and checks what an open page
 * does when something changes behind it: maintenance is switched on, the session ends in another
 * tab, or the account is deleted. The setup given to share fills two module variables, the backend
 * and the administrator's client, which the tests and helpers read. Each test signs up accounts
 * under names of its own, opens a page, signs in and opens a project before it causes the change.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from '../backend/testBackend';
import { openBrowserPage } from './browser';
import { share } from './fixtures';

let backend: TestBackend;
let admin: SupabaseClient;

share(
  async () => {
    const started = await startTestBackend({ uiDir: 'dist' });
    // The first account is the administrator.
    admin = (await started.signUp('admin')).client;
    return started;
  },
  (started) => {
    backend = started;
  },
);

/** An account with one project, whose name is the account's. */
async function signUpWithProject(name: string) {
  const { client, userId } = await backend.signUp(name);
  // Without throwOnError a refused insert would only come back in the result, and the test would
  // fail much later, at a project that never shows up.
  await client
    .from('projects')
    .insert({ user_id: userId, name: `Project of ${name}` })
    .throwOnError();
}

/** The application as a web page. */
async function openWebsite() {
  const page = await openBrowserPage();
  await page.goto(backend.url);
  return page;
}

async function signIn(page: Page, name: string) {
  await page.getByLabel('Email').fill(`${name}@example.org`);
  // The exact match keeps out other labels that merely contain the word.
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD);
  await page.keyboard.press('Enter');
}

async function openProject(page: Page, name: string) {
  await page.getByRole('button', { name: 'Projects', exact: true }).click();
  await page.getByText(`Project of ${name}`).click();
  await page.getByRole('heading', { name: 'Matches' }).waitFor();
}

test('maintenance comes with the next focus and goes by itself, to the screen of before', async () => {
  await signUpWithProject('ana');
  const page = await openWebsite();
  await signIn(page, 'ana');
  await openProject(page, 'ana');

  const maintain = (enabled: boolean) =>
    admin.rpc('admin_set_app_config', { p_key: 'maintenance', p_value: { enabled } }).throwOnError();
  await maintain(true);
  // The event is sent by hand, since the page of a test never really loses and regains the focus.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await page.getByRole('heading', { name: 'Scheduled maintenance' }).waitFor();
  await maintain(false);
  // Moves the page's clock, not the real one. No second focus is sent, so the page has to notice
  // the end of the maintenance through a timer of its own within these 45 seconds.
  await page.clock.fastForward(45_000);
  await page.getByText('Project of ana').waitFor();
});

test('when a session ends, the next user starts at home with nothing of the last', async () => {
  await signUpWithProject('ben');
  await signUpWithProject('carla');
  const page = await openWebsite();
  await signIn(page, 'ben');
  await openProject(page, 'ben');

  // A page of the same context shares the storage, and with it the session, so signing out there
  // also ends the session of the first page.
  const otherTab = await page.context().newPage();
  await otherTab.goto(page.url());
  await otherTab.getByRole('button', { name: 'Sign out' }).click();

  // There is no reload before this: the first page must have come to the sign-in form by itself.
  await signIn(page, 'carla');
  // Only the home screen has this menu.
  await page.getByRole('button', { name: 'Projects', exact: true }).click();
  await page.getByText('Project of carla').waitFor();
  // Counting does not wait. Only after Carla's project has appeared does a zero mean something, as
  // a list that is still empty would give it too.
  expect(await page.getByText('Project of ben').count()).toBe(0);
});

test('whose account is deleted learns it with the next focus', async () => {
  await signUpWithProject('dora');
  const page = await openWebsite();
  await signIn(page, 'dora');
  await openProject(page, 'dora');
  await backend.database.exec("delete from auth.users where email = 'dora@example.org'");
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await page.getByRole('heading', { name: 'This account has been deleted' }).waitFor();
});
