import type { MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import type { ClipWindow } from '../../model/clipWindow';
import { receiverNote, withoutPlaceNote, withPlaceNoteOf } from '../../model/eventPlace';
import type { EventTypeChoice } from '../../model/eventTypeChoices';
import { isGoalPlace } from '../../model/goalPoint';
import { correctedLiveEvent } from '../../model/handballLive/correctedLiveEvent';
import { isLiveSubTag, shirtOfPlayerId, shirtPlayerId } from '../../model/handballLive/liveEvents';
import { setReceiverSubTag } from '../../model/matchEventRows';
import { panelKindOf, type TagPanel } from '../../model/tagPanel';
import type { EventPatch } from '../match/eventPatch';
import { isSubstitute, knowsSubstitutes, withSubstitutesNote } from './substitutes';

/** How the stored sub-tags name the receiving player. */
export const RECEIVER_SUB_TAG = '__receiver';

const CLIP_MARGIN_SECONDS = 5;

/** What the editor shows of an event, and changes. */
export interface EditedEvent {
  timestamp: number;
  teamId: TeamSide;
  playerId: string;
  receiverId: string;
  choiceKey: string;
  subTags: SubTag[];
  /** The clip as it lay around the event when the editor opened: `clipOf` has moved it along. */
  start: number;
  end: number;
  notes: string;
}

/** The receiver has a field of his own, and nobody reads a place in the goal or a match clock off their numbers. */
const listedSubTags = (subTags: readonly SubTag[] = []): SubTag[] =>
  subTags.filter(
    (tag) => tag.category !== RECEIVER_SUB_TAG && !isGoalPlace(tag) && !isLiveSubTag(tag.category),
  );

export const clipAround = (timestamp: number, seconds = CLIP_MARGIN_SECONDS) => ({
  start: Math.max(0, timestamp - seconds),
  end: timestamp + seconds,
});

export function openedEvent(event: MatchEvent, choiceKey: string): EditedEvent {
  const around = clipAround(event.timestamp);
  return {
    timestamp: event.timestamp,
    teamId: event.teamId,
    playerId: event.playerId,
    receiverId: event.receiverId ?? '',
    choiceKey,
    subTags: listedSubTags(event.subTags),
    start: event.startClip ?? around.start,
    end: event.endClip ?? around.end,
    notes: withoutPlaceNote(event.notes ?? ''),
  };
}

const rounded = (seconds: number) => Math.max(0, Math.round(seconds * 1000) / 1000);

/** A clip goes along with its event, when that gets another time. */
export function clipOf({ timestamp, start, end }: EditedEvent, opened: EditedEvent): ClipWindow {
  const moved = timestamp - opened.timestamp;
  return { start: rounded(start + moved), end: rounded(end + moved) };
}

export function withClip(edited: EditedEvent, opened: EditedEvent, { start, end }: ClipWindow): EditedEvent {
  const moved = edited.timestamp - opened.timestamp;
  return { ...edited, start: start - moved, end: end - moved };
}

/** The event goes over to a side: its players can't stay behind on the other one. */
export function onSide(edited: EditedEvent, teamId: TeamSide, squad: readonly Player[]): EditedEvent {
  const isInSquad = (playerId: string) => squad.some(({ id }) => id === playerId);
  const { receiverId, subTags } = edited;
  const shirt = shirtOfPlayerId(edited.playerId);
  // An event of the whole team has no player, and gets none.
  const playerId =
    !edited.playerId || isInSquad(edited.playerId)
      ? edited.playerId
      : shirt
        ? shirtPlayerId(teamId, shirt)
        : (squad[0]?.id ?? '');
  return {
    ...edited,
    teamId,
    playerId,
    receiverId: isInSquad(receiverId) ? receiverId : '',
    subTags: subTags.map((tag) =>
      isSubstitute(tag.category) && !isInSquad(tag.value)
        ? { ...tag, value: tag.category === 'PlayerOff' ? playerId : '' }
        : tag,
    ),
  };
}

type Named = Pick<Player, 'name' | 'number'>;

/** Notes have also called a player without a number "0 Omar". */
const notesNaming = (player: Named): string[] => {
  const note = receiverNote(player);
  return player.number ? [note] : [note, note.replace('→', '→ 0')];
};

/** Other arrows in notes are the analyst's own, or the place on the pitch: only "→ 9 Omar" is a receiver. */
export function withReceiverNote(
  notes: string,
  players: readonly Named[],
  receiver: Named | undefined,
): string {
  const suffix = receiver && receiverNote(receiver);
  const named = players
    .flatMap(notesNaming)
    // "→ 9 Omar" must not be found in "→ 9 Omar Said".
    .sort((a, b) => b.length - a.length)
    .map((text) => ({ text, at: notes.indexOf(text) }))
    .find(
      ({ text, at }) => text.length > 1 && at >= 0 && !/^[\p{L}\p{N}]/u.test(notes.slice(at + text.length)),
    );
  if (!named) return [notes.trim(), suffix].filter(Boolean).join(' ');
  const before = notes.slice(0, named.at);
  const after = notes.slice(named.at + named.text.length);
  if (suffix) return (before + suffix + after).trim();
  // Without the receiver, the dot that set it apart from the place stands for nothing.
  return `${before.trimEnd()}${before.trim() ? after : after.replace(/^\s*•\s*/, '')}`.trim();
}

/** The receiver has got another name or number. Notes that don't name him stay as they are. */
export const withRenamedReceiver = (notes: string, before: Named, after: Named): string =>
  withReceiverNote(notes, [before], undefined) === notes.trim()
    ? notes
    : withReceiverNote(notes, [before], after);

interface EventEdits {
  /** As it was when the editor opened. */
  opened: EditedEvent;
  edited: EditedEvent;
  choice: EventTypeChoice;
  board: TagPanel | undefined;
  players: readonly Player[];
}

const sameSubTags = (a: readonly SubTag[], b: readonly SubTag[]) => JSON.stringify(a) === JSON.stringify(b);

/**
 * What is written: the fields that were changed in the editor. The event may have been changed elsewhere while
 * the editor was open, and that stays.
 */
export function eventEditsPatch(
  current: MatchEvent,
  { opened, edited, choice, board, players }: EventEdits,
): EventPatch {
  const patch: EventPatch = { type: choice.eventType, eventLabel: choice.label };
  if (board && choice.buttonId && board.buttons.some(({ id }) => id === choice.buttonId)) {
    Object.assign(patch, { panelId: board.id, panelName: board.name, panelKind: panelKindOf(board) });
  }
  for (const field of ['timestamp', 'teamId', 'playerId'] as const) {
    if (edited[field] !== opened[field]) Object.assign(patch, { [field]: edited[field] });
  }
  const { startClip, endClip } = current;
  const isClipEdited = edited.start !== opened.start || edited.end !== opened.end;
  // Without a clip of its own, an event has one around its time, wherever that is.
  const hasOwnClip = startClip !== undefined || endClip !== undefined;
  const isClipAsOpened =
    (startClip ?? opened.start) === opened.start && (endClip ?? opened.end) === opened.end;
  if (isClipEdited || ('timestamp' in patch && hasOwnClip && isClipAsOpened)) {
    const { start, end } = clipOf(edited, opened);
    patch.startClip = Math.min(start, end);
    patch.endClip = Math.max(start, end);
  }

  const hasNewReceiver = edited.receiverId !== opened.receiverId;
  const receiverId = hasNewReceiver ? edited.receiverId || undefined : current.receiverId;
  if (hasNewReceiver) patch.receiverId = receiverId;
  const goalPlace = current.subTags?.filter(isGoalPlace) ?? [];
  // Another type of event has other questions: the old answers go.
  const losesGoalPlace = goalPlace.length > 0 && edited.choiceKey !== opened.choiceKey;
  const hasNewSubTags = losesGoalPlace || !sameSubTags(edited.subTags, opened.subTags);
  if (hasNewReceiver || hasNewSubTags) {
    const live = current.subTags?.filter(({ category }) => isLiveSubTag(category)) ?? [];
    const newSubTags = [...live, ...edited.subTags, ...(losesGoalPlace ? [] : goalPlace)];
    const stored = setReceiverSubTag(hasNewSubTags ? newSubTags : current.subTags, receiverId);
    patch.subTags = stored.length > 0 ? stored : undefined;
  }

  const before = current.notes ?? '';
  const shown = edited.notes === opened.notes ? before : withPlaceNoteOf(edited.notes.trim(), before);
  const typed = withSubstitutesNote(shown, opened.subTags, edited.subTags, players);
  const receiver = players.find(({ id }) => id === receiverId);
  const notes = hasNewReceiver ? withReceiverNote(typed, players, receiver) : typed;
  if (notes !== before) patch.notes = notes || undefined;
  return { ...patch, ...correctedLiveEvent(current, { ...current, ...patch }) };
}

/** Boards note how long a clip is. */
const LENGTH_NOTE = /^Duration: \d+s(?: \[auto\])?/;

/** The match bar notes in one sentence what the event's label and sub-tags say, too. */
const MATCH_BAR_NOTES: Readonly<Record<string, RegExp>> = {
  'match-start': /^Half started: .*/,
  stoppage: /^.+ @ \d+' \(\d+s\)/,
  substitution: /^OFF .+ → ON .+ @ \d+' \(\w+\)/,
};

/** What somebody wrote, without what is noted of itself: rows show that in other ways, and in their reader's language. */
export function typedNotes(
  { type, notes = '', subTags, receiverId }: Pick<MatchEvent, 'type' | 'notes' | 'subTags' | 'receiverId'>,
  players: readonly Player[],
): string {
  const isRepeated = type !== 'substitution' || knowsSubstitutes(subTags, players);
  const barNote = isRepeated && Object.hasOwn(MATCH_BAR_NOTES, type) && MATCH_BAR_NOTES[type];
  const typed = withoutPlaceNote((barNote ? notes.replace(barNote, '') : notes).replace(LENGTH_NOTE, ''));
  return typed && receiverId ? withReceiverNote(typed, players, undefined) : typed;
}
