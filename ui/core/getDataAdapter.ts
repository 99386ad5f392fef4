/*
 * Chooses between the desktop and the web adapter anew on each call.
 */
import type { DataAdapter } from './dataAdapter';
import { isDesktop } from './desktop';
import { desktopAdapter } from './desktopAdapter';
import { webAdapter } from './webAdapter';

export const getDataAdapter = (): DataAdapter => (isDesktop() ? desktopAdapter : webAdapter);
