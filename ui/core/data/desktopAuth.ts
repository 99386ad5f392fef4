import type { DesktopAuthRequest } from '../../../bridge/channels';
import { askDesktopAuth } from '../../../bridge/desktopAuth';
import { desktopBridge } from '../page/desktop';
import { webOrigin } from './backendClient';

interface DesktopAuthAnswer {
  ok?: boolean;
  access_token?: string;
  refresh_token?: string;
  message?: string;
  error?: string;
}

/** The shell sends the request where it can, since only the shell holds the key that the server asks for. */
export async function desktopAuthRequest(request: DesktopAuthRequest): Promise<DesktopAuthAnswer> {
  const auth = desktopBridge()?.auth;
  return auth?.desktop ? auth.desktop(request) : askDesktopAuth(webOrigin, request);
}
