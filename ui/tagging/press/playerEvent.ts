import type { TagButtonConfig } from '../../model/tagPanel';
import type { AddEventExtras } from '../../session/match/newEvent';
import { buttonEventExtras, placeExtras, playerEventNotes } from './buttonEvent';
import type { IndividualTagResult, PressClip } from './pressState';
import type { Effect, Moment } from './pressStep';

/** Writes a player's action with the clip of its press. */
export function addPlayerEvent(
  { teamId, primaryId, secondaryId, start, end, subTags }: IndividualTagResult,
  { startClip, endClip, timestamp, videoId }: PressClip,
  button: TagButtonConfig,
  at: Pick<Moment, 'boards' | 'homePlayers' | 'awayPlayers'>,
  boardFields: AddEventExtras = {},
): Effect {
  const place = start && { start, end };
  return {
    do: 'add',
    event: {
      type: button.eventType,
      notes: playerEventNotes(at, secondaryId, place),
      subTags: subTags.length > 0 ? subTags : undefined,
      extras: {
        playerId: primaryId,
        teamId,
        receiverId: secondaryId,
        ...placeExtras(place),
        startClip,
        endClip,
        timestamp,
        videoId,
        ...buttonEventExtras(at.boards, button),
        ...boardFields,
      },
    },
    clicks: [button.id],
  };
}
