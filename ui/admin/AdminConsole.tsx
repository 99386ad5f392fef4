/*
 * Draws the admin console: a header, the list of sections and the content of the open one.
 * `AdminConsole` holds the open tab, the accounts and a refresh count, and hands them down;
 * `Sidebar` or, on narrow screens, `Strip` reports a press back through `onOpen`. The staff level
 * decides which sections are listed and whether the open tab is drawn at all. Until the level
 * allows the tab a waiting sign takes its place, and once loading is over an effect moves a tab
 * that stays forbidden to the first allowed one.
 */
import { LogOut, RefreshCw } from 'lucide-react';
import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router-dom';
import { Button } from '../core/controls/Button';
import { BRAND, BrandLogo } from '../core/controls/brand';
import { Hint } from '../core/controls/Hint';
import { IconButton } from '../core/controls/IconButton';
import { LanguageSwitcher } from '../core/controls/LanguageSwitcher';
import { cx } from '../core/cx';
import { webOrigin } from '../core/data/backendClient';
import { endSession } from '../core/data/endSession';
import { isDesktop } from '../core/page/desktop';
import { useNarrowScreen } from '../core/page/useNarrowScreen';
import { usePick } from '../core/texts/lang';
import { AccountsTab } from './accounts/AccountsTab';
import type { StaffLevel } from './adminApi';
import {
  ADMIN_SECTION_GROUPS,
  ADMIN_SECTIONS,
  type AdminTab,
  canStaffSeeTab,
  sectionsFor,
  staffLevelLabel,
  tabOfAddress,
} from './adminSections';
import { AdminDefaultsTab } from './boards/DefaultsTab';
import { Latin, Waiting } from './Panel';
import { AdminAnnouncementTab } from './platform/AnnouncementTab';
import { AdminAuditTab } from './platform/AuditTab';
import { AdminFeaturesTab } from './platform/FeaturesTab';
import { AdminHealthTab } from './platform/HealthTab';
import { AdminMaintenanceTab } from './platform/MaintenanceTab';
import { AdminOverviewTab } from './platform/OverviewTab';
import { AdminStaffTab } from './platform/StaffTab';
import { AdminTextsTab } from './platform/TextsTab';
import { AdminAllProjectsTab } from './projects/AllProjectsTab';
import { useAccounts } from './useAccounts';
import { useAdminStaffLevel } from './useAdminStaffLevel';

/** Below this width the sections are a strip above the content. */
const WIDE_PX = 1200;

/** Whose console it is. */
interface AdminUser {
  id: string;
  /**
   * Shown only at the foot of `Sidebar`, where a dash replaces it when missing or empty.
   */
  email?: string;
}

