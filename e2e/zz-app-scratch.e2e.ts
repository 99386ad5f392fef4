/*
 * Signs up in a newly started application and restarts it, printing the time that each stretch
 * takes and the end of the log. Its one expectation is that the sign-up button is gone after the
 * restart.
 */
import { expect, test } from 'vitest';
import { startApp } from './app';

test('look', async () => {
  const t = Date.now();
  const app = await startApp();
  const { page } = app;
  await page.getByRole('button', { name: 'Sign up' }).waitFor();
  console.log(
    'form after',
    Date.now() - t,
    await page.evaluate(() => [
      innerWidth,
      innerHeight,
      JSON.stringify(performance.getEntriesByType('paint').map((e) => [e.name, e.startTime])),
    ]),
  );
  await page.screenshot({ path: '/tmp/app/s1.png' });
  await page.getByRole('button', { name: 'Sign up' }).click();
  // No field is clicked first: the text goes wherever the form has put the focus.
  await page.keyboard.type('ana@club.org');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Passw0rd!');
  await page.keyboard.press('Enter');
  const t2 = Date.now();
  await page.getByText('Account created').waitFor();
  console.log('signed up', Date.now() - t2);
  const t3 = Date.now();
  await app.restart();
  console.log('restart', Date.now() - t3);
  await app.page.waitForTimeout(500);
  expect(await app.page.getByRole('button', { name: 'Sign up' }).count()).toBe(0);
  console.log(app.log().slice(-2000));
}, 60000);
