import type { DesktopAuthRequest, Handlers } from '../bridge/channels';
import { askDesktopAuth, desktopAuthError } from '../bridge/desktopAuth';
import { secureAddress } from '../bridge/secureAddress';

export interface DesktopAuthSettings {
  webOrigin: string;
  /** Tells the web origin that the shell is asking. It stays here: never in the page, never in a log. */
  gateKey: string;
}

/** Signing in goes through the web origin. Its answer, with the tokens of the new session, is passed on as it is. */
export const desktopAuthHandlers = (settings: DesktopAuthSettings): Pick<Handlers, 'auth:desktop'> => ({
  async 'auth:desktop'(payload) {
    const request = cleanRequest(payload);
    if (!request.email) throw desktopAuthError('invalid_email');

    const { origin } = new URL(secureAddress(settings.webOrigin));
    return askDesktopAuth(origin, request, settings.gateKey);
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