export function AdminConsole({ user }: { user: AdminUser }) {
  const { level, loading } = useAdminStaffLevel();
  const [params] = useSearchParams();
  // The address is read on the first render only. Opening another section does not write it back,
  // and a later change of `?tab=` does not move the console.
  const [tab, setTab] = useState(() => tabOfAddress(params.get('tab')));
  const accounts = useAccounts();
  /** Lists without edits of their own are read anew by each. */
  const [refreshes, setRefreshes] = useState(0);
  // The classes in `SectionHead` repeat this width as `min-[1200px]`, so the two have to change
  // together.
  const isNarrow = useNarrowScreen(WIDE_PX);
  const maySee = canStaffSeeTab(level, tab);
  // Taken out of `accounts` so that `showAccount` is remade when this function changes, not
  // whenever the object around it does.
  const { openAccount } = accounts;
  // Lets the project list lead to an account: the tab changes at once, and the account is not
  // waited for.
  const showAccount = useCallback(
    (userId: string) => {
      setTab('accounts');
      void openAccount(userId);
    },
    [openAccount],
  );
  // The overview may ask for a section that this level lacks; the request is then ignored. Without
  // the check the tab would change, show the waiting sign and be sent back by the effect below.
  const openTab = (wanted: AdminTab) => canStaffSeeTab(level, wanted) && setTab(wanted);

  // While loading, a forbidden tab is kept, since the level may still turn out to allow it. With
  // `?tab=texts`, an answer of 'full' shows the texts, while 'support' leads to the overview.
  // Without the `loading` condition full admins would lose the tab they asked for before their
  // level arrived.
  useEffect(() => {
    if (!loading && !maySee) setTab(sectionsFor(level)[0]?.id ?? 'overview');
  }, [loading, maySee, level]);

  // Only the entry of the open tab is called, so the state inside a section ends when another one
  // opens. The `Record` type makes the compiler ask for an entry for each new tab.
  const contents: Record<AdminTab, () => ReactNode> = {
    overview: () => <AdminOverviewTab stats={accounts.stats} onOpenTab={openTab} />,
    accounts: () => <AccountsTab accounts={accounts} level={level} ownId={user.id} />,
    // Here the count is an ordinary prop, so the tab stays mounted through a refresh and keeps its
    // own state.
    projects: () => <AdminAllProjectsTab refreshes={refreshes} onOpenAccount={showAccount} />,
    features: () => <AdminFeaturesTab />,
    texts: () => <AdminTextsTab />,
    defaults: () => <AdminDefaultsTab userId={user.id} />,
    maintenance: () => <AdminMaintenanceTab />,
    announcement: () => <AdminAnnouncementTab />,
    // As a `key`, the count makes React drop the tab and mount a new one, which reads again. The
    // sections with forms get no count, because a new mount would discard what their components
    // hold.
    staff: () => <AdminStaffTab key={refreshes} ownId={user.id} />,
    audit: () => <AdminAuditTab key={refreshes} />,
    health: () => <AdminHealthTab key={refreshes} />,
  };
  return (
    <div className="flex h-dvh flex-col bg-background text-foreground">
      <Header level={level} />
      {isNarrow && <Strip level={level} tab={tab} onOpen={setTab} />}
      <div className="flex min-h-0 flex-1">
        {!isNarrow && <Sidebar level={level} tab={tab} onOpen={setTab} email={user.email} />}
        <main className="flex min-w-0 flex-1 flex-col">
          {maySee ? (
            <>
              <SectionHead
                tab={tab}
                isLoading={accounts.isLoading}
                onRefresh={() => {
                  // Two ways to refresh: the count reaches the tabs that read for themselves,
                  // while the accounts live in the hook above and are read again by the next line.
                  setRefreshes(refreshes + 1);
                  // The refresh icon turns for this read alone, as `isLoading` comes from
                  // `accounts`.
                  void accounts.refresh();
                }}
              />
              <div
                className={cx(
                  'flex min-h-0 flex-1 flex-col gap-3 overflow-auto pt-0.5',
                  isNarrow ? 'px-3 pb-3' : 'px-5 pb-5',
                )}
              >
                {contents[tab]()}
              </div>
            </>
          ) : (
            <Waiting />
          )}
        </main>
      </div>
    </div>
  );
}

/** In the shell the console can go on in a browser, which takes only safe addresses from it. */
const inBrowser = () =>
  isDesktop() && webOrigin?.startsWith('https:') ? new URL('/admin', webOrigin).href : undefined;

function Header({ level }: { level: StaffLevel }) {
  const pick = usePick();
  const navigate = useNavigate();
  const name = staffLevelLabel(level);
  // The order matters: the session has to be over before the reload, or the page could start
  // signed in again. `navigate` drops `?tab=` and replaces the history entry, and the reload
  // clears what the page still holds in memory. If ending the session fails, neither step runs.
  async function logOut() {
    await endSession();
    navigate('/admin', { replace: true });
    window.location.reload();
  }
  // Undefined outside the shell or without an https origin, and then the link is left out. The
  // address never carries the open tab.
  const address = inBrowser();
  const way =
    'rounded-md px-3 py-1.5 font-medium text-muted-foreground hover:bg-foreground/7 hover:text-foreground';
  return (
    <header className="flex h-13 shrink-0 items-center gap-2 border-b bg-card ps-4 pe-3">
      <BrandLogo size="md" />
      <div className="min-w-0 flex-1 ps-1">
        <div className="truncate font-semibold text-base leading-5">
          {BRAND.name} · {pick('Admin', 'الإدارة')}
        </div>
        <div className="truncate text-muted-foreground text-xs leading-4">
          {pick(name.en, name.ar)} · Brellik Lime
        </div>
      </div>
      <Hint en="Admin panel language" ar="لغة لوحة الأدمن">
        <span>
          <LanguageSwitcher />
        </span>
      </Hint>
      {address && (
        <a href={address} title={address} className={way}>
          {pick('Open in browser', 'فتح في المتصفح')}
        </a>
      )}
      <Link to="/" className={way}>
        {pick('App', 'التطبيق')}
      </Link>
      <Button variant="ghost" icon={<LogOut className="rtl:-scale-x-100" />} onClick={logOut}>
        {pick('Logout', 'خروج')}
      </Button>
    </header>
  );
}

/**
 * `onOpen` is the bare state setter, without a check of the level. That holds because both lists
 * offer only what `sectionsFor(level)` returns.
 */
