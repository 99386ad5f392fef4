import type { Sport } from '../core/data/records';
import { HANDBALL_PANEL_NAMES } from '../model/knownBoards';
import { normalizeSport } from '../model/matchSport';
import { aiSourcesForSport } from '../model/sport';

/** The boards to choose from. The live board can't be tagged with yet. */
export const analysisSources = (sport: Sport): string[] =>
  aiSourcesForSport(normalizeSport(sport)).filter((name) => name !== HANDBALL_PANEL_NAMES.live);
