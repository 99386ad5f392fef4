import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Button } from '../core/controls/Button';
import { LanguageSwitcher } from '../core/controls/LanguageSwitcher';
import { LastingParts } from '../core/controls/LastingParts';
import { ThemeProvider, useTheme } from '../core/settings/theme';
import { LanguageProvider } from '../core/texts/lang';
import '../styles.css';

/** Shows a page of the gallery in the language and the theme that were chosen last. */
export const showPage = (page: ReactNode) =>
  createRoot(document.getElementById('root')!).render(
    <ThemeProvider>
      <LanguageProvider>
        <LastingParts />
        {page}
      </LanguageProvider>
    </ThemeProvider>,
  );

/** Both are changed with these. */
export function LookSwitches() {
  const { toggleTheme } = useTheme();
  return (
    <header className="flex gap-2">
      <LanguageSwitcher />
      <Button onClick={toggleTheme}>Theme</Button>
    </header>
  );
}
