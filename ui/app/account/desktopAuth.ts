import type { DesktopAuthRequest } from '../../../bridge/channels';
import { webOrigin } from '../../core/data/backendClient';
import { desktopBridge } from '../../core/page/desktop';

const LONGEST_WAIT_MS = 30_000;

export interface DesktopAuthAnswer {
  ok?: boolean;
  access_token?: string;
  refresh_token?: string;
  message?: string;
  error?: string;
}

/**
 * Signs in, signs up or asks for a reset link without the human check of the web page. The shell sends
 * the request where it can, since only the shell holds the key that the server asks for.
 */
export async function desktopAuthRequest(request: DesktopAuthRequest): Promise<DesktopAuthAnswer> {
  const auth = desktopBridge()?.auth;
  if (auth?.desktop) return auth.desktop(request);

  const response = await fetch(`${webOrigin}/api/desktop-auth`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      'X-Brellik-Desktop': '1',
      'X-Client': 'zvp-desktop',
    },
    body: JSON.stringify(request),
    signal: AbortSignal.timeout(LONGEST_WAIT_MS),
  });
  const answer: DesktopAuthAnswer = (await response.json().catch(() => null)) ?? {};
  if (response.ok && answer.ok === true) return answer;
  const code = answer.error || 'auth_failed';
  throw Object.assign(new Error(answer.message || code), { code, status: response.status });
}
