import type { MatchEvent, Player } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { CHALLENGE_TYPES, ofSport, POSSESSION_LOSS_TYPES, TACKLE_TYPES } from '../data/eventTypeSets';
import { shirtNumberOf } from '../playerLabel';
import { playerRows } from './byPlayer';
import { withoutHalfMarkers } from './halfMarkers';
import { outcomeClassOf } from './outcomes';
import { isShot } from './shots';
import { hasSubTagText } from './subTagText';

export type ChallengeKind = 'dribble' | 'dispossessed' | 'shield' | 'tackle' | 'dribble-past' | 'fail';

interface OnePagerEventSets {
  shots: MatchEvent[];
  challenges: MatchEvent[];
  allLocated: MatchEvent[];
}

/** How busy a player was, for a chart of the whole team. */
export interface TeamVolumeRow {
  id: string;
  /** Shirt number. */
  number: string;
  name: string;
  count: number;
  /** Whether the report is about this player. */
  focus: boolean;
}

export const CHALLENGE_KINDS: readonly (InBothLanguages & {
  id: ChallengeKind;
  color: string;
  shape: 'dot' | 'cross';
})[] = [
  { id: 'dribble', en: 'Dribble', ar: 'مراوغة', color: '#FFFF00', shape: 'dot' },
  { id: 'dispossessed', en: 'Dispossessed', ar: 'فقدان الكرة', color: '#7C3AED', shape: 'cross' },
  { id: 'shield', en: 'Shield', ar: 'تغطية', color: '#00A859', shape: 'dot' },
  { id: 'tackle', en: 'Tackle', ar: 'تدخل', color: '#00BFFF', shape: 'dot' },
  { id: 'dribble-past', en: 'Dribble Past', ar: 'مراوغة ضده', color: '#FF69B4', shape: 'dot' },
  { id: 'fail', en: 'Unsuccessful', ar: 'غير ناجح', color: '#FF0000', shape: 'cross' },
];

const LOSSES = ofSport('football', POSSESSION_LOSS_TYPES);
const TACKLES = [...ofSport('football', TACKLE_TYPES), 'fifty-fifty'];
const CHALLENGES = [...CHALLENGE_TYPES, 'dribble', ...LOSSES];

/** The colour of an event on the map of challenges. */
export function challengeKind(event: MatchEvent): ChallengeKind {
  if (outcomeClassOf(event) === 'fail') return 'fail';
  if (event.type === 'dribbled-past') return 'dribble-past';
  if (TACKLES.includes(event.type)) return 'tackle';
  if (event.type === 'dribble') return 'dribble';
  if (LOSSES.includes(event.type) || hasSubTagText(event, /dispossess/i)) return 'dispossessed';
  if (event.type === 'aerial-duel' || hasSubTagText(event, /shield|hold|تغطية/i)) return 'shield';
  return 'tackle';
}

/** What the maps of a player's one-page report show. */
export function onePagerEventSets(events: readonly MatchEvent[]): OnePagerEventSets {
  const played = withoutHalfMarkers(events);
  return {
    shots: played.filter(isShot),
    challenges: played.filter(({ type }) => CHALLENGES.includes(type)),
    allLocated: played.filter(({ x, y }) => x != null && y != null),
  };
}

function placeOf({ number }: TeamVolumeRow): number {
  const place = Number(number);
  return Number.isFinite(place) ? place : Number.MAX_VALUE;
}

/** By shirt number; players without one come last, the busiest first. */
export function teamVolumeRows(
  players: readonly Pick<Player, 'id' | 'name' | 'number'>[],
  teamEvents: readonly MatchEvent[],
  focusPlayerId: string,
): { rows: TeamVolumeRow[]; avg: number } {
  const rows = playerRows(players, withoutHalfMarkers(teamEvents), (player, own) => ({
    id: player.id,
    number: shirtNumberOf(player, '·'),
    name: player.name,
    count: own.length,
    focus: player.id === focusPlayerId,
  })).sort((a, b) => placeOf(a) - placeOf(b) || b.count - a.count);
  const total = rows.reduce((sum, { count }) => sum + count, 0);
  return { rows, avg: rows.length > 0 ? total / rows.length : 0 };
}
