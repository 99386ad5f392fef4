import { lazyWithChunkReload } from '../core/page/chunkReload';

/** What other screens use of sharing. */
export const ShareDialog = lazyWithChunkReload(() => import('./ShareDialog'));
export { SharedWithYouSection } from './SharedWithYouSection';
export type { SharedTarget } from './shareApi';
export { useSendSoonWhileShared } from './shareQueries';
export { useShareWithCoach } from './useShareWithCoach';
