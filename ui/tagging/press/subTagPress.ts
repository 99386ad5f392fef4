import type { MatchEvent, SubTag } from '../../core/data/records';
import type { TagButtonConfig } from '../../model/tagPanel';
import { eventTypeOfButton, findButton } from './buttonEvent';
import { toggleInQuestion } from './openQuestions';
import { lastEventMarked, tagBeforeChip, tagBeforeSubTag } from './pressNotices';
import type { FixedChip, PressState, RecordingChip } from './pressState';
import { type Effect, type Moment, type PressStep, say, step } from './pressStep';
import { descriptorCategory } from './subTagOffers';
import { hasSubTag, toggleSubTag } from './toggleSubTag';

/** An event tagged at the playhead can lie a moment after it when the player reports its time late. */
const PLAYHEAD_SLACK_SECONDS = 0.5;

/**
 * The event that a late sub-tag belongs to: the last one up to the playhead. Back at minute 10, the events of
 * minute 80 are not meant.
 */
export const latestEvent = (
  { events, time }: Pick<Moment, 'events' | 'time'>,
  fits: (event: MatchEvent) => boolean = () => true,
): MatchEvent | undefined =>
  events.findLast((event) => event.timestamp <= time + PLAYHEAD_SLACK_SECONDS && fits(event));

/** Puts a sub-tag on a stored event, or takes it off again. */
export const toggleOnEvent = (event: MatchEvent, { category, value }: SubTag): Effect => ({
  do: 'setSubTags',
  eventId: event.id,
  subTags: toggleSubTag(event.subTags ?? [], category, value),
});

/** A mark goes, takes the place of the one of its category, or joins the others. */
const toggledMarks = (marks: readonly RecordingChip[], mark: RecordingChip): RecordingChip[] => {
  const others = marks.filter(({ category }) => category !== mark.category);
  const isOn = hasSubTag(marks, mark.category, mark.value);
  return isOn ? others : [...others, mark];
};

/** Null when no such button records. */
function toggleOnRecordings(
  state: PressState,
  belongs: (buttonId: string) => boolean,
  mark: RecordingChip,
): PressStep | null {
  const running = state.recordings.map(({ buttonId }) => buttonId).filter(belongs);
  if (running.length === 0) return null;
  const recordingChips = new Map(state.recordingChips);
  const activeDescriptors = new Set(state.activeDescriptors);
  for (const id of running) {
    const before = recordingChips.get(id) ?? [];
    const marks = toggledMarks(before, mark);
    for (const { buttonId } of before) activeDescriptors.delete(buttonId);
    for (const { buttonId } of marks) activeDescriptors.add(buttonId);
    recordingChips.set(id, marks);
  }
  return step({ ...state, recordingChips, activeDescriptors, expandedButtonId: running.at(-1)! });
}

/** A sub-tag belongs to the open question of its main button, else to its recording, else to its last event. */
const toggleOnOpen = (state: PressState, belongs: (buttonId: string) => boolean, mark: RecordingChip) =>
  toggleInQuestion(state, ({ buttonId }) => belongs(buttonId), mark) ??
  toggleOnRecordings(state, belongs, mark);

/** The last event may be one about which something is still asked. */
const toggleOnLast = (state: PressState, target: MatchEvent, mark: RecordingChip): PressStep => {
  const open = toggleInQuestion(state, ({ eventId }) => eventId === target.id, mark);
  const { state: next, effects } = open ?? step(state, toggleOnEvent(target, mark));
  return step(next, ...effects, say(lastEventMarked(mark.category, mark.value, target.type)));
};

/** A chip of a main button that is no button itself. */
export function pressFixedChip(state: PressState, chipId: string, chip: FixedChip, at: Moment): PressStep {
  const { category, value, parentButtonId } = chip;
  const mark: RecordingChip = { buttonId: chipId, category, value };
  const marked = toggleOnOpen(state, (id) => id === parentButtonId, mark);
  if (marked) return marked;

  const parent = findButton(at.boards, parentButtonId);
  const eventType = parent && eventTypeOfButton(parent);
  const target = latestEvent(at, ({ type }) => type === eventType);
  if (!target) return step(state, say(tagBeforeChip));
  return toggleOnLast(state, target, mark);
}

/** A descriptor button adds its caption to the event of the main buttons that it serves. */
export function pressDescriptor(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  const parents = at.boards
    .flatMap((board) => board.buttons)
    .filter((other) => other.type === 'category' && other.linkedCompanions.includes(button.id));
  const mark = { buttonId: button.id, category: descriptorCategory(button), value: button.label };
  const marked = toggleOnOpen(state, (id) => parents.some((parent) => parent.id === id), mark);
  if (marked) return marked;

  const types = new Set(parents.map(eventTypeOfButton));
  const target = latestEvent(at, ({ type }) => types.size === 0 || types.has(type));
  if (!target) return step(state, say(tagBeforeSubTag));
  return toggleOnLast(state, target, mark);
}
