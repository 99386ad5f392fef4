import { wait } from '../wait';
import { backendClient, sessionStore } from './backendClient';
import { runBackgroundSync } from './backgroundSync';

const SIGN_OUT_WAIT_MS = 2000;

export async function endSession() {
  // The last seconds' work still goes out, with the session's last token. It may be wanted on another computer.
  void runBackgroundSync();
  const told = backendClient.auth.signOut().catch(() => undefined);
  await Promise.race([told, wait(SIGN_OUT_WAIT_MS)]);
  // Without a network the client would keep the session for the next start.
  await Promise.race([sessionStore.forget(), wait(SIGN_OUT_WAIT_MS)]);
}
