import { createClient } from '@supabase/supabase-js';
import type { Page } from 'playwright-core';
import WebSocket from 'ws';
import { reload } from './browser';

/** Makes an account in the application's backend and signs the page in with it. */
export async function signIn(page: Page, email = 'analyst@example.com') {
  const { backendUrl = '', backendKey = '' } = await page.evaluate(() => window.zvSettings!);
  const client = createClient(backendUrl, backendKey, {
    auth: { persistSession: false },
    realtime: { transport: WebSocket as unknown as typeof globalThis.WebSocket },
  });
  const { data, error } = await client.auth.signUp({ email, password: 'Match-day-2026' });
  if (!data.session) throw error ?? new Error('No session');
  await page.evaluate((session) => {
    localStorage.setItem('sb-127-auth-token', JSON.stringify(session));
  }, data.session);
  await reload(page);
  return { userId: data.session.user.id, email };
}
