import { isDesktop } from '../page/desktop';
import type { DataAdapter } from './dataAdapter';
import { desktopAdapter } from './desktopAdapter';
import { webAdapter } from './webAdapter';

export const getDataAdapter = (): DataAdapter => (isDesktop() ? desktopAdapter : webAdapter);
