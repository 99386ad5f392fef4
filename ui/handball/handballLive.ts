import { lazyWithChunkReload } from '../core/page/chunkReload';

/** Replaces the buttons of the live board. Each comes when it is first needed. */
export const HandballLiveTagger = lazyWithChunkReload(() => import('./tagger/HandballLiveTagger'));

/** The live board's tab of the dashboard. */
export const HandballLiveDashboardTab = lazyWithChunkReload(
  () => import('./dashboard/HandballLiveDashboardTab'),
);
