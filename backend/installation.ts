import { randomBytes } from 'node:crypto';
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { whenReleased } from '../bridge/heldFiles';

/** What one installation of the local backend keeps for itself, made at its first start. */
interface Installation {
  /** Signs the access tokens. */
  signingSecret: string;
  /** The publishable key: proves nothing, but a foreign web page cannot know it. */
  anonKey: string;
  /** The port of the last start: links in mails stay good. 0 before the first. */
  port: number;
}

const newInstallation = (): Installation => ({
  signingSecret: randomBytes(32).toString('base64url'),
  anonKey: `sb_publishable_${randomBytes(24).toString('base64url').slice(0, 31)}`,
  port: 0,
});

const fileIn = (dataDir: string) => path.join(dataDir, 'installation.json');

export function readInstallation(dataDir?: string): Installation {
  if (!dataDir) return newInstallation();
  try {
    return JSON.parse(readFileSync(fileIn(dataDir), 'utf8'));
  } catch {
    return newInstallation();
  }
}

export async function saveInstallation(dataDir: string | undefined, installation: Installation) {
  if (!dataDir) return;
  mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  const draft = `${fileIn(dataDir)}.tmp`;
  writeFileSync(draft, JSON.stringify(installation, null, 2), { mode: 0o600 });
  await whenReleased(() => renameSync(draft, fileIn(dataDir)));
}
