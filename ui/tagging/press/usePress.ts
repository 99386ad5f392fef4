import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import {
  cancelPendingEvent,
  cancelSubTagPick,
  confirmPendingEvent,
  confirmSubTagPick,
  toggleSubTagOfPick,
} from './commits';
import { handleTagButtonPress } from './handleTagButtonPress';
import { commitRecordFirstTag, confirmQuickIndividualTag } from './individualCommits';
import { settlePitchPick, settlePlayerFlow, settleQuestions } from './openQuestions';
import { createPressDesk, type DeskView, type PressDesk } from './pressDesk';
import type {
  FixedChip,
  IndividualAnswers,
  IndividualTagResult,
  PressState,
  RecordFirstCommit,
} from './pressState';
import { inTurn, type Moment, step } from './pressStep';
import { leaveVideo, settleRecordings } from './recordingPress';

/** Boards without a panel of their own ask neither for the place nor for the player: the selected one did it. */
const settleUnasked = (state: PressState, at: Moment) =>
  inTurn(
    state,
    (now) => settlePitchPick(now, at),
    (now) => (now.detailedFlow ? settlePlayerFlow(now, at) : step(now)),
  );

/** What buttons, cards and panels call. None of these changes while the screen is open. */
const pressOperations = (desk: PressDesk) => ({
  press(buttonId: string, chip?: FixedChip) {
    if (!desk.claimVideo()) return;
    desk.run((state, at) =>
      inTurn(
        state,
        (now) => handleTagButtonPress(now, { buttonId, chip }, at),
        (now) => settleUnasked(now, at),
      ),
    );
  },
  toggleExpanded: (buttonId: string) =>
    desk.run((state) =>
      step({ ...state, expandedButtonId: state.expandedButtonId === buttonId ? null : buttonId }),
    ),
  confirmPendingEvent: () => desk.answer(confirmPendingEvent),
  cancelPendingEvent: () => desk.run(cancelPendingEvent),
  toggleSubTag: (category: string, value: string) =>
    desk.run((state) => toggleSubTagOfPick(state, category, value)),
  confirmSubTagPick: () => desk.answer(confirmSubTagPick),
  cancelSubTagPick: () => desk.run(cancelSubTagPick),
  confirmQuickIndividualTag: (result: IndividualTagResult) =>
    desk.answer((state, at) => confirmQuickIndividualTag(state, result, at)),
  answerQuickPending: (change: (answers: IndividualAnswers) => IndividualAnswers) =>
    desk.run((state) => {
      const { quickPending } = state;
      if (!quickPending) return step(state);
      return step({ ...state, quickPending: { ...quickPending, answers: change(quickPending.answers) } });
    }),
  cancelQuickPending: () => desk.run((state) => step({ ...state, quickPending: null })),
  commitRecordFirstTag: (commit: RecordFirstCommit) =>
    desk.answer((state, at) => commitRecordFirstTag(state, commit, at)),
  forgetSuggestion: (playerId: string) =>
    desk.run((state) =>
      step(state.suggestedPlayerId === playerId ? { ...state, suggestedPlayerId: null } : state),
    ),
});

/** The press machine of the open tagging screen. */
export function usePress(view: DeskView) {
  const latest = useRef(view);
  useLayoutEffect(() => {
    latest.current = view;
  });
  const [desk] = useState(() => createPressDesk(() => latest.current));
  const operations = useMemo(() => pressOperations(desk), [desk]);

  const { activeVideoId, board } = view;
  useLayoutEffect(() => {
    desk.run((state, at) => leaveVideo(state, activeVideoId, at));
  }, [desk, activeVideoId]);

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
    const settle = () =>
      desk.run((state, at) =>
        inTurn(
          state,
          (now) => settleQuestions(now, at),
          (now) => settleRecordings(now, at),
        ),
      );
    window.addEventListener('pagehide', settle);
    return () => {
      window.removeEventListener('pagehide', settle);
      settle();
      desk.close();
    };
  }, [desk]);

  return { desk, ...operations };
}

export type PressControls = ReturnType<typeof usePress>;
