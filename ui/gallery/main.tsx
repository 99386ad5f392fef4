import { createRoot } from 'react-dom/client';
import { LanguageProvider } from '../core/lang';
import { ThemeProvider } from '../core/theme';
import { Gallery } from './Gallery';
import '../styles.css';

createRoot(document.getElementById('root')!).render(
  <ThemeProvider>
    <LanguageProvider>
      <Gallery />
    </LanguageProvider>
  </ThemeProvider>,
);
