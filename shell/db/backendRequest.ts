import type { SyncConfig } from '../../bridge/channels';
import { secureAddress } from '../../bridge/secureAddress';

/** A line on which nothing has moved for so long is dead. */
const SILENCE_LIMIT_MS = 30_000;
const AWAITED_SILENCE_LIMIT_MS = 8000;
/** What is sent shows no progress: it gets time by its size, enough for a slow line. */
const SLOWEST_BYTES_PER_MS = 20;

/** What a pass of the synchronisation needs to talk to the backend; the signal ends it before its time. */
export interface BackendAccess extends SyncConfig {
  signal: AbortSignal;
  /** Others wait for what is sent: on a new line it may arrive at once. */
  isAwaited?: boolean;
}

interface BackendAnswer {
  data: unknown;
  /** The backend's clock when it began to work on the request, at the earliest; this machine's may be wrong. */
  servedAfter: number;
}

/** Fails with "HTTP <status>: ..." and that status for any answer that is no success. */
export async function supabaseRequest(
  backend: BackendAccess,
  method: string,
  path: string,
  body?: string,
  extraHeaders: Record<string, string> = {},
): Promise<BackendAnswer> {
  const askedAt = performance.now();
  const silence = new AbortController();
  const timer = setTimeout(
    () => silence.abort(new Error('The line is dead')),
    (backend.isAwaited ? AWAITED_SILENCE_LIMIT_MS : SILENCE_LIMIT_MS) +
      (body?.length ?? 0) / SLOWEST_BYTES_PER_MS,
  );
  const { response, text } = await exchange(
    secureAddress(backend.url).replace(/\/+$/, '') + path,
    {
      method,
      headers: {
        apikey: backend.anonKey,
        Authorization: `Bearer ${backend.accessToken}`,
        'Content-Type': 'application/json',
        Accept: 'application/json',
        ...extraHeaders,
      },
      body,
      signal: AbortSignal.any([backend.signal, silence.signal]),
    },
    () => timer.refresh(),
  ).finally(() => clearTimeout(timer));
  if (!response.ok) {
    const message = `HTTP ${response.status}: ${text.slice(0, 200)}`;
    throw Object.assign(new Error(message), { status: response.status, answer: parsed(text) });
  }
  const data = text && parsed(text);
  // A network that shows a page of its own says 200, too: what it swallowed would count as sent.
  if (data && data === text) throw new Error(`Not an answer of the backend: ${text.slice(0, 200)}`);
  // The header has whole seconds.
  const answeredAt = Date.parse(response.headers.get('date') ?? '');
  const servedAfter = Math.floor(answeredAt - 1000 - (performance.now() - askedAt));
  return { data, servedAfter: servedAfter || Number.MAX_SAFE_INTEGER };
}

async function exchange(address: string, request: RequestInit, onProgress: () => void) {
  const response = await fetch(address, request);
  const decoder = new TextDecoder();
  let text = '';
  for await (const bytes of response.body ?? []) {
    onProgress();
    text += decoder.decode(bytes, { stream: true });
  }
  return { response, text: text + decoder.decode() };
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** The backend understood the request and turned down what one of its rows holds. */
export function isRowRefusal(error: unknown): boolean {
  const { status = 0, answer } = error as { status?: number; answer?: { code?: unknown } };
  const aboutTheRequest = String(answer?.code ?? '').startsWith('PGRST');
  return [400, 403, 409, 413, 422].includes(status) && !aboutTheRequest;
}
