import { desktopBridge } from '../page/desktop';

/** Settings of this computer that the shell keeps beside the user's data; in a browser there are none. */
export async function readShellSetting(key: string): Promise<string | undefined> {
  const sql = 'SELECT value FROM app_settings WHERE key = ?';
  const [row] = (await desktopBridge()?.db.all(sql, [key])) ?? [];
  return row?.value == null ? undefined : String(row.value);
}

export async function writeShellSetting(key: string, value: string): Promise<void> {
  const sql = 'INSERT OR REPLACE INTO app_settings(key, value) VALUES(?, ?)';
  await desktopBridge()?.db.run(sql, [key, value]);
}
