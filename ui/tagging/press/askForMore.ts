import type { Notice } from '../../core/texts/notice';
import { panelKindOf, type SubTagGroup, type TagButtonConfig } from '../../model/tagPanel';
import { eventTypeOfButton } from './buttonEvent';
import { settlePendingEvent, settlePitchPick, settleSubTagPick } from './openQuestions';
import type { EventDraft, PressState } from './pressState';
import { inTurn, type Moment, type PressStep, step } from './pressStep';
import { catalogueSubTagGroups, staticSubTagGroupsFor, subTagGroupsFromButtons } from './subTagOffers';

const saying = (said: Notice | undefined) => (said ? [{ do: 'say', notice: said } as const] : []);

/** Opens the sub-tag card for an event. */
export const askForSubTags = (
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  staticSubTagGroups: SubTagGroup[],
  at: Moment,
  said?: Notice,
): PressStep =>
  inTurn(
    state,
    (now) => settleSubTagPick(now, at),
    (now) => {
      const { id: btnId, label, color, textColor } = button;
      const eventType = eventTypeOfButton(button);
      const subTagPick = { btnId, label, color, textColor, eventType, staticSubTagGroups, ...draft };
      return step({ ...now, subTagPick, expandedButtonId: null }, ...saying(said));
    },
  );

/** Asks where the event happened. Without a draft the place goes to the open question of the button. */
export const askForPlace = (
  state: PressState,
  button: TagButtonConfig,
  awaiting: EventDraft | undefined,
  at: Moment,
  said?: Notice,
): PressStep =>
  inTurn(
    state,
    (now) => settlePitchPick(now, at),
    (now) => {
      const pitchPick = { btnId: button.id, type: eventTypeOfButton(button), awaiting };
      return step({ ...now, pitchPick }, ...saying(said));
    },
  );

/** The chips around a grid button carry the Confirm of a waiting event; other boards don't show them. */
const hasChips = ({ board }: Moment) =>
  board?.layout !== 'free' && !['individual', 'phases'].includes(panelKindOf(board));

/** Keeps the event of a single press until its sub-tags are chosen. */
export function holdForSubTags(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  at: Moment,
): PressStep {
  const eventType = eventTypeOfButton(button);
  if (!hasChips(at)) {
    const fixed = staticSubTagGroupsFor(at.boards, eventType, button.id);
    const allButtons = at.boards.flatMap(({ buttons }) => buttons);
    const offered = subTagGroupsFromButtons(button.linkedCompanions, allButtons, fixed);
    const groups = offered.length > 0 ? offered : catalogueSubTagGroups(eventType);
    return askForSubTags(state, button, draft, groups, at);
  }
  return inTurn(
    state,
    (now) => settlePendingEvent(now, at),
    (now) =>
      step({
        ...now,
        pendingEvent: { buttonId: button.id, eventType, ...draft },
        expandedButtonId: button.id,
      }),
  );
}
