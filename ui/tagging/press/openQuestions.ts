import type { MatchEvent, SubTag, TeamSide } from '../../core/data/records';
import { clicksOf, findButton } from './buttonEvent';
import { individualTagResult, withReceiverIn } from './individualTag';
import { playerFields } from './playerEvent';
import type { EventDraft, IndividualTagResult, PressState, RecordingChip } from './pressState';
import { type Effect, inTurn, type Moment, type PressStep, step } from './pressStep';
import { toggleSubTag } from './toggleSubTag';

/*
 * A press often leaves a question open: sub-tags, a place, a player. An analyst in the flow of a match goes on
 * without answering. The event is stored already, with each answer given so far: whatever takes a question's place
 * only counts its clicks.
 */

type Settle = (state: PressState, at: Moment) => PressStep;

/** The last question about an event is closed. */
export const counted = (
  draft: EventDraft,
  buttonId: string,
  { boards }: Pick<Moment, 'boards'>,
): Effect & { do: 'complete' } => ({
  do: 'complete',
  eventId: draft.eventId,
  patch: {},
  clicks: findButton(boards, buttonId) ? clicksOf(draft, buttonId, boards) : [],
});

/** What stands over the window beside the question for an event's sub-tags closes with it. */
export const withoutPicksOf = (state: PressState, eventId: string): PressState => ({
  ...state,
  playerPick: state.playerPick?.eventId === eventId ? null : state.playerPick,
  pitchPick: state.pitchPick?.eventId === eventId ? null : state.pitchPick,
});

export const settlePendingEvent: Settle = (state, at) => {
  const { pendingEvent } = state;
  if (!pendingEvent) return step(state);
  const next = { ...withoutPicksOf(state, pendingEvent.eventId), pendingEvent: null };
  return step(next, counted(pendingEvent, pendingEvent.buttonId, at));
};

export const settleSubTagPick: Settle = (state, at) => {
  const { subTagPick } = state;
  if (!subTagPick) return step(state);
  const next = { ...withoutPicksOf(state, subTagPick.eventId), subTagPick: null };
  return step(next, counted(subTagPick, subTagPick.btnId, at));
};

/** The questions that stand over the window. */
export const settlePicks: Settle = (state, at) => {
  const open = [state.playerPick, state.pitchPick];
  return step(
    { ...state, playerPick: null, pitchPick: null },
    ...open.flatMap((pick) => (pick?.awaiting ? [counted(pick.awaiting, pick.btnId, at)] : [])),
  );
};

const squadOf = (teamId: TeamSide, { homePlayers, awayPlayers }: Moment) =>
  teamId === 'home' ? homePlayers : awayPlayers;

/** Empty when the selected side has nobody selected. */
export const selectedPlayer = (at: Moment): string =>
  squadOf(at.teamId, at).find(({ id }) => id === at.playerId)?.id ?? '';

/** What is answered so far. Beside the board, the selected player is the one whom the analyst sees marked. */
export function answerSoFar({ quickPending, detailedFlow }: PressState, at: Moment): IndividualTagResult {
  const by = detailedFlow?.by ?? { teamId: at.teamId, id: selectedPlayer(at) };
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
  return step(state, { do: 'complete', eventId: open.eventId, patch, clicks: [] });
};

export const settlePlayerFlow: Settle = (state, at) => {
  const open = state.quickPending ?? state.detailedFlow;
  if (!open) return step(state);
  const clicks = findButton(at.boards, open.btnId) ? [open.btnId] : [];
  return inTurn(
    state,
    (now) => keepAnswers(now, at),
    (now) =>
      step(
        { ...now, quickPending: null, detailedFlow: null },
        { do: 'complete', eventId: open.eventId, patch: {}, clicks },
      ),
  );
};

export const settleQuestions: Settle = (state, at) =>
  inTurn(
    state,
    (now) => settlePendingEvent(now, at),
    (now) => settleSubTagPick(now, at),
    (now) => settlePicks(now, at),
    (now) => settlePlayerFlow(now, at),
  );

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

/** `chip` is the button that sets the sub-tag, if one does. */
function toggledDraft<Draft extends EventDraft>(draft: Draft, tag: SubTag, chip?: RecordingChip): Draft {
  const others = draft.chips.filter(({ category }) => category !== tag.category);
  return {
    ...draft,
    subTags: toggleSubTag(draft.subTags, tag.category, tag.value),
    chips: chip ? [...others, chip] : others,
  };
}

const keptSubTags = ({ eventId, subTags }: EventDraft): Effect => ({
  do: 'complete',
  eventId,
  patch: { subTags: subTags.length > 0 ? subTags : undefined },
  clicks: [],
});

/** Puts a sub-tag on the open question, or takes it off again. Null when no such question is open. */
export function toggleInQuestion(
  state: PressState,
  belongs: (question: { buttonId: string; eventId: string }) => boolean,
  tag: SubTag,
  chip?: RecordingChip,
): PressStep | null {
  const { pendingEvent, subTagPick } = state;
  if (pendingEvent && belongs(pendingEvent)) {
    const next = toggledDraft(pendingEvent, tag, chip);
    return step({ ...state, pendingEvent: next }, keptSubTags(next));
  }
  if (subTagPick && belongs({ buttonId: subTagPick.btnId, eventId: subTagPick.eventId })) {
    const next = toggledDraft(subTagPick, tag, chip);
    return step({ ...state, subTagPick: next }, keptSubTags(next));
  }
  return null;
}
