import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import { isDesktop } from '../page/desktop';
import { canStore } from '../page/storage';
import { createSessionStore } from './sessionStore';

const runtime = typeof window === 'undefined' ? undefined : window.zvSettings;
const pageOrigin = typeof location === 'undefined' ? '' : location.origin;

/** The shell's settings come first: one build of the UI serves the local and a hosted backend. */
export const backendUrl: string = runtime?.backendUrl || import.meta.env?.VITE_BACKEND_URL || '';
export const backendKey: string = runtime?.backendKey || import.meta.env?.VITE_BACKEND_KEY || '';
export const webOrigin: string = runtime?.webOrigin || import.meta.env?.VITE_WEB_ORIGIN || pageOrigin;

// The client refuses to be built without an address. ".invalid" never resolves, so a page without
// settings behaves like one without a network.
const NO_BACKEND = 'http://backend.invalid';

/** Stands in where the platform has no web sockets: everything but realtime channels works. */
function noWebSocket(): never {
  throw new Error('This platform has no WebSocket');
}

const REQUEST_LIMIT_MS = 60_000;
/** A whole project is tens of megabytes: on a slow line they take longer than the backend with them. */
const PROJECT_REQUEST_LIMIT_MS = 600_000;
const CARRIES_PROJECT = /\/rpc\/admin_(export|import)_project\b/;
/** Accounts exchange little, and a sync can't begin before its session is there. */
const AUTH_REQUEST_LIMIT_MS = 15_000;
const GIVES_SESSION = /\/auth\/v1\/(token|signup|verify)\b/;

function requestLimitMs(address: string): number {
  if (address.includes('/auth/v1/')) return AUTH_REQUEST_LIMIT_MS;
  return CARRIES_PROJECT.test(address) ? PROJECT_REQUEST_LIMIT_MS : REQUEST_LIMIT_MS;
}

/** Every request ends, also on a line that went dead; only clips on their way may take any time. */
async function boundedFetch(input: RequestInfo | URL, init: RequestInit = {}): Promise<Response> {
  const address = input instanceof Request ? input.url : String(input);
  if (address.includes('/storage/v1/')) return fetch(input, init);
  const limit = AbortSignal.timeout(requestLimitMs(address));
  const signal = init.signal ? AbortSignal.any([init.signal, limit]) : limit;
  const response = await fetch(input, { ...init, signal }).catch((error) => {
    // The client reads again after any other failure: four times in all, a minute each.
    throw limit.aborted ? new DOMException('signal timed out', 'AbortError') : error;
  });
  return response.ok && GIVES_SESSION.test(address) ? withoutServerTime(response) : response;
}

/**
 * The client compares the end of a session with this machine's clock. With one that is wrong it would renew the
 * session before each request, or not at all; without the server's time it counts the session's length from now.
 */
async function withoutServerTime(response: Response): Promise<Response> {
  const { expires_at, ...answer } = await response.json();
  return Response.json(answer, { status: response.status });
}

const inShell = isDesktop();
const address = backendUrl || NO_BACKEND;

/** Where the client keeps the session in local storage: each backend has its own. */
export const SESSION_STORAGE_KEY = `sb-${new URL(address).hostname.split('.')[0]}-auth-token`;
export const sessionStore = createSessionStore(SESSION_STORAGE_KEY);

/** The one client of the backend: authentication, tables, functions, storage and realtime channels. */
export let backendClient: SupabaseClient = createClient(address, backendKey || 'none', {
  auth: {
    persistSession: true,
    storageKey: SESSION_STORAGE_KEY,
    // Without a storage of the browser the client keeps the session in memory.
    ...(canStore() && { storage: sessionStore.storage }),
    autoRefreshToken: true,
    // Inside the shell nobody but the application opens addresses, so none may carry a session.
    detectSessionInUrl: !inShell,
  },
  realtime: {
    params: { eventsPerSecond: 0 },
    ...(typeof WebSocket === 'undefined' && { transport: noWebSocket as unknown as typeof WebSocket }),
  },
  global: { fetch: boundedFetch, headers: inShell ? { 'X-Client': 'zvp-desktop' } : {} },
});

/** Tests answer in the backend's place, with the parts that they need. */
export function replaceBackendClient(parts: { [Part in keyof SupabaseClient]?: unknown }) {
  backendClient = parts as SupabaseClient;
}
