/*
 * Decides what a press on a label marks, and returns the changed state with a notice or an event
 * patch. Labels with targets, and outcome labels, go to the running recordings or else to a
 * question that belongs to a matching button. Other labels open the player flow on an individual
 * board; elsewhere they toggle a sub-tag on the open question or, failing that, on the latest
 * event.
 */
import { GAME_PHASES_OUTCOME_PARENT_IDS } from '../../model/data/footballBoards';
import { panelKindOf, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { openIndividualFlow } from './openIndividualFlow';
import { toggleInQuestion } from './openQuestions';
import { pressClip } from './pressClip';
import {
  eventMarked,
  pendingMarked,
  recordingMarked,
  recordingUnmarked,
  startMainTagFirst,
  tagBeforeLabel,
} from './pressNotices';
import type { PressState, RecordingChip } from './pressState';
import { type Moment, type PressStep, say, step } from './pressStep';
import { latestEvent, toggleOnEvent } from './subTagPress';

/**
 * The text is trimmed and put in lower case but the words are not, so pass them in lower case: "
 * Success " matches "success".
 */
const isWord = (text: string | undefined, ...words: string[]) =>
  words.includes((text ?? '').trim().toLowerCase());

/** "Success" and its like mark the phase that runs, also on boards that name no targets. */
export const isOutcomeLabel = ({ subCategory, label }: TagButtonConfig) =>
  isWord(subCategory, 'outcome') || isWord(label, 'success', 'unsuccess');

/** The category of the sub-tag that a label gives. */
export const labelCategoryOf = (button: TagButtonConfig) =>
  button.subCategory?.trim() || (isOutcomeLabel(button) ? 'Outcome' : 'Label');

/**
 * A button asks for an outcome only with its custom sub-tags switched on and at least one value in
 * an outcome group.
 */
const offersOutcome = (button: TagButtonConfig) =>
  button.mode !== 'label' &&
  Boolean(button.useCustomSubTags) &&
  Boolean(
    button.customSubTagGroups?.some(
      ({ category, values }) => isWord(category, 'outcome') && values.length > 0,
    ),
  );

/** Those of the buttons whose recordings the label marks. */
function markedButtons(buttonIds: string[], button: TagButtonConfig, board: TagPanel | undefined): string[] {
  const named = buttonIds.filter((id) => button.labelTargets?.includes(id));
  // Named targets win. Where none of them is among the given ids, a plain label marks nothing,
  // while an outcome label falls back to the phase buttons and those that ask for an outcome.
  if (named.length > 0 || !isOutcomeLabel(button)) return named;
  const asking = board?.buttons.filter(offersOutcome).map(({ id }) => id) ?? [];
  return buttonIds.filter((id) => GAME_PHASES_OUTCOME_PARENT_IDS.includes(id) || asking.includes(id));
}

/**
 * Marks the running recordings, or takes the mark off where all of them have it. When none runs, the one that has
 * just ended may still ask for it.
 */
function markRecordings(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  const running = state.recordings.map(({ buttonId }) => buttonId);
  const targets = markedButtons(running, button, at.board);
  const category = labelCategoryOf(button);
  const mark: RecordingChip = { buttonId: button.id, category, value: button.label };
  if (targets.length === 0) {
    // Runs the same matching on a list of one, so a question is judged by the rules that apply to
    // a running recording.
    const isMarked = ({ buttonId }: { buttonId: string }) =>
      markedButtons([buttonId], button, at.board).length > 0;
    return toggleInQuestion(state, isMarked, mark) ?? step(state, say(startMainTagFirst));
  }
  const marksOf = (id: string) => state.recordingChips.get(id) ?? [];
  // The mark comes off only where every target has it. With two targets and one marked, the first
  // press marks both and the next clears both.
  const removes = targets.every((id) => marksOf(id).some((known) => known.buttonId === button.id));

  // The map and the set below are copied, so the state passed in stays unchanged.
  const recordingChips = new Map(state.recordingChips);
  for (const id of targets) {
    // A recording holds one chip per category, so "Unsuccess" replaces "Success". The same filter
    // takes out this label's own chip when the mark is removed.
    const others = marksOf(id).filter((known) => known.category !== category);
    recordingChips.set(id, removes ? others : [...others, mark]);
  }
  // Labels of one category exclude each other on the board: all of them are switched off first,
  // then the pressed one is lit unless its mark was just removed.
  const activeDescriptors = new Set(state.activeDescriptors);
  for (const other of at.board?.buttons ?? []) {
    if (other.mode === 'label' && labelCategoryOf(other) === category) activeDescriptors.delete(other.id);
  }
  if (!removes) activeDescriptors.add(button.id);
  return step(
    { ...state, recordingChips, activeDescriptors },
    say(removes ? recordingUnmarked(button.label) : recordingMarked(category, button.label)),
  );
}

/** A label marks a recording, a player's action, the open question or the last event, in this order. */
export function pressLabel(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  // Comes before the board check, so an outcome label on an individual board marks a recording and
  // opens no player flow.
  if (button.labelTargets?.length || isOutcomeLabel(button)) return markRecordings(state, button, at);
  if (panelKindOf(at.board) === 'individual') {
    return openIndividualFlow(state, button, { eventId: at.newEventId(), ...pressClip(button, at) }, at);
  }
  const mark: RecordingChip = { buttonId: button.id, category: labelCategoryOf(button), value: button.label };
  // This label names no target, so whichever sub-tag question is open accepts it.
  const answered = toggleInQuestion(state, () => true, mark);
  if (answered) {
    return { ...answered, effects: [...answered.effects, say(pendingMarked(mark.category, mark.value))] };
  }

  const target = latestEvent(at);
  if (!target) return step(state, say(tagBeforeLabel));
  return step(state, toggleOnEvent(target, mark), say(eventMarked(mark.category, mark.value, target.type)));
}
