import { isDetailedFlowPanel, isQuickFlowPanel, type TagButtonConfig } from '../../model/tagPanel';
import { boardOfButton, goalMouthNeeded, locationModeOf, receiverNeeded } from './buttonEvent';
import { NO_ANSWERS } from './individualTag';
import { settlePlayerFlow } from './openQuestions';
import { squadEmpty } from './pressNotices';
import type { PressClip, PressState } from './pressState';
import { inTurn, type Moment, type PressStep, say, step } from './pressStep';

/** Asks who did it and where: inside the board where it has a panel for that, else over the window. */
export function openIndividualFlow(
  state: PressState,
  button: TagButtonConfig,
  clip: PressClip,
  at: Moment,
): PressStep {
  const board = boardOfButton(at.boards, button.id);
  const { id: btnId, label, color, textColor, eventType } = button;
  return inTurn(
    state,
    (now) => settlePlayerFlow(now, at),
    (now) => {
      if (!isQuickFlowPanel(board) && !isDetailedFlowPanel(board)) {
        return step({ ...now, detailedFlow: { btnId, ...clip } });
      }
      const quickPending = {
        btnId,
        label,
        color,
        textColor,
        eventType,
        locationMode: locationModeOf(button),
        needsReceiver: receiverNeeded(button),
        needsGoalMouth: goalMouthNeeded(button),
        answers: NO_ANSWERS,
        ...clip,
      };
      return step({ ...now, quickPending }, { do: 'dismissNotices' });
    },
  );
}

/** Nobody could be named: the press then changes nothing. */
export function refuseEmptySquad(state: PressState, at: Moment): PressStep | null {
  const squad = at.teamId === 'home' ? at.homePlayers : at.awayPlayers;
  if (squad.length > 0) return null;
  return step(state, say(squadEmpty));
}
