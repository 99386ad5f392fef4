/*
 * Translates the answers about a player's action into event fields. `playerFields` yields the
 * patch for an event that is already stored, and `addPlayerEvent` builds on it for a new one, so
 * both write the answers alike.
 */
import { placeFields, playerEventNotes } from '../../model/eventPlace';
import type { TagButtonConfig } from '../../model/tagPanel';
import type { EventPatch } from '../../session/match/eventPatch';
import type { AddEventExtras } from '../../session/match/newEvent';
import { buttonEventExtras } from './buttonEvent';
import type { AskedEvent, IndividualTagResult } from './pressState';
import type { Effect, Moment } from './pressStep';

type Squads = Pick<Moment, 'homePlayers' | 'awayPlayers'>;

/** What the answers about a player's action say of its event. */
export function playerFields(
  { teamId, primaryId, secondaryId, start, end, subTags }: IndividualTagResult,
  button: TagButtonConfig,
  squads: Squads,
) {
  // Without a start point there is no place, and an end point alone is dropped.
  const place = start && { start, end };
  // A button's `teamOverride` wins over the side of the chosen player.
  return {
    playerId: primaryId,
    teamId: button.teamOverride ?? teamId,
    receiverId: secondaryId,
    notes: playerEventNotes(squads, secondaryId, place),
    subTags: subTags.length > 0 ? subTags : undefined,
    ...placeFields(place),
  } satisfies EventPatch;
}

/** Writes a player's action with the clip of its press. */
export function addPlayerEvent(
  result: IndividualTagResult,
  { eventId, startClip, endClip, timestamp, videoId }: AskedEvent,
  button: TagButtonConfig,
  at: Squads & Pick<Moment, 'boards'>,
  boardFields: AddEventExtras = {},
): Effect & { do: 'add' } {
  const { notes, subTags, ...fields } = playerFields(result, button, at);
  const clip = { id: eventId, startClip, endClip, timestamp, videoId };
  // Later spreads win: the answers replace the button's extras, the clip replaces both, and the
  // caller's board fields have the last word.
  return {
    do: 'add',
    event: {
      type: button.eventType,
      notes,
      subTags,
      extras: { ...buttonEventExtras(at.boards, button), ...fields, ...clip, ...boardFields },
    },
  };
}
