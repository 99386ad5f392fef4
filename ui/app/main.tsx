import { createRoot } from 'react-dom/client';
import { RootErrorBoundary } from '../core/controls/RootErrorBoundary';
import { initAppConfig } from '../core/platform/appConfig';
import { ThemeProvider } from '../core/settings/theme';
import { UserSettingsProvider } from '../core/settings/userSettings';
import { LanguageProvider } from '../core/texts/lang';
import { App } from './App';

// The configuration of the last start must be in force before anything is drawn.
initAppConfig();

createRoot(document.getElementById('root')!).render(
  <RootErrorBoundary>
    <ThemeProvider>
      <LanguageProvider>
        <UserSettingsProvider>
          <App />
        </UserSettingsProvider>
      </LanguageProvider>
    </ThemeProvider>
  </RootErrorBoundary>,
);
