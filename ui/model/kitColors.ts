import { readJson, writeStored } from '../core/page/storage';

export interface KitColors {
  home: string;
  away: string;
}

export const DEFAULT_KIT_COLORS: KitColors = { home: '#1E3A5F', away: '#9F1239' };

const storageKey = (matchId: string) => `zvp-match-kit-${matchId}`;

/** "#" and six hex digits in upper case; anything else gives the fallback. */
function normalizeKitColor(value: unknown, fallback: string): string {
  const text = String(value ?? '').trim();
  return /^#[0-9a-f]{6}$/i.test(text) ? text.toUpperCase() : fallback;
}

const normalized = (colors: { home?: unknown; away?: unknown }): KitColors => ({
  home: normalizeKitColor(colors.home, DEFAULT_KIT_COLORS.home),
  away: normalizeKitColor(colors.away, DEFAULT_KIT_COLORS.away),
});

/** Kit colours live on this device only: the matches table has no column for them. */
export function saveKitColors(matchId: string | null | undefined, colors: KitColors): void {
  if (matchId) writeStored(storageKey(matchId), JSON.stringify(normalized(colors)));
}

export function loadKitColors(matchId: string | null | undefined): KitColors {
  const stored = matchId ? readJson(storageKey(matchId)) : null;
  return normalized(typeof stored === 'object' && stored !== null ? stored : {});
}
