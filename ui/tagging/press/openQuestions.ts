import type { SubTag } from '../../core/data/records';
import { addDraft, findButton } from './buttonEvent';
import { individualTagResult, withReceiverIn } from './individualTag';
import { addPlayerEvent } from './playerEvent';
import type { EventDraft, IndividualTagResult, PressState, RecordingChip } from './pressState';
import { type Effect, inTurn, type Moment, type PressStep, step } from './pressStep';
import { toggleSubTag } from './toggleSubTag';

/*
 * A press often leaves a question open: sub-tags, a place, a player. An analyst in the flow of a match goes on
 * without answering, so whatever is about to take a question's place writes its event first, as it stands.
 */

type Settle = (state: PressState, at: Moment) => PressStep;

const written = (draft: EventDraft, buttonId: string, at: Moment): Effect[] => {
  const button = findButton(at.boards, buttonId);
  return button ? [addDraft(draft, button, at)] : [];
};

/** The place that a question of this button waits for is no longer asked for. */
const withoutPlaceOf = (state: PressState, buttonId: string): PressState =>
  state.pitchPick?.btnId === buttonId && !state.pitchPick.awaiting ? { ...state, pitchPick: null } : state;

export const settlePendingEvent: Settle = (state, at) => {
  const { pendingEvent } = state;
  if (!pendingEvent) return step(state);
  const { buttonId } = pendingEvent;
  const next = { ...withoutPlaceOf(state, buttonId), pendingEvent: null };
  return step(next, ...written(pendingEvent, buttonId, at));
};

export const settleSubTagPick: Settle = (state, at) => {
  const { subTagPick } = state;
  if (!subTagPick) return step(state);
  const next = { ...withoutPlaceOf(state, subTagPick.btnId), subTagPick: null };
  return step(next, ...written(subTagPick, subTagPick.btnId, at));
};

export const settlePitchPick: Settle = (state, at) => {
  const { pitchPick } = state;
  if (!pitchPick) return step(state);
  const { awaiting, btnId } = pitchPick;
  return step({ ...state, pitchPick: null }, ...(awaiting ? written(awaiting, btnId, at) : []));
};

/** What is answered so far; the selected player is the one whom the analyst sees marked. */
function answerSoFar({ quickPending }: PressState, at: Moment): IndividualTagResult {
  const { teamId, playerId } = at;
  if (!quickPending) return { teamId, primaryId: playerId, subTags: [] };
  const squad = teamId === 'home' ? at.homePlayers : at.awayPlayers;
  const answers = withReceiverIn(quickPending.answers, squad, playerId);
  return individualTagResult(answers, quickPending, { teamId, id: playerId });
}

export const settlePlayerFlow: Settle = (state, at) => {
  const open = state.quickPending ?? state.detailedFlow;
  if (!open) return step(state);
  const button = findButton(at.boards, open.btnId);
  return step(
    { ...state, quickPending: null, detailedFlow: null },
    ...(button ? [addPlayerEvent(answerSoFar(state, at), open, button, at)] : []),
  );
};

export const settleQuestions: Settle = (state, at) =>
  inTurn(
    state,
    (now) => settlePendingEvent(now, at),
    (now) => settleSubTagPick(now, at),
    (now) => settlePitchPick(now, at),
    (now) => settlePlayerFlow(now, at),
  );

/** `chip` is the button that sets the sub-tag, if one does. */
export function toggledDraft<Draft extends EventDraft>(
  draft: Draft,
  tag: SubTag,
  chip?: RecordingChip,
): Draft {
  const others = draft.chips.filter(({ category }) => category !== tag.category);
  return {
    ...draft,
    subTags: toggleSubTag(draft.subTags, tag.category, tag.value),
    chips: chip ? [...others, chip] : others,
  };
}

/** Puts a sub-tag on the open question, or takes it off again. Null when none of such a button is open. */
export function toggleInQuestion(
  state: PressState,
  belongs: (buttonId: string) => boolean,
  chip: RecordingChip,
): PressState | null {
  const { pendingEvent, subTagPick } = state;
  if (pendingEvent && belongs(pendingEvent.buttonId)) {
    return { ...state, pendingEvent: toggledDraft(pendingEvent, chip, chip) };
  }
  if (subTagPick && belongs(subTagPick.btnId)) {
    return { ...state, subTagPick: toggledDraft(subTagPick, chip, chip) };
  }
  return null;
}
