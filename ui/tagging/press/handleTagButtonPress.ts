import {
  companionButtonIds,
  isEnabledCategoryButton,
  isTeamStatsPanel,
  panelKindOf,
  type TagButtonConfig,
} from '../../model/tagPanel';
import { pressAuto, pressFixedClip } from './clipPress';
import { pressLabel } from './labelPress';
import { withoutPendingEvent } from './openQuestions';
import { halfMissing, linkedStopped, periodMissing, stopRecordingFirst } from './pressNotices';
import type { FixedChip, PressState } from './pressState';
import { inTurn, type Moment, type PressStep, say, step } from './pressStep';
import { startRecording, stopRecording } from './recordingPress';
import { pressDescriptor, pressFixedChip } from './subTagPress';

const HALF_BUTTON_PREFIX = 'ts-half-';

export const isHalfButton = (buttonId: string) => buttonId.startsWith(HALF_BUTTON_PREFIX);

/** The button of a Teams Stats board that shows the half as started. */
export const halfButtonId = (half: string): string =>
  HALF_BUTTON_PREFIX +
  (half.startsWith('Extra') ? 'extra-time' : half.trim().toLowerCase().replace(/\W+/g, '-'));

function pressHalfButton(state: PressState, { label }: TagButtonConfig, at: Moment): PressStep {
  if (state.recordings.length > 0) {
    return step(state, say(stopRecordingFirst));
  }
  if (label === 'Extra Time') {
    return step(state, { do: 'startHalf', half: at.half === 'Extra 1' ? 'Extra 2' : 'Extra 1' });
  }
  return ['1st Half', '2nd Half'].includes(label)
    ? step(state, { do: 'startHalf', half: label })
    : step(state);
}

/** Statistics split these boards by half, so a press needs one. */
function refuseWithoutHalf(state: PressState, at: Moment): PressStep | null {
  if (at.half) return null;
  if (panelKindOf(at.board) === 'individual') return step(state, say(halfMissing));
  return isTeamStatsPanel(at.board) ? step(state, say(periodMissing)) : null;
}

/** What can't run beside the button is pressed once more, which ends it. */
function stopLinked(
  start: PressState,
  button: TagButtonConfig,
  companions: ReadonlySet<string>,
  at: Moment,
): PressStep {
  const running = new Set([...start.recordings.map(({ buttonId }) => buttonId), ...start.activeDescriptors]);
  const linked = (at.board?.buttons ?? []).filter(
    (other) =>
      other.id !== button.id &&
      running.has(other.id) &&
      isEnabledCategoryButton(other) &&
      !companions.has(other.id),
  );
  if (linked.length === 0) return step(start);
  return inTurn(
    start,
    ...linked.map((other) => (now: PressState) => pressButton(now, other, at, { stopsOthers: false })),
    (now) => step(now, say(linkedStopped(linked.length))),
  );
}

function act(
  state: PressState,
  button: TagButtonConfig,
  companions: Set<string>,
  at: Moment,
  press: { isOwnPress: boolean },
): PressStep {
  if (button.mode === 'auto') return pressAuto(state, button, at);
  if (button.postDuration > 0) return pressFixedClip(state, button, at);
  const recording = state.recordings.find(({ buttonId }) => buttonId === button.id);
  return recording
    ? stopRecording(state, recording, button, at, press)
    : startRecording(state, button, companions, at);
}

function pressButton(
  state: PressState,
  button: TagButtonConfig,
  at: Moment,
  { stopsOthers }: { stopsOthers: boolean },
): PressStep {
  const companions = companionButtonIds(button, at.board?.buttons ?? []);
  return inTurn(
    state,
    (now) =>
      stopsOthers && isEnabledCategoryButton(button) ? stopLinked(now, button, companions, at) : step(now),
    (now) => {
      if (button.type === 'descriptor') return pressDescriptor(now, button, at);
      if (button.mode === 'label') return pressLabel(now, button, at);
      return act(withoutPendingEvent(now), button, companions, at, { isOwnPress: stopsOthers });
    },
  );
}

/**
 * Turns a press into events, recordings and questions. The order of the steps counts: a chip or descriptor
 * goes to what is open before anything else may close it.
 */
export function handleTagButtonPress(
  state: PressState,
  { buttonId, chip }: { buttonId: string; chip?: FixedChip },
  at: Moment,
): PressStep {
  if (!at.board) return step(state);
  if (chip) return pressFixedChip(state, buttonId, chip, at);
  const button = at.board.buttons.find(({ id }) => id === buttonId);
  if (!button) return step(state);
  if (isTeamStatsPanel(at.board) && isHalfButton(buttonId)) return pressHalfButton(state, button, at);
  return refuseWithoutHalf(state, at) ?? pressButton(state, button, at, { stopsOthers: true });
}
