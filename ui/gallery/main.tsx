import { createRoot } from 'react-dom/client';
import { ThemeProvider } from '../core/settings/theme';
import { LanguageProvider } from '../core/texts/lang';
import { Gallery } from './Gallery';
import '../styles.css';

createRoot(document.getElementById('root')!).render(
  <ThemeProvider>
    <LanguageProvider>
      <Gallery />
    </LanguageProvider>
  </ThemeProvider>,
);
