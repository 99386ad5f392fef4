import { ArrowLeft, Check, CircleHelp, CloudOff, House, Moon, Redo2, Save, Sun, Undo2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../core/controls/Button';
import { BrandLogo } from '../core/controls/brand';
import { Hint } from '../core/controls/Hint';
import { IconButton } from '../core/controls/IconButton';
import { cx } from '../core/cx';
import { useUnsentWork } from '../core/data/useUnsentWork';
import { useStoreStatus } from '../core/page/storeStatus';
import { useNarrowScreen } from '../core/page/useNarrowScreen';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { useTheme } from '../core/settings/theme';
import type { WorkspaceView } from '../core/settings/workspaceTab';
import { useLang, usePick } from '../core/texts/lang';
import { sportLabel } from '../model/sport';
import { useMatchPart } from '../session/MatchContext';
import { DesktopUpdateWidget } from '../updates/DesktopUpdateWidget';
import { LiveShareButton } from './LiveShareButton';
import { MatchScore } from './MatchScore';
import { MatchVideosMenu } from './MatchVideosMenu';
import { useSaveAll } from './useSaveAll';

export interface WorkspaceTab {
  view: WorkspaceView;
  icon: ReactNode;
  hint: { en: string; ar: string };
}

interface WorkspaceHeaderProps {
  tabs: readonly WorkspaceTab[];
  view: WorkspaceView;
  onView: (view: WorkspaceView) => void;
  onLeave: () => void;
  onHome: () => void;
  isLeaving: boolean;
  onOpenHelp: () => void;
  /** The gear at the end. */
  settings: ReactNode;
  history: { canUndo: boolean; canRedo: boolean; undo: () => void; redo: () => void };
}

export function WorkspaceHeader({
  tabs,
  view,
  onView,
  onLeave,
  onHome,
  isLeaving,
  onOpenHelp,
  history,
  settings,
}: WorkspaceHeaderProps) {
  const { t, lang, setLang } = useLang();
  const pick = usePick();
  const { theme, toggleTheme } = useTheme();
  const { visible } = useFeatureVisibility();
  const isCompact = useNarrowScreen(1680);
  const isTight = useNarrowScreen(1280);
  const { isSaving, saveAll } = useSaveAll();
  return (
    <header className="flex h-11 shrink-0 items-center gap-2 border-b bg-card px-2">
      <div className="flex min-w-0 flex-1 items-center gap-2">
        <IconButton
          label={pick('Back', 'رجوع')}
          icon={<ArrowLeft className="rtl:-scale-x-100" />}
          busy={isLeaving}
          onClick={onLeave}
        />
        <BrandLogo wordmark={!isCompact} className={cx(isCompact && '[&_img]:size-6.5')} />
        <MatchScore />
        {!isTight && (
          <>
            <SportChip />
            <SavedIndicator />
          </>
        )}
        <IconButton
          label={t('saveAllProject')}
          icon={<Save />}
          busy={isSaving}
          onClick={() => void saveAll()}
        />
        <KeptHere />
      </div>

      <nav className="flex rounded-md border bg-surface-0 p-0.5">
        <ViewButton
          label={pick('Home', 'الرئيسية')}
          icon={<House />}
          hint={{ en: 'Return to the system home screen.', ar: 'العودة إلى الشاشة الرئيسية للنظام.' }}
          onClick={onHome}
        />
        {tabs.map((tab) => (
          <ViewButton
            key={tab.view}
            label={t(tab.view)}
            icon={tab.icon}
            hint={tab.hint}
            isCurrent={tab.view === view}
            onClick={() => onView(tab.view)}
          />
        ))}
      </nav>

      {/* In small windows the names of the teams need the room that would keep the views in the middle. */}
      <div className="flex min-w-0 flex-1 items-center justify-end max-[1100px]:flex-none">
        <DesktopUpdateWidget inMatch />
        <MatchVideosMenu />
        {visible('liveShare') && <LiveShareButton />}
        <IconButton
          label={t('undoShortcut')}
          icon={<Undo2 />}
          disabled={!history.canUndo}
          onClick={history.undo}
        />
        <IconButton
          label={t('redoShortcut')}
          icon={<Redo2 />}
          disabled={!history.canRedo}
          onClick={history.redo}
        />
        <IconButton
          label={t(theme === 'dark' ? 'light' : 'dark')}
          icon={theme === 'dark' ? <Sun /> : <Moon />}
          onClick={toggleTheme}
        />
        <Hint
          en="Switch interface language (Arabic / English)."
          ar="تبديل لغة الواجهة (عربي / إنجليزي)."
          side="bottom"
        >
          <Button variant="ghost" onClick={() => setLang(lang === 'en' ? 'ar' : 'en')} className="px-2">
            {lang === 'en' ? 'عربي' : 'EN'}
          </Button>
        </Hint>
        {visible('help') && (
          <Hint en="Open the help guide." ar="افتح دليل المساعدة." side="bottom">
            <Button
              variant="ghost"
              icon={<CircleHelp />}
              aria-label={pick('Help', 'المساعدة')}
              onClick={onOpenHelp}
              className="size-8 px-0"
            />
          </Hint>
        )}
        {settings}
      </div>
    </header>
  );
}

interface ViewButtonProps {
  label: string;
  icon: ReactNode;
  hint: { en: string; ar: string };
  isCurrent?: boolean;
  onClick: () => void;
}

function ViewButton({ label, icon, hint, isCurrent, onClick }: ViewButtonProps) {
  return (
    <Hint {...hint} side="bottom">
      <button
        type="button"
        aria-current={isCurrent ? 'page' : undefined}
        onClick={onClick}
        className={cx(
          'flex h-7 items-center gap-1.5 rounded-sm px-2.5 max-[1100px]:px-2 font-medium text-muted-foreground transition-colors hover:text-foreground [&_svg]:size-4',
          isCurrent && 'bg-surface-3 text-foreground',
        )}
      >
        {icon}
        <span className="max-md:sr-only">{label}</span>
      </button>
    </Hint>
  );
}

function SportChip() {
  const { lang } = useLang();
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const loadingMatch = useMatchPart('loadingMatch');
  if (loadingMatch) return null;
  return (
    <span
      title={pick('Match sport', 'رياضة المباراة')}
      className={cx(
        'whitespace-nowrap rounded-full px-2 py-0.5 font-medium text-xs',
        sport === 'handball'
          ? 'bg-orange-500/15 text-orange-800 dark:text-orange-300'
          : 'bg-primary/15 text-primary-text',
      )}
    >
      {sportLabel(sport, lang)}
    </span>
  );
}

/** The account can't be reached, and somebody misses what is here. */
function useIsKeptHere(): boolean {
  const { id } = useMatchPart('match');
  const isUnsent = useUnsentWork(id);
  return useMatchPart('isCutOff') || isUnsent;
}

/** Stands beside "Save". */
function KeptHere() {
  const pick = usePick();
  if (!useIsKeptHere()) return null;
  const text = pick('Kept on this device, sent later', 'محفوظ على هذا الجهاز، ويُرسل لاحقاً');
  return (
    <span role="status" title={text} className="flex min-w-0 items-center gap-1 text-warning text-xs">
      <CloudOff className="size-4 shrink-0" aria-hidden />
      <span className="max-2xl:sr-only">{text}</span>
    </span>
  );
}

/** Shows only while nothing of the match waits to be stored. It keeps its place: each tag is unsaved for a moment. */
function SavedIndicator() {
  const { t } = useLang();
  const lastSavedAt = useMatchPart('lastSavedAt');
  const hasUnsavedEvents = useMatchPart('hasUnsavedEvents');
  const { saveFailure } = useStoreStatus();
  const isKeptHere = useIsKeptHere();
  const isSaved = Boolean(lastSavedAt) && !hasUnsavedEvents && !saveFailure && !isKeptHere;
  return (
    <span className={cx('flex items-center gap-1 text-muted-foreground text-xs', !isSaved && 'invisible')}>
      <Check className="size-3.5 text-success" aria-hidden />
      {t('saved')}
    </span>
  );
}
