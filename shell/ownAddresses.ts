import { randomBytes, randomInt } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { whenReleased } from '../bridge/heldFiles';

/** What has to stay the same from one start to the next. */
export interface OwnAddresses {
  /** The page's storage belongs to its port: another one would look like a new installation. */
  uiPort: number;
  backendPort: number;
  /** The publishable key of the local backend. */
  backendKey: string;
}

const fileIn = (userData: string) => join(userData, 'addresses.json');

export function readOwnAddresses(userData: string): OwnAddresses {
  const fresh = { uiPort: newPort(), backendPort: 0, backendKey: newPublishableKey() };
  try {
    return { ...fresh, ...JSON.parse(readFileSync(fileIn(userData), 'utf8')) };
  } catch {
    return fresh;
  }
}

export async function saveOwnAddresses(userData: string, addresses: OwnAddresses) {
  const file = fileIn(userData);
  const text = JSON.stringify(addresses);
  // Most starts change nothing, and then a full disk is no obstacle.
  if (existsSync(file) && readFileSync(file, 'utf8') === text) return;
  writeFileSync(`${file}.tmp`, text, { mode: 0o600 });
  await whenReleased(() => renameSync(`${file}.tmp`, file));
}

const newPublishableKey = () => `sb_publishable_${randomBytes(24).toString('base64url').slice(0, 31)}`;

/**
 * Below the ports that the systems give to outgoing connections: any program could hold one of those for a moment
 * at a later start, and the page would lose its storage.
 */
const newPort = () => randomInt(20_000, 32_000);
