/*
 * Picks a player's substitutions out of the events and sorts them by timestamp. An event whose
 * sub-tags name him as both coming on and going off, or as neither, is left out.
 */
import type { MatchEvent } from '../../core/data/records';
import { valueText } from './subTagText';

export const isSubstitution = ({ type }: Pick<MatchEvent, 'type'>): boolean => type === 'substitution';

/**
 * The list of sub-tags may be missing and may hold null, hence both guards.
 */
const namesPlayer = ({ subTags }: MatchEvent, category: string, playerId: string) =>
  (subTags ?? []).some((tag) => tag?.category === category && valueText(tag) === playerId);

/** When a player came on or went off, in order. */
export const changesOf = (playerId: string, events: readonly MatchEvent[]) =>
  events
    .filter((event) => isSubstitution(event) && Number.isFinite(event.timestamp))
    .map((event) => ({
      event,
      on: namesPlayer(event, 'PlayerOn', playerId),
      off: namesPlayer(event, 'PlayerOff', playerId),
    }))
    .filter(({ on, off }) => on !== off)
    .sort((a, b) => a.event.timestamp - b.event.timestamp);
