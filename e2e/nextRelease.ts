import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

export const DIST = join(import.meta.dirname, '..', 'dist');

const sha256 = (bytes: Buffer) => createHash('sha256').update(bytes).digest('hex');

/** The files in which the next release of the interface differs from the built one, its manifest among them. */
export function nextRelease(changes: Record<string, (content: string) => string>) {
  const manifest = JSON.parse(readFileSync(join(DIST, 'app-manifest.json'), 'utf8'));
  const changed = new Map(
    Object.entries(changes).map(([name, change]) => [
      name,
      Buffer.from(change(readFileSync(join(DIST, name), 'utf8'))),
    ]),
  );
  for (const [name, bytes] of changed) {
    manifest.files[name] = { size: bytes.length, sha256: sha256(bytes) };
  }
  const release = { ...manifest, version: '9.0.0', build: 'next', builtAt: new Date().toISOString() };
  return changed.set('app-manifest.json', Buffer.from(JSON.stringify(release)));
}
