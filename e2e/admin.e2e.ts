/*
 * Drives the admin console in browser pages against a test backend and checks accounts, project
 * backups, platform texts and tag boards. The callbacks given to `share` start that backend,
 * create the admin account and fill `backend`, which the tests and helpers then read. Each test
 * opens the console through `openConsole`, works it by its visible labels, and checks the result
 * on a page or in rows read through a user's own client. Since every console signs in as the same
 * account, the test that changes its language also sets it back.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { PASSWORD, startTestBackend, type TestBackend } from '../backend/testBackend';
import { openBrowserPage } from './browser';
import { share } from './fixtures';

/**
 * Filled by the second callback below, so it may be read inside tests and helpers but not while
 * the module loads.
 */
let backend: TestBackend;

share(
  async () => {
    const started = await startTestBackend({ uiDir: 'dist' });
    // The first account is the administrator.
    await started.signUp('admin');
    return started;
  },
  (started) => {
    backend = started;
  },
);

/**
 * Submits the form with Enter and returns without waiting for the outcome. Callers therefore wait
 * for something that shows only after signing in. An account whose password was generated in the
 * console has to pass it, as the default is for accounts made by the backend helper.
 */
async function signIn(page: Page, name: string, password = PASSWORD) {
  await page.getByLabel('Email').fill(`${name}@example.org`);
  // Labels match by substring unless `exact` is set, and a second label containing this word would
  // make the locator ambiguous.
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
}

async function openConsole() {
  const page = await openBrowserPage();
  // The system's own dialog can't be answered here: without it the browser downloads.
  await page.addInitScript(() => Reflect.deleteProperty(window, 'showSaveFilePicker'));
  // Init scripts run only in documents that load after they were added, so the navigation has to
  // follow.
  await page.goto(`${backend.url}/admin?tab=accounts`);
  await signIn(page, 'admin');
  await page.getByRole('heading', { name: 'Accounts', exact: true }).waitFor();
  return page;
}

/**
 * Waits until the details region shows the same address as the clicked button. Without that, the
 * next click on Export or Delete could still hit the account that was open before.
 */
const openAccount = async (page: Page, name: string) => {
  await page.getByRole('button', { name: `${name}@example.org` }).click();
  await page
    .getByRole('region', { name: 'Account details' })
    .getByText(`${name}@example.org`)
    .first()
    .waitFor();
};

test('an account that is handed over works, and its user reads why it was suspended', async () => {
  const admin = await openConsole();
  await admin.getByRole('button', { name: 'Create account' }).click();
  await admin.getByLabel('Email', { exact: true }).fill(' Nadia@Example.org');
  await admin.getByRole('button', { name: 'Gen' }).first().click();
  // Read before the form is sent, because the user's sign-in needs the generated value later.
  const password = await admin.getByLabel('Password', { exact: true }).first().inputValue();
  await admin.getByRole('button', { name: 'Create & activate account' }).click();
  await admin.getByText('Account ready').waitFor();
  await admin.getByText(password).waitFor();

  const user = await openBrowserPage();
  await user.goto(backend.url);
  await signIn(user, 'nadia', password);
  await user.getByRole('button', { name: 'Projects', exact: true }).waitFor();
  // `count` answers at once, without waiting. The wait for Projects before it makes sure that zero
  // is not just a page that is still loading.
  expect(await user.getByRole('button', { name: 'Admin panel' }).count()).toBe(0);

  // The new account is open already.
  await admin.getByRole('button', { name: 'Suspend account' }).click();
  // The button that opens the dialog and the one that confirms it have the same name, so the
  // second is looked up inside the dialog.
  const question = admin.getByRole('dialog');
  await question.getByText('nadia@example.org').waitFor();
  await question.getByLabel('Suspension reason (shown to the user):').fill('The invoice of May');
  await question.getByRole('button', { name: 'Suspend account' }).click();
  await admin.getByText('Account suspended and signed out').waitFor();

  await user.reload();
  // Both outcomes of the reload are accepted: a session that goes on, or a sign-in form that is
  // filled in again. Either way the reason must show next.
  if (await user.getByLabel('Email').isVisible()) await signIn(user, 'nadia', password);
  await user.getByText('The invoice of May').waitFor();

  await admin.getByRole('button', { name: 'Reactivate account' }).click();
  await admin.getByText('Account reactivated').waitFor();
  await user.reload();
  if (await user.getByLabel('Email').isVisible()) await signIn(user, 'nadia', password);
  await user.getByRole('button', { name: 'Projects', exact: true }).waitFor();

  await user.goto(`${backend.url}/admin`);
  await user.getByRole('heading', { name: 'Access denied' }).waitFor();
  // Listening starts before the click. A load that finished before the listener was there would
  // never be seen.
  const loaded = user.waitForEvent('load');
  await user.getByRole('button', { name: 'Switch account' }).click();
  await loaded;
  await user.getByText('Sign in with an admin account').waitFor();
});