interface SectionsProps {
  level: StaffLevel;
  tab: AdminTab;
  onOpen: (tab: AdminTab) => void;
}

function Sidebar({ level, tab, onOpen, email }: SectionsProps & { email?: string }) {
  const pick = usePick();
  const allowed = sectionsFor(level);
  const name = staffLevelLabel(level);
  return (
    <nav
      aria-label={pick('Sections', 'الأقسام')}
      className="flex w-53 shrink-0 flex-col overflow-y-auto border-e bg-sidebar px-2.5 pt-2 pb-3"
    >
      {ADMIN_SECTION_GROUPS.map(({ id, title }) => {
        // A group of which this level may see nothing disappears together with its heading. In the
        // inner `map`, `id` and `title` are those of the section and hide the group's.
        const sections = allowed.filter(({ group }) => group === id);
        if (sections.length === 0) return null;
        return (
          <div key={id}>
            <h2 className="px-2.5 pt-2.5 pb-1 font-medium text-2xs text-muted-foreground">
              {pick(title.en, title.ar)}
            </h2>
            {sections.map(({ id, icon: Icon, title }) => (
              <button
                key={id}
                type="button"
                aria-current={id === tab ? 'page' : undefined}
                onClick={() => onOpen(id)}
                className="flex h-8 w-full items-center gap-2.5 whitespace-nowrap rounded-md px-2.5 font-medium text-muted-foreground hover:bg-foreground/7 aria-[current]:bg-primary/16 aria-[current]:text-foreground"
              >
                <Icon aria-hidden className="size-4 shrink-0" />
                {pick(title.en, title.ar)}
              </button>
            ))}
          </div>
        );
      })}
      <footer className="mt-auto px-2.5 pt-3 text-muted-foreground text-xs">
        <div title={email}>
          <Latin>{email || '—'}</Latin>
        </div>
        {pick(name.en, name.ar)}
      </footer>
    </nav>
  );
}

function Strip({ level, tab, onOpen }: SectionsProps) {
  const pick = usePick();
  // Sits on the button of the open tab only. React moves the ref before effects run, so the effect
  // below already finds the new button. When the open tab is not in the strip, as while the level
  // loads, it is null and nothing scrolls.
  const current = useRef<HTMLButtonElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each tab that opens comes into sight
  useEffect(() => void current.current?.scrollIntoView({ inline: 'center', block: 'nearest' }), [tab]);
  return (
    <nav
      aria-label={pick('Sections', 'الأقسام')}
      className="flex h-10 shrink-0 overflow-x-auto overflow-y-hidden border-b bg-card px-1 [scrollbar-width:none]"
    >
      {sectionsFor(level).map(({ id, title }) => (
        <button
          key={id}
          ref={id === tab ? current : undefined}
          type="button"
          aria-current={id === tab ? 'page' : undefined}
          onClick={() => onOpen(id)}
          className="relative max-w-36 shrink-0 grow whitespace-nowrap px-2 font-medium text-muted-foreground hover:text-foreground focus-visible:-outline-offset-2 aria-[current]:text-foreground aria-[current]:after:absolute aria-[current]:after:inset-x-2 aria-[current]:after:bottom-0 aria-[current]:after:h-0.5 aria-[current]:after:rounded-full aria-[current]:after:bg-primary"
        >
          {pick(title.en, title.ar)}
        </button>
      ))}
    </nav>
  );
}

function SectionHead({
  tab,
  isLoading,
  onRefresh,
}: {
  tab: AdminTab;
  isLoading: boolean;
  onRefresh: () => void;
}) {
  const pick = usePick();
  // Searches all sections, not just the allowed ones, since the caller draws this head only for a
  // tab that may be seen. A tab without an entry in `ADMIN_SECTIONS` would throw here.
  const { icon: Icon, title, text } = ADMIN_SECTIONS.find(({ id }) => id === tab)!;
  return (
    <div className="flex shrink-0 items-center gap-3 px-3 py-2 min-[1200px]:px-5 min-[1200px]:py-3">
      <Icon aria-hidden className="size-5 shrink-0 text-muted-foreground" />
      <div className="min-w-0 flex-1">
        <h1 className="font-semibold text-lg leading-5.5">{pick(title.en, title.ar)}</h1>
        <p className="truncate text-muted-foreground text-xs">{pick(text.en, text.ar)}</p>
      </div>
      <IconButton
        label={pick('Refresh', 'تحديث')}
        icon={<RefreshCw className={isLoading ? 'animate-spin' : undefined} />}
        onClick={onRefresh}
      />
    </div>
  );
}
