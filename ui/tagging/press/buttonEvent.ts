import type { SubTag } from '../../core/data/records';
import type { Notice } from '../../core/texts/notice';
import { defaultLocationMode, needsGoalMouth, needsReceiverByDefault } from '../../model/eventTypes';
import { type LocationMode, panelKindOf, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { TEAM_STATS, TEAM_STATS_CATEGORY, teamStatNameOfButton } from '../../model/teamStats';
import type { AddEventExtras } from '../../session/match/newEvent';
import type { EventDraft, RecordingChip } from './pressState';
import type { Effect, Moment, NewEvent } from './pressStep';

export const boardOfButton = (boards: readonly TagPanel[], buttonId: string) =>
  boards.find((board) => board.buttons.some(({ id }) => id === buttonId));

export const findButton = (boards: readonly TagPanel[], buttonId: string) =>
  boardOfButton(boards, buttonId)?.buttons.find(({ id }) => id === buttonId);

export function eventTypeOfButton(button: TagButtonConfig): string {
  const statName = teamStatNameOfButton(button);
  return TEAM_STATS.find(({ name }) => name === statName)?.eventType ?? button.eventType;
}

export function fixedSubTagsOf(button: TagButtonConfig): SubTag[] {
  if (button.fixedSubTags) return button.fixedSubTags.map((tag) => ({ ...tag }));
  const statName = teamStatNameOfButton(button);
  return statName ? [{ category: TEAM_STATS_CATEGORY, value: statName }] : [];
}

/** The fields by which an event knows its board. */
export function buttonEventExtras(boards: readonly TagPanel[], button: TagButtonConfig): AddEventExtras {
  const board = boardOfButton(boards, button.id);
  if (!board) return {};
  return {
    panelId: board.id,
    panelName: board.name,
    panelKind: panelKindOf(board),
    eventLabel: teamStatNameOfButton(button) ?? button.label,
    ...(button.teamOverride && { teamId: button.teamOverride }),
  };
}

// Boards from other versions may lack the fields that `createTagButton` always fills.
type Asked = Partial<
  Pick<TagButtonConfig, 'locationMode' | 'requiresReceiver' | 'requiresGoalMouth' | 'eventType'>
>;

export const locationModeOf = ({ locationMode, eventType = '' }: Asked): LocationMode =>
  locationMode ?? defaultLocationMode(eventType);

export const receiverNeeded = ({ requiresReceiver, eventType = '' }: Asked): boolean =>
  requiresReceiver ?? needsReceiverByDefault(eventType);

export const goalMouthNeeded = ({ requiresGoalMouth, eventType = '' }: Asked): boolean =>
  needsGoalMouth(eventType, requiresGoalMouth);

/** Whether a press on a board without a player flow asks where it happened. */
export function asksForPlace(button: Asked, board: TagPanel | undefined): boolean {
  const kind = panelKindOf(board);
  if (kind === 'team') return (button.locationMode ?? 'single') !== 'none';
  return kind === 'phases' && (button.locationMode === 'single' || button.locationMode === 'double');
}

export const clipSeconds = ({ startClip, endClip }: { startClip: number; endClip: number }): number =>
  Math.max(0, Math.floor(endClip - startClip));

export const chipSubTags = (chips: readonly RecordingChip[]): SubTag[] =>
  chips.map(({ category, value }) => ({ category, value }));

interface AddDraftOptions {
  said?: Notice;
  eventType?: string;
  playerId?: string;
}

export function addDraft(
  draft: EventDraft,
  button: TagButtonConfig,
  { boards }: Pick<Moment, 'boards'>,
  { said, eventType = eventTypeOfButton(button), playerId }: AddDraftOptions = {},
): Effect {
  const { eventId, startClip, endClip, timestamp, videoId, teamId, subTags, notes } = draft;
  const event: NewEvent = {
    type: eventType,
    notes,
    subTags: subTags.length > 0 ? subTags : undefined,
    extras: {
      id: eventId,
      startClip,
      endClip,
      timestamp,
      videoId,
      teamId,
      ...(playerId !== undefined && { playerId }),
      ...buttonEventExtras(boards, button),
    },
  };
  return { do: 'add', event, said };
}
