/*
 * Describes the entries of the home menu as data: name, icon, label, who sees them and what they
 * open. An entry opens one of three things: a section, given as a step for the navigation, a layer
 * over the screen, or a route. Layers get the user, their open state and the navigation as props,
 * so they keep none of these themselves.
 */
import {
  CircleHelp,
  ClipboardPen,
  FolderKanban,
  House,
  ShieldCheck,
  UserRound,
  UsersRound,
  Video,
} from 'lucide-react';
import type { ComponentType } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import type { useFeatureVisibility } from '../core/platform/featureVisibility';
import { setInitialWorkspaceTab } from '../core/settings/workspaceTab';
import type { MenuEntry } from '../projects/home/HomeSidebar';
import { AccountSettingsDialog } from './account/AccountSettingsDialog';
import { type GateUser, HOME, type Navigation } from './gate';
import { HomeCoachBoard } from './HomeCoachBoard';
import { HelpSheet } from './help/HelpSheet';

/**
 * Imported on demand, so that the code of this dialog stays out of the first load.
 */
const LiveTagStartDialog = lazyWithChunkReload(() => import('../projects/live/LiveTagStartDialog'));

/** What lies over the main screens. It is mounted when it first opens, and stays so: its exit can be seen. */
interface LayerProps {
  /**
   * The layer stays mounted while this is false, so each layer decides itself what to draw when
   * closed.
   */
  open: boolean;
  onOpenChange: (open: boolean) => void;
  user: GateUser;
  openMatch: string | null;
  /**
   * Takes just the fields that change.
   */
  navigate: (step: Partial<Navigation>) => void;
}

interface HomeEntry extends MenuEntry {
  /** Who sees the entry; without it, everybody. */
  shownTo?: (user: ReturnType<typeof useFeatureVisibility>) => boolean;
  /**
   * Exactly one of the three shapes; the key that is present tells which.
   */
  opens: { section: Partial<Navigation> } | { layer: ComponentType<LayerProps> } | { route: string };
}

/** The ways out of the home screen, in the order of its menu. */
const ENTRIES = [
  {
    name: 'home',
    icon: House,
    label: { en: 'Home', ar: 'الرئيسية' },
    opens: { section: HOME },
  },
  {
    name: 'projects',
    icon: FolderKanban,
    label: { en: 'Projects', ar: 'المشاريع' },
    opens: { section: { ...HOME, projectsOpen: true } },
  },
  {
    name: 'coachBoard',
    icon: ClipboardPen,
    label: { en: 'Coach Board', ar: 'لوحة المدرب' },
    // Asks the feature visibility, so that the entry follows the switches and the user's access.
    shownTo: ({ visible }) => visible('coachBoard'),
    opens: {
      // Draws nothing while closed, so the board is built anew at each opening and what it held in
      // its own state is gone.
      layer: ({ open, onOpenChange, user }) =>
        open && <HomeCoachBoard userId={user.id} onOpenChange={onOpenChange} />,
    },
  },
  {
    name: 'teams',
    icon: UsersRound,
    label: { en: 'Teams & Players', ar: 'الفرق واللاعبين' },
    // Sets the open team to null, so that the list of teams appears and not a team opened earlier.
    shownTo: ({ visible }) => visible('teams'),
    opens: { section: { teamsOpen: true, openTeam: null } },
  },
  {
    name: 'liveTag',
    icon: Video,
    isAccented: true,
    label: { en: 'Live Tag', ar: 'تاج مباشر' },
    shownTo: ({ visible }) => visible('liveTag'),
    opens: {
      // Takes the open match out of the props, and hands the rest, the open state and its
      // callback, to the dialog. The dialog stays mounted when closed, so its exit can be seen.
      layer: ({ user, navigate, openMatch: _, ...layer }) => (
        <LiveTagStartDialog
          {...layer}
          userId={user.id}
          projectId={null}
          onStarted={({ matchId }) => {
            // Set before the navigation, so that the workspace finds the tab when the new match
            // opens.
            setInitialWorkspaceTab('tag');
            navigate({ openMatch: matchId });
          }}
        />
      ),
    },
  },
  {
    name: 'help',
    icon: CircleHelp,
    label: { en: 'Help', ar: 'المساعدة' },
    shownTo: ({ visible }) => visible('help'),
    opens: {
      // The sheet reports just its closing, which is turned into an open state of false.
      layer: ({ open, onOpenChange, openMatch }) => (
        <HelpSheet open={open} onClose={() => onOpenChange(false)} openMatch={openMatch} />
      ),
    },
  },
  {
    name: 'account',
    icon: UserRound,
    label: { en: 'Account', ar: 'الحساب' },
    opens: {
      // Mounted just while open, so unsaved input does not outlive the dialog.
      layer: ({ open, onOpenChange, user }) =>
        open && (
          <AccountSettingsDialog
            userId={user.id}
            userEmail={user.email}
            onClose={() => onOpenChange(false)}
          />
        ),
    },
  },
  {
    name: 'admin',
    icon: ShieldCheck,
    label: { en: 'Admin panel', ar: 'لوحة الأدمن' },
    // Depends on the role and not on a feature switch.
    shownTo: ({ isAdmin }) => isAdmin,
    opens: { route: '/admin' },
  },
] as const satisfies readonly HomeEntry[];

/**
 * The names survive as literals because the list is "as const" and merely checked with
 * "satisfies"; a type annotation on the list would widen them to string.
 */
export type HomeEntryName = (typeof ENTRIES)[number]['name'];

/**
 * The same list under the wider type, so that optional fields such as "shownTo" can be read on
 * every entry.
 */
export const HOME_ENTRIES: readonly (HomeEntry & { name: HomeEntryName })[] = ENTRIES;
