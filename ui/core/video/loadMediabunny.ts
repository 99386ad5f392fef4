import { importWithChunkReload } from '../page/chunkReload';

/** Reads and writes video files. It is large, and loads with the first of them. */
export const loadMediabunny = () => importWithChunkReload(() => import('mediabunny'));