test('a deleted project comes back from its backup, each time as a project of its own', async () => {
  const { client, userId } = await backend.signUp('karim');
  await backend.signUp('other');
  // Adds a row owned by karim and returns its id, which the next row needs as its parent: project,
  // match, event, drawing. `throwOnError` turns a refused row into a failure here, so `data` can
  // be taken as present.
  const insert = async (table: string, row: object) =>
    (
      await client
        .from(table)
        .insert({ user_id: userId, ...row })
        .select('id')
        .single()
        .throwOnError()
    ).data!.id as string;
  // The colon comes back as an underscore in the file name expected below.
  const project_id = await insert('projects', { name: 'Cup: 2026' });
  const match_id = await insert('matches', { project_id, home_team_name: 'Lions', away_team_name: 'Reds' });
  const event_id = await insert('match_events', { match_id, event_type: 'pass', team: 'home' });
  await insert('event_drawings', { match_id, event_id, elements: [] });

  const admin = await openConsole();
  await openAccount(admin, 'karim');
  // The wait and the click start together, so a download that begins at once is not missed.
  const [download] = await Promise.all([
    admin.waitForEvent('download'),
    admin.getByRole('button', { name: 'Export', exact: true }).click(),
  ]);
  expect(download.suggestedFilename()).toMatch(/^Cup_ 2026-\d{4}-\d\d-\d\d\.json$/);
  const backup = await readFile(await download.path());

  await admin.getByRole('button', { name: 'Delete', exact: true }).click();
  await admin.getByRole('alertdialog').getByRole('button', { name: 'Delete project' }).click();
  await admin.getByText('No projects').waitFor();
  const rowsOf = async (table: string) => (await client.from(table).select().throwOnError()).data!;
  // Deleting the project must also remove what lies two levels below it: project, match, event.
  expect(await rowsOf('match_events')).toEqual([]);

  const file = { name: 'backup.json', mimeType: 'application/json', buffer: backup };
  // The same file goes in twice. The second import must add a project, not overwrite the first, so
  // the count goes from 1 to 2.
  for (const count of [1, 2]) {
    await admin.locator('input[type=file]').setInputFiles(file);
    await admin.getByText(`Projects (${count})`).waitFor();
  }
  // Valid JSON with an unknown format, which has to be refused by its content.
  await admin.locator('input[type=file]').setInputFiles({ ...file, buffer: Buffer.from('[{"format":"x"}]') });
  await admin.getByText('Not a Brellik project backup').waitFor();

  const matches = await rowsOf('matches');
  const events = await rowsOf('match_events');
  const drawings = await rowsOf('event_drawings');
  expect(new Set(matches.map((match) => match.project_id)).size).toBe(2);
  // Each imported event must point to the match imported with it. If both pointed to match a, the
  // lists would be [a, a] and [a, b] and differ. The next check does the same for drawings and
  // events.
  expect(events.map((event) => event.match_id).sort()).toEqual(matches.map(({ id }) => id).sort());
  expect(drawings.map((drawing) => drawing.event_id).sort()).toEqual(events.map(({ id }) => id).sort());

  await admin.getByRole('button', { name: 'Move to' }).first().click();
  await admin.getByRole('combobox', { name: 'Move ownership to:' }).click();
  await admin.getByRole('option', { name: 'other@example.org' }).click();
  await admin.getByRole('button', { name: 'Confirm' }).click();
  await admin.getByRole('alertdialog').getByRole('button', { name: 'Move project' }).click();
  // One of the two copies has left karim; the same text after opening the other account shows that
  // it arrived there.
  await admin.getByText('Projects (1)').waitFor();
  await openAccount(admin, 'other');
  await admin.getByText('Projects (1)').waitFor();
});

