/** Lets the page answer before the work goes on. Timers wait for a second each in a window that is covered; messages don't. */
export function nextTurn(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((done) => {
    port1.onmessage = () => {
      port1.close();
      done();
    };
    port2.postMessage(null);
  });
}

const SLICE_LENGTH = 512 * 1024;
const isFirstOfPair = (unit: number) => unit >= 0xd800 && unit < 0xdc00;

/** A long text as UTF-8, with turns for the page between its slices. */
export async function encodeInTurns(text: string): Promise<Uint8Array<ArrayBuffer>> {
  const encoder = new TextEncoder();
  const slices: Uint8Array[] = [];
  for (let at = 0; at < text.length; ) {
    const end = at + SLICE_LENGTH;
    // Two units can make one character.
    const next = isFirstOfPair(text.charCodeAt(end - 1)) ? end + 1 : end;
    slices.push(encoder.encode(text.slice(at, next)));
    at = next;
    await nextTurn();
  }
  const bytes = new Uint8Array(slices.reduce((sum, { length }) => sum + length, 0));
  let filled = 0;
  for (const slice of slices) {
    bytes.set(slice, filled);
    filled += slice.length;
  }
  return bytes;
}
