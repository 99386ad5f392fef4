import type { Player, Sport, SubTag, TeamSide } from '../../core/data/records';
import { playerLabel } from '../../model/playerLabel';
import { panelKindOf, type TagPanel } from '../../model/tagPanel';
import type { NewEvent } from '../press/pressStep';

/** Categories of a stoppage and their types, in the order in which they are offered. */
export const STOPPAGE_CATEGORIES = {
  'Law-Based': ['Foul', 'Penalty', 'Throw-in', 'Corner', 'Goal Kick'],
  Medical: ['Injury Stoppage'],
  Administrative: ['Substitution', 'VAR', 'Referee Delay'],
  External: ['Weather', 'Crowd', 'Technical Delay'],
  Tactical: ['Time Wasting', 'Tactical Delay'],
} as const;

/** Handball knows neither. */
const FOOTBALL_STOPPAGES: readonly string[] = ['Corner', 'Goal Kick'];

export const stoppageTypes = (category: StoppageCategory, sport: Sport): readonly string[] =>
  STOPPAGE_CATEGORIES[category].filter((type) => sport === 'football' || !FOOTBALL_STOPPAGES.includes(type));

export type StoppageCategory = keyof typeof STOPPAGE_CATEGORIES;

export const SUBSTITUTION_REASONS = ['Forced', 'Tactical', 'Injury'] as const;
export const SUBSTITUTION_IMPACTS = ['Positive', 'Neutral', 'Negative'] as const;

export interface SubstitutionSubmit {
  teamId: TeamSide;
  playerOffId: string;
  playerOnId: string;
  /** Of the match, as typed. */
  minute: number;
  reason: (typeof SUBSTITUTION_REASONS)[number];
  impact: (typeof SUBSTITUTION_IMPACTS)[number];
}

export interface StoppageSubmit {
  minute: number;
  /** Seconds. */
  duration: number;
  category: StoppageCategory;
  type: string;
}

export interface PeriodPlace {
  board: TagPanel;
  half?: string;
  /** Left out, the playhead. */
  timestamp?: number;
}

const boardFields = ({ id, name, ...board }: TagPanel) => ({
  panelId: id,
  panelName: name,
  panelKind: panelKindOf({ id, name, ...board }),
});

const halfTag = (half: string | undefined): SubTag[] => (half ? [{ category: 'Half', value: half }] : []);

/** How a marker says which half it begins. */
export const halfFields = (half: string) => ({
  notes: `Half started: ${half}`,
  eventLabel: `Start · ${half}`,
  subTags: halfTag(half),
});

/** Statistics split a match at these markers. */
export function halfStartMarkerEvent(board: TagPanel, half: string): NewEvent {
  const { notes, subTags, eventLabel } = halfFields(half);
  return { type: 'match-start', notes, subTags, extras: { ...boardFields(board), eventLabel, playerId: '' } };
}

export function substitutionEvent(
  { teamId, playerOffId, playerOnId, minute, reason, impact }: SubstitutionSubmit,
  { board, half, timestamp, players }: PeriodPlace & { players: readonly Player[] },
): NewEvent {
  const named = (id: string) =>
    playerLabel(
      players.find((known) => known.id === id),
      '',
    );
  return {
    type: 'substitution',
    notes: `OFF ${named(playerOffId)} → ON ${named(playerOnId)} @ ${minute}' (${reason})`,
    subTags: [
      { category: 'PlayerOff', value: playerOffId },
      { category: 'PlayerOn', value: playerOnId },
      { category: 'Reason', value: reason },
      { category: 'Impact', value: impact },
      { category: 'Minute', value: String(minute) },
      ...halfTag(half),
    ],
    extras: {
      ...boardFields(board),
      eventLabel: `Sub · ${reason}`,
      teamId,
      playerId: playerOffId,
      timestamp,
    },
  };
}

export const stoppageEvent = (
  { minute, duration, category, type }: StoppageSubmit,
  { board, half, timestamp }: PeriodPlace,
): NewEvent => ({
  type: 'stoppage',
  notes: `${category} · ${type} @ ${minute}' (${duration}s)`,
  subTags: [
    { category: 'StoppageCategory', value: category },
    { category: 'StoppageType', value: type },
    { category: 'Minute', value: String(minute) },
    { category: 'Duration', value: String(duration) },
    ...halfTag(half),
  ],
  extras: { ...boardFields(board), eventLabel: `Stoppage · ${type}`, playerId: '', timestamp },
});
