// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient, SESSION_STORAGE_KEY } from '../core/data/backendClient';
import { HOME } from './gate';
import { useGate } from './useGate';

type Listener = (event: string, session: object | null) => void;
/**
 * `tell` becomes the listener of the hook that subscribed last, so a reported event reaches only
 * that one.
 */
const client = { tell: (() => {}) as Listener, signOut: vi.fn() };
replaceBackendClient({
  auth: {
    signOut: client.signOut,
    getSession: async () => ({ data: { session: null } }),
    onAuthStateChange(listener: Listener) {
      client.tell = listener;
      return { data: { subscription: { unsubscribe() {} } } };
    },
  },
});

const ana = { user: { id: 'a', email: 'ana@club.org' } };
const ben = { user: { id: 'b', email: 'ben@club.org' } };
const tell: Listener = (event, session) => act(() => client.tell(event, session));
/**
 * A promise that never settles plays the backend that does not answer.
 */
const never = () => new Promise(() => {});

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  // Trails are read from the history's state, which outlives a test just as storage does.
  history.replaceState(null, '');
  location.hash = '';
  client.signOut.mockReset().mockResolvedValue({ error: null });
});

test('nobody waits for the network: the stored session decides at once', () => {
  expect(renderHook(useGate).result.current.state).toMatchObject({ user: null, sessionLoading: false });

  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ana));
  const { result } = renderHook(useGate);
  expect(result.current.state.user).toEqual(ana.user);
  // What the client reports of an old session that it cannot renew without a network.
  tell('INITIAL_SESSION', null);
  // An empty first report falls back to the stored session, which is still Ana's.
  expect(result.current.state.user).toEqual(ana.user);
  // The backend refuses the session, or another tab has signed out: its news may overtake the storage's.
  tell('SIGNED_OUT', null);
  // Her session is still in storage here: for any event but the first report, the missing session
  // decides.
  expect(result.current.state.user).toBeNull();
});

test('a recovery link is waited for and leads to the new password, not into the account of before', () => {
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ana));
  // `access_token=` in the address makes the first state wait, although Ana's session is stored.
  location.hash = '#access_token=t&type=recovery';
  const { result } = renderHook(useGate);
  expect(result.current.state.sessionLoading).toBe(true);
  // Ben is a new user, so `report` first removes the old recovery mark and then writes his id as
  // the new one. The other order would lose it.
  tell('PASSWORD_RECOVERY', ben);
  expect(result.current.state).toMatchObject({ user: ben.user, recovery: true, sessionLoading: false });
  // The link is used up: a reload must still ask.
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ben));
  location.hash = '';
  expect(renderHook(useGate).result.current.state.recovery).toBe(true);
  act(() => result.current.endRecovery());
  expect(result.current.state.recovery).toBe(false);
});

test('signing out works on a dead network and leaves nothing for the next start', async () => {
  vi.useFakeTimers();
  client.signOut.mockImplementation(never);
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ana));
  const { result } = renderHook(useGate);
  act(() => result.current.navigate({ selectedProject: 'p' }));
  await act(async () => {
    // Not awaited: the backend's promise never settles, so the clock has to move on before signing
    // out can end.
    result.current.signOut();
    await vi.advanceTimersByTimeAsync(2000);
  });
  expect(result.current.state).toMatchObject({ user: null, navigation: HOME });
  expect(localStorage.getItem(SESSION_STORAGE_KEY)).toBeNull();
  vi.useRealTimers();
});

test('a reload comes back to the same screen, but not for another user', () => {
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ana));
  const { result } = renderHook(useGate);
  act(() => result.current.navigate({ selectedProject: 'p' }));
  // The change is laid over the top screen of the trail, so `selectedProject` stays 'p'.
  act(() => result.current.navigate({ openMatch: 'm' }));
  expect(renderHook(useGate).result.current.state.navigation).toMatchObject({
    selectedProject: 'p',
    openMatch: 'm',
  });
  act(() => result.current.navigate({ ...HOME, sharedMatch: 's' }));
  // The second hook above started while open screens were still noted, which counts as a crash.
  // Without this event the next start would be another within 60 000 ms and would drop the trail.
  window.dispatchEvent(new Event('pagehide'));
  expect(renderHook(useGate).result.current.state.navigation).toMatchObject({ sharedMatch: 's' });
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ben));
  expect(renderHook(useGate).result.current.state.navigation).toEqual(HOME);
});

test('after the admin console the home screen is there, and no step back leads into the console', () => {
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ana));
  const screens = renderHook(useGate);
  act(() => screens.result.current.navigate({ projectsOpen: true }));
  // Unmounting forgets the open screens, so the next start does not take them for those of a
  // crash.
  screens.unmount();
  history.pushState(null, '', '/admin');
  history.pushState(null, '', '/');

  const goBack = vi.spyOn(history, 'go');
  const { result } = renderHook(useGate);
  expect(result.current.state.navigation).toEqual(HOME);
  // HOME is already the only screen of the trail: `by` is 1 - 1 - 0 = 0, and `history.go(0)` would
  // reload the page.
  act(() => result.current.navigate(HOME));
  expect(goBack).not.toHaveBeenCalled();
});

test('after a crash the match is open again; after another one soon, the home screen', () => {
  localStorage.setItem(SESSION_STORAGE_KEY, JSON.stringify(ana));
  const opened = (how: 'crash' | 'reload') => {
    // A crash loses the entry's state but leaves the note of the open screens; an orderly reload
    // does the reverse.
    if (how === 'crash') history.replaceState(null, '');
    else window.dispatchEvent(new Event('pagehide'));
    return renderHook(useGate).result.current.state.navigation.openMatch;
  };
  const { result } = renderHook(useGate);
  act(() => result.current.navigate({ openMatch: 'm' }));
  // A page that crashes takes nothing down in order.
  const pages = (['crash', 'reload', 'crash'] as const).map(opened);
  // The first crash finds no earlier time, so the gap is huge and 'm' returns. The reload finds no
  // note and leaves the crash time alone. The second crash follows within 60 000 ms, so the entry
  // is emptied and HOME has no open match.
  expect(pages).toEqual(['m', 'm', null]);
});
