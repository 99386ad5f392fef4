import type { DesktopAuthRequest, Handlers } from '../bridge/channels';
import { secureAddress } from '../bridge/secureAddress';

const REQUEST_LIMIT_MS = 30_000;

export interface DesktopAuthSettings {
  webOrigin: string;
  /** Tells the web origin that the shell is asking. It stays here: never in the page, never in a log. */
  gateKey: string;
}

/** Signing in goes through the web origin. Its answer, with the tokens of the new session, is passed on as it is. */
export const desktopAuthHandlers = (settings: DesktopAuthSettings): Pick<Handlers, 'auth:desktop'> => ({
  async 'auth:desktop'(payload) {
    const request = cleanRequest(payload);
    if (!request.email) throw authError('invalid_email');

    const response = await fetch(`${new URL(secureAddress(settings.webOrigin)).origin}/api/desktop-auth`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        'X-Brellik-Desktop': '1',
        'X-Brellik-Desktop-Key': settings.gateKey,
        'X-Client': 'zvp-desktop',
      },
      body: JSON.stringify(request),
      signal: AbortSignal.timeout(REQUEST_LIMIT_MS),
    });
    const answer = await readRecord(response);
    if (!response.ok || answer.ok !== true) {
      const code = String(answer.error || 'auth_failed');
      throw authError(code, String(answer.message || code), response.status);
    }
    return answer;
  },
});

function cleanRequest(payload: Partial<DesktopAuthRequest> | null | undefined) {
  const textIfGiven = (value: unknown) => (value === null || value === undefined ? undefined : String(value));
  return {
    mode: String(payload?.mode || 'login'),
    email: String(payload?.email ?? '')
      .trim()
      .toLowerCase(),
    password: textIfGiven(payload?.password),
    displayName: textIfGiven(payload?.displayName),
  };
}

async function readRecord(response: Response): Promise<Record<string, unknown>> {
  const answer: unknown = await response.json().catch(() => null);
  return answer !== null && typeof answer === 'object' ? { ...answer } : {};
}

const authError = (code: string, message = code, status?: number) =>
  Object.assign(new Error(message), { code, status });
