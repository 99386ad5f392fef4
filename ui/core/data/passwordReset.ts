import { isDesktop } from '../page/desktop';
import { backendClient, webOrigin } from './backendClient';
import { desktopAuthRequest } from './desktopAuth';

/** The page of the shell has an address that only this computer knows. */
const returnAddress = () =>
  !isDesktop() && /^https?:/.test(location.origin) ? `${location.origin}/` : webOrigin;

/** Mails a link for a new password, which leads to where users work. `humanToken` proves the human check. */
export async function sendPasswordReset(email: string, humanToken = ''): Promise<void> {
  const { error } = await backendClient.auth.resetPasswordForEmail(email, {
    captchaToken: humanToken || undefined,
    redirectTo: returnAddress(),
  });
  if (!error) return;
  // The backend wants the human check, which the shell cannot show: its own way needs none.
  if (!isDesktop() || !error.message.toLowerCase().includes('captcha')) throw error;
  await desktopAuthRequest({ mode: 'forgot', email });
}
