import { useState } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { HomeScreen } from '../projects/home/HomeScreen';
import { ProjectView } from '../projects/matches/ProjectView';
import { WORKSPACE_VIEWS } from '../workspace/workspaceViews';
import { AccountSettingsDialog } from './account/AccountSettingsDialog';
import { type GateUser, HOME, mainScreen, type Navigation } from './gate';
import { HelpSheet } from './help/HelpSheet';

const TeamsLibraryPage = lazyWithChunkReload(() => import('../projects/teams/TeamsLibraryPage'));
const MatchSetup = lazyWithChunkReload(() => import('../projects/matches/MatchSetup'));
const MatchEditPage = lazyWithChunkReload(() => import('../projects/matches/MatchEditPage'));
const MatchWorkspacePage = lazyWithChunkReload(() => import('../workspace/Index'));

const VIEWS = WORKSPACE_VIEWS.map(({ view }) => view);

interface MainScreensProps {
  user: GateUser;
  navigation: Navigation;
  navigate: (step: Partial<Navigation>) => void;
  onLogout: () => void;
}

/** The screens of the open application, with the account dialog over them. */
export function MainScreens(props: MainScreensProps) {
  const [accountOpen, setAccountOpen] = useState(false);
  const [helpOpen, setHelpOpen] = useState(false);
  const { id, email } = props.user;
  return (
    <>
      <Screen {...props} onOpenAccount={() => setAccountOpen(true)} onOpenHelp={() => setHelpOpen(true)} />
      <HelpSheet open={helpOpen} onClose={() => setHelpOpen(false)} />
      {accountOpen && (
        <AccountSettingsDialog userId={id} userEmail={email} onClose={() => setAccountOpen(false)} />
      )}
    </>
  );
}

/** The ways between the screens. */
function Screen({
  user,
  navigation,
  navigate,
  onOpenAccount,
  onOpenHelp,
  onLogout,
}: MainScreensProps & { onOpenAccount: () => void; onOpenHelp: () => void }) {
  const screen = mainScreen(navigation);
  const openMatch = (matchId: string) => navigate({ openMatch: matchId });
  const editMatch = (matchId: string) => navigate({ editedMatch: matchId });

  switch (screen.name) {
    case 'teams':
      return <TeamsLibraryPage userId={user.id} onBack={() => navigate({ teamsOpen: false })} />;
    case 'editMatch':
      return (
        <MatchEditPage
          matchId={screen.matchId}
          userId={user.id}
          onBack={() => navigate({ editedMatch: null })}
        />
      );
    case 'match':
      return (
        <MatchWorkspacePage
          matchId={screen.matchId}
          userId={user.id}
          userEmail={user.email}
          onOpenHelp={onOpenHelp}
          onBack={() => navigate({ openMatch: null })}
          onHome={() => navigate(HOME)}
          onEditMatch={() => editMatch(screen.matchId)}
        />
      );
    case 'newMatch':
      return (
        <MatchSetup
          projectId={screen.projectId}
          userId={user.id}
          onBack={() => navigate({ creatingMatch: false })}
          onMatchCreated={(matchId) => navigate({ openMatch: matchId, creatingMatch: false })}
        />
      );
    case 'project':
      return (
        <ProjectView
          projectId={screen.projectId}
          onBack={() => navigate({ selectedProject: null })}
          onNewMatch={() => navigate({ creatingMatch: true })}
          onSelectMatch={openMatch}
          onEditMatch={editMatch}
        />
      );
    case 'home':
      return (
        <HomeScreen
          userId={user.id}
          userEmail={user.email}
          views={VIEWS}
          onSelectProject={(projectId) => navigate({ selectedProject: projectId })}
          onOpenMatch={openMatch}
          onEditMatch={editMatch}
          onOpenTeams={() => navigate({ teamsOpen: true })}
          onOpenHelp={onOpenHelp}
          onOpenAccount={onOpenAccount}
          onLogout={onLogout}
        />
      );
  }
}
