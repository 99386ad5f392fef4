import { QueryClientProvider } from '@tanstack/react-query';
import { Suspense } from 'react';
import { BrowserRouter, HashRouter, Route, Routes } from 'react-router-dom';
import { Toasts } from '../core/controls/Toasts';
import { isDesktop } from '../core/page/desktop';
import { GlobalUndoRedoKeys } from './GlobalUndoRedoKeys';
import { NotFoundPage } from './NotFoundPage';
import { PageLoadingFallback } from './PageLoadingFallback';
import { queryClient } from './queryClient';
import { RootGate } from './RootGate';

export function App() {
  // Routes behind the "#" also work when the shell has to load the page from disk.
  const Router = isDesktop() ? HashRouter : BrowserRouter;
  return (
    <QueryClientProvider client={queryClient}>
      <Toasts />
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
