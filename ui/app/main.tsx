import { createRoot } from 'react-dom/client';
import { RootErrorBoundary } from '../core/controls/RootErrorBoundary';
import { sessionStore } from '../core/data/backendClient';
import { isDesktop } from '../core/page/desktop';
import { askForLastingStorage } from '../core/page/lastingStorage';
import { restoreStoredCopies } from '../core/page/storedCopies';
import { initAppConfig } from '../core/platform/appConfig';
import { ThemeProvider } from '../core/settings/theme';
import { UserSettingsProvider } from '../core/settings/userSettings';
import { LanguageProvider } from '../core/texts/lang';
import { captureSharedViewParams } from '../sharing/pendingTarget';
import { App } from './App';
import { addressBringsSession } from './useGate';

captureSharedViewParams();
// The configuration of the last start must be in force before anything is drawn.
initAppConfig();
if (isDesktop()) void askForLastingStorage();

const start = () =>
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

// The gate asks at once who is signed in. Where a link says it, the gate has to listen before the client has read the link.
if (addressBringsSession()) start();
// A top-level "await" would make the build split the first file into many.
else void Promise.all([sessionStore.ready(), restoreStoredCopies()]).then(start);
