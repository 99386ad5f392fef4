import { isLiveVideoEntry, type MatchVideo } from './matchVideos';
import { probeVideoDuration } from './probeVideoDuration';

const MIB = 1_048_576;

/** A file, or one that is read from its address. */
export interface VideoBytes {
  size: number;
  slice: (start: number, end: number) => Blob | Promise<Blob>;
}

/** SHA-256 of the first, middle and last MiB: a match video is far too large to be read whole. */
export async function hashVideoSamples(file: VideoBytes): Promise<string> {
  const { size } = file;
  const middle = Math.floor(size / 2);
  const samples = [file.slice(0, Math.min(MIB, size))];
  if (size > 3 * MIB) samples.push(file.slice(middle - MIB / 2, middle + MIB / 2));
  if (size > MIB) samples.push(file.slice(Math.max(0, size - MIB), size));
  const bytes = await new Blob(await Promise.all(samples)).arrayBuffer();
  const digest = await crypto.subtle.digest('SHA-256', bytes);
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

// Matching a file against several slots asks for its signature again and again.
const known = new WeakMap<File, Promise<string>>();

/** "sha:<hash>|dur:<seconds>|size:<bytes>"; a part that can't be found out stays empty or 0. */
export function computeVideoSignature(file: File): Promise<string> {
  const signature = known.get(file) ?? readSignature(file);
  known.set(file, signature);
  return signature;
}

async function readSignature(file: File): Promise<string> {
  const [hash, seconds] = await Promise.all([
    hashVideoSamples(file).catch(() => ''),
    probeVideoDuration(file).catch(() => 0),
  ]);
  return `sha:${hash}|dur:${seconds}|size:${file.size}`;
}

/** Null for the older form, "<file name>|<bytes>", and for the mark of a live slot. */
export function parseVideoSignature(signature: string): { hash: string; dur: number; size: number } | null {
  if (!signature.startsWith('sha:')) return null;
  const [hash = '', dur = '', size = ''] = signature.split('|');
  return { hash: hash.slice(4), dur: Number(dur.slice(4)) || 0, size: Number(size.slice(5)) || 0 };
}

async function signatureMatchesFile(file: File, signature: string | null): Promise<boolean> {
  if (!signature) return false;
  const parsed = parseVideoSignature(signature);
  if (!parsed) return signature === `${file.name}|${file.size}`;
  // The size costs nothing to compare; reading the file does.
  if (parsed.size !== 0 && parsed.size !== file.size) return false;
  return (await computeVideoSignature(file)) === signature;
}

type Described = Pick<MatchVideo, 'signature' | 'fileName' | 'fileSize'>;

/** By name and size. A recording of the camera has the name that the user gave it when it was saved. */
export function looksLikeFileOf(slot: Described, file: File): boolean {
  const { fileName, fileSize } = slot;
  if (!fileName || !fileSize || file.size !== fileSize) return false;
  // A Mac writes "أ" as two characters where others write one.
  return isLiveVideoEntry(slot) || file.name.normalize() === fileName.normalize();
}

/** Is this the file that the slot describes? */
export const videoMatchesEntry = async (file: File, slot: Described): Promise<boolean> =>
  looksLikeFileOf(slot, file) || (await signatureMatchesFile(file, slot.signature));

/**
 * Cameras give the same names again and again: is what lies in the slot's place still the slot's file? What the slot
 * does not know of its file can't differ.
 */
export async function isStillFileOf(
  { fileSize, signature }: Pick<MatchVideo, 'fileSize' | 'signature'>,
  found: VideoBytes,
): Promise<boolean> {
  if (fileSize && fileSize !== found.size) return false;
  const hash = signature && parseVideoSignature(signature)?.hash;
  return !hash || hash === (await hashVideoSamples(found));
}
