/*
 * Puts the application's providers around its routes and maps addresses to pages. Toasts and
 * LastingParts stand beside the router, so a change of route does not unmount them. "/" goes to
 * RootGate, which picks a screen from the state of the account; the other routes do not pass
 * through it.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { Suspense } from 'react';
import { BrowserRouter, HashRouter, Route, Routes } from 'react-router-dom';
import { LastingParts } from '../core/controls/LastingParts';
import { Toasts } from '../core/controls/Toasts';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { isDesktop } from '../core/page/desktop';
import { AuthScreen } from './account/AuthScreen';
import { GlobalUndoRedoKeys } from './GlobalUndoRedoKeys';
import { NotFoundPage } from './NotFoundPage';
import { PageLoadingFallback } from './PageLoadingFallback';
import { queryClient } from './queryClient';
import { RootGate } from './RootGate';
import { useLineNotice } from './useLineNotice';

/**
 * These pages are fetched when their route is first shown, and the Suspense around the routes
 * covers the wait.
 */
const AdminDashboardPage = lazyWithChunkReload(() => import('../admin/AdminDashboardPage'));
const DemoAllReportsPage = lazyWithChunkReload(() => import('./demo/DemoAllReportsPage'));
const DemoIndividualReportsPage = lazyWithChunkReload(() => import('./demo/DemoIndividualReportsPage'));
const LegalPage = lazyWithChunkReload(() => import('./legal/LegalPage'));
const ThemePreviewPage = lazyWithChunkReload(() => import('./preview/ThemePreviewPage'));

export function App() {
  // This hook runs above the providers that App renders, so it cannot use the context of the
  // router or the query client.
  useLineNotice();
  // On the desktop the route is kept behind the "#", because the path there can be that of a page
  // on disk.
  const Router = isDesktop() ? HashRouter : BrowserRouter;
  return (
    <QueryClientProvider client={queryClient}>
      <Toasts />
      <LastingParts />
      <Router>
        <GlobalUndoRedoKeys />
        <Suspense fallback={<PageLoadingFallback />}>
          <Routes>
            <Route path="/" element={<RootGate />} />
            <Route
              path="/admin"
              element={<AdminDashboardPage signIn={(heading) => <AuthScreen heading={heading} />} />}
            />
            <Route path="/terms" element={<LegalPage kind="terms" />} />
            <Route path="/privacy" element={<LegalPage kind="privacy" />} />
            <Route path="/theme-preview" element={<ThemePreviewPage />} />
            <Route path="/demo-all-reports" element={<DemoAllReportsPage />} />
            <Route path="/demo-individual-reports" element={<DemoIndividualReportsPage />} />
            <Route path="*" element={<NotFoundPage />} />
          </Routes>
        </Suspense>
      </Router>
    </QueryClientProvider>
  );
}
