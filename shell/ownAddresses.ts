import { randomBytes, randomInt } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { whenReleased } from '../bridge/heldFiles';

/**
 * What has to stay the same from one start to the next, also after one on which another program held a port: what a
 * browser stores belongs to the port, and would be out of reach.
 */
export interface OwnAddresses {
  /** In the address of the window's page. */
  uiPort: number;
  /** In the address for other browsers on this computer. */
  backendPort: number;
  /** The publishable key of the local backend. */
  backendKey: string;
}

const fileIn = (userData: string) => join(userData, 'addresses.json');

export function readOwnAddresses(userData: string): OwnAddresses {
  const fresh = { uiPort: newPort(), backendPort: newPort(), backendKey: newPublishableKey() };
  try {
    const stored: OwnAddresses = JSON.parse(readFileSync(fileIn(userData), 'utf8'));
    // 0 stands there after a time with a hosted backend only.
    return { ...fresh, ...stored, backendPort: stored.backendPort || fresh.backendPort };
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
