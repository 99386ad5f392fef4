/*
 * Frames the shared pages: a top bar with the way back, the title and the settings, then the page,
 * then an optional foot. The direction of the language is set on the outermost element, so page
 * and foot follow it too. The width of 700 is used twice, by usePhone for what is rendered and by
 * the max-[700px] classes for sizes, and both must change together.
 */
import { ArrowLeft, Globe, Moon, Sun } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { BrandLogo } from '../../core/controls/brand';
import { IconButton } from '../../core/controls/IconButton';
import { useNarrowScreen } from '../../core/page/useNarrowScreen';
import { useTheme } from '../../core/settings/theme';
import { useLang, usePick } from '../../core/texts/lang';

/** Below this width the viewer is held in one hand. */
export const usePhone = () => useNarrowScreen(700);

/** Also a tablet that stands upright: the top bar has room for the teams, or for the tabs. */
export const useTabsAtFoot = () => useNarrowScreen(1000);

interface SharedViewerShellProps {
  /**
   * Laid out in a flex row, so an icon and a text can come as one fragment; a long text has to
   * truncate itself.
   */
  title: ReactNode;
  /**
   * Anything falsy leaves the whole line out, as while SharedProjectView has no entry yet.
   */
  subtitle?: ReactNode;
  onBack: () => void;
  /** At the end of the top bar. */
  right?: ReactNode;
  /** Below the page. */
  foot?: ReactNode;
  /**
   * Stands directly in a column of full height: the page has to take the remaining room and scroll
   * by itself, as SharedProjectView does with min-h-0 and flex-1.
   */
  children: ReactNode;
}

export function SharedViewerShell({
  title,
  subtitle,
  onBack,
  right,
  foot,
  children,
}: SharedViewerShellProps) {
  // The language button names the language that it changes to, not the present one.
  const { lang, dir, setLang, t } = useLang();
  const pick = usePick();
  const { theme, toggleTheme } = useTheme();
  // On a phone the logo, the theme button and the globe give way to the title and to larger
  // buttons.
  const isPhone = usePhone();
  return (
    <div dir={dir} className="flex h-full flex-col bg-background">
      <header className="flex h-13 shrink-0 items-center gap-3 border-b bg-card ps-2 pe-3 max-[700px]:h-15 max-[700px]:gap-0.5 max-[700px]:px-1">
        <IconButton
          label={pick('Back', 'رجوع')}
          icon={<ArrowLeft className="rtl:-scale-x-100" />}
          onClick={onBack}
          className="max-[700px]:size-11"
        />
        {!isPhone && <BrandLogo />}
        <div className="min-w-0 flex-1">
          <h1 className="flex items-center gap-2 font-semibold text-base max-[700px]:text-[0.9375rem]">
            {title}
          </h1>
          {subtitle && (
            <div className="flex items-center gap-1.5 text-muted-foreground text-xs leading-4">
              {subtitle}
            </div>
          )}
        </div>
        {right}
        {!isPhone && (
          <IconButton
            label={t(theme === 'dark' ? 'light' : 'dark')}
            icon={theme === 'dark' ? <Sun /> : <Moon />}
            onClick={toggleTheme}
          />
        )}
        <Button
          variant="ghost"
          icon={isPhone ? undefined : <Globe aria-hidden />}
          onClick={() => setLang(lang === 'en' ? 'ar' : 'en')}
          className="px-1.5 max-[700px]:h-11 max-[700px]:min-w-11"
        >
          {lang === 'en' ? 'عربي' : 'EN'}
        </Button>
      </header>
      {children}
      {foot}
    </div>
  );
}
