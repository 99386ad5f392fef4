import { Suspense, useEffect, useRef, useState } from 'react';
import { PanelErrorBoundary } from '../core/controls/PanelErrorBoundary';
import { meetOtherComputers } from '../core/data/otherComputers';
import { onParting } from '../core/page/leaving';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import {
  initialWorkspaceTab,
  setInitialWorkspaceTab,
  takeInitialWorkspaceTab,
  type WorkspaceView,
} from '../core/settings/workspaceTab';
import { inBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { liveTagEngine } from '../session/live/liveTagEngine';
import { useMatchOperations } from '../session/MatchContext';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { useHistoryRouting } from './historyRouting';
import { LONGEST_LAST_SAVE_MS, leaveWorkspace } from './leaveWorkspace';
import { MatchSettings, type MatchSettingsProps } from './MatchSettings';
import { useStrayFiles } from './useStrayFiles';
import { useWorkspaceShortcuts } from './useWorkspaceShortcuts';
import { WorkspaceHeader } from './WorkspaceHeader';
import { WORKSPACE_VIEWS } from './workspaceViews';

/** Where the match is left to. By then everything is saved. */
interface WorkspaceExits {
  /** The screen from which the match was opened. */
  onBack: () => void;
  onHome: () => void;
  onLogout: () => Promise<void>;
}

interface MatchWorkspaceProps extends WorkspaceExits, Omit<MatchSettingsProps, 'onLogout'> {
  onOpenHelp: () => void;
  /** Asked while the match is still open. */
  maySignOut: () => Promise<boolean>;
}

/** The screen of the open match: the header, and one of the views below it. */
export function MatchWorkspace({
  onBack,
  onHome,
  onLogout,
  onOpenHelp,
  maySignOut,
  ...account
}: MatchWorkspaceProps) {
  const { visible } = useFeatureVisibility();
  const { flushPersist, togglePlaying } = useMatchOperations();
  const source = useVideoSource();
  const history = useHistoryRouting();
  const [chosen, setChosen] = useState<WorkspaceView>(() => initialWorkspaceTab() ?? 'tag');
  const [isLeaving, setIsLeaving] = useState(false);
  // React may draw this screen several times before it stands: only then is the request used up.
  useEffect(() => void takeInitialWorkspaceTab(), []);
  useStrayFiles();
  useWorkspaceShortcuts(togglePlaying, history.undo, history.redo);

  const views = WORKSPACE_VIEWS.filter(({ view }) => visible(view));
  const current = views.find(({ view }) => view === chosen) ?? views[0];

  /** False when the match is being left already. */
  async function part(longestSaveMs?: number): Promise<boolean> {
    if (isLeaving) return false;
    setIsLeaving(true);
    await leaveWorkspace({ ...source, flushPersist }, longestSaveMs);
    return true;
  }
  async function leave(goOn: () => void) {
    if (await part()) goOn();
  }
  async function signOut() {
    if (!(await maySignOut()) || !(await part(LONGEST_LAST_SAVE_MS))) return;
    await onLogout();
    showNotice({ kind: 'success', ...inBothLanguages('signedOut') });
  }
  const latestPart = useRef(part);
  latestPart.current = part;
  // Registered once: a form that opens over the match is asked before it.
  useEffect(() => onParting(() => latestPart.current()), []);

  const view = current?.view ?? chosen;
  const { matchId } = account;
  useEffect(() => meetOtherComputers(matchId), [matchId]);
  useEffect(() => {
    // After a reload the match opens in the same view.
    const keepView = () => setInitialWorkspaceTab(view);
    window.addEventListener('pagehide', keepView);
    return () => window.removeEventListener('pagehide', keepView);
  }, [view]);

  return (
    <div className="flex h-full flex-col">
      <WorkspaceHeader
        tabs={views}
        view={view}
        onView={setChosen}
        onLeave={() => void leave(onBack)}
        onHome={() => void leave(onHome)}
        isLeaving={isLeaving}
        onOpenHelp={onOpenHelp}
        history={history}
        settings={<MatchSettings {...account} onLogout={() => void signOut()} />}
      />
      <main className="min-h-0 flex-1">
        {current && (
          <PanelErrorBoundary key={current.view} label={current.failure}>
            <Suspense fallback={<p className="grid h-full place-items-center text-muted-foreground">…</p>}>
              <current.Screen />
              {current.view === 'analysis' && <BroadcastNotice />}
            </Suspense>
          </PanelErrorBoundary>
        )}
      </main>
    </div>
  );
}

/** Beside the screen, not at the press of its tab: until the screen stands, notices go to the line of the one before. */
function BroadcastNotice() {
  useEffect(() => {
    if (!liveTagEngine.isActive()) return;
    showNotice({
      kind: 'info',
      en: 'Broadcast continues — draw an event clip, then return to Tag',
      ar: 'البث مستمر — يمكنك رسم مقطع حدث ثم العودة للتاج',
      id: 'live-keep-on-analysis',
      durationMs: 4500,
    });
  }, []);
  return null;
}
