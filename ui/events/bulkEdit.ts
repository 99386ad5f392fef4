/*
 * Works out what a bulk action does to each selected event, without changing the events
 * themselves. The choices offered for a new type are grouped by board, and the picked text is
 * resolved back to a board and a choice. That result, the edit and the players then give one patch
 * per event, in which a field that isn't touched is left out. Moving to a team is a step of its
 * own that the bulk edit reuses. Copies take another way: they become the arguments for adding a
 * new event.
 */
import type { MatchEvent, Player, SubTag, TeamSide } from '../core/data/records';
import type { InBothLanguages } from '../core/texts/lang';
import {
  buttonSubTagGroups,
  catalogueEventTypeChoices,
  currentEventTypeChoice,
  type EventTypeChoice,
  eventTypeChoicesForEvent,
  panelEventTypeChoices,
  resolveEventPanel,
  subTagGroupsForChoice,
} from '../model/eventTypeChoices';
import { isHandballLiveEvent } from '../model/handballLive/liveEvents';
import type { HALF_OPTIONS } from '../model/stats/halfMarkers';
import { panelKindOf, type SubTagGroup, type TagPanel } from '../model/tagPanel';
import { withReceiverNote } from '../session/eventList/eventEdits';
import type { EventPatch } from '../session/match/eventPatch';
import type { AddEvent } from '../session/match/newEvent';

type Boards = readonly TagPanel[];

/** Tags of the handball live board have a zone, a clock and a corner that fit them alone. */
export const withoutLiveEvents = (events: readonly MatchEvent[]) =>
  events.filter((event) => !isHandballLiveEvent(event));

/**
 * Returns undefined instead of a message about zero, so the result can be passed on as an optional
 * detail.
 */
export function liveEventsLeftOut(events: readonly MatchEvent[]): InBothLanguages | undefined {
  const count = events.filter(isHandballLiveEvent).length;
  if (count === 0) return undefined;
  return {
    en: `Tags of the handball live board are left out: ${count}`,
    ar: `أحداث لوحة كرة اليد المباشرة لا تُعدَّل هنا: ${count}`,
  };
}

/**
 * Stands in for a board id in the group of events that have no board.
 */
export const GENERAL_CHOICE_GROUP = '__general';

/** What the events of one board can be made into; without a board, what the catalogue knows. */
interface ChoiceGroup {
  id: string;
  board: TagPanel | undefined;
  choices: EventTypeChoice[];
}

/**
 * What the text in the type field of an edit resolves to. The board is undefined for a choice from
 * the catalogue.
 */
interface PickedType {
  board: TagPanel | undefined;
  choice: EventTypeChoice;
}

export interface BulkEdit {
  team: 'keep' | TeamSide | 'swap';
  /** "auto" leaves it to the time of the event. */
  half: 'keep' | 'auto' | (typeof HALF_OPTIONS)[number];
  /** "<group id>::<choice key>", or empty. */
  type: string;
  /**
   * Has an effect only together with a new type; on its own it changes nothing.
   */
  clearOldSubTags: boolean;
  /**
   * "set" needs category and value, "remove" needs the category and takes the value as an optional
   * limit, and "clear" reads neither.
   */
  subTagMode: 'keep' | 'set' | 'remove' | 'clear';
  category: string;
  value: string;
}

export const NO_CHANGE: BulkEdit = {
  team: 'keep',
  half: 'keep',
  type: '',
  clearOldSubTags: false,
  subTagMode: 'keep',
  category: '',
  value: '',
};

/**
 * The other three fields are left out on purpose of the rule: clearing old sub-tags depends on a
 * type, and category and value depend on the sub-tag mode.
 */
export const changesNothing = ({ team, half, type, subTagMode }: BulkEdit): boolean =>
  team === 'keep' && half === 'keep' && subTagMode === 'keep' && !type;

export function bulkChoiceGroups(
  events: readonly MatchEvent[],
  boards: Boards,
  activeId?: string | null,
): ChoiceGroup[] {
  // The set compares boards by reference, and undefined counts as one entry. Ten events on two
  // boards and five without any give three groups, in the order in which they first occur.
  const found = new Set(events.map((event) => resolveEventPanel(event, boards, activeId)));
  return Array.from(found, (board) => ({
    id: board?.id ?? GENERAL_CHOICE_GROUP,
    board,
    choices: board ? panelEventTypeChoices(board) : catalogueEventTypeChoices(),
  }));
}

export const typeValue = (group: ChoiceGroup, choice: EventTypeChoice) => `${group.id}::${choice.key}`;

/**
 * Builds the text of each choice and compares it, instead of cutting the value apart, so an id or
 * key may itself contain colons. An empty value matches nothing, since each built text has at
 * least the separator.
 */
