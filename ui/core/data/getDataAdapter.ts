import { isDesktop } from '../page/desktop';
import type { DataAdapter } from './dataAdapter';
import { desktopAdapter } from './desktopAdapter';
import { webAdapter } from './webAdapter';

let getOther: (() => DataAdapter) | null = null;

/** Tests keep the data elsewhere. Asked at each call, so that every test can bring data of its own. */
export function replaceDataAdapter(getAdapter: () => DataAdapter) {
  getOther = getAdapter;
}

export const getDataAdapter = (): DataAdapter => getOther?.() ?? (isDesktop() ? desktopAdapter : webAdapter);
