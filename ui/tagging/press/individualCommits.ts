import { findButton } from './buttonEvent';
import { addPlayerEvent } from './playerEvent';
import type { IndividualTagResult, PressClip, PressState, RecordFirstCommit } from './pressState';
import { type Effect, type Moment, type PressStep, step } from './pressStep';

/** The next tag starts from this one: its side and player stay selected, the receiver probably acts next. */
function answered(
  state: PressState,
  { teamId, primaryId, secondaryId }: IndividualTagResult,
  added: Effect,
): PressStep {
  const suggestedPlayerId = secondaryId ?? state.suggestedPlayerId;
  // A tag left early may name nobody.
  const selected: Effect[] = primaryId ? [{ do: 'select', teamId, playerId: primaryId }] : [];
  return step({ ...state, suggestedPlayerId }, ...selected, added);
}

function confirmFlow(
  state: PressState,
  open: (PressClip & { btnId: string }) | null,
  result: IndividualTagResult,
  at: Moment,
): PressStep {
  const button = open && findButton(at.boards, open.btnId);
  if (!button) return step(state);
  const closed = { ...state, quickPending: null, detailedFlow: null, expandedButtonId: null };
  return answered(closed, result, addPlayerEvent(result, open, button, at));
}

export const confirmQuickIndividualTag = (state: PressState, result: IndividualTagResult, at: Moment) =>
  confirmFlow(state, state.quickPending, result, at);

export const confirmDetailedIndividualTag = (state: PressState, result: IndividualTagResult, at: Moment) =>
  confirmFlow(state, state.detailedFlow, result, at);

export const commitRecordFirstTag = (state: PressState, commit: RecordFirstCommit, at: Moment): PressStep => {
  const { btn } = commit;
  const added = addPlayerEvent(commit, commit, btn, at, {
    panelId: at.board?.id,
    panelName: at.board?.name,
    panelKind: 'individual',
    eventLabel: btn.label,
  });
  return answered(state, commit, added);
};
