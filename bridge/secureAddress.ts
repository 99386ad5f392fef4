const LOOPBACK = new Set(['127.0.0.1', 'localhost', '[::1]']);

/** Tokens and code travel only encrypted, or without leaving this machine. Fails for any other address. */
export function secureAddress(address: string): string {
  const { protocol, hostname } = new URL(address);
  if (protocol === 'https:' || (protocol === 'http:' && LOOPBACK.has(hostname))) return address;
  throw new Error(`Only https addresses are allowed: ${protocol}//${hostname}`);
}
