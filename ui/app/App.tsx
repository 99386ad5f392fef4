import { QueryClientProvider } from '@tanstack/react-query';
import { Suspense } from 'react';
import { BrowserRouter, HashRouter, Route, Routes } from 'react-router-dom';
import { Toaster } from 'sonner';
import { isDesktop } from '../core/desktop';
import { useLang } from '../core/lang';
import { useTheme } from '../core/theme';
import { GlobalUndoRedoKeys } from './GlobalUndoRedoKeys';
import { NotFoundPage } from './NotFoundPage';
import { PageLoadingFallback } from './PageLoadingFallback';
import { queryClient } from './queryClient';
import { RootGate } from './RootGate';

export function App() {
  const { dir } = useLang();
  const { theme } = useTheme();
  // Routes behind the "#" also work when the shell has to load the page from disk.
  const Router = isDesktop() ? HashRouter : BrowserRouter;
  return (
    <QueryClientProvider client={queryClient}>
      <Toaster theme={theme} dir={dir} richColors closeButton position="bottom-right" />
      <Router>
        <GlobalUndoRedoKeys />
        <Suspense fallback={<PageLoadingFallback />}>
          <Routes>
            <Route path="/" element={<RootGate />} />
            <Route path="*" element={<NotFoundPage />} />
          </Routes>
        </Suspense>
      </Router>
    </QueryClientProvider>
  );
}
