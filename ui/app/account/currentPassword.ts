import { backendClient } from '../../core/data/backendClient';
import { desktopAuthRequest } from '../../core/data/desktopAuth';
import { isDesktop } from '../../core/page/desktop';

async function signInAgain(email: string, password: string, humanToken: string) {
  if (isDesktop()) {
    await desktopAuthRequest({ mode: 'login', email, password });
    return;
  }
  const { error } = await backendClient.auth.signInWithPassword({
    email,
    password,
    options: { captchaToken: humanToken || undefined },
  });
  if (error) throw error;
}

function isWrongCredentials(error: unknown) {
  const { code, message } = Object(error) as { code?: unknown; message?: unknown };
  return (
    code === 'invalid_credentials' ||
    code === 'invalid_grant' ||
    String(message).toLowerCase().includes('invalid login credentials')
  );
}

/**
 * Whether this is the account's password, told by signing in with it again. Any other refusal (no
 * network, too many attempts) says nothing about the password and is thrown.
 */
export async function isCurrentPassword(email: string, password: string, humanToken: string) {
  try {
    await signInAgain(email, password, humanToken);
    return true;
  } catch (error) {
    if (isWrongCredentials(error)) return false;
    throw error;
  }
}
