/*
 * Feeds two real browser recordings through the WebM reader as if the camera had changed in
 * between, then checks the joined file with an independent demuxer. The helpers cut the recordings
 * into pieces and put the indexed header in front of the rewritten body.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { BufferSource, EncodedPacketSink, Input, WEBM } from 'mediabunny';
import { expect, test } from 'vitest';
import { createWebmReader, indexedHeader } from './webmParts';

/** Two recordings of a browser's own, of less than two seconds each; the first has its sound as track 1. */
const recorded = (name: string) => new Uint8Array(readFileSync(join(import.meta.dirname, name)));
const withSound = recorded('withSound.webm');
const withoutSound = recorded('withoutSound.webm');

const SECOND_CAMERA_MS = 4000;

function inPieces(bytes: Uint8Array<ArrayBuffer>, length: number) {
  const count = Math.ceil(bytes.length / length);
  return Array.from({ length: count }, (_, n) => bytes.slice(n * length, (n + 1) * length));
}

/**
 * Order matters: nextCamera must come after the last piece of the first recording, because it
 * drops held-back bytes and shifts all later times by 4000 ms. The header is the first recording's
 * and is read once the pieces are in.
 */
function record(pieceLength: number) {
  const reader = createWebmReader();
  const first = inPieces(withSound, pieceLength).map(reader.push);
  reader.nextCamera(SECOND_CAMERA_MS);
  const parts = [...first, ...inPieces(withoutSound, pieceLength).map(reader.push)];
  const keys = parts.flatMap((part) => part.keys);
  const header = indexedHeader(reader.header()!, { endMs: parts.at(-1)!.endMs, keys });
  return Buffer.concat([header, ...parts.map(({ bytes }) => bytes)]);
}

test('a recording comes out the same wherever its pieces end', () => {
  // A length of 1e9 gives each recording in a single piece, while a length of 1 splits every id
  // and size field, so the reader has to hold bytes back.
  const whole = record(1e9);
  for (const length of [1, 7, 1000]) expect(record(length).equals(whole)).toBe(true);
});

test('two cameras become one video with a length and an index', async () => {
  const input = new Input({ source: new BufferSource(record(1000)), formats: [WEBM] });
  const video = (await input.getPrimaryVideoTrack())!;
  const packets = new EncodedPacketSink(video);
  const times: number[] = [];
  for await (const packet of packets.packets()) times.push(packet.timestamp);
  expect(times).toEqual([...times].sort((a, b) => a - b));
  const second = times.filter((time) => time >= SECOND_CAMERA_MS / 1000);
  expect(second[0]).toBe(SECOND_CAMERA_MS / 1000);
  expect(second.length).toBeGreaterThan(10);
  expect(times.length - second.length).toBeGreaterThan(10);
  // Seeking to 5 s must land on the key picture at 4 s, and seeking to 2 s on the very first one.
  expect((await packets.getKeyPacket(5))?.timestamp).toBe(SECOND_CAMERA_MS / 1000);
  expect((await packets.getKeyPacket(2))?.timestamp).toBe(times[0]);
  // The second camera has no sound, and its pictures must not be taken for some.
  expect(await (await input.getPrimaryAudioTrack())!.computeDuration()).toBeLessThan(2);
});

test('the index names the clusters themselves', () => {
  const file = record(500);
  const reader = createWebmReader();
  const { keys, bytes } = reader.push(withSound);
  // Key offsets count from the start of the body, so the header's length has to be found first.
  const body = file.indexOf(Buffer.from(bytes));
  for (const { offset } of keys) {
    // These four bytes are the id of a cluster, CLUSTER in webmParts.ts.
    expect(file.subarray(body + offset, body + offset + 4).toString('hex')).toBe('1f43b675');
  }
  // Without this the loop above would also pass on an empty list.
  expect(keys).toHaveLength(1);
});
