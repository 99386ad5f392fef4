/*
 * Ties the press machine to the life of the tagging screen. Each operation hands a step function
 * to `desk.run`, which supplies the current state and, where needed, the moment. The effects of
 * the hook run further steps when the selection, the video or the board changes, and when the
 * screen closes. The desk is made once and reads the newest view through a ref, so the operations
 * stay the same functions while the data under them changes.
 */
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { TagPanel } from '../../model/tagPanel';
import { findButton } from './buttonEvent';
import {
  cancelPendingEvent,
  cancelPick,
  cancelSubTagPick,
  confirmPendingEvent,
  confirmPitchLocation,
  confirmPlayerPick,
  confirmSubTagPick,
  toggleSubTagOfPick,
} from './commits';
import { handleTagButtonPress } from './handleTagButtonPress';
import {
  cancelPlayerFlow,
  commitRecordFirstTag,
  confirmDetailedIndividualTag,
  confirmQuickIndividualTag,
  keepRecordFirstTag,
  recordFirstEvent,
} from './individualCommits';
import { keepAnswers, settleQuestions } from './openQuestions';
import { createPressDesk, type DeskView, type PressDesk } from './pressDesk';
import type {
  DetailedFlowRequest,
  FixedChip,
  IndividualAnswers,
  IndividualTagResult,
  PitchPoint,
  PressState,
  RecordFirstCommit,
} from './pressState';
import { inTurn, type NewEvent, step } from './pressStep';
import { leaveVideo, settleRecordings } from './recordingPress';
import { dropSecondTaps } from './secondTaps';

/** What buttons, cards and panels call. None of these changes while the screen is open. */
const pressOperations = (desk: PressDesk) => ({
  // The video is claimed first. If `claimVideo` returns false, the press is dropped without a
  // step.
  press(buttonId: string, chip?: FixedChip) {
    if (desk.claimVideo()) desk.run((state, at) => handleTagButtonPress(state, { buttonId, chip }, at));
  },
  // One button at most is expanded: pressing the expanded one closes it, pressing another moves
  // the expansion there.
  toggleExpanded: (buttonId: string) =>
    desk.run((state) =>
      step({ ...state, expandedButtonId: state.expandedButtonId === buttonId ? null : buttonId }),
    ),
  confirmPendingEvent: () => desk.run(confirmPendingEvent),
  cancelPendingEvent: () => desk.run(cancelPendingEvent),
  toggleSubTag: (category: string, value: string) =>
    desk.run((state) => toggleSubTagOfPick(state, category, value)),
  confirmSubTagPick: () => desk.run(confirmSubTagPick),
  cancelSubTagPick: () => desk.run(cancelSubTagPick),
  confirmPlayerPick: (primaryId: string, receiverId?: string) =>
    desk.run((state, at) => confirmPlayerPick(state, primaryId, receiverId, at)),
  confirmPitchLocation: (start: PitchPoint, end?: PitchPoint) =>
    desk.run((state, at) => confirmPitchLocation(state, start, end, at)),
  cancelPick: () => desk.run(cancelPick),
  confirmQuickIndividualTag: (result: IndividualTagResult) =>
    desk.run((state, at) => confirmQuickIndividualTag(state, result, at)),
  confirmDetailedIndividualTag: (result: IndividualTagResult) =>
    desk.run((state, at) => confirmDetailedIndividualTag(state, result, at)),
  // `change` gets the answers as they stand when the step runs, not as they were when the card was
  // drawn. With no question pending it isn't called.
  answerQuickPending: (change: (answers: IndividualAnswers) => IndividualAnswers) =>
    desk.run(({ quickPending, ...state }, at) => {
      const answered = quickPending && { ...quickPending, answers: change(quickPending.answers) };
      return keepAnswers({ ...state, quickPending: answered }, at);
    }),
  answerDetailedFlow: (change: (request: DetailedFlowRequest) => DetailedFlowRequest) =>
    desk.run(({ detailedFlow, ...state }, at) =>
      keepAnswers({ ...state, detailedFlow: detailedFlow && change(detailedFlow) }, at),
    ),
  cancelPlayerFlow: () => desk.run(cancelPlayerFlow),
  keepRecordFirstTag: (commit: RecordFirstCommit) =>
    desk.run((state, at) => keepRecordFirstTag(state, commit, at)),
  commitRecordFirstTag: (commit: RecordFirstCommit) =>
    desk.run((state, at) => commitRecordFirstTag(state, commit, at)),
  /** What records, as it would be stored now. */
  running: (): NewEvent[] => {
    // Works out the step that would end the recordings but never runs it. Its new state is thrown
    // away and only the events to be added are read, so recording goes on.
    const { effects } = settleRecordings(desk.state.get(), desk.moment());
    return effects.flatMap((effect) => (effect.do === 'add' ? [effect.event] : []));
  },
  // Builds the event for a commit without running a step, so nothing is stored by this call.
  recordFirstEvent: (commit: RecordFirstCommit) => recordFirstEvent(commit, desk.moment()).event,
  withdrawEvent: (eventId: string) => desk.run((state) => step(state, { do: 'withdraw', eventId })),
  /** Stores what a button records before it goes: without the button nobody knows what it was. */
  settleDeleted(boards: readonly TagPanel[]) {
    const isDeleted = ({ buttonId }: { buttonId: string }) => !findButton(boards, buttonId);
    // Where no recording has lost its button, no step runs at all.
    if (!desk.state.get().recordings.some(isDeleted)) return;
    desk.run((state, at) => settleRecordings(state, at, isDeleted));
  },
  // Clears the suggestion only if it is still this player. A newer one for somebody else stays.
  forgetSuggestion: (playerId: string) =>
    desk.run((state) =>
      step(state.suggestedPlayerId === playerId ? { ...state, suggestedPlayerId: null } : state),
    ),
});

