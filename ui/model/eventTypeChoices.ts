/*
 * Works out what a tagged event can be changed into and which sub-tags go with each choice. The
 * event is first traced to its board; the runnable buttons of that board become the choices, or
 * the whole catalogue when no board is found. The choice that fits the event is then picked out
 * and put in front if the list lacks it. The key of a choice later leads back to its button, whose
 * label buttons, own groups or linked descriptors decide the sub-tags. Handball live events skip
 * the boards: they swap only among live results and get no sub-tags.
 */
import type { MatchEvent } from '../core/data/records';
import { cleanLabel } from './cleanLabel';
import { EVENT_TYPE_LABELS, EVENT_TYPES } from './eventTypes';
import {
  HB_LIVE_EVENT_TYPES,
  HB_LIVE_RESULTS,
  hbResultLabelForPhase,
  hbSubTagValue,
  isHandballLiveEvent,
} from './handballLive/liveEvents';
import {
  catalogueSubTagGroups,
  descriptorScaleGroups,
  resolveSubTagGroups,
  subTagGroupsOfType,
} from './subTagGroups';
import {
  isDetailedFlowPanel,
  isQuickFlowPanel,
  panelKindOf,
  type SubTagGroup,
  type TagButtonConfig,
  type TagPanel,
} from './tagPanel';

type LabelFields = Pick<MatchEvent, 'type' | 'eventLabel'>;
type BoardFields = LabelFields & Pick<MatchEvent, 'panelId' | 'panelName' | 'panelKind'>;
type Boards = readonly TagPanel[];

/** What an event can be made into: mostly one of the buttons of its board. */
export interface EventTypeChoice {
  /**
   * Names the choice within its list; subTagGroupsForChoice finds the choice again by it. A
   * button's id, else `type:label`; a bare type for catalogue and live choices; `_current:type`
   * for an event that matches nothing offered.
   */
  key: string;
  /**
   * Unset when the choice has no button or the button has no id; the button is then searched by
   * label or type.
   */
  buttonId?: string;
  eventType: string;
  label: string;
}

const typeLabel = (type: string) => cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type);

/** Whether the button makes events by itself. */
export const isRunnableButton = ({
  disabled,
  type,
  mode,
}: Pick<TagButtonConfig, 'disabled' | 'type' | 'mode'>) =>
  !disabled && type !== 'descriptor' && mode !== 'label';

/** The only board with such a button; none when there are several. */
function onlyBoardWith(boards: Boards, matches: (button: TagButtonConfig) => boolean): TagPanel | undefined {
  const found = boards.filter(({ buttons }) =>
    buttons.some((button) => isRunnableButton(button) && matches(button)),
  );
  // Two matching boards say nothing about the origin: with a 'pass' button on both, the result is
  // undefined and the caller goes on to its next guess.
  return found.length === 1 ? found[0] : undefined;
}

/** The board that an event came from, also when the board was renamed or imported anew since then. */
export function resolveEventPanel(
  { type, eventLabel, panelId, panelName, panelKind }: BoardFields,
  boards: Boards,
  activeId?: string | null,
): TagPanel | undefined {
  // The id goes before the name, so a renamed board is still found. An empty id or name skips its
  // search instead of matching a board whose field is empty too.
  const known =
    (panelId && boards.find(({ id }) => id === panelId)) ||
    (panelName && boards.find(({ name }) => name === panelName));
  if (known) return known;
  // The buttons of other individual boards ask other questions.
  if (panelKind === 'individual') return boards.find(isQuickFlowPanel);
  // From here on the guesses get weaker, so their order matters: first board of the same kind,
  // then a label or a type that a single board has, and last the active board.
  const label = eventLabel?.trim();
  return (
    (panelKind && boards.find((board) => panelKindOf(board) === panelKind)) ||
    (label && onlyBoardWith(boards, (button) => button.label === label)) ||
    onlyBoardWith(boards, (button) => button.eventType === type) ||
    (activeId ? boards.find(({ id }) => id === activeId) : undefined)
  );
}

export function panelEventTypeChoices(board: TagPanel): EventTypeChoice[] {
  const choices = new Map<string, EventTypeChoice>();
  for (const button of board.buttons.filter(isRunnableButton)) {
    const { id, eventType, label } = button;
    // Boards from files may lack ids.
    const key = id || `${eventType}:${label}`;
    // The first button wins on equal keys. Buttons without an id merge only if both type and label
    // agree.
    if (choices.has(key)) continue;
    choices.set(key, { key, buttonId: id || undefined, eventType, label: label || typeLabel(eventType) });
  }
  return [...choices.values()];
}

export const catalogueEventTypeChoices = (): EventTypeChoice[] =>
  EVENT_TYPES.map(({ type, label }) => ({ key: type, eventType: type, label }));

