import type { MatchEvent, MatchTime } from '../../core/data/records';
import { categoryKey, valueText } from './subTagText';

/** The halves an analyst can start, in the order of the match. */
export const HALF_OPTIONS = ['1st Half', '2nd Half', 'Extra 1', 'Extra 2'] as const;

type MarkerFields = Pick<MatchEvent, 'type' | 'notes' | 'eventLabel' | 'playerId' | 'x' | 'y'>;

const HALF_NAME = String.raw`(?:1st\s*half|2nd\s*half|extra\s*1|extra\s*2|extra\s*time)`;
const START_NOTES = /^half started\s*:/i;
const START_LABEL = new RegExp(String.raw`^start\s*[·•\-:–]\s*${HALF_NAME}`, 'i');
const BARE_HALF_LABEL = new RegExp(`^${HALF_NAME}$`, 'i');

/** Markers say that a half begins; no statistic counts them as events. */
export function isHalfStartMarker(event: MarkerFields | null | undefined): boolean {
  if (!event) return false;
  if (event.type === 'match-start') return true;
  if (event.notes && START_NOTES.test(event.notes.trim())) return true;
  const label = event.eventLabel?.trim();
  if (!label) return false;
  if (START_LABEL.test(label)) return true;
  return !event.playerId && event.x == null && event.y == null && BARE_HALF_LABEL.test(label);
}

export const withoutHalfMarkers = <E extends MarkerFields>(events: readonly E[]): E[] =>
  events.filter((event) => !isHalfStartMarker(event));

function halfNamedIn(text: string): MatchTime['half'] | undefined {
  const lower = text.toLowerCase();
  if (lower.includes('extra')) return /extra\s*2/.test(lower) ? 4 : 3;
  return lower.includes('1st') ? 1 : lower.includes('2nd') ? 2 : undefined;
}

/** The half that a marker begins. */
export function markedHalf(event: Pick<MatchEvent, 'subTags' | 'notes' | 'eventLabel'>) {
  const { subTags, notes, eventLabel } = event;
  const tag = subTags?.find((one) => categoryKey(one) === 'half' || halfNamedIn(valueText(one)));
  return halfNamedIn((tag && valueText(tag)) || notes || eventLabel || '');
}

/** The half that an event counts for whatever its time, if it says one. */
export function ownHalf({ subTags }: Pick<MatchEvent, 'subTags'>): MatchTime['half'] | undefined {
  for (const tag of subTags ?? []) {
    const half = categoryKey(tag) === 'half' && halfNamedIn(valueText(tag));
    if (half) return half;
  }
  return undefined;
}
