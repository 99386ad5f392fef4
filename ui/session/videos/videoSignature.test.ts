/*
 * Checks how files are fingerprinted and matched to slots, with Node's own SHA-256 as an
 * independent reference for the hash. The duration probe is mocked, so signatures here differ only
 * by content and size.
 */
import { createHash } from 'node:crypto';
import { beforeEach, expect, test, vi } from 'vitest';
import { probeVideoDuration } from './probeVideoDuration';
import { computeVideoSignature, videoMatchesEntry } from './videoSignature';

vi.mock('./probeVideoDuration', () => ({ probeVideoDuration: vi.fn() }));
beforeEach(() => void vi.mocked(probeVideoDuration).mockResolvedValue(61.5));

const MIB = 1_048_576;

/** Bytes that differ from place to place, so that a wrong sample gives another hash. */
function video(size: number, seed = 1) {
  // The array keeps the low eight bits of each sum. Another seed changes the content while size
  // and name stay the same.
  const bytes = new Uint8Array(size);
  for (let index = 0; index < size; index += 1) bytes[index] = index * 31 + (index >> 12) + seed;
  return { bytes, file: new File([bytes], 'clip.mp4') };
}

// Samples are byte ranges in the order they are hashed. At 1.5 MiB the last one starts at 0.5 MiB,
// so 2 MiB go into the hash; the middle one is added only above 3 MiB.
test.each([
  { name: 'a short file is hashed whole', size: MIB / 2, samples: [[0, MIB / 2]] },
  {
    name: 'up to 3 MiB: first and last',
    size: 2 * MIB,
    samples: [
      [0, MIB],
      [MIB, 2 * MIB],
    ],
  },
  {
    name: 'overlapping samples count twice',
    size: 1.5 * MIB,
    samples: [
      [0, MIB],
      [MIB / 2, 1.5 * MIB],
    ],
  },
  {
    name: 'larger: first, middle and last',
    size: 4 * MIB,
    samples: [
      [0, MIB],
      [1.5 * MIB, 2.5 * MIB],
      [3 * MIB, 4 * MIB],
    ],
  },
])('signature: $name', async ({ size, samples }) => {
  const { bytes, file } = video(size);
  const hash = createHash('sha256');
  for (const [start, end] of samples) hash.update(bytes.subarray(start, end));
  expect(await computeVideoSignature(file)).toBe(`sha:${hash.digest('hex')}|dur:61.5|size:${size}`);
});

test('a file is recognised by its content, by its old signature, or by its name and size', async () => {
  const { file } = video(1000);
  const renamed = new File([file], 'other.mp4');
  const signature = await computeVideoSignature(file);
  const slot = { signature, fileName: 'clip.mp4', fileSize: 1000 };
  const blank = { signature: null, fileName: null, fileSize: null };

  // The name differs, so the content has to decide.
  expect(await videoMatchesEntry(renamed, slot)).toBe(true);
  // Other content still matches, because equal name and size settle it before any hash is read.
  expect(await videoMatchesEntry(video(1000, 2).file, slot)).toBe(true);
  expect(await videoMatchesEntry(new File([video(1000, 2).file], 'x.mp4'), slot)).toBe(false);
  // A signature without "sha:" is compared as name and size joined by a bar.
  expect(await videoMatchesEntry(file, { ...blank, signature: 'clip.mp4|1000' })).toBe(true);
  expect(await videoMatchesEntry(file, { ...blank, signature: 'live:camera-source' })).toBe(false);
  expect(await videoMatchesEntry(file, blank)).toBe(false);
});

test('a name reads the same however it is written, and a recording may have another', async () => {
  const fits = (name: string, fileName: string, fileSize = 4) =>
    videoMatchesEntry(new File(['film'], name), { signature: null, fileName, fileSize });
  // NFD splits the letter into two characters; both names are normalized before they are compared.
  // The content "film" supplies the default size of 4.
  expect(await fits('أ.mp4'.normalize('NFD'), 'أ.mp4')).toBe(true);
  expect(await fits('first half.webm', 'live-tag-a-1.webm')).toBe(true);
  // The size must agree even for a recording, and there is no signature to fall back on.
  expect(await fits('first half.webm', 'live-tag-a-1.webm', 5)).toBe(false);
});