export function currentEventTypeChoice(
  { type, eventLabel }: LabelFields,
  choices: readonly EventTypeChoice[],
): EventTypeChoice {
  // The label goes before the type because buttons can share a type: with 'Shot left' and 'Shot
  // right' both of type 'shot', an event labelled 'Shot right' gets the second, while its type
  // alone would give the first.
  const label = eventLabel?.trim();
  return (
    (label && choices.find((choice) => choice.label === label)) ||
    choices.find(({ eventType }) => eventType === type) || {
      key: `_current:${type}`,
      eventType: type,
      label: label || typeLabel(type),
    }
  );
}

interface EventTypeChoices {
  panel: TagPanel | undefined;
  choices: EventTypeChoice[];
  selected: EventTypeChoice;
}

/** Only one live type can take the place of another: no figure of theirs counts the rest. */
const liveChoices = (event: BoardFields & Pick<MatchEvent, 'subTags'>): EventTypeChoice[] =>
  HB_LIVE_RESULTS.map((result) => {
    // The phase only changes the wording of the labels. Any value but 'defense', a missing sub-tag
    // included, counts as attack.
    const phase = hbSubTagValue(event, 'HbPhase') === 'defense' ? 'defense' : 'attack';
    const eventType = HB_LIVE_EVENT_TYPES[result];
    return { key: eventType, eventType, label: hbResultLabelForPhase(result, false, phase) };
  });

export function eventTypeChoicesForEvent(
  event: BoardFields & Pick<MatchEvent, 'subTags'>,
  boards: Boards,
  activeId?: string | null,
): EventTypeChoices {
  if (isHandballLiveEvent(event)) {
    const choices = liveChoices(event);
    return { panel: undefined, choices, selected: choices.find(({ key }) => key === event.type)! };
  }
  const panel = resolveEventPanel(event, boards, activeId);
  const offered = panel ? panelEventTypeChoices(panel) : catalogueEventTypeChoices();
  const selected = currentEventTypeChoice(event, offered);
  // `includes` compares by identity. That works because currentEventTypeChoice returns the very
  // object from the list on a hit and builds a new one only on a miss.
  const choices = offered.includes(selected) ? offered : [selected, ...offered];
  return { panel, choices, selected };
}

/** What the board's label buttons can say of the button's events. */
export function labelButtonSubTagGroups(board: TagPanel, button: TagButtonConfig): SubTagGroup[] {
  const groups = new Map<string, Set<string>>();
  for (const { mode, labelTargets, subCategory, label } of board.buttons) {
    if (mode !== 'label' || !labelTargets?.includes(button.id)) continue;
    const category = subCategory?.trim() || 'Label';
    // Label buttons with the same category feed one group; the Set drops repeated labels and keeps
    // the board's order.
    groups.set(category, (groups.get(category) ?? new Set()).add(label));
  }
  return Array.from(groups, ([category, values]) => ({ category, values: [...values] }));
}

const hasCategory = (groups: readonly SubTagGroup[], category: string): boolean =>
  groups.some((group) => group.category.toLowerCase() === category.toLowerCase());

export function buttonSubTagGroups(board: TagPanel, button: TagButtonConfig): SubTagGroup[] {
  const labels = labelButtonSubTagGroups(board, button);
  // Label buttons aimed at this button replace all other sources; nothing is merged with them.
  if (labels.length > 0) return labels;
  const linked = (button.linkedCompanions ?? [])
    .map((id) => board.buttons.find((other) => other.id === id))
    .filter((other) => other?.type === 'descriptor') as TagButtonConfig[];
  // Where tagging takes them: else an edited event would name one thing in two ways.
  const factory = subTagGroupsOfType(button.eventType);
  const groups = resolveSubTagGroups({ parent: button, linked, factory }) ?? [];
  // An empty customSubTagGroups array counts as the button's own too, so the rating scales stay
  // away from it.
  const hasOwn = button.useCustomSubTags || Array.isArray(button.customSubTagGroups);
  if (hasOwn || !isDetailedFlowPanel(board)) return groups;
  // A scale is left out when its category is there in any letter case: an existing 'decision'
  // group keeps 'Decision' from being added.
  return [...groups, ...descriptorScaleGroups().filter(({ category }) => !hasCategory(groups, category))];
}

export function subTagGroupsForChoice(
  event: BoardFields & Pick<MatchEvent, 'subTags'>,
  boards: Boards,
  key: string,
  activeId?: string | null,
): SubTagGroup[] {
  if (isHandballLiveEvent(event)) return [];
  // Builds the list anew, so the key must come from a list made with the same event, boards and
  // active id.
  const { panel, choices } = eventTypeChoicesForEvent(event, boards, activeId);
  const choice = choices.find((known) => known.key === key);
  const button =
    choice &&
    panel?.buttons.find((known) =>
      choice.buttonId
        ? known.id === choice.buttonId
        : isRunnableButton(known) && (known.label === choice.label || known.eventType === choice.eventType),
    );
  // Without a button the catalogue answers for the chosen type, and an unknown key falls back to
  // the event's present type.
  return panel && button
    ? buttonSubTagGroups(panel, button)
    : catalogueSubTagGroups(choice?.eventType ?? event.type);
}
