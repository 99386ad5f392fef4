import { Suspense, useCallback, useEffect, useState } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { onAnnounced } from '../core/page/windowEvents';
import { setInitialWorkspaceTab } from '../core/settings/workspaceTab';
import { showNotice } from '../core/texts/notice';
import { HomeFrame } from '../projects/home/HomeFrame';
import { HomeScreen } from '../projects/home/HomeScreen';
import type { HomeSection } from '../projects/home/HomeSidebar';
import { ProjectView } from '../projects/matches/ProjectView';
import { WORKSPACE_VIEWS } from '../workspace/workspaceViews';
import { AccountSettingsDialog } from './account/AccountSettingsDialog';
import { type GateUser, HOME, mainScreen, type Navigation } from './gate';
import { HelpSheet } from './help/HelpSheet';

const TeamsLibraryPage = lazyWithChunkReload(() => import('../projects/teams/TeamsLibraryPage'));
const MatchSetup = lazyWithChunkReload(() => import('../projects/matches/MatchSetup'));
const MatchEditPage = lazyWithChunkReload(() => import('../projects/matches/MatchEditPage'));
const MatchWorkspacePage = lazyWithChunkReload(() => import('../workspace/Index'));

const LiveTagStartDialog = lazyWithChunkReload(() => import('../projects/live/LiveTagStartDialog'));

const VIEWS = WORKSPACE_VIEWS.map(({ view }) => view);

interface MainScreensProps {
  user: GateUser;
  navigation: Navigation;
  navigate: (step: Partial<Navigation>) => void;
  onLogout: () => Promise<void>;
}

/** The screens of the open application, with the account dialog over them. */
export function MainScreens(props: MainScreensProps) {
  const [accountOpen, setAccountOpen] = useState(false);
  const [helpOpen, setHelpOpen] = useState(false);
  const [liveTag, setLiveTag] = useState<'unused' | 'open' | 'closed'>('unused');
  const { id, email } = props.user;
  return (
    <>
      <Screen
        {...props}
        onOpenAccount={() => setAccountOpen(true)}
        onOpenHelp={() => setHelpOpen(true)}
        onLiveTag={() => setLiveTag('open')}
      />
      <HelpSheet open={helpOpen} onClose={() => setHelpOpen(false)} />
      {liveTag !== 'unused' && (
        <Suspense>
          <LiveTagStartDialog
            open={liveTag === 'open'}
            onOpenChange={(open) => setLiveTag(open ? 'open' : 'closed')}
            userId={id}
            projectId={null}
            onStarted={({ matchId }) => {
              setInitialWorkspaceTab('tag');
              props.navigate({ openMatch: matchId });
            }}
          />
        </Suspense>
      )}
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
  onLiveTag,
  onLogout,
}: MainScreensProps & Record<'onOpenAccount' | 'onOpenHelp' | 'onLiveTag', () => void>) {
  const screen = mainScreen(navigation);
  const openMatch = (matchId: string) => navigate({ openMatch: matchId });
  const editMatch = (matchId: string) => navigate({ editedMatch: matchId });
  // The browser's history and old links lead to what was deleted meanwhile.
  useEffect(
    () =>
      onAnnounced('match-missing', () => {
        showNotice({ kind: 'error', en: 'This match no longer exists', ar: 'لم تعد هذه المباراة موجودة' });
        navigate({ openMatch: null });
      }),
    [navigate],
  );
  const projectMissing = useCallback(() => {
    showNotice({ kind: 'error', en: 'This project is not there', ar: 'هذا المشروع غير موجود' });
    navigate(HOME);
  }, [navigate]);
  const menu = {
    userEmail: user.email,
    onOpenHelp,
    onOpenAccount,
    onLiveTag,
    onLogout,
    onSection(section: HomeSection) {
      if (section === 'teams') navigate({ teamsOpen: true, openTeam: null });
      else navigate({ ...HOME, projectsOpen: section === 'projects' });
    },
  };

  switch (screen.name) {
    case 'teams':
      return (
        <HomeFrame {...menu} section="teams">
          <TeamsLibraryPage
            userId={user.id}
            teamId={navigation.openTeam}
            onSelect={(openTeam) => navigate({ openTeam })}
            onBack={() => navigate({ teamsOpen: false, openTeam: null })}
          />
        </HomeFrame>
      );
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
          onOpenAccount={onOpenAccount}
          onLogout={onLogout}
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
        <HomeFrame {...menu} section="projects">
          <ProjectView
            projectId={screen.projectId}
            onBack={() => navigate({ selectedProject: null })}
            onMissing={projectMissing}
            onNewMatch={() => navigate({ creatingMatch: true })}
            onSelectMatch={openMatch}
            onEditMatch={editMatch}
          />
        </HomeFrame>
      );
    case 'home':
      return (
        <HomeFrame {...menu} section={navigation.projectsOpen ? 'projects' : 'home'}>
          <HomeScreen
            userId={user.id}
            projectsOpen={navigation.projectsOpen}
            views={VIEWS}
            onSelectProject={(projectId) => navigate({ selectedProject: projectId })}
            onOpenMatch={openMatch}
            onEditMatch={editMatch}
            onShowProjects={() => navigate({ projectsOpen: true })}
          />
        </HomeFrame>
      );
  }
}
