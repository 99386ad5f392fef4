/** The worker's last message, before it ends. */
export type PdfTooLarge = 'PDF too large';

/** The text of a page has some kilobytes, yet a small file can unpack to gigabytes. */
const LARGEST_PART_BYTES = 64 * 1024 * 1024;

// The reader knows no limit. Without the browser's stream, which unpacks all at once, it unpacks into arrays that it doubles.
Reflect.deleteProperty(globalThis, 'DecompressionStream');

globalThis.Uint8Array = new Proxy(Uint8Array, {
  construct(Target, values, newTarget) {
    if (values[0] > LARGEST_PART_BYTES) {
      const message: PdfTooLarge = 'PDF too large';
      postMessage(message);
      close();
      throw new RangeError(message);
    }
    return Reflect.construct(Target, values, newTarget);
  },
});