test('what two administrators change at once stays, and each change can be read up', async () => {
  // Both consoles are open before either changes anything, so the second one saves from a state
  // that was loaded before the first one saved.
  const [one, other] = [await openConsole(), await openConsole()];
  // Fills in one text but leaves it unsaved, so that both pages hold a pending change at the same
  // time.
  const texts = async (page: Page, now: string, text: string) => {
    await page.getByRole('button', { name: 'Texts' }).click();
    await page.getByLabel(`EN ${now}`, { exact: true }).fill(text);
  };
  await texts(one, 'Dashboard', 'Figures');
  await texts(other, 'Analysis', 'Drawing board');
  for (const page of [one, other]) {
    await page.getByRole('button', { name: 'Save changes' }).click();
    await page.getByText('Texts saved — live for every user').waitFor();
  }
  // This page never typed Figures. It has the word only if its own save took up the other
  // administrator's change.
  expect(await other.getByLabel('EN Dashboard', { exact: true }).inputValue()).toBe('Figures');

  await one.getByRole('button', { name: 'Audit log' }).click();
  const changes = one.getByRole('row').filter({ hasText: 'Platform changed' });
  await expect.poll(() => changes.filter({ hasText: 'Texts' }).count()).toBe(2);

  // The account keeps the language that is chosen in the console.
  const choose = async (name: string) => {
    // The wait is set up before the click and awaited after it, so the reload below can't overtake
    // the request that stores the choice.
    const saved = one.waitForResponse((answer) => answer.url().includes('user_preferences?'));
    await one.getByRole('radio', { name }).click();
    await saved;
  };
  await choose('ع');
  await one.reload();
  await one.getByRole('heading', { name: 'الحسابات' }).first().waitFor();
  // Back to English, because `openConsole` waits for an English heading under this same account.
  await choose('EN');
});

test('boards of a user outlive new defaults, and come back after they were replaced for everybody', async () => {
  const { client, userId } = await backend.signUp('boards');
  const panels = [{ id: 'own', name: 'Set pieces', kind: 'custom', buttons: [] }];
  await client.from('user_tag_panels').upsert({ user_id: userId, sport: 'football', panels }).throwOnError();
  // Names of the stored football boards, read through the user's own client and not from the
  // console's display.
  const boards = async () => {
    const { data } = await client.from('user_tag_panels').select().eq('sport', 'football').throwOnError();
    return data![0].panels.map(({ name }: { name: string }) => name);
  };

  const admin = await openConsole();
  await admin.getByRole('button', { name: 'App defaults' }).click();
  await admin.getByRole('button', { name: 'Seed factory boards' }).click();
  await admin.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await admin.getByText(/^Done: football \d/).waitFor();
  await admin.getByRole('button', { name: 'Save Football panels as default' }).click();
  await admin.getByText('Football panels saved as default').waitFor();
  // Saving defaults must leave boards that a user already has untouched; only the explicit step
  // below replaces them.
  expect(await boards()).toEqual(['Set pieces']);

  await admin.getByRole('button', { name: 'Apply to All Existing Users' }).click();
  await admin.getByRole('alertdialog').getByRole('button', { name: 'Apply to All Existing Users' }).click();
  await admin.getByText(/^Applied boards to \d+ accounts/).waitFor();
  expect(await boards()).not.toContain('Set pieces');

  await admin.getByPlaceholder('name@example.com').fill('boards@example.org');
  await admin.getByRole('button', { name: 'Find' }).click();
  await admin
    .getByRole('button', { name: /^History/ })
    .first()
    .click();
  await admin.getByRole('button', { name: 'Restore', exact: true }).first().click();
  await admin.getByRole('alertdialog').getByRole('button', { name: 'Restore' }).click();
  await admin.getByText('Restored — applies next time the user opens Tag').waitFor();
  // An exact match: the restored set holds the one old board and none of the defaults that had
  // replaced it.
  expect(await boards()).toEqual(['Set pieces']);
});