/** The event whose question stands in place of the board, or over it. */
const questionOverBoard = (now: PressState): string | null =>
  (now.quickPending ?? now.detailedFlow ?? now.playerPick ?? now.pitchPick)?.eventId ??
  now.recordFirstEventId;

/** The press machine of the open tagging screen. */
export function usePress(view: DeskView) {
  // The desk outlives many renders. Handing it `view` directly would leave it with the props of
  // the first one.
  const latest = useRef(view);
  // Has no dependency list, so it runs after each commit. It must stay ahead of the other layout
  // effects: they run in the order written, and the one for the video reads `latest.current`.
  useLayoutEffect(() => {
    latest.current = view;
  });
  // The initializer runs on the first render only. The ref is read later, each time the desk asks
  // for the view.
  const [desk] = useState(() => createPressDesk(() => latest.current));
  const operations = useMemo(() => pressOperations(desk), [desk]);

  const { activeVideoId, board } = view;
  const { selectedTeamId, selectedPlayerId } = view.match;
  // biome-ignore lint/correctness/useExhaustiveDependencies: who is selected is an answer to the open question
  useEffect(() => void desk.run(keepAnswers), [desk, selectedTeamId, selectedPlayerId]);

  // Layout effects run before the passive effects of the same commit. If video and board change
  // together, the video is therefore left first, and the questions of the old board are settled
  // after it.
  useLayoutEffect(() => {
    desk.run((state, at) => leaveVideo(state, activeVideoId, at, latest.current.lastTimeIn));
  }, [desk, activeVideoId]);

  // The getter reads the desk at the moment of a tap, so the listeners need not be renewed when a
  // question opens or closes. The returned function removes them on unmount.
  useEffect(() => dropSecondTaps(() => questionOverBoard(desk.state.get())), [desk]);

  // Another board has no place for what this one asks.
  const boardId = board?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the board changes
  useEffect(
    () =>
      void desk.run((state, at) =>
        inTurn(
          state,
          (now) => settleQuestions(now, at),
          (now) => step({ ...now, expandedButtonId: null, suggestedPlayerId: null }),
        ),
      ),
    [desk, boardId],
  );

  // As a layout effect it still finds the match open.
  useLayoutEffect(() => {
    // Questions come first, and the recordings are then settled on the state which that leaves.
    const settle = () =>
      desk.run((state, at) =>
        inTurn(
          state,
          (now) => settleQuestions(now, at),
          (now) => settleRecordings(now, at),
        ),
      );
    // React runs no cleanup when the tab is closed or the page is left, so what is open must be
    // settled here.
    window.addEventListener('pagehide', settle);
    // The order matters: settling still runs a step through the desk, so the desk is closed last.
    return () => {
      window.removeEventListener('pagehide', settle);
      settle();
      desk.close();
    };
  }, [desk]);

  // The object is new on each render, but the functions in it are not, so they can stand in
  // dependency lists one by one.
  return { desk, ...operations };
}

export type PressControls = ReturnType<typeof usePress>;