export function pickedType(groups: readonly ChoiceGroup[], value: string): PickedType | undefined {
  for (const group of groups) {
    const choice = group.choices.find((known) => typeValue(group, known) === value);
    if (choice) return { board: group.board, choice };
  }
  return undefined;
}

/** Each category once, under its first spelling, with the values of all. */
export function mergeSubTagGroups(...lists: (readonly SubTagGroup[])[]): SubTagGroup[] {
  // For example, Zone with Left followed by zone with Left and Right gives a single Zone with Left
  // and Right. Lists passed earlier decide the spelling and the order.
  const merged = new Map<string, { category: string; values: Set<string> }>();
  for (const { category, values } of lists.flat()) {
    const key = category.toLowerCase();
    const group = merged.get(key) ?? { category, values: new Set() };
    for (const value of values) group.values.add(value);
    merged.set(key, group);
  }
  return Array.from(merged.values(), ({ category, values }) => ({ category, values: [...values] }));
}

/**
 * Matches in any case of letters, so "half" and "Half" are the same category.
 */
const isHalf = (category: string) => category.toLowerCase() === 'half';
/** Such sub-tags carry what is no answer of the analyst, e.g. the receiving player. */
const isInternal = (category: string) => category.startsWith('__');
/**
 * Asked wherever sub-tags are cleared as a whole. A half can still be replaced through its own
 * field of the edit.
 */
const staysForever = ({ category }: SubTag) => isInternal(category) || isHalf(category);

/** What the sub-tag fields suggest. */
export function bulkSubTagGroups(
  events: readonly MatchEvent[],
  picked: PickedType | undefined,
  boards: Boards,
  activeId?: string | null,
): SubTagGroup[] {
  // Stays undefined for a choice from the catalogue or one that belongs to no button; the
  // suggestions then come from the events.
  const button = picked?.board?.buttons.find(({ id }) => id === picked.choice.buttonId);
  // With a new button picked, its own groups are the whole answer, and what the events carry now
  // is not suggested.
  if (picked?.board && button) return buttonSubTagGroups(picked.board, button);
  // A thousand events are of a few kinds only.
  const kinds = new Map(
    events.map((event) => {
      const { panelId, panelName, panelKind, type, eventLabel } = event;
      // The key holds the fields that tell the kinds apart. A later event of the same kind
      // replaces the earlier one, so the lookups below run once per kind and not once per event.
      return [JSON.stringify([panelId, panelName, panelKind, type, eventLabel]), event];
    }),
  );
  const offered = [...kinds.values()].map((event) => {
    const { choices } = eventTypeChoicesForEvent(event, boards, activeId);
    return subTagGroupsForChoice(event, boards, currentEventTypeChoice(event, choices).key, activeId);
  });
  // Each sub-tag becomes a group with one value, and the merge joins them. They come after the
  // offered groups, whose spelling therefore wins.
  const own = events
    .flatMap(({ subTags = [] }) => subTags)
    .filter((tag) => !staysForever(tag))
    .map(({ category, value }) => ({ category, values: [value] }));
  return mergeSubTagGroups(...offered, own);
}

/** What is missing before the edit can be applied. */
export function bulkEditProblem({ subTagMode, category, value }: BulkEdit): InBothLanguages | null {
  // Trimmed in the same way as when the edit is applied, so a category of mere spaces counts as
  // missing.
  const isNamed = category.trim() !== '' && !isInternal(category.trim());
  if (subTagMode === 'set' && !(isNamed && value.trim())) {
    return { en: 'Pick a sub-tag category and value', ar: 'اختر التصنيف والقيمة للتاج الفرعي' };
  }
  if (subTagMode === 'remove' && !isNamed) {
    return { en: 'Pick the category to remove', ar: 'اختر التصنيف المراد حذفه' };
  }
  return null;
}

/**
 * Whatever is not "away" counts as home. The next function follows the same rule, so a swap can't
 * end on the side where it began.
 */
const sideOf = (teamId: string): TeamSide => (teamId === 'away' ? 'away' : 'home');
const otherSide = (teamId: string): TeamSide => (teamId === 'away' ? 'home' : 'away');

