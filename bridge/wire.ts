/**
 * How messages cross the web socket between page and shell. A message is a JSON text; its byte buffers follow
 * as binary frames, in slices, so that neither side ever has to swallow a large one at once.
 */
export type WireFrame = string | Uint8Array<ArrayBuffer>;

interface Envelope {
  message: unknown;
  buffers?: { path: string[]; length: number }[];
}

const SLICE_BYTES = 1024 * 1024;

export function sendMessage(message: unknown, send: (frame: WireFrame) => void) {
  const found: { path: string[]; bytes: Uint8Array<ArrayBuffer> }[] = [];
  findBuffers(message, [], found);
  if (found.length === 0) return send(JSON.stringify({ message } satisfies Envelope));

  const buffers = found.map(({ path, bytes }) => ({ path, length: bytes.length }));
  send(
    JSON.stringify({ message, buffers } satisfies Envelope, (_, value) => (asBytes(value) ? null : value)),
  );
  for (const { bytes } of found) {
    for (let at = 0; at < bytes.length; at += SLICE_BYTES) send(bytes.subarray(at, at + SLICE_BYTES));
  }
}

/** Takes the frames of one connection in their order and hands on each message once it is complete. */
export function createReceiver(onMessage: (message: unknown) => void) {
  let message: unknown;
  let missing: Uint8Array<ArrayBuffer>[] = [];
  let filled = 0;

  return (frame: WireFrame) => {
    if (typeof frame === 'string') {
      const envelope: Envelope = JSON.parse(frame);
      message = envelope.message;
      const buffers = (envelope.buffers ?? []).map(({ path, length }) => {
        const bytes = new Uint8Array(length);
        message = withValueAt(message, path, bytes);
        return bytes;
      });
      missing = buffers.filter((bytes) => bytes.length > 0);
    } else {
      const buffer = missing[0];
      if (!buffer) throw new Error('Bytes without a message');
      buffer.set(frame, filled);
      filled += frame.length;
      if (filled === buffer.length) {
        missing.shift();
        filled = 0;
      }
    }
    if (missing.length === 0) onMessage(message);
  };
}

/** The number of bytes that a message carries outside its text. */
export function bufferBytes(message: unknown): number {
  const found: { path: string[]; bytes: Uint8Array }[] = [];
  findBuffers(message, [], found);
  return found.reduce((sum, { bytes }) => sum + bytes.length, 0);
}

function findBuffers(value: unknown, path: string[], found: { path: string[]; bytes: Uint8Array }[]) {
  if (value === null || typeof value !== 'object') return;
  const bytes = asBytes(value);
  if (bytes) return void found.push({ path, bytes });
  for (const [key, part] of Object.entries(value)) {
    if (part !== null && typeof part === 'object') findBuffers(part, [...path, key], found);
  }
}

function asBytes(value: unknown): Uint8Array<ArrayBuffer> | null {
  if (value instanceof ArrayBuffer) return new Uint8Array(value);
  if (!ArrayBuffer.isView(value)) return null;
  return new Uint8Array(value.buffer as ArrayBuffer, value.byteOffset, value.byteLength);
}

/** The text holds null where a buffer belongs. */
function withValueAt(message: unknown, path: string[], value: unknown): unknown {
  const [key, ...rest] = path;
  if (key === undefined) return value;
  const owner = message as Record<string, unknown>;
  if (!Object.hasOwn(owner, key)) throw new Error('Bytes without a place');
  owner[key] = withValueAt(owner[key], rest, value);
  return owner;
}
