/*
 * Shows one screen of the signed-in application and, above it, the layers opened from the menu.
 * The navigation state comes from the parent: mainScreen reduces it to one named screen, and the
 * callbacks given to that screen ask for changes through navigate with just the fields that
 * change. The layers are kept apart from this in local state, so opening one leaves the screen
 * beneath as it is. The question before signing out is also held here, since both the menu and the
 * match workspace need it.
 */
import { Suspense, useCallback, useEffect, useState } from 'react';
import { useNavigate } from 'react-router-dom';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { whenIdle } from '../core/page/whenIdle';
import { onAnnounced } from '../core/page/windowEvents';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { showNotice } from '../core/texts/notice';
import { HomeFrame } from '../projects/home/HomeFrame';
import { HomeScreen } from '../projects/home/HomeScreen';
import { findLostBoard } from '../tactics/keptBoard';
import { WORKSPACE_VIEWS } from '../workspace/workspaceViews';
import { useSignOutQuestion } from './account/useSignOutQuestion';
import { type GateUser, HOME, mainScreen, type Navigation } from './gate';
import { HOME_ENTRIES, type HomeEntryName } from './homeEntries';

const TeamsLibraryPage = lazyWithChunkReload(() => import('../projects/teams/TeamsLibraryPage'));
const ProjectView = lazyWithChunkReload(() => import('../projects/matches/ProjectView'));
const MatchSetup = lazyWithChunkReload(() => import('../projects/matches/MatchSetup'));
const MatchEditPage = lazyWithChunkReload(() => import('../projects/matches/MatchEditPage'));
const SharedTargetView = lazyWithChunkReload(() => import('../sharing/viewer/SharedTargetView'));
const MatchWorkspacePage = lazyWithChunkReload(() => import('../workspace/Index'));

/** What comes next after most screens: a match, in the first of its views. */
function loadMatchAhead() {
  // The results are not awaited, and an empty list of views is skipped by the optional chaining.
  void MatchWorkspacePage.loadAhead();
  void WORKSPACE_VIEWS[0]?.Screen.loadAhead();
}

/** Nobody waits for this news: it may come while he looks elsewhere. */
const MOVED_NOTICE_MS = 15_000;

/**
 * Built once outside the components, so that the home screen gets the same array at every render.
 */
const VIEWS = WORKSPACE_VIEWS.map(({ view }) => view);

interface MainScreensProps {
  user: GateUser;
  navigation: Navigation;
  navigate: (step: Partial<Navigation>) => void;
  onLogout: () => Promise<void>;
}

/** The screens of the open application, with the layers over them that the menu opens. */
export function MainScreens(props: MainScreensProps) {
  /** Those that have been open, and whether they still are. */
  const [layers, setLayers] = useState<Partial<Record<HomeEntryName, boolean>>>({});
  // Works from the latest record rather than the rendered one, so two changes before the next
  // render do not undo each other.
  const setLayer = (name: HomeEntryName, open: boolean) => setLayers((now) => ({ ...now, [name]: open }));
  const { user, navigation, navigate } = props;
  useEffect(() => whenIdle(loadMatchAhead), []);
  const [maySignOut, signOutQuestion] = useSignOutQuestion();
  const userId = user.id;
  useEffect(() => {
    // A positive answer opens the board by itself. A negative one leaves the record alone, as
    // writing false would mount a closed board for nothing.
    void findLostBoard(userId).then((isLost) => {
      if (isLost) setLayers((now) => ({ ...now, coachBoard: true }));
    });
  }, [userId]);
  return (
    <>
      <Screen {...props} maySignOut={maySignOut} onOpenLayer={(name) => setLayer(name, true)} />
      {signOutQuestion}
      {HOME_ENTRIES.map(({ name, opens }) => {
        const open = layers[name];
        // Undefined means never opened, so nothing is mounted and no code is fetched. After the
        // first opening the entry goes from true to false on closing; the layer then stays mounted
        // with open={false} and keeps its state for the next time.
        if (open === undefined || !('layer' in opens)) return null;
        // Its own boundary without a fallback keeps the screen beneath visible while the code of a
        // layer loads. Without it the nearest boundary above would replace the whole application
        // with its loading sign.
        return (
          <Suspense key={name}>
            <opens.layer
              open={open}
              onOpenChange={(open) => setLayer(name, open)}
              user={user}
              openMatch={navigation.openMatch}
              navigate={navigate}
            />
          </Suspense>
        );
      })}
    </>
  );
}

