import { isDesktop } from '../../core/page/desktop';
import type { Theme } from '../../core/settings/theme';

/** An address that others can open: inside the shell the page's own one works on this computer only. */
export function previewAddress(palette: string, mode: Theme): string {
  const webOrigin = window.zvSettings?.webOrigin ?? '';
  if (!isDesktop() || !webOrigin.startsWith('https:')) return window.location.href;
  return `${new URL(webOrigin).origin}/theme-preview?${new URLSearchParams({ p: palette, m: mode })}`;
}
