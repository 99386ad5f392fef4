import type { DesktopAuthRequest } from './channels';

const LONGEST_WAIT_MS = 30_000;

/**
 * Signs in, signs up or asks for a reset link at the web origin, without the human check of its web page. The answer
 * carries the tokens of the new session. `gateKey` proves that the shell is asking, and stays there.
 */
export async function askDesktopAuth(
  webOrigin: string,
  request: DesktopAuthRequest,
  gateKey?: string,
): Promise<Record<string, unknown>> {
  const response = await fetch(`${webOrigin}/api/desktop-auth`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      'X-Brellik-Desktop': '1',
      ...(gateKey !== undefined && { 'X-Brellik-Desktop-Key': gateKey }),
      'X-Client': 'zvp-desktop',
    },
    body: JSON.stringify(request),
    signal: AbortSignal.timeout(LONGEST_WAIT_MS),
  });
  const read: unknown = await response.json().catch(() => null);
  const answer: Record<string, unknown> = read !== null && typeof read === 'object' ? { ...read } : {};
  if (response.ok && answer.ok === true) return answer;
  const code = String(answer.error || 'auth_failed');
  throw desktopAuthError(code, String(answer.message || code), response.status);
}

export const desktopAuthError = (code: string, message = code, status?: number) =>
  Object.assign(new Error(message), { code, status });
