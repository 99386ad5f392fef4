/*
 * Draws the signed-out page as two columns: the form under its language switcher, and a picture
 * with the tagline that shows only from the md breakpoint up. The heading goes through to the form
 * untouched, and no result of signing in comes back here. Running in the shell changes two things:
 * the dark theme is forced, and the links to the terms and privacy pages are left out.
 */
import type { ReactNode } from 'react';
import { Link } from 'react-router-dom';
import { BRAND } from '../../core/controls/brand';
import { LanguageSwitcher } from '../../core/controls/LanguageSwitcher';
import { cx } from '../../core/cx';
import { isDesktop } from '../../core/page/desktop';
import { usePick } from '../../core/texts/lang';
import { AttackDrawing } from './AttackDrawing';
import { AuthForm } from './AuthForm';

/** What a signed-out user sees. Whoever shows it notices the new session through the backend client. */
export function AuthScreen({ heading }: { heading?: ReactNode }) {
  return (
    // Inside the shell the screen is dark whatever the theme.
    <main className={cx('flex min-h-full bg-background text-foreground', isDesktop() && 'dark')}>
      <div className="flex min-w-0 flex-1 flex-col px-6 py-5">
        <LanguageSwitcher className="self-end" />
        <div className="m-auto w-full max-w-[22rem] py-4">
          <AuthForm heading={heading} />
          {!isDesktop() && <LegalLinks />}
        </div>
      </div>
      <BrandPanel />
    </main>
  );
}

function LegalLinks() {
  const pick = usePick();
  const className = 'rounded-sm underline-offset-4 hover:text-foreground hover:underline';
  return (
    <nav className="mt-8 flex justify-center gap-5 text-muted-foreground text-xs">
      <Link to="/terms" className={className}>
        {pick('Terms', 'الشروط')}
      </Link>
      <Link to="/privacy" className={className}>
        {pick('Privacy', 'الخصوصية')}
      </Link>
    </nav>
  );
}

/**
 * Takes 46% of the page until the 52rem cap, which at a 16px root is 832px and is reached at about
 * 1809px. Picture and caption are positioned absolutely, so they need the relative here and give
 * the panel no size of their own.
 */
function BrandPanel() {
  const pick = usePick();
  return (
    <aside className="relative hidden w-[46%] max-w-[52rem] shrink-0 overflow-hidden bg-[#0f1c16] md:block">
      <AttackDrawing className="absolute inset-0 size-full" />
      <div className="absolute inset-x-0 bottom-0 bg-linear-to-t from-[#0b1410] to-transparent p-8 pt-24">
        <p className="font-medium text-lg text-white/90">{pick(BRAND.tagline.en, BRAND.tagline.ar)}</p>
      </div>
    </aside>
  );
}
