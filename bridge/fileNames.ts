/** File systems take 255 bytes, which are 127 Arabic letters; a number may have to follow the stem. */
const LONGEST_NAME_BYTES = 245;
const LONGEST_EXTENSION_BYTES = 40;

/** A name as stem and extension, of which a long one keeps as much as a file name can hold. */
export function fittingName(name: string): { stem: string; extension: string } {
  const dot = name.lastIndexOf('.');
  const extension = dot > 0 ? firstBytes(name.slice(dot), LONGEST_EXTENSION_BYTES) : '';
  const stem = dot > 0 ? name.slice(0, dot) : name;
  return { stem: firstBytes(stem, LONGEST_NAME_BYTES - bytesOf(extension).length), extension };
}

const bytesOf = (text: string) => new TextEncoder().encode(text);

/** As a stream, the decoder leaves out the half of a letter at the end. */
const firstBytes = (text: string, bytes: number) =>
  new TextDecoder().decode(bytesOf(text).subarray(0, bytes), { stream: true });
