import { createPublicKey, type KeyObject, verify } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join, posix } from 'node:path';

export interface ManifestFile {
  size?: number;
  sha256?: string;
}

/** What a build of the user interface says of itself. */
export interface AppManifest {
  app?: string;
  version?: string;
  build?: string;
  builtAt?: string;
  /** The level of the bridge that it needs. */
  shellApi?: number;
  files: Record<string, ManifestFile>;
}

export const MANIFEST_NAME = 'app-manifest.json';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function parseManifest(text: string): AppManifest | null {
  try {
    const manifest: unknown = JSON.parse(text);
    if (!isRecord(manifest)) return null;
    return { ...manifest, files: isRecord(manifest.files) ? (manifest.files as AppManifest['files']) : {} };
  } catch {
    return null;
  }
}

/** The manifest of an interface on this disk; null when there is none to read. */
export function readManifest(dist: string): AppManifest | null {
  try {
    return parseManifest(readFileSync(join(dist, MANIFEST_NAME), 'utf8'));
  } catch {
    return null;
  }
}

export type ReleaseManifest = AppManifest & { build: string };

/** Folders are named after the build. */
const PLAIN_NAME = /^[\w-]+$/;

/** The manifest as an update server sent it. With `updateKey` set, only one that this key's owner has signed. */
export function acceptManifest(sent: Buffer, signature: string, updateKey?: string): ReleaseManifest {
  const manifest = !updateKey || isSigned(sent, signature, updateKey) ? parseManifest(sent.toString()) : null;
  const isWhole =
    manifest?.app === 'zorvane-pro' &&
    typeof manifest.build === 'string' &&
    PLAIN_NAME.test(manifest.build) &&
    Object.values(manifest.files).every(isRecord) &&
    // Without its page it would be installed, and then never run.
    Object.hasOwn(manifest.files, 'index.html');
  if (!isWhole) throw new Error('Invalid update manifest');
  return manifest as ReleaseManifest;
}

/** Ed25519 over the very bytes of the manifest. Keys are written as PEM, or as its middle lines alone. */
function isSigned(sent: Buffer, signature: string, updateKey: string): boolean {
  return verify(null, sent, readKey(updateKey), Buffer.from(signature, 'base64'));
}

function readKey(text: string): KeyObject {
  const der = Buffer.from(text.replace(/-----[^-]+-----/g, ''), 'base64');
  try {
    const key = createPublicKey({ key: der, format: 'der', type: 'spki' });
    if (key.asymmetricKeyType === 'ed25519') return key;
  } catch {}
  throw new Error('ZV_UPDATE_KEY is no public Ed25519 key');
}

/** A listed path below the interface's folder, with "/" between its parts. Fails for one that leads elsewhere. */
export function safePath(listed: string): string {
  const path = posix.normalize(listed.replaceAll('\\', '/'));
  const isUnsafe = path === '.' || /^(\.\.|\/|[a-z]:)/i.test(path) || path.includes('\0');
  // The manifest itself is written last, and would replace what stands there.
  if (isUnsafe || path.toLowerCase() === MANIFEST_NAME) throw new Error(`Unsafe path in manifest: ${listed}`);
  return path;
}

/** A missing or unreadable time counts as the oldest. */
const builtTime = (manifest: AppManifest | null) => Date.parse(manifest?.builtAt ?? '') || 0;

export const isOlder = (manifest: AppManifest | null, other: AppManifest | null) =>
  builtTime(manifest) < builtTime(other);

export const sizeOf = ({ size }: ManifestFile) => (typeof size === 'number' && size > 0 ? size : 0);
