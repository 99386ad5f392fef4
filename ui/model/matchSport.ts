import type { Sport } from '../core/data/records';
import { readStored, writeStored } from '../core/page/storage';

export const normalizeSport = (value: unknown): Sport => (value === 'handball' ? 'handball' : 'football');

const storageKey = (matchId: string) => `zvp-match-sport-${matchId}`;

/** Backs up the sport column: a backend that lacks it still gives each match its sport on this device. */
export function rememberMatchSport(matchId: string, sport: Sport): void {
  writeStored(storageKey(matchId), sport);
}

export const matchSport = (matchId: string, rowSport?: unknown): Sport =>
  normalizeSport(rowSport ?? readStored(storageKey(matchId)));
