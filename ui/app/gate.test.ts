/*
 * Checks the gate's pure functions: which screen a set of facts leads to, which main screen the
 * navigation opens, and what a newly reported session keeps of the old state. Tables cover the
 * first two, where the order of the rules decides. The session tests chain state changes, each fed
 * with the result of the one before.
 */
import { describe, expect, test } from 'vitest';
import {
  type GateFacts,
  type GateState,
  gateScreen,
  HOME,
  mainScreen,
  type Navigation,
  navigated,
  withSession,
} from './gate';

const ana = { id: 'a', email: 'ana@club.org' };
const ben = { id: 'b', email: 'ben@club.org' };
/**
 * The state before the first answer on the session, with nobody known yet.
 */
const START: GateState = { user: null, sessionLoading: true, recovery: false, navigation: HOME };

describe('the screen of the gate', () => {
  // A signed-in user with nothing pending. Each row overrides only what it is about, so an empty
  // override leads to 'main'.
  const settled: GateFacts = {
    user: ana,
    sessionLoading: false,
    recovery: false,
    maintenance: false,
    admin: { isAdmin: false, loading: false },
    account: { suspended: false, loading: false },
  };
  const admin = { isAdmin: true, loading: false };
  // `isAdmin` is false while the answer is pending, so loading has to be tested before the role.
  const asking = { isAdmin: false, loading: true };
  const suspended = { suspended: true, loading: false };

  // The rows with two conditions fix which one wins. Recovery beats suspension, and maintenance
  // beats both suspension and a pending role for somebody signed out. A pending role holds up the
  // screen only during maintenance, whereas a pending account holds it up without maintenance too.
  test.each<[string, Partial<GateFacts>, string]>([
    ['session not known yet', { sessionLoading: true, user: null }, 'waiting'],
    ['nobody signed in', { user: null }, 'signIn'],
    ['nobody signed in during maintenance', { user: null, maintenance: true, admin: asking }, 'signIn'],
    ['a user', {}, 'main'],
    ['a user, the role still being asked', { admin: asking }, 'main'],
    ['a user, the account still being asked', { account: { suspended: false, loading: true } }, 'waiting'],
    ['after a recovery link', { recovery: true }, 'newPassword'],
    ['suspended', { account: suspended }, 'suspended'],
    ['suspended, after a recovery link', { account: suspended, recovery: true }, 'newPassword'],
    ['maintenance', { maintenance: true }, 'maintenance'],
    ['maintenance, the role still being asked', { maintenance: true, admin: asking }, 'waiting'],
    ['maintenance, after a recovery link', { maintenance: true, recovery: true }, 'newPassword'],
    ['maintenance and suspended', { maintenance: true, account: suspended }, 'maintenance'],
    ['maintenance, an admin', { maintenance: true, admin }, 'main'],
  ])('%s', (_, facts, screen) => expect(gateScreen({ ...settled, ...facts })).toBe(screen));
});

// Rows set several states at once to show which lies on top: teams, then the edited match, the
// open match and the project. `creatingMatch` has no effect without a project, so alone it stays
// at home.
test.each<[Partial<Navigation>, object]>([
  [{}, { name: 'home' }],
  [{ creatingMatch: true }, { name: 'home' }],
  [{ selectedProject: 'p' }, { name: 'project', projectId: 'p' }],
  [
    { selectedProject: 'p', creatingMatch: true },
    { name: 'newMatch', projectId: 'p' },
  ],
  [
    { selectedProject: 'p', creatingMatch: true, openMatch: 'm' },
    { name: 'match', matchId: 'm' },
  ],
  [
    { openMatch: 'm', editedMatch: 'e' },
    { name: 'editMatch', matchId: 'e' },
  ],
  [{ openMatch: 'm', editedMatch: 'e', teamsOpen: true }, { name: 'teams' }],
])('main screen with %o', (open, screen) => expect(mainScreen({ ...HOME, ...open })).toEqual(screen));

describe('a reported session', () => {
  // A user deep in the application, with enough open to notice if any of it is lost.
  const working = navigated(withSession(START, ana), {
    selectedProject: 'p',
    openMatch: 'm',
    teamsOpen: true,
  });

  test('of the same user changes nothing on the screen', () => {
    // The copy has equal fields but another identity. `toBe` then proves that the old user object
    // is kept, so code that compares by reference sees no change.
    const refreshed = withSession(working, { ...ana });
    expect(refreshed).toEqual(working);
    expect(refreshed.user).toBe(working.user);
  });

  test('of another user, at once or after a sign-out, starts at home', () => {
    expect(withSession(working, ben)).toEqual(withSession(START, ben));
    // Signing out already resets the navigation, so nothing of the first user is left when the
    // second arrives.
    expect(withSession(withSession(working, null), ben)).toEqual(withSession(START, ben));
  });

  test('of a recovery link lasts until another user comes', () => {
    // The third argument marks the report as coming from a recovery link. The next plain report of
    // the same user must not clear it, while one of another user must.
    const recovering = withSession(withSession(START, ana), ana, true);
    expect(recovering.recovery).toBe(true);
    expect(withSession(recovering, ana).recovery).toBe(true);
    expect(withSession(recovering, ben).recovery).toBe(false);
    expect(withSession(START, ana, true).recovery).toBe(true);
  });
});