interface ScreenProps extends MainScreensProps {
  maySignOut: () => Promise<boolean>;
  onOpenLayer: (name: HomeEntryName) => void;
}

/** The ways between the screens. */
function Screen({ user, navigation, navigate, maySignOut, onOpenLayer, onLogout }: ScreenProps) {
  const visibility = useFeatureVisibility();
  const goToRoute = useNavigate();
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
  useEffect(
    () =>
      onAnnounced('projects-moved-away', (names) => {
        // One event can carry several names, and each gets a notice of its own.
        for (const name of names) {
          showNotice({
            kind: 'info',
            en: `“${name}” was moved to another account, with all its tags`,
            ar: `نُقل «${name}» إلى حساب آخر مع كل تاجاته`,
            durationMs: MOVED_NOTICE_MS,
          });
        }
      }),
    [],
  );
  // Stays the same function for as long as navigate does, so it can be a dependency of an effect
  // without making it run again.
  const projectMissing = useCallback(() => {
    showNotice({ kind: 'error', en: 'This project is not there', ar: 'هذا المشروع غير موجود' });
    navigate(HOME);
  }, [navigate]);
  // An entry without shownTo yields undefined, which ?? turns into true. A false answer is not
  // replaced and hides the entry.
  const entries = HOME_ENTRIES.filter(({ shownTo }) => shownTo?.(visibility) ?? true).map(
    ({ opens, ...entry }) => ({
      ...entry,
      // An entry leads to one of three places: a section changes the navigation state, a route
      // changes the address, and what remains is a layer over the current screen.
      onClick() {
        if ('section' in opens) navigate(opens.section);
        else if ('route' in opens) goToRoute(opens.route);
        else onOpenLayer(entry.name);
      },
    }),
  );
  const menu = (current: HomeEntryName) => ({
    entries,
    current,
    userEmail: user.email,
    // Signing out goes ahead only after a positive answer. The match workspace gets the question
    // and onLogout separately instead, and has to ask by itself.
    onLogout: async () => {
      if (await maySignOut()) await onLogout();
    },
  });

  switch (screen.name) {
    case 'shared': {
      // Back goes up one level at a time. With a project and one of its matches open, the first
      // step clears the match and shows the project, and the second clears the project.
      const { sharedProject, sharedMatch } = navigation;
      return (
        <SharedTargetView
          projectId={sharedProject}
          matchId={sharedMatch}
          onOpenMatch={(matchId) => navigate({ sharedMatch: matchId })}
          onBack={() => navigate(sharedMatch ? { sharedMatch: null } : { sharedProject: null })}
        />
      );
    }
    // Leaving clears the chosen team along with the section; otherwise the next visit would begin
    // at that team instead of the list.
    case 'teams':
      return (
        <HomeFrame {...menu('teams')}>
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
          onOpenHelp={() => onOpenLayer('help')}
          onBack={() => navigate({ openMatch: null })}
          onHome={() => navigate(HOME)}
          onOpenAccount={() => onOpenLayer('account')}
          maySignOut={maySignOut}
          onLogout={onLogout}
        />
      );
    // Once the match exists, both fields change in one step. If creatingMatch stayed true, the
    // form would still be pending beneath the match when it is closed.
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
        <HomeFrame {...menu('projects')}>
          <ProjectView
            userId={user.id}
            projectId={screen.projectId}
            onBack={() => navigate({ selectedProject: null })}
            onMissing={projectMissing}
            onNewMatch={() => navigate({ creatingMatch: true })}
            onSelectMatch={openMatch}
            onEditMatch={editMatch}
          />
        </HomeFrame>
      );
    // Home and the list of projects are one screen in two states, so the menu entry to be marked
    // follows from projectsOpen.
    case 'home':
      return (
        <HomeFrame {...menu(navigation.projectsOpen ? 'projects' : 'home')}>
          <HomeScreen
            userId={user.id}
            projectsOpen={navigation.projectsOpen}
            views={VIEWS}
            onSelectProject={(projectId) => navigate({ selectedProject: projectId })}
            onOpenMatch={openMatch}
            onEditMatch={editMatch}
            onShowProjects={() => navigate({ projectsOpen: true })}
            onOpenShared={({ kind, id }) =>
              navigate(kind === 'match' ? { sharedMatch: id } : { sharedProject: id })
            }
          />
        </HomeFrame>
      );
  }
}
