import type { Language, Match, Sport } from '../core/data/records';
import { localDate } from '../core/texts/localDate';
import { HANDBALL_PANEL_NAMES } from './knownBoards';
import { normalizeSport } from './matchSport';

const DEFAULT_SPORT: Sport = 'football';

export function sportLabel(sport: string, language: string): string {
  if (sport === 'handball') return language === 'ar' ? 'كرة يد' : 'Handball';
  return language === 'ar' ? 'كرة قدم' : 'Football';
}

export const sportModule = { DEFAULT_SPORT, normalizeSport, sportLabel };

export const HANDBALL_POSITIONS: readonly { id: string; en: string; ar: string }[] = [
  { id: 'GK', en: 'Goalkeeper', ar: 'حارس' },
  { id: 'LB', en: 'Left Back', ar: 'ظهير يسار' },
  { id: 'RB', en: 'Right Back', ar: 'ظهير يمين' },
  { id: 'CB', en: 'Centre Back', ar: 'وسط' },
  { id: 'LW', en: 'Left Wing', ar: 'جناح يسار' },
  { id: 'RW', en: 'Right Wing', ar: 'جناح يمين' },
  { id: 'P', en: 'Pivot', ar: 'دائرة' },
];

export const FOOTBALL_POSITIONS: readonly string[] = [
  'GK',
  'CB',
  'LB',
  'RB',
  'CDM',
  'CM',
  'CAM',
  'LM',
  'RM',
  'LW',
  'RW',
  'ST',
  'CF',
];

/** Players on the pitch, and the positions to choose from. */
export function squadDefaults(sport: string): { size: number; positions: string[] } {
  if (sport === 'handball') return { size: 7, positions: HANDBALL_POSITIONS.map(({ id }) => id) };
  return { size: 11, positions: [...FOOTBALL_POSITIONS] };
}

export function positionSelectOptions(
  sport: string,
  language: Language = 'ar',
): { id: string; label: string }[] {
  if (sport !== 'handball') return FOOTBALL_POSITIONS.map((id) => ({ id, label: id }));
  return HANDBALL_POSITIONS.map(({ id, en, ar }) => ({
    id,
    label: `${id} · ${language === 'ar' ? ar : en}`,
  }));
}

/** The positions that a live match without players is seeded with, one player each. */
export const liveLineupPositions = (sport: string): string[] =>
  sport === 'handball'
    ? ['GK', 'LB', 'CB', 'RB', 'LW', 'RW', 'P']
    : ['GK', 'RB', 'CB', 'CB', 'LB', 'CDM', 'CM', 'CAM', 'RW', 'ST', 'LW'];

/** Names of the boards whose events the AI analysis reads. */
export const footballAiSources = (): string[] => ['Scouting', 'Individual', 'Game Phases'];
export const handballAiSources = (): string[] => Object.values(HANDBALL_PANEL_NAMES);
export const aiSourcesForSport = (sport: string): string[] =>
  sport === 'handball' ? handballAiSources() : footballAiSources();

/** What the match store holds until a match is loaded; no stored match has this id. */
export const DEFAULT_MATCH: Match = {
  id: 'match-1',
  competition: '',
  date: localDate(),
  homeTeam: { id: 'home', name: 'Home Team', shortName: 'HOM', color: '#3b82f6' },
  awayTeam: { id: 'away', name: 'Away Team', shortName: 'AWY', color: '#ef4444' },
  homeScore: 0,
  awayScore: 0,
  status: 'upcoming',
  half: 1,
  currentTime: 0,
  sport: 'football',
};
