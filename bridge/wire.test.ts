import { expect, test } from 'vitest';
import { createReceiver, sendMessage, type WireFrame } from './wire';

function across(...messages: unknown[]) {
  const received: unknown[] = [];
  const receive = createReceiver((message) => received.push(message));
  const frames: WireFrame[] = [];
  for (const message of messages) sendMessage(message, (frame) => frames.push(frame));
  for (const frame of frames) receive(frame);
  return { received, frames };
}

test.each([
  { name: 'plain data', message: { sql: 'SELECT ؟', params: [1, null, 'x'] } },
  { name: 'a buffer as the whole message', message: Uint8Array.of(1, 2) },
  {
    name: 'buffers deep inside, also empty ones',
    message: [{ a: Uint8Array.of(0, 255) }, [new Uint8Array(0)], 3],
  },
  { name: 'data that looks like an envelope', message: { message: 1, buffers: [{ path: [], length: 5 }] } },
])('a message arrives as it was sent: $name', ({ message }) => {
  expect(across(message, 'next').received).toEqual([message, 'next']);
});

test('a large buffer travels in slices, and a view sends only its own bytes', () => {
  const whole = new Uint8Array(10_000_000).fill(7);
  whole[9_999_998] = 1;
  const view = whole.subarray(1, 9_999_999);
  const { received, frames } = across({ bytes: view });
  expect(frames.length).toBe(11);
  expect(Buffer.compare((received[0] as { bytes: Uint8Array }).bytes, view)).toBe(0);
});
