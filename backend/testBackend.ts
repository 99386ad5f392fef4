import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import WebSocket from 'ws';
import type { Mail } from './outbox';
import { type Backend, type BackendOptions, startBackend } from './startBackend';

export const PASSWORD = 'Correct-horse-7';

export interface TestBackend extends Backend {
  mails: Mail[];
  /** A client like the application's, signed out. */
  client: () => SupabaseClient;
  /** A client that is signed in as a new account of this name. */
  signUp: (name: string) => Promise<{ client: SupabaseClient; userId: string; accessToken: string }>;
}

/** The real server on a new database in memory (or in `dataDir`), for tests. Start one for a test file. */
export async function startTestBackend(options: BackendOptions = {}): Promise<TestBackend> {
  const mails: Mail[] = [];
  const backend = await startBackend({
    imageDir: 'node_modules/.cache/backend',
    sendMail: (mail) => mails.push(mail),
    ...options,
  });
  const client = () =>
    createClient(backend.url, backend.anonKey, {
      auth: { persistSession: false, autoRefreshToken: false },
      // Node.js 20 has no WebSocket of its own.
      realtime: { transport: WebSocket as never },
    });
  async function signUp(name: string) {
    const signedIn = client();
    const { data, error } = await signedIn.auth.signUp({ email: `${name}@example.org`, password: PASSWORD });
    if (!data.session) throw error ?? new Error('No session after sign-up');
    return { client: signedIn, userId: data.session.user.id, accessToken: data.session.access_token };
  }
  return { ...backend, mails, client, signUp };
}
