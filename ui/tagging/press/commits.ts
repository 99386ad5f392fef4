import { addDraft, findButton } from './buttonEvent';
import { settlePendingEvent, settleSubTagPick, toggledDraft } from './openQuestions';
import { placeStored, tagCancelled, tagConfirmed } from './pressNotices';
import type { EventPlace, PendingSubTagPick, PitchPoint, PressState } from './pressState';
import { type Moment, type PressStep, say, step } from './pressStep';

/** The answers to what a press left open. */

export const confirmPendingEvent = (state: PressState, at: Moment): PressStep => {
  const { state: next, effects } = settlePendingEvent(state, at);
  return { state: { ...next, expandedButtonId: null }, effects };
};

export const cancelPendingEvent = (state: PressState): PressStep =>
  step({ ...state, pendingEvent: null, expandedButtonId: null });

export const toggleSubTagOfPick = (state: PressState, category: string, value: string): PressStep =>
  step(
    state.subTagPick ? { ...state, subTagPick: toggledDraft(state.subTagPick, { category, value }) } : state,
  );

// The labels lit by now belong to the recording that runs, not to the one that the card asks about: they stay.
export function confirmSubTagPick(state: PressState, at: Moment): PressStep {
  const { state: next, effects } = settleSubTagPick(state, at);
  const said = tagConfirmed(state.subTagPick?.label ?? '');
  return {
    state: next,
    effects: effects.map((effect) => (effect.do === 'add' ? { ...effect, said } : effect)),
  };
}

const SAME_SECONDS = 0.001;

const withoutClipOf = (state: PressState, { btnId, startClip, endClip }: PendingSubTagPick): PressState => ({
  ...state,
  clips: state.clips.filter(
    (clip) =>
      clip.buttonId !== btnId ||
      Math.abs(clip.startTime - startClip) >= SAME_SECONDS ||
      Math.abs(clip.endTime - endClip) >= SAME_SECONDS,
  ),
});

export function cancelSubTagPick(state: PressState): PressStep {
  const { subTagPick } = state;
  if (!subTagPick) return step(state);
  return step({ ...withoutClipOf(state, subTagPick), subTagPick: null }, say(tagCancelled(subTagPick.label)));
}

const questionOf = (state: PressState, buttonId: string) => ({
  pendingEvent: state.pendingEvent?.buttonId === buttonId ? state.pendingEvent : null,
  subTagPick: state.subTagPick?.btnId === buttonId ? state.subTagPick : null,
});

/** The place completes an event, or goes to the open question of its button. */
export function confirmPitchLocation(
  state: PressState,
  start: PitchPoint,
  end: PitchPoint | undefined,
  at: Moment,
): PressStep {
  const { pitchPick } = state;
  const button = pitchPick && findButton(at.boards, pitchPick.btnId);
  if (!button) return step(state);
  const place: EventPlace = { start, end };
  const closed = { ...state, pitchPick: null };
  if (pitchPick.awaiting) {
    const said = placeStored(button.label);
    return step(closed, addDraft({ ...pitchPick.awaiting, place }, button, at, { said }));
  }
  const { pendingEvent, subTagPick } = questionOf(state, button.id);
  if (pendingEvent) return step({ ...closed, pendingEvent: { ...pendingEvent, place } });
  return step(subTagPick ? { ...closed, subTagPick: { ...subTagPick, place } } : closed);
}

export function cancelPitchLocation(state: PressState): PressStep {
  const { pitchPick } = state;
  if (!pitchPick) return step(state);
  const closed = { ...state, pitchPick: null };
  if (pitchPick.awaiting) return step(closed);
  const { pendingEvent, subTagPick } = questionOf(state, pitchPick.btnId);
  if (pendingEvent) return cancelPendingEvent(closed);
  return subTagPick ? cancelSubTagPick(closed) : step(closed);
}
