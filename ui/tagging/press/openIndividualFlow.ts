import { isDetailedFlowPanel, isQuickFlowPanel, type TagButtonConfig } from '../../model/tagPanel';
import { boardOfButton, goalMouthNeeded, locationModeOf, receiverNeeded } from './buttonEvent';
import { NO_ANSWERS } from './individualTag';
import { answerSoFar, selectedPlayer, settlePlayerFlow } from './openQuestions';
import { addPlayerEvent } from './playerEvent';
import type { AskedEvent, PressState } from './pressState';
import { inTurn, type Moment, type PressStep, step } from './pressStep';

/**
 * Stores a player's action with the selected player, and asks who did it and where: inside the board where it has a
 * panel for that, else over the window.
 */
export function openIndividualFlow(
  state: PressState,
  button: TagButtonConfig,
  { eventId, startClip, endClip, timestamp, videoId, teamId }: AskedEvent,
  at: Moment,
): PressStep {
  const board = boardOfButton(at.boards, button.id);
  const { id: btnId, label, color, textColor, eventType } = button;
  const asked = { eventId, startClip, endClip, timestamp, videoId, teamId };
  return inTurn(
    state,
    (now) => settlePlayerFlow(now, at),
    (now) => step(now, addPlayerEvent(answerSoFar(now, at), asked, button, at)),
    (now) => {
      const pending = {
        btnId,
        label,
        color,
        textColor,
        eventType,
        locationMode: locationModeOf(button),
        needsReceiver: receiverNeeded(button),
        needsGoalMouth: goalMouthNeeded(button),
        answers: NO_ANSWERS,
        ...asked,
      };
      if (isQuickFlowPanel(board) || isDetailedFlowPanel(board)) {
        return step({ ...now, quickPending: pending }, { do: 'dismissNotices' });
      }
      const by = { teamId: at.teamId, id: selectedPlayer(at) };
      return step({ ...now, detailedFlow: { ...pending, by } });
    },
  );
}
