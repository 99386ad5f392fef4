/** The place on the pitch, as boards write it: "@ (30,41) → (60,46)". */
const ONLY_A_PLACE = /^@ \(\d+,\d+\)(?: → \(\d+,\d+\))?$/;

/** Spreadsheets run a text as a formula when it begins so, and notes come from other people's matches too. */
export const asPlainText = (text: string) =>
  /^[=+\-@\t\r]/.test(text) && !ONLY_A_PLACE.test(text) ? `'${text}` : text;

/** Without it spreadsheets show Arabic letters as signs. */
export const BYTE_ORDER_MARK = '\uFEFF';

export const csvCell = (text: string) => `"${text.replaceAll('"', '""')}"`;

/** Excel saves text as UTF-16 or, in its plain CSV, in the code page of the computer. */
export function decodedText(bytes: Uint8Array): string {
  const decode = (encoding: string, fatal = false) => new TextDecoder(encoding, { fatal }).decode(bytes);
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return decode('utf-16le');
  if (bytes[0] === 0xfe && bytes[1] === 0xff) return decode('utf-16be');
  try {
    return decode('utf-8', true);
  } catch {
    const arabic = decode('windows-1256');
    return /[ء-ي]{2}/.test(arabic) ? arabic : decode('windows-1252');
  }
}
