import { spawn } from 'node:child_process';

const OPENERS: Partial<Record<NodeJS.Platform, string[]>> = {
  darwin: ['open'],
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
};

/** Opens an address in the system's own program. It is one argument, never part of a command line. */
export function openExternal(address: string) {
  start([...(OPENERS[process.platform] ?? ['xdg-open']), address]);
}

function start([program = '', ...args]: string[]) {
  const child = spawn(program, args, { stdio: 'ignore', detached: true });
  child.on('error', (error) => console.warn(`${program} failed:`, error.message));
  child.unref();
}

/** A page as the browser announces it. */
interface Target {
  type: string;
  url: string;
  openerId?: string;
}

/**
 * macOS tells programs apart, not their copies: it hands a link from a mail or a chat to any running copy of the
 * user's browser, so also to the application's window and to the hidden one that prints. There it arrives as a page
 * without an opener. This hands it on to the user's own copy and answers true: its page here can be closed.
 */
export function handOnOutsideLink(browser: string, target: Target): boolean {
  const call = process.platform === 'darwin' && outsideLinkCall(browser, target);
  if (call) start(call);
  return Boolean(call);
}

/**
 * `open` with the address alone could bring it back here. A new copy, without a profile of its own, leaves it to the
 * user's copy if that is running, and else becomes it.
 */
export function outsideLinkCall(browser: string, { type, url, openerId }: Target): string[] | null {
  if (type !== 'page' || openerId || !URL.canParse(url)) return null;
  const { protocol, href } = new URL(url);
  if (protocol !== 'https:' && protocol !== 'http:') return null;
  const bundle = /^.+?\.app(?=\/Contents\/)/.exec(browser)?.[0];
  return bundle ? ['open', '-n', '-a', bundle, '--args', href] : [browser, href];
}
