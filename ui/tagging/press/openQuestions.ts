import type { MatchEvent, SubTag, TeamSide } from '../../core/data/records';
import { findButton } from './buttonEvent';
import { individualTagResult, withReceiverIn } from './individualTag';
import { playerFields } from './playerEvent';
import type { EventDraft, IndividualTagResult, PressState, Selection } from './pressState';
import { type Effect, type Moment, type PressStep, step } from './pressStep';
import { toggleSubTag } from './toggleSubTag';

/*
 * A press often leaves a question open: sub-tags, a place, a player. An analyst in the flow of a match goes on
 * without answering. The event is stored already, with each answer given so far: whatever takes a question's place
 * only closes it.
 */

type Settle = (state: PressState, at: Moment) => PressStep;

/** What stands over the window beside the question for an event's sub-tags closes with it. */
export const withoutPicksOf = (state: PressState, eventId: string): PressState => ({
  ...state,
  playerPick: state.playerPick?.eventId === eventId ? null : state.playerPick,
  pitchPick: state.pitchPick?.eventId === eventId ? null : state.pitchPick,
});

export const withoutPendingEvent = (state: PressState): PressState =>
  state.pendingEvent ? { ...withoutPicksOf(state, state.pendingEvent.eventId), pendingEvent: null } : state;

export const withoutSubTagPick = (state: PressState): PressState =>
  state.subTagPick ? { ...withoutPicksOf(state, state.subTagPick.eventId), subTagPick: null } : state;

const squadOf = (teamId: TeamSide, { homePlayers, awayPlayers }: Moment) =>
  teamId === 'home' ? homePlayers : awayPlayers;

export const selectionOf = (at: Moment): Selection => ({
  teamId: at.teamId,
  playerId: squadOf(at.teamId, at).find(({ id }) => id === at.playerId)?.id ?? '',
});

/** What is answered so far. Beside the board, the selected player is the one whom the analyst sees marked. */
function answerSoFar({ quickPending, detailedFlow }: PressState, at: Moment): IndividualTagResult {
  const selected = selectionOf(at);
  const by = detailedFlow?.by ?? { teamId: selected.teamId, id: selected.playerId };
  const open = quickPending ?? detailedFlow;
  if (!open) return { teamId: by.teamId, primaryId: by.id, subTags: [] };
  return individualTagResult(withReceiverIn(open.answers, squadOf(by.teamId, at), by.id), open, by);
}

/** Stores what is answered about a player's action so far. */
export const keepAnswers: Settle = (state, at) => {
  const open = state.quickPending ?? state.detailedFlow;
  const button = open && findButton(at.boards, open.btnId);
  if (!button) return step(state);
  const patch = playerFields(answerSoFar(state, at), button, at);
  return step(state, { do: 'complete', eventId: open.eventId, patch });
};

export const settlePlayerFlow: Settle = (state, at) => {
  const open = state.quickPending ?? state.detailedFlow;
  if (!open) return step(state);
  // One that this very press has opened has no answers yet.
  const { effects } = at.isStored(open.eventId) ? keepAnswers(state, at) : step(state);
  return step({ ...state, quickPending: null, detailedFlow: null }, ...effects);
};

/** Once nothing is asked about a player's action any more, the selection is again the user's own. */
export function withSelectionBack({ state, effects }: PressStep): PressStep {
  const { selectedNext, quickPending, detailedFlow } = state;
  if (!selectedNext || quickPending || detailedFlow) return { state, effects };
  return step({ ...state, selectedNext: null }, ...effects, { do: 'select', ...selectedNext });
}

export const settleQuestions: Settle = (state, at) =>
  settlePlayerFlow({ ...state, pendingEvent: null, subTagPick: null, playerPick: null, pitchPick: null }, at);

/**
 * Undo and the event list change events while something about them is asked: nothing is asked about one that is gone,
 * and the question for sub-tags shows those that the event has by now.
 */
export function withStoredEvents(
  state: PressState,
  findEvent: (eventId: string) => MatchEvent | undefined,
): PressState {
  const kept = <Question extends { eventId: string }>(question: Question | null) =>
    question && findEvent(question.eventId) ? question : null;
  const asStored = <Draft extends EventDraft>(draft: Draft | null) => {
    const event = draft && findEvent(draft.eventId);
    if (!event) return null;
    const { subTags = [] } = event;
    return JSON.stringify(subTags) === JSON.stringify(draft.subTags) ? draft : { ...draft, subTags };
  };
  const next = {
    ...state,
    pendingEvent: asStored(state.pendingEvent),
    subTagPick: asStored(state.subTagPick),
    quickPending: kept(state.quickPending),
    detailedFlow: kept(state.detailedFlow),
    playerPick: kept(state.playerPick),
    pitchPick: kept(state.pitchPick),
  };
  return Object.entries(next).every(([name, value]) => value === state[name as keyof PressState])
    ? state
    : next;
}

const toggledDraft = <Draft extends EventDraft>(draft: Draft, { category, value }: SubTag): Draft => ({
  ...draft,
  subTags: toggleSubTag(draft.subTags, category, value),
});

const keptSubTags = ({ eventId, subTags }: EventDraft): Effect => ({
  do: 'complete',
  eventId,
  patch: { subTags: subTags.length > 0 ? subTags : undefined },
});

/** Puts a sub-tag on the open question, or takes it off again. Null when no such question is open. */
export function toggleInQuestion(
  state: PressState,
  belongs: (question: { buttonId: string; eventId: string }) => boolean,
  tag: SubTag,
): PressStep | null {
  const { pendingEvent, subTagPick } = state;
  if (pendingEvent && belongs(pendingEvent)) {
    const next = toggledDraft(pendingEvent, tag);
    return step({ ...state, pendingEvent: next }, keptSubTags(next));
  }
  if (subTagPick && belongs({ buttonId: subTagPick.btnId, eventId: subTagPick.eventId })) {
    const next = toggledDraft(subTagPick, tag);
    return step({ ...state, subTagPick: next }, keptSubTags(next));
  }
  return null;
}