/** The event goes over to the other team. Players of the team that it leaves can't have done it. */
export function teamPatch(
  event: MatchEvent,
  to: TeamSide | 'swap',
  players: readonly Player[],
): EventPatch | null {
  const teamId = to === 'swap' ? otherSide(event.teamId) : to;
  // Null means that there is nothing to move, which callers can tell from a patch.
  if (teamId === sideOf(event.teamId) || isHandballLiveEvent(event)) return null;
  // True only for a known player of the side that is left. An unknown id is no proof, so it stays
  // on the event.
  const staysBehind = (playerId: string | undefined) => {
    const player = players.find(({ id }) => id === playerId);
    return player !== undefined && sideOf(player.teamId) !== teamId;
  };
  const patch: EventPatch = { teamId };
  // A missing player is an empty text, while a missing receiver is undefined.
  if (staysBehind(event.playerId)) patch.playerId = '';
  if (staysBehind(event.receiverId)) {
    patch.receiverId = undefined;
    // The note names the receiver too and has to lose that part: "→ 7 Ali • @ (1,2)" becomes "@
    // (1,2)". A note with nothing left becomes undefined.
    if (event.notes) patch.notes = withReceiverNote(event.notes, players, undefined) || undefined;
  }
  return patch;
}

/**
 * The order of the steps matters. Old sub-tags are cleared first, then the half is replaced, and
 * the sub-tag of the edit comes last; otherwise a value set along with a new type would be cleared
 * again.
 */
function editedSubTags(subTags: readonly SubTag[], edit: BulkEdit, hasNewType: boolean): SubTag[] {
  const { half, subTagMode } = edit;
  const category = edit.category.trim();
  const value = edit.value.trim();
  const isNamed = (tag: SubTag) => tag.category.toLowerCase() === category.toLowerCase();

  // Works on a copy, because the half is pushed onto this list and the event must keep its own.
  let tags = [...subTags];
  if (hasNewType && edit.clearOldSubTags) tags = tags.filter(staysForever);
  if (half !== 'keep') {
    // The old half goes in both cases. With "auto" none is put in its place.
    tags = tags.filter((tag) => !isHalf(tag.category));
    if (half !== 'auto') tags.push({ category: 'Half', value: half });
  }
  if (subTagMode === 'set') tags = [...tags.filter((tag) => !isNamed(tag)), { category, value }];
  // Without a value the whole category is removed. With one, a sub-tag stays if its value differs:
  // removing Zone with Right leaves Zone=Left alone. The value is compared with its case, unlike
  // the category.
  if (subTagMode === 'remove') tags = tags.filter((tag) => !isNamed(tag) || (value && tag.value !== value));
  if (subTagMode === 'clear') tags = tags.filter(staysForever);
  return tags;
}

export function bulkEditPatch(
  event: MatchEvent,
  edit: BulkEdit,
  picked: PickedType | undefined,
  players: readonly Player[],
): EventPatch {
  // A team move that yields null becomes an empty patch, so the other changes of the edit still
  // apply.
  const patch: EventPatch = (edit.team !== 'keep' && teamPatch(event, edit.team, players)) || {};
  if (picked) {
    const { board, choice } = picked;
    Object.assign(patch, { type: choice.eventType, eventLabel: choice.label });
    // The board is written only for a choice that is one of its buttons. Otherwise the patch
    // leaves the board of the event alone.
    if (board && choice.buttonId) {
      Object.assign(patch, { panelId: board.id, panelName: board.name, panelKind: panelKindOf(board) });
    }
  }
  // Without this check a mere move to a team would also write the sub-tags of each event.
  const touchesSubTags =
    edit.half !== 'keep' || edit.subTagMode !== 'keep' || (picked !== undefined && edit.clearOldSubTags);
  if (touchesSubTags) {
    const subTags = editedSubTags(event.subTags ?? [], edit, picked !== undefined);
    // An empty list is stored as undefined, the same as for an event that had no sub-tags.
    patch.subTags = subTags.length > 0 ? subTags : undefined;
  }
  return patch;
}

/** The same event once more, at another time of the video. */
export function duplicateOf(event: MatchEvent, timestamp: number): Parameters<AddEvent> {
  // Negative when the copy goes to an earlier time. Both ends of the clip move by this much and
  // stop at 0, the start of the video.
  const moved = timestamp - event.timestamp;
  const { x, y, endX, endY, receiverId, playerId, teamId, startClip, endClip } = event;
  const { panelId, panelName, panelKind, eventLabel } = event;
  const extras = {
    timestamp,
    x,
    y,
    endX,
    endY,
    receiverId,
    playerId,
    teamId,
    panelId,
    panelName,
    panelKind,
    eventLabel,
    startClip: startClip === undefined ? undefined : Math.max(0, startClip + moved),
    endClip: endClip === undefined ? undefined : Math.max(0, endClip + moved),
  };
  // Each sub-tag is copied, so the new event shares none of these objects with the old one. The
  // order is that of the parameters for adding an event.
  return [event.type, event.notes, event.subTags?.map((tag) => ({ ...tag })), extras];
}

/**
 * All copies get the same time, whatever the distance between the originals was.
 */
export const duplicatesOf = (events: readonly MatchEvent[], timestamp: number) =>
  withoutLiveEvents(events).map((event) => duplicateOf(event, timestamp));
