/*
 * Turns the answers about a player's action into a press step, which is the next state plus the
 * effects that select a player and write the event. The quick and the detailed flow work on an
 * event that is already stored, so confirming completes it by its id and cancelling withdraws it.
 * A record-first tag may still be unstored when it is committed, so that path either completes the
 * event or adds it.
 */
import { findButton } from './buttonEvent';
import { addPlayerEvent, playerFields } from './playerEvent';
import { withClip } from './pressClip';
import type { AskedEvent, IndividualTagResult, PressState, RecordFirstCommit } from './pressState';
import { type Effect, type Moment, type PressStep, step } from './pressStep';

/** The next tag starts from this one: its side and player stay selected, the receiver probably acts next. */
function answered(
  state: PressState,
  { teamId, primaryId, secondaryId }: IndividualTagResult,
  stored: Effect,
): PressStep {
  // Without a receiver the earlier suggestion stays.
  const suggestedPlayerId = secondaryId ?? state.suggestedPlayerId;
  // A tag left early may name nobody.
  const selected: Effect[] = primaryId ? [{ do: 'select', teamId, playerId: primaryId }] : [];
  return step({ ...state, suggestedPlayerId }, ...selected, stored);
}

function confirmFlow(
  state: PressState,
  open: (AskedEvent & { btnId: string }) | null,
  result: IndividualTagResult,
  at: Moment,
): PressStep {
  const button = open && findButton(at.boards, open.btnId);
  // With no open question, or a button that is no longer found on the boards, the state comes back
  // as it was and nothing is written.
  if (!button) return step(state);
  const closed = { ...state, quickPending: null, detailedFlow: null, expandedButtonId: null };
  const patch = playerFields(result, button, at);
  return answered(closed, result, { do: 'complete', eventId: open.eventId, patch });
}

export const confirmQuickIndividualTag = (state: PressState, result: IndividualTagResult, at: Moment) =>
  confirmFlow(state, state.quickPending, result, at);

export const confirmDetailedIndividualTag = (state: PressState, result: IndividualTagResult, at: Moment) =>
  confirmFlow(state, state.detailedFlow, result, at);

/** "Cancel" of either flow. */
export function cancelPlayerFlow(state: PressState): PressStep {
  const open = state.quickPending ?? state.detailedFlow;
  if (!open) return step(state);
  return step(
    { ...state, quickPending: null, detailedFlow: null },
    { do: 'withdraw', eventId: open.eventId },
  );
}

export function recordFirstEvent(commit: RecordFirstCommit, at: Moment) {
  const { btn } = commit;
  // The commit is passed twice because `addPlayerEvent` reads the player's answers from the first
  // argument and the event id and clip times from the second.
  return addPlayerEvent(commit, commit, btn, at, {
    panelId: at.board?.id,
    panelName: at.board?.name,
    panelKind: 'individual',
    eventLabel: btn.label,
  });
}

function storeRecordFirst(commit: RecordFirstCommit, at: Moment): Effect {
  const { eventId, btn } = commit;
  // `keepRecordFirstTag` may have stored this id before `commitRecordFirstTag` runs; the patch
  // then updates that event instead of adding it twice.
  return at.isStored(eventId)
    ? { do: 'complete', eventId, patch: playerFields(commit, btn, at) }
    : recordFirstEvent(commit, at);
}

/** The clip has ended, and its questions go on. */
export const keepRecordFirstTag = (state: PressState, commit: RecordFirstCommit, at: Moment): PressStep =>
  step({ ...state, recordFirstEventId: commit.eventId }, storeRecordFirst(commit, at));

/**
 * Only this final commit appends a clip through `withClip`; keeping the tag adds none, so one tag
 * does not end up with two.
 */
export const commitRecordFirstTag = (state: PressState, commit: RecordFirstCommit, at: Moment): PressStep =>
  answered(
    withClip({ ...state, recordFirstEventId: null }, commit.btn, commit, at.now),
    commit,
    storeRecordFirst(commit, at),
  );
