import type { Notice } from '../../core/texts/notice';
import { catalogueSubTagGroups } from '../../model/subTagGroups';
import { panelKindOf, type SubTagGroup, type TagButtonConfig } from '../../model/tagPanel';
import { asksForPlace, eventTypeOfButton } from './buttonEvent';
import { withoutPendingEvent, withoutSubTagPick } from './openQuestions';
import type { EventDraft, PressState } from './pressState';
import { type Moment, type PressStep, say, step } from './pressStep';
import { staticSubTagGroupsFor, subTagGroupsFromButtons } from './subTagOffers';

/** Opens the sub-tag card for an event. */
export function askForSubTags(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  staticSubTagGroups: SubTagGroup[],
  said?: Notice,
): PressStep {
  const { id: btnId, label, color, textColor } = button;
  const eventType = eventTypeOfButton(button);
  const subTagPick = { btnId, label, color, textColor, eventType, staticSubTagGroups, ...draft };
  return step(
    { ...withoutSubTagPick(state), subTagPick, expandedButtonId: null },
    ...(said ? [say(said)] : []),
  );
}

/** What is asked over the window: who did it, then where it was. */
export interface Picks {
  player: boolean;
  place: boolean;
}

export function picksOf(button: TagButtonConfig, draft: EventDraft, at: Moment): Picks {
  const teamId = button.teamOverride ?? draft.teamId;
  const squad = teamId === 'home' ? at.homePlayers : at.awayPlayers;
  return {
    player: button.requiresReceiver === true && squad.length > 0,
    place: asksForPlace(button, at.board),
  };
}

/** `isLast`: nothing else is asked about the event. */
export function askOverWindow(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  { player, place }: Picks,
  { isLast }: { isLast: boolean },
): PressStep {
  const asked = { btnId: button.id, eventId: draft.eventId, type: eventTypeOfButton(button) };
  const teamId = button.teamOverride ?? draft.teamId;
  return step({
    ...state,
    playerPick: player ? { ...asked, teamId, isLast: isLast && !place } : null,
    pitchPick: place ? { ...asked, isLast } : null,
  });
}

/** The chips around a grid button carry the Confirm of a waiting event; other boards don't show them. */
const hasChips = ({ board }: Moment) =>
  board?.layout !== 'free' && !['individual', 'phases'].includes(panelKindOf(board));

/** What is asked about a button's event where no chips stand beside the buttons. */
export function cardGroups(button: TagButtonConfig, boards: Moment['boards']): SubTagGroup[] {
  const eventType = eventTypeOfButton(button);
  const fixed = staticSubTagGroupsFor(boards, eventType, button.id);
  const allButtons = boards.flatMap(({ buttons }) => buttons);
  const offered = subTagGroupsFromButtons(button.linkedCompanions, allButtons, fixed);
  return offered.length > 0 ? offered : catalogueSubTagGroups(eventType);
}

/** Asks for the sub-tags of a single press. */
export function holdForSubTags(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  at: Moment,
): PressStep {
  const eventType = eventTypeOfButton(button);
  if (!hasChips(at)) return askForSubTags(state, button, draft, cardGroups(button, at.boards));
  return step({
    ...withoutPendingEvent(state),
    pendingEvent: { buttonId: button.id, eventType, ...draft },
    expandedButtonId: button.id,
  });
}
