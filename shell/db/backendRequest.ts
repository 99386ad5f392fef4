import type { SyncConfig } from '../../bridge/channels';
import { secureAddress } from '../../bridge/secureAddress';

/** Long enough for a match with two large logos on a slow line. */
const REQUEST_LIMIT_MS = 120_000;

export interface BackendAnswer {
  data: unknown;
  /** The backend's clock when it began to work on the request, at the earliest; this machine's may be wrong. */
  servedAfter: number;
}

/** Fails with "HTTP <status>: ..." and that status for any answer that is no success. */
export async function supabaseRequest(
  config: SyncConfig,
  method: string,
  path: string,
  body?: string,
  extraHeaders: Record<string, string> = {},
): Promise<BackendAnswer> {
  const askedAt = performance.now();
  const response = await fetch(secureAddress(config.url).replace(/\/+$/, '') + path, {
    method,
    headers: {
      apikey: config.anonKey,
      Authorization: `Bearer ${config.accessToken}`,
      'Content-Type': 'application/json',
      Accept: 'application/json',
      ...extraHeaders,
    },
    body,
    signal: AbortSignal.timeout(REQUEST_LIMIT_MS),
  });
  const text = await response.text();
  if (!response.ok) {
    const message = `HTTP ${response.status}: ${text.slice(0, 200)}`;
    throw Object.assign(new Error(message), { status: response.status, answer: parsed(text) });
  }
  // The header has whole seconds.
  const answeredAt = Date.parse(response.headers.get('date') ?? '');
  const servedAfter = Math.floor(answeredAt - 1000 - (performance.now() - askedAt));
  return { data: text && parsed(text), servedAfter: servedAfter || Number.MAX_SAFE_INTEGER };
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
