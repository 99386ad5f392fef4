import type { Sport } from '../core/data/records';
import { readStored, writeStored } from '../core/page/storage';
import { normalizeSport } from './matchSport';

const STORAGE_KEY = 'zv_home_sport';

/** The sport chosen on the home screen. */
export const readHomeSport = (handballAllowed = true): Sport =>
  handballAllowed ? normalizeSport(readStored(STORAGE_KEY)) : 'football';

export const saveHomeSport = (sport: unknown) => void writeStored(STORAGE_KEY, normalizeSport(sport));

/** A match without a sport is a football match. */
export const isMatchOfSport = (match: { sport?: unknown }, sport: Sport) =>
  normalizeSport(match.sport) === sport;
