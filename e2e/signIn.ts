/*
 * Gets a session from the backend that the page itself is set up with, puts it into the page's
 * local storage and reloads, so that the application starts signed in without its form being used.
 */
import { createClient } from '@supabase/supabase-js';
import type { Page } from 'playwright-core';
import WebSocket from 'ws';
import { reload } from './browser';

/** Signs the page in, with a new account where the application's backend has none for the address. */
export async function signIn(page: Page, email = 'analyst@example.com') {
  const { backendUrl = '', backendKey = '' } = await page.evaluate(() => window.zvSettings!);
  const client = createClient(backendUrl, backendKey, {
    auth: { persistSession: false },
    realtime: { transport: WebSocket as unknown as typeof globalThis.WebSocket },
  });
  const account = { email, password: 'Match-day-2026' };
  // Signing in is tried first, so a repeated call with the same email gets the same account back.
  const known = await client.auth.signInWithPassword(account);
  const { data, error } = known.data.session ? known : await client.auth.signUp(account);
  if (!data.session) throw error ?? new Error('No session');
  await page.evaluate((session) => {
    localStorage.setItem('sb-127-auth-token', JSON.stringify(session));
  }, data.session);
  // The session was written past the running application, which picks it up when it starts anew.
  await reload(page);
  return { userId: data.session.user.id, email };
}
