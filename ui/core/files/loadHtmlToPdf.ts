import { importWithChunkReload } from '../page/chunkReload';

/** What makes PDF files is loaded when the first one is wanted. */
export const loadHtmlToPdfModule = () => importWithChunkReload(() => import('./htmlToPdf'));
