import { isDetailedFlowPanel, isQuickFlowPanel, type TagButtonConfig } from '../../model/tagPanel';
import { boardOfButton, goalMouthNeeded, locationModeOf, receiverNeeded } from './buttonEvent';
import { NO_ANSWERS } from './individualTag';
import { selectionOf, settlePlayerFlow } from './openQuestions';
import { addPlayerEvent } from './playerEvent';
import type { AskedEvent, PressState, Selection } from './pressState';
import { type Effect, inTurn, type Moment, type PressStep, step } from './pressStep';

/**
 * Stores a player's action with the selected player, and asks who did it and where: inside the board where it has a
 * panel for that, else over the window. `by` is who was selected for an action that another press has ended.
 */
export function openIndividualFlow(
  state: PressState,
  button: TagButtonConfig,
  { eventId, startClip, endClip, timestamp, videoId, teamId }: AskedEvent,
  at: Moment,
  by?: Selection,
): PressStep {
  const board = boardOfButton(at.boards, button.id);
  const { id: btnId, label, color, textColor, eventType } = button;
  const { teamId: side, playerId } = by ?? selectionOf(at);
  const asked = { eventId, startClip, endClip, timestamp, videoId, teamId };
  return inTurn(
    state,
    (now) => settlePlayerFlow(now, at),
    (now) => step(now, addPlayerEvent({ teamId: side, primaryId: playerId, subTags: [] }, asked, button, at)),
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
      const selectedNext = by ? selectionOf(at) : now.selectedNext;
      if (isQuickFlowPanel(board) || isDetailedFlowPanel(board)) {
        // The board asks about whoever is selected.
        const marked: Effect[] = by ? [{ do: 'select', ...by }] : [];
        const next = { ...now, quickPending: pending, selectedNext };
        return step(next, ...marked, { do: 'dismissNotices' });
      }
      const detailedFlow = { ...pending, by: { teamId: side, id: playerId } };
      return step({ ...now, detailedFlow, selectedNext });
    },
  );
}
