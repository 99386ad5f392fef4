/** Without the letters and digits that look alike. */
const ALPHABET = 'ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnpqrstuvwxyz23456789';

export const generateAdminPassword = (length = 12): string =>
  Array.from(
    crypto.getRandomValues(new Uint32Array(length)),
    (value) => ALPHABET[value % ALPHABET.length],
  ).join('');
