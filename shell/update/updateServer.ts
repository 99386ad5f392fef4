import { createHash } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { secureAddress } from '../../bridge/secureAddress';
import { acceptManifest, MANIFEST_NAME, type ManifestFile, type ReleaseManifest, sizeOf } from './manifest';

export interface UpdateServer {
  origin: string;
  /** The public half of the key that signs releases; without it any well-formed manifest is taken. */
  updateKey?: string;
}

/** A release has some hundred files, of which the manifest says a line each. */
const LARGEST_MANIFEST_BYTES = 4 * 1024 * 1024;
/** Of a file whose size the manifest does not tell. */
const LARGEST_FILE_BYTES = 256 * 1024 * 1024;
const SILENCE_LIMIT_MS = 30_000;
const MOST_REDIRECTS = 5;
const ATTEMPTS = 3;
const REST_MS = 600;

export async function fetchRemoteManifest({ origin, updateKey }: UpdateServer): Promise<ReleaseManifest> {
  const address = (name: string) => `${withoutEndSlash(origin)}/${name}?t=${Date.now()}`;
  const [manifest, signature] = await Promise.all([
    request(address(MANIFEST_NAME), LARGEST_MANIFEST_BYTES),
    updateKey ? request(address(`${MANIFEST_NAME}.sig`), LARGEST_MANIFEST_BYTES) : null,
  ]);
  if (!manifest.ok) throw new Error(`Update server responded ${manifest.status}`);
  return acceptManifest(manifest.bytes, signature?.ok ? signature.bytes.toString() : '', updateKey);
}

/** One file of a release, checked against the manifest. */
export async function downloadFile(
  { origin }: UpdateServer,
  path: string,
  file: ManifestFile,
  stop: AbortSignal,
): Promise<Buffer> {
  const address = `${withoutEndSlash(origin)}/${path.split('/').map(encodeURIComponent).join('/')}`;
  let failure: unknown;
  for (let attempt = 1; attempt <= ATTEMPTS; attempt += 1) {
    try {
      const { ok, status, bytes } = await request(address, sizeOf(file) || LARGEST_FILE_BYTES, stop);
      if (!ok) throw new Error(`${path}: HTTP ${status}`);
      if (sha256Of(bytes) !== file.sha256) throw new Error(`${path}: checksum mismatch`);
      return bytes;
    } catch (error) {
      failure = error;
      await wait(REST_MS * attempt, undefined, { signal: stop });
    }
  }
  throw failure;
}

export const sha256Of = (bytes: Buffer) => createHash('sha256').update(bytes).digest('hex');

const withoutEndSlash = (origin: string) => origin.replace(/\/+$/, '');

/**
 * Ends when the line has been silent for a while, not after a time that a large file may need. An answer beyond
 * `limitBytes` is refused before it fills the memory.
 */
async function request(address: string, limitBytes: number, stop?: AbortSignal) {
  const silence = new AbortController();
  const giveUp = () => silence.abort(new Error('The update server does not answer'));
  const timer = setTimeout(giveUp, SILENCE_LIMIT_MS);
  try {
    const signal = stop ? AbortSignal.any([stop, silence.signal]) : silence.signal;
    const response = await follow(address, signal);
    const { ok, status } = response;
    if (!ok) {
      // Nobody reads it, whatever its size.
      await response.body?.cancel();
      return { ok, status, bytes: Buffer.alloc(0) };
    }
    const chunks: Uint8Array[] = [];
    let receivedBytes = 0;
    for await (const chunk of response.body ?? []) {
      timer.refresh();
      receivedBytes += chunk.length;
      if (receivedBytes > limitBytes) throw new Error('The answer of the update server is too large');
      chunks.push(chunk);
    }
    return { ok, status, bytes: Buffer.concat(chunks) };
  } finally {
    clearTimeout(timer);
  }
}

/** `fetch` alone would follow a redirect to any address, an unencrypted one too. */
async function follow(address: string, signal: AbortSignal): Promise<Response> {
  let current = secureAddress(address);
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects += 1) {
    const response = await fetch(current, { signal, redirect: 'manual', cache: 'no-store' });
    const target = response.status >= 300 && response.status < 400 && response.headers.get('location');
    if (!target) return response;
    await response.body?.cancel();
    const next = new URL(target, current);
    if (next.protocol !== new URL(current).protocol) throw new Error(`Redirect refused: ${next.origin}`);
    current = secureAddress(next.href);
  }
  throw new Error('The update server redirects without end');
}
