const LOOPBACK = new Set(['127.0.0.1', 'localhost', '[::1]']);

/** Tokens and code travel only encrypted, or without leaving this machine. Fails for any other address. */
export function secureAddress(address: string): string {
  const { protocol, hostname } = new URL(address);
  if (protocol === 'https:' || (protocol === 'http:' && LOOPBACK.has(hostname))) return address;
  throw new Error(`Only https addresses are allowed: ${protocol}//${hostname}`);
}

/** The address in a setting, without the slash that browsers put at the end: paths are added to it. */
export function originOf(setting: string, address: string): string {
  try {
    return new URL(secureAddress(address)).origin;
  } catch {
    throw new Error(`${setting} is no https:// address: ${address}`);
  }
}
