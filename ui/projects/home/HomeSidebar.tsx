import {
  CircleHelp,
  FolderKanban,
  House,
  LogOut,
  type LucideIcon,
  Moon,
  Sun,
  UserRound,
  UsersRound,
  Video,
} from 'lucide-react';
import { BrandLogo } from '../../core/controls/brand';
import { Hint } from '../../core/controls/Hint';
import { IconButton } from '../../core/controls/IconButton';
import { LanguageSwitcher } from '../../core/controls/LanguageSwitcher';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import { useNarrowScreen } from '../../core/page/useNarrowScreen';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { useTheme } from '../../core/settings/theme';
import { useLang, usePick } from '../../core/texts/lang';

/** Below this width the sidebar shows only icons. */
const WIDE_PX = 1180;

export type HomeSection = 'home' | 'projects' | 'teams';

export interface HomeSidebarProps {
  section: HomeSection;
  onSection: (section: HomeSection) => void;
  userEmail: string | null;
  onLiveTag: () => void;
  onOpenHelp: () => void;
  onOpenAccount: () => void;
  onLogout: () => void;
}

export function HomeSidebar({
  section,
  onSection,
  userEmail,
  onLiveTag,
  onOpenHelp,
  onOpenAccount,
  onLogout,
}: HomeSidebarProps) {
  const { dir } = useLang();
  const pick = usePick();
  const { visible } = useFeatureVisibility();
  const narrow = useNarrowScreen(WIDE_PX);
  const entry = { narrow };
  return (
    <nav
      dir={dir}
      aria-label={pick('Main menu', 'القائمة الرئيسية')}
      className={cx(
        'flex shrink-0 flex-col gap-0.5 overflow-y-auto border-r bg-sidebar py-3',
        narrow ? 'w-14 items-center px-1.5' : 'w-56 px-2.5',
      )}
    >
      <div className={cx('mb-4 flex', !narrow && 'px-1.5')}>
        <BrandLogo wordmark={!narrow} size="sm" />
      </div>
      <Entry
        {...entry}
        icon={House}
        label={pick('Home', 'الرئيسية')}
        current={section === 'home'}
        onClick={() => onSection('home')}
      />
      <Entry
        {...entry}
        icon={FolderKanban}
        label={pick('Projects', 'المشاريع')}
        current={section === 'projects'}
        onClick={() => onSection('projects')}
      />
      {visible('teams') && (
        <Entry
          {...entry}
          icon={UsersRound}
          label={pick('Teams & Players', 'الفرق واللاعبين')}
          current={section === 'teams'}
          onClick={() => onSection('teams')}
        />
      )}
      {visible('liveTag') && (
        <Entry
          {...entry}
          icon={Video}
          label={pick('Live Tag', 'تاج مباشر')}
          onClick={onLiveTag}
          className="[&_svg]:text-primary-text"
        />
      )}
      {visible('help') && (
        <Entry {...entry} icon={CircleHelp} label={pick('Help', 'المساعدة')} onClick={onOpenHelp} />
      )}
      <Entry {...entry} icon={UserRound} label={pick('Account', 'الحساب')} onClick={onOpenAccount} />
      <Foot narrow={narrow} userEmail={userEmail} onLogout={onLogout} />
    </nav>
  );
}

interface EntryProps {
  narrow: boolean;
  icon: LucideIcon;
  label: string;
  current?: boolean;
  onClick: () => void;
  className?: string;
}

function Entry({ narrow, icon: Icon, label, current, onClick, className }: EntryProps) {
  const button = (
    <button
      type="button"
      aria-label={label}
      aria-current={current ? 'page' : undefined}
      onClick={onClick}
      className={cx(
        'flex h-9 items-center gap-2.5 rounded-md font-medium text-muted-foreground transition-colors hover:bg-foreground/6 hover:text-foreground aria-[current=page]:bg-primary/14 aria-[current=page]:text-foreground [&_svg]:size-4.5 aria-[current=page]:[&_svg]:text-primary-text',
        narrow ? 'w-10 justify-center' : 'w-full px-2.5',
        className,
      )}
    >
      <Icon aria-hidden />
      {!narrow && <span className="truncate">{label}</span>}
    </button>
  );
  if (!narrow) return button;
  return (
    <Hint en={label} ar={label} side="right">
      {button}
    </Hint>
  );
}

function Foot({
  narrow,
  userEmail,
  onLogout,
}: Pick<HomeSidebarProps, 'userEmail' | 'onLogout'> & { narrow: boolean }) {
  const pick = usePick();
  const { theme, toggleTheme } = useTheme();
  return (
    <div className={cx('mt-auto flex flex-col gap-2 pt-4', narrow && 'items-center')}>
      {userEmail && !narrow && <Name className="px-1.5 text-muted-foreground text-xs">{userEmail}</Name>}
      <div className={cx('flex items-center gap-0.5', narrow ? 'flex-col' : 'ps-1')}>
        <LanguageSwitcher variant={narrow ? 'icon' : 'pill'} className={cx(!narrow && 'me-auto')} />
        <IconButton
          label={theme === 'dark' ? pick('Light', 'الوضع الفاتح') : pick('Dark', 'الوضع الداكن')}
          icon={theme === 'dark' ? <Sun /> : <Moon />}
          onClick={toggleTheme}
        />
        <IconButton
          label={pick('Sign out', 'خروج')}
          icon={<LogOut className="rtl:rotate-180" />}
          onClick={onLogout}
        />
      </div>
    </div>
  );
}
