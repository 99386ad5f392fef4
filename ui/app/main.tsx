import { createRoot } from 'react-dom/client';
import { initAppConfig } from '../core/appConfig';
import { LanguageProvider } from '../core/lang';
import { RootErrorBoundary } from '../core/RootErrorBoundary';
import { ThemeProvider } from '../core/theme';
import { UserSettingsProvider } from '../core/userSettings';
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
