/*
 * Gathers the session, maintenance, admin and account states, lets gateScreen reduce them to one
 * screen name, and renders that screen. The background hooks run beside this and are switched off
 * by passing undefined in place of a user. Links to projects and shared items are turned into
 * navigation steps once the user, or the main screen, is there for them.
 */
import { Suspense, useEffect, useMemo } from 'react';
import { useDesktopSyncScheduler } from '../core/data/desktopSyncScheduler';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { fetchRestOfCode } from '../core/page/restOfCode';
import { AccountStatusContext } from '../core/platform/accountStatus';
import { useIsAdmin } from '../core/platform/isAdmin';
import { usePreferencesSync } from '../core/settings/preferencesSync';
import { showNotice } from '../core/texts/notice';
import { takePendingSharedView } from '../sharing/pendingTarget';
import { AnnouncementBanner } from './AnnouncementBanner';
import { AuthScreen } from './account/AuthScreen';
import { gateScreen, HOME } from './gate';
import { MaintenanceScreen } from './MaintenanceScreen';
import { PageLoadingFallback } from './PageLoadingFallback';
import { SetNewPasswordScreen } from './SetNewPasswordScreen';
import { StoreNotice } from './StoreNotice';
import { SuspendedAccountScreen } from './SuspendedAccountScreen';
import { useAccountStatus } from './useAccountStatus';
import { useGate } from './useGate';
import { useLeftWork } from './useLeftWork';
import { useMaintenance } from './useMaintenance';
import { usePlatformDefaults } from './usePlatformDefaults';
import { useUnusedClips } from './useUnusedClips';

/**
 * A lazy component needs a module with a default export, and MainScreens is a named one, so it is
 * wrapped here.
 */
const MainScreens = lazyWithChunkReload(async () => {
  const { MainScreens } = await import('./MainScreens');
  return { default: MainScreens };
});

/** Decides on the one screen that the user sees at "/". */
export function RootGate() {
  const { state, navigate, endRecovery, signOut } = useGate();
  const { user } = state;
  const maintenance = useMaintenance();
  // Without a user the id is undefined. The hooks are still called, since React needs the same
  // hooks in the same order at every render.
  const admin = useIsAdmin(user?.id);
  const account = useAccountStatus(user?.id);
  const { isAdmin } = admin;
  const { loading, suspended, suspendReason } = account;
  // Consumers of a context render again whenever its value is a new object. Building it from the
  // single fields keeps it the same while their contents are, even if the hooks return new
  // objects.
  const accountStatus = useMemo(
    () => ({ loading, isAdmin, suspended, suspendReason }),
    [loading, isAdmin, suspended, suspendReason],
  );

  // Not while a new password is typed: the account's language could change the screen under the user's hands.
  usePreferencesSync(state.recovery ? undefined : user?.id, user);
  // A suspended account's rows are all refused, one by one, at every pass.
  useDesktopSyncScheduler(suspended ? undefined : user);
  // Held back during password recovery too, not just for a suspended account.
  useLeftWork(suspended || state.recovery ? undefined : user?.id);
  useUnusedClips(suspended ? undefined : user?.id);
  usePlatformDefaults(user?.id, admin);
  // A plain boolean as the dependency keeps a new object for the same user from starting the fetch
  // again.
  const hasOtherScreens = user !== null && !suspended;
  useEffect(() => (hasOtherScreens ? fetchRestOfCode() : undefined), [hasOtherScreens]);

  // A link to a project waits in the address until somebody is signed in.
  useEffect(() => {
    // Without a user this is null, and an empty "shared=" gives ''; both end here and leave the
    // address untouched.
    const project = user && new URLSearchParams(window.location.search).get('shared');
    if (!project) return;
    // The address is cleared before the step is taken. This effect runs again when the user object
    // changes, and a parameter left there would pull the user back to the project each time.
    window.history.replaceState(window.history.state, '', window.location.pathname);
    navigate({ selectedProject: project });
  }, [user, navigate]);

  useStaleLinkNotice();

  const screen = gateScreen({ ...state, maintenance, admin, account });
  // So does one to what others share, until the account may use the application.
  const isOpen = screen === 'main';
  const userId = user?.id;
  useEffect(() => {
    // The pending target is not taken before the main screen is open, so a wait at sign-in or
    // maintenance does not use it up. HOME is spread first to reset the other fields, so that a
    // match already open does not compete with the shared one.
    const target = isOpen && userId ? takePendingSharedView() : null;
    if (target?.kind === 'match') navigate({ ...HOME, sharedMatch: target.id });
    if (target?.kind === 'project') navigate({ ...HOME, sharedProject: target.id });
  }, [isOpen, userId, navigate]);

  if (screen === 'waiting') return <PageLoadingFallback />;
  // The check for a missing user also tells TypeScript that the code below has one.
  if (screen === 'signIn' || !user) return <AuthScreen />;
  if (screen === 'newPassword') return <SetNewPasswordScreen onDone={endRecovery} onSignOut={signOut} />;
  if (screen === 'maintenance') return <MaintenanceScreen />;

  // The announcement and the store notice stand outside the scrolling area and appear for
  // suspended accounts too. MainScreens is keyed by the user's id, so a change of account mounts
  // it anew and no open layers carry over.
  return (
    <div className="flex h-dvh flex-col">
      <AnnouncementBanner />
      <div className="min-h-0 flex-1 overflow-auto">
        {screen === 'suspended' ? (
          <SuspendedAccountScreen
            email={user.email}
            userId={user.id}
            reason={suspendReason}
            deleted={account.deleted}
            onLogout={signOut}
          />
        ) : (
          <AccountStatusContext value={accountStatus}>
            <Suspense fallback={<PageLoadingFallback />}>
              <MainScreens
                key={user.id}
                user={user}
                navigation={state.navigation}
                navigate={navigate}
                onLogout={signOut}
              />
            </Suspense>
          </AccountStatusContext>
        )}
      </div>
      <StoreNotice />
    </div>
  );
}

/** A link out of a mail works once and not for long. The backend then leads here without a session. */
function useStaleLinkNotice() {
  useEffect(() => {
    if (!window.location.hash.includes('error_description=')) return;
    showNotice({
      kind: 'error',
      en: 'This link is no longer valid. Ask for a new one.',
      ar: 'لم يعد هذا الرابط صالحاً. اطلب رابطاً جديداً.',
    });
    // Removes the hash, so that a reload does not report the same link again.
    window.history.replaceState(window.history.state, '', window.location.pathname);
  }, []);
}
