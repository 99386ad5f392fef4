/** What the gate needs to know of the signed-in account. */
export interface GateUser {
  id: string;
  email: string | null;
}

/**
 * Where the user is among the main screens. The states are independent: a match opened from a project
 * keeps the project, so leaving the match leads back to it.
 */
export interface Navigation {
  /** The list of projects, on the home screen. */
  projectsOpen: boolean;
  teamsOpen: boolean;
  /** The team of the library whose squad is shown. */
  openTeam: string | null;
  editedMatch: string | null;
  openMatch: string | null;
  creatingMatch: boolean;
  selectedProject: string | null;
  /** What others share: a project with its matches, and a match, which may stand over it. */
  sharedProject: string | null;
  sharedMatch: string | null;
}

export interface GateState {
  user: GateUser | null;
  /** The first answer on the session has not come yet. */
  sessionLoading: boolean;
  /** The session was opened by a password-recovery link. */
  recovery: boolean;
  navigation: Navigation;
}

export const HOME: Navigation = {
  projectsOpen: false,
  teamsOpen: false,
  openTeam: null,
  editedMatch: null,
  openMatch: null,
  creatingMatch: false,
  selectedProject: null,
  sharedProject: null,
  sharedMatch: null,
};

/** The state after the client reported a session. Another user starts with nothing of the last one. */
export function withSession(
  state: GateState,
  user: GateUser | null,
  byRecoveryLink = false,
  firstScreen = HOME,
): GateState {
  const sameUser = state.user?.id === user?.id;
  return {
    user: sameUser && state.user?.email === user?.email ? state.user : user,
    sessionLoading: false,
    recovery: byRecoveryLink || (sameUser && state.recovery),
    navigation: sameUser ? state.navigation : firstScreen,
  };
}

export const navigated = (state: GateState, step: Partial<Navigation>): GateState => ({
  ...state,
  navigation: { ...state.navigation, ...step },
});

type GateScreen = 'waiting' | 'signIn' | 'newPassword' | 'maintenance' | 'suspended' | 'main';

export interface GateFacts extends Pick<GateState, 'user' | 'sessionLoading' | 'recovery'> {
  maintenance: boolean;
  admin: { isAdmin: boolean; loading: boolean };
  account: { suspended: boolean; loading: boolean };
}

/** The one screen that the user sees. The order of the rules is what decides. */
export function gateScreen({
  user,
  sessionLoading,
  recovery,
  maintenance,
  admin,
  account,
}: GateFacts): GateScreen {
  if (sessionLoading) return 'waiting';
  if (!user) return 'signIn';
  if (maintenance) {
    if (admin.loading) return 'waiting';
    if (!admin.isAdmin) return recovery ? 'newPassword' : 'maintenance';
  }
  if (account.loading) return 'waiting';
  if (recovery) return 'newPassword';
  return account.suspended ? 'suspended' : 'main';
}

type MainScreen =
  | { name: 'teams' | 'home' }
  | { name: 'editMatch' | 'match'; matchId: string }
  | { name: 'newMatch' | 'project'; projectId: string }
  | { name: 'shared' };

export function mainScreen(navigation: Navigation): MainScreen {
  const { teamsOpen, editedMatch, openMatch, creatingMatch, selectedProject } = navigation;
  if (navigation.sharedMatch || navigation.sharedProject) return { name: 'shared' };
  if (teamsOpen) return { name: 'teams' };
  if (editedMatch) return { name: 'editMatch', matchId: editedMatch };
  if (openMatch) return { name: 'match', matchId: openMatch };
  if (selectedProject) return { name: creatingMatch ? 'newMatch' : 'project', projectId: selectedProject };
  return { name: 'home' };
}
