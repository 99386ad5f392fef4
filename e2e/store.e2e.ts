import { expect, test } from 'vitest';
import { startApp } from './app';

test('a row is still there after a restart', async () => {
  const app = await startApp();
  const write = (value: string) =>
    app.page.evaluate(
      (value) => window.zvDesktop!.db.run('INSERT INTO app_settings(key, value) VALUES(?, ?)', ['k', value]),
      value,
    );
  expect(await write('مباراة')).toEqual({ changes: 1, lastInsertRowid: 0 });
  await app.restart();
  const row = await app.page.evaluate(() =>
    window.zvDesktop!.db.get('SELECT value FROM app_settings WHERE key = ?', ['k']),
  );
  expect(row).toEqual({ value: 'مباراة' });
});
