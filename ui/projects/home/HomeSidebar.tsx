/*
 * Draws the main menu at the side of the home section: the logo, one button for each entry, and a
 * foot with the account and the settings. The width of the window is read once in the sidebar and
 * passed down as `narrow`, so that logo, entries and foot switch between icons and full text
 * together. The parent owns the navigation: it supplies the click handlers and says through
 * `current` which entry is marked.
 */
import { LogOut, type LucideIcon, Moon, Sun } from 'lucide-react';
import { BrandLogo } from '../../core/controls/brand';
import { Hint } from '../../core/controls/Hint';
import { IconButton } from '../../core/controls/IconButton';
import { LanguageSwitcher } from '../../core/controls/LanguageSwitcher';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import { useNarrowScreen } from '../../core/page/useNarrowScreen';
import { useTheme } from '../../core/settings/theme';
import { type InBothLanguages, useLang, usePick } from '../../core/texts/lang';

/** Below this width the sidebar shows only icons. */
const WIDE_PX = 1180;

export interface MenuEntry {
  /**
   * Identifies the entry and is not displayed. It is the React key and is compared with `current`,
   * so it has to be unique within the menu.
   */
  name: string;
  icon: LucideIcon;
  label: InBothLanguages;
  /** Its icon has the colour of the brand. */
  isAccented?: boolean;
}

export interface HomeSidebarProps {
  entries: readonly (MenuEntry & { onClick: () => void })[];
  /** The name of the entry whose screen is shown. */
  current: string;
  /**
   * With null, or in the narrow layout, the foot leaves the address out.
   */
  userEmail: string | null;
  onLogout: () => void;
}

export function HomeSidebar({ entries, current, userEmail, onLogout }: HomeSidebarProps) {
  const { dir } = useLang();
  const pick = usePick();
  // The limit is passed explicitly, whereas HomeScreen calls the same hook without one. A window
  // of 1000 px therefore gets the icon menu, whatever HomeScreen makes of that width.
  const narrow = useNarrowScreen(WIDE_PX);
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
      {entries.map(({ name, label, ...entry }) => (
        <Entry
          key={name}
          {...entry}
          narrow={narrow}
          label={pick(label.en, label.ar)}
          isCurrent={name === current}
        />
      ))}
      <Foot narrow={narrow} userEmail={userEmail} onLogout={onLogout} />
    </nav>
  );
}

interface EntryProps {
  narrow: boolean;
  icon: LucideIcon;
  label: string;
  /**
   * Ends up as `aria-current`, and the highlight is styled from that attribute, so what is seen
   * and what is announced cannot drift apart.
   */
  isCurrent: boolean;
  isAccented?: boolean;
  onClick: () => void;
}

/**
 * The label is set as `aria-label` in both layouts because the visible text is gone in the narrow
 * one, which would leave the button without a name.
 */
function Entry({ narrow, icon: Icon, label, isCurrent, isAccented, onClick }: EntryProps) {
  const button = (
    <button
      type="button"
      aria-label={label}
      aria-current={isCurrent ? 'page' : undefined}
      onClick={onClick}
      className={cx(
        'flex h-9 items-center gap-2.5 rounded-md font-medium text-muted-foreground transition-colors hover:bg-foreground/6 hover:text-foreground aria-[current=page]:bg-primary/14 aria-[current=page]:text-foreground [&_svg]:size-4.5 aria-[current=page]:[&_svg]:text-primary-text',
        narrow ? 'w-10 justify-center' : 'w-full px-2.5',
        isAccented && '[&_svg]:text-primary-text',
      )}
    >
      <Icon aria-hidden />
      {!narrow && <span className="truncate">{label}</span>}
    </button>
  );
  // Only the icon layout needs the hint, as the wide one already shows the text. The label has
  // been picked for the current language by now, so the same string serves for both `en` and `ar`.
  if (!narrow) return button;
  return (
    <Hint en={label} ar={label} side="right">
      {button}
    </Hint>
  );
}

/**
 * The automatic top margin pushes this block to the bottom of the menu when there is height to
 * spare. With many entries it follows them and scrolls along.
 */
function Foot({
  narrow,
  userEmail,
  onLogout,
}: Pick<HomeSidebarProps, 'userEmail' | 'onLogout'> & { narrow: boolean }) {
  const pick = usePick();
  // The theme button shows what a click leads to, not the present state: in the dark theme it
  // carries the sun and the label "Light".
  const { theme, toggleTheme } = useTheme();
  return (
    <div className={cx('mt-auto flex flex-col gap-2 pt-4', narrow && 'items-center')}>
      {userEmail && !narrow && <Name className="px-1.5 text-muted-foreground text-xs">{userEmail}</Name>}
      <div className={cx('flex items-center gap-0.5', narrow ? 'flex-col' : 'ps-1')}>
        <LanguageSwitcher variant={narrow ? 'icon' : 'pill'} className={cx(!narrow && 'me-auto')} />
        <IconButton
          label={theme === 'dark' ? pick('Light', 'فاتح') : pick('Dark', 'داكن')}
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
