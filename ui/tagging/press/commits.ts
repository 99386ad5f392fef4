import { placeFields, playerEventNotes } from '../../model/eventPlace';
import { findButton } from './buttonEvent';
import { toggleInQuestion, withoutPendingEvent, withoutPicksOf, withoutSubTagPick } from './openQuestions';
import { placeStored, tagCancelled, tagConfirmed } from './pressNotices';
import type { PitchPoint, PressState } from './pressState';
import { type Effect, type Moment, type PressStep, say, step } from './pressStep';

/** The answers to what a press left open. */

export const confirmPendingEvent = (state: PressState): PressStep =>
  step({ ...withoutPendingEvent(state), expandedButtonId: null });

const withdraw = (eventId: string): Effect => ({ do: 'withdraw', eventId });

export function cancelPendingEvent(state: PressState): PressStep {
  const { pendingEvent } = state;
  if (!pendingEvent) return step({ ...state, expandedButtonId: null });
  const next = withoutPicksOf(state, pendingEvent.eventId);
  return step({ ...next, pendingEvent: null, expandedButtonId: null }, withdraw(pendingEvent.eventId));
}

export const toggleSubTagOfPick = (state: PressState, category: string, value: string): PressStep =>
  toggleInQuestion(state, ({ eventId }) => eventId === state.subTagPick?.eventId, { category, value }) ??
  step(state);

// The labels lit by now belong to the recording that runs, not to the one that the card asks about: they stay.
export const confirmSubTagPick = (state: PressState): PressStep =>
  state.subTagPick ? step(withoutSubTagPick(state), say(tagConfirmed(state.subTagPick.label))) : step(state);

export function cancelSubTagPick(state: PressState): PressStep {
  const { subTagPick } = state;
  if (!subTagPick) return step(state);
  const next = withoutPicksOf(state, subTagPick.eventId);
  return step(
    { ...next, subTagPick: null },
    withdraw(subTagPick.eventId),
    say(tagCancelled(subTagPick.label)),
  );
}

/** Who did it, and who received. The question for the place follows, where there is one. */
export function confirmPlayerPick(
  state: PressState,
  primaryId: string,
  receiverId: string | undefined,
  at: Moment,
): PressStep {
  const { playerPick, pitchPick } = state;
  const button = playerPick && findButton(at.boards, playerPick.btnId);
  if (!button) return step(state);
  const { eventId, isLast, teamId } = playerPick;
  const notes = playerEventNotes(at, receiverId, undefined);
  const patch = { playerId: primaryId, receiverId, ...(notes && { notes }) };
  // The other side may have been chosen while the clip was recorded.
  const selected: Effect[] = teamId === at.teamId ? [{ do: 'select', teamId, playerId: primaryId }] : [];
  return step(
    {
      ...state,
      playerPick: null,
      pitchPick: pitchPick?.eventId === eventId ? { ...pitchPick, receiverId } : pitchPick,
    },
    ...selected,
    { do: 'complete', eventId, patch, said: isLast ? tagConfirmed(button.label) : undefined },
  );
}

export function confirmPitchLocation(
  state: PressState,
  start: PitchPoint,
  end: PitchPoint | undefined,
  at: Moment,
): PressStep {
  const { pitchPick } = state;
  const button = pitchPick && findButton(at.boards, pitchPick.btnId);
  if (!button) return step(state);
  const { eventId, isLast, receiverId } = pitchPick;
  const place = { start, end };
  const patch = { ...placeFields(place), notes: playerEventNotes(at, receiverId, place) };
  return step(
    { ...state, pitchPick: null },
    { do: 'complete', eventId, patch, said: isLast ? placeStored(button.label) : undefined },
  );
}

/** "Cancel" of the questions for player and place drops the event, whatever else is asked about it. */
export function cancelPick(state: PressState): PressStep {
  const pick = state.playerPick ?? state.pitchPick;
  if (!pick) return step(state);
  if (state.pendingEvent?.eventId === pick.eventId) return cancelPendingEvent(state);
  if (state.subTagPick?.eventId === pick.eventId) return cancelSubTagPick(state);
  return step(withoutPicksOf(state, pick.eventId), withdraw(pick.eventId));
}
