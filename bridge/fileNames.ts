/** File systems take 255 bytes, which are 127 Arabic letters; a number may have to follow the stem. */
const LONGEST_NAME_BYTES = 245;
const LONGEST_EXTENSION_BYTES = 40;
/** Windows takes these for devices, with any extension. */
const DEVICE = /^(con(in\$|out\$)?|prn|aux|nul|(com|lpt)[\d¹²³])(?= *(\.|$))/i;

/**
 * The file name, as stem and extension, that comes nearest to a wanted one and that Windows, macOS and Linux take. A
 * long one keeps as much as it can.
 */
export function safeFileName(wanted: string): { stem: string; extension: string } {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: Windows refuses names with control characters.
  const name = withoutOpenEnd(wanted.replace(/[<>:"/\\|?*\u0000-\u001f]/g, '_')).replace(DEVICE, '$&_');
  const dot = name.lastIndexOf('.');
  const extension = dot > 0 ? withoutOpenEnd(firstBytes(name.slice(dot), LONGEST_EXTENSION_BYTES)) : '';
  const stem = firstBytes(
    dot > 0 ? name.slice(0, dot) : name,
    LONGEST_NAME_BYTES - bytesOf(extension).length,
  );
  return { stem: (extension ? stem : withoutOpenEnd(stem)) || 'file', extension };
}

/** Windows drops dots and spaces at the end, and then finds no such file, or another. */
const withoutOpenEnd = (name: string) => name.replace(/[. ]+$/, '');

const bytesOf = (text: string) => new TextEncoder().encode(text);

/** As a stream, the decoder leaves out the half of a letter at the end. */
const firstBytes = (text: string, bytes: number) =>
  new TextDecoder().decode(bytesOf(text).subarray(0, bytes), { stream: true });
