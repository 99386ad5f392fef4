import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type App, startApp } from './app';
import { openBrowserPage, reload } from './browser';

const SMALLEST_WINDOW = { width: 1024, height: 640 };
const FIRST_PASSWORD = 'Match-day-2026';
const SECOND_PASSWORD = 'Second-half-2026';

const TEXTS = {
  en: {
    signUp: 'Sign up',
    tooShort: 'Password must be at least 8 characters',
    forgot: 'Forgot password?',
    openFolder: 'Open the folder',
    newPassword: 'Set a new password',
    saved: 'New password saved',
    wrong: 'Incorrect email or password.',
  },
  ar: {
    signUp: 'إنشاء حساب',
    tooShort: 'كلمة المرور يجب ألا تقل عن 8 أحرف',
    forgot: 'نسيت كلمة المرور؟',
    openFolder: 'افتح المجلد',
    newPassword: 'تعيين كلمة مرور جديدة',
    saved: 'تم تعيين كلمة المرور الجديدة',
    wrong: 'البريد أو كلمة المرور غير صحيحة.',
  },
};

const emailField = (page: Page) => page.locator('input[name=email]');

/** Fills the form from field to field, as without a mouse; the first field has the focus by itself. */
async function type(page: Page, ...values: string[]) {
  for (const [index, value] of values.entries()) {
    if (index > 0) await page.keyboard.press('Tab');
    await page.keyboard.press('ControlOrMeta+a');
    await page.keyboard.type(value);
  }
  await page.keyboard.press('Enter');
}

/** Moves on with the Tab key until the button with this text has the focus, and presses it. */
async function pressButton(page: Page, text: string) {
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  for (let steps = 0; (await focused()) !== text; steps += 1) {
    if (steps > 12) throw new Error(`The Tab key does not reach "${text}"`);
    await page.keyboard.press('Tab');
  }
  await page.keyboard.press('Enter');
}

/** The sign-in form in this language, whoever was signed in before. */
async function showForm(page: Page, language: 'en' | 'ar') {
  await page.evaluate(() => {
    localStorage.removeItem('sb-127-auth-token');
    indexedDB.deleteDatabase('zv-session');
  });
  await reload(page);
  await page.getByRole('radio', { name: language === 'ar' ? 'ع' : 'EN' }).press('Enter');
  await emailField(page).focus();
}

/** From the sign-up to a forgotten password and the new one, in the window and in the browser behind the mail. */
async function useAccount(app: App, web: Page, language: 'en' | 'ar') {
  const texts = TEXTS[language];
  const email = `${language}@example.org`;
  await showForm(app.page, language);
  await pressButton(app.page, texts.signUp);
  await type(app.page, ` ${email.toUpperCase()}`, 'short');
  await app.page.getByText(texts.tooShort).waitFor();
  await type(app.page, FIRST_PASSWORD);
  await emailField(app.page).waitFor({ state: 'detached' });

  await showForm(app.page, language);
  await pressButton(app.page, texts.forgot);
  await type(app.page, email);
  const outbox = join(app.userData, 'backend', 'outbox');
  await app.page.getByRole('button', { name: texts.openFolder }).click();
  await expect.poll(app.openedLinks).toContain(outbox);

  const mail = readFileSync(join(outbox, readdirSync(outbox).sort().at(-1)!), 'utf8');
  await web.addInitScript((code) => localStorage.setItem('zv_lang', code), language);
  await web.goto(/http\S+/.exec(mail)![0]);
  await web.getByRole('heading', { name: texts.newPassword }).waitFor();
  await type(web, SECOND_PASSWORD, SECOND_PASSWORD);
  await web.getByText(texts.saved).waitFor();
  expect(new URL(web.url())).toMatchObject({ pathname: '/', search: '', hash: '' });

  await showForm(app.page, language);
  await type(app.page, email, FIRST_PASSWORD);
  await app.page.getByRole('alert').filter({ hasText: texts.wrong }).waitFor();
  await type(app.page, SECOND_PASSWORD);
  await emailField(app.page).waitFor({ state: 'detached' });
}

test('accounts by keyboard alone, in both languages, and a session that outlives a restart', async () => {
  const app = await startApp();
  app.page.on('crash', () => console.log('CRASH'));
  const web = await openBrowserPage({ viewport: SMALLEST_WINDOW });
  await useAccount(app, web, 'en');
  await useAccount(app, web, 'ar');
  await app.restart();
  await app.page.locator('#root > *').first().waitFor({ state: 'attached' });
  expect(await emailField(app.page).count()).toBe(0);
}, 120_000);
