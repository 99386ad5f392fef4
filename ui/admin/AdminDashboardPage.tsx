/*
 * Decides what a visitor to the admin page sees, in a fixed order. The auth subscription yields a
 * user, whose id then goes to the admin check, and until both have answered a spinner stands in. A
 * visitor without a session gets the sign-in screen passed in by the caller, a signed-in account
 * without the role gets the refusal, and an admin gets the console. Signing in needs no
 * navigation, because the auth callback changes the state and the page draws again.
 */
import type { User } from '@supabase/supabase-js';
import { TriangleAlert } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { Link } from 'react-router-dom';
import { Button } from '../core/controls/Button';
import { BRAND } from '../core/controls/brand';
import { LanguageSwitcher } from '../core/controls/LanguageSwitcher';
import { Spinner } from '../core/controls/Spinner';
import { backendClient } from '../core/data/backendClient';
import { endSession } from '../core/data/endSession';
import { useIsAdmin } from '../core/platform/isAdmin';
import { usePreferencesSync } from '../core/settings/preferencesSync';
import { usePick } from '../core/texts/lang';
import { AdminConsole } from './AdminConsole';
import { Latin } from './Panel';

/** Undefined until it is known whether somebody is signed in. */
function useSignedInUser() {
  // Three states: undefined while nothing is known, null when signed out, otherwise the user. The
  // page tells the first two apart, so merging them would show the sign-in screen for a moment to
  // people who are signed in.
  const [user, setUser] = useState<User | null>();
  useEffect(() => {
    // For an unchanged id the updater returns the object it already holds, so React sees no new
    // state and hooks that depend on the user don't run again.
    const { subscription } = backendClient.auth.onAuthStateChange((_, session) =>
      // Every renewed session brings a new record of the same user.
      setUser((now) => (now && now.id === session?.user.id ? now : (session?.user ?? null))),
    ).data;
    return () => subscription.unsubscribe();
  }, []);
  return user;
}

interface AdminDashboardPageProps {
  /** The application's own sign-in screen, below a heading. */
  signIn: (heading: ReactNode) => ReactNode;
}

/** The console of the people who run the platform, and the way into it. */
export default function AdminDashboardPage({ signIn }: AdminDashboardPageProps) {
  const pick = usePick();
  const user = useSignedInUser();
  // The id is undefined until the session is known, and again after signing out.
  const { isAdmin, loading } = useIsAdmin(user?.id);
  // The console is no part of the application's screens, but of the same account.
  usePreferencesSync(user?.id, user);

  // Has to come before the test for a missing user, since undefined is falsy too.
  if (user === undefined || loading)
    return (
      <main className="grid h-full place-items-center">
        <Spinner label={pick('Loading…', 'جارٍ التحميل…')} />
      </main>
    );
  if (!user)
    return signIn(
      <div className="mt-4">
        <h2 className="font-semibold text-lg">
          {BRAND.name} · {pick('Admin', 'الإدارة')}
        </h2>
        <p>{pick('Sign in with an admin account', 'سجّل الدخول بحساب أدمن')}</p>
      </div>,
    );
  // The key is the user's id, so a change of account mounts a new console and no state of the
  // previous one is carried over.
  return isAdmin ? <AdminConsole key={user.id} user={user} /> : <AccessDenied email={user.email} />;
}

function AccessDenied({ email }: { email?: string }) {
  const pick = usePick();
  async function switchAccount() {
    // The reload waits for the session to end, otherwise the page could start again with the old
    // account still signed in.
    await endSession();
    window.location.reload();
  }
  return (
    <main className="flex h-full flex-col p-5">
      <LanguageSwitcher className="self-end" />
      <div className="m-auto flex max-w-md flex-col items-center gap-3 text-center">
        <TriangleAlert aria-hidden className="size-9 text-warning" />
        <h1 className="font-semibold text-xl">{pick('Access denied', 'الوصول مرفوض')}</h1>
        <p className="text-muted-foreground">
          {pick('This page is for admins only. Current account: ', 'هذه الصفحة للأدمن فقط. الحساب الحالي: ')}
          <Latin>{email || '—'}</Latin>
        </p>
        <div className="mt-3 flex items-center gap-4">
          <Link to="/" className="rounded-sm font-medium text-primary-text hover:underline">
            {pick('Back to app', 'العودة للتطبيق')}
          </Link>
          <Button onClick={switchAccount}>{pick('Switch account', 'تبديل الحساب')}</Button>
        </div>
      </div>
    </main>
  );
}
