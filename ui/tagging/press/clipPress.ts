import type { Notice } from '../../core/texts/notice';
import { eventTypeEntry } from '../../model/eventTypes';
import { panelKindOf, type TagButtonConfig } from '../../model/tagPanel';
import { askOverWindow, holdForSubTags, type Picks, picksOf } from './askForMore';
import {
  addDraft,
  chipSubTags,
  clipSeconds,
  eventTypeOfButton,
  findButton,
  fixedSubTagsOf,
} from './buttonEvent';
import { openIndividualFlow } from './openIndividualFlow';
import { withoutSubTagPick } from './openQuestions';
import { pressClip, withClip } from './pressClip';
import { chooseDetails, clipAsksPlace, clipStored } from './pressNotices';
import type { EventDraft, PressState } from './pressState';
import { type Effect, inTurn, type Moment, type PressStep, say, step } from './pressStep';

const playOn = (button: TagButtonConfig): Effect[] => [
  { do: 'play' },
  { do: 'pauseAfter', seconds: button.postDuration },
];

/** Its user's, or those that its editor lists for such an event. */
export function hasSubTagsToChoose(button: TagButtonConfig, at: Pick<Moment, 'board' | 'boards'>): boolean {
  if (button.linkedCompanions.some((id) => findButton(at.boards, id)?.type === 'descriptor')) return true;
  const own = button.useCustomSubTags ? button.customSubTagGroups : undefined;
  if (own?.some(({ values }) => values.length > 0)) return true;
  // Whoever has deleted them all wants no question.
  if (own && isOwnFreeBoard(at)) return false;
  const catalogue = eventTypeEntry(eventTypeOfButton(button))?.subTags ?? {};
  return Object.values(catalogue).some((values) => values.length > 0);
}

/** An "auto" button: one press is one event, with the clip around it. */
export function pressAuto(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  const clip = { eventId: at.newEventId(), ...pressClip(button, at) };
  const draft: EventDraft = { ...clip, subTags: fixedSubTagsOf(button) };
  return inTurn(
    state,
    (now) => step(withClip(now, button, clip, at.now), ...playOn(button)),
    (now) =>
      panelKindOf(at.board) === 'individual'
        ? openIndividualFlow(now, button, clip, at)
        : storeAndAsk(now, button, draft, picksOf(button, draft, at), at),
  );
}

/** Stores an event, and asks for all that its button wants to know. */
function storeAndAsk(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  picks: Picks,
  at: Moment,
): PressStep {
  const asksSubTags = hasSubTagsToChoose(button, at);
  return inTurn(
    withoutOlderQuestion(state, at),
    (now) => step(now, addDraft(draft, button, at)),
    (now) => (asksSubTags ? holdForSubTags(now, button, draft, at) : step(now)),
    (now) => {
      if (picks.player || picks.place) {
        return askOverWindow(now, button, draft, picks, { isLast: !asksSubTags });
      }
      return asksSubTags ? step(now, say(chooseDetails(button.label))) : step(now);
    },
  );
}

/** A button with a post-roll that records nothing: its clip is known at the press. */
export function pressFixedClip(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  const clip = { eventId: at.newEventId(), ...pressClip(button, at) };
  const seconds = clipSeconds(clip);
  const chips = state.recordingChips.get(button.id) ?? [];
  const draft: EventDraft = {
    ...clip,
    subTags: [...fixedSubTagsOf(button), ...chipSubTags(chips)],
    notes: `Duration: ${seconds}s [auto]`,
  };
  return inTurn(
    state,
    (now) => step(withClip(now, button, clip, at.now), ...playOn(button)),
    (now) =>
      panelKindOf(at.board) === 'individual'
        ? openIndividualFlow(now, button, clip, at)
        : storeClip(now, button, draft, picksOf(button, draft, at), at, {
            stored: clipStored(button.label, seconds),
            asksPlace: clipAsksPlace(button.label, seconds),
          }),
  );
}

/** A board of one's own on which no chips stand beside the buttons. */
export const isOwnFreeBoard = ({ board }: Pick<Moment, 'board'>) =>
  board?.layout === 'free' && panelKindOf(board) === 'custom';

/** Else the question of the clip before took the labels and the "Cancel" that are meant for this one. */
const withoutOlderQuestion = (state: PressState, at: Moment): PressState =>
  isOwnFreeBoard(at) ? withoutSubTagPick(state) : state;

/**
 * Stores a clip, and asks who did it and where if the button wants to know. Its sub-tags have been chosen by now, but for those
 * that a free board shows nowhere.
 */
export function storeClip(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  picks: Picks,
  at: Moment,
  said: { stored: Notice; asksPlace: Notice },
): PressStep {
  if (isOwnFreeBoard(at) && draft.subTags.length === 0 && hasSubTagsToChoose(button, at))
    return storeAndAsk(state, button, draft, picks, at);
  const closed = withoutOlderQuestion(state, at);
  if (!picks.player && !picks.place) return step(closed, addDraft(draft, button, at, { said: said.stored }));
  return inTurn(
    closed,
    (now) => step(now, addDraft(draft, button, at, { said: picks.place ? said.asksPlace : said.stored })),
    (now) => askOverWindow(now, button, draft, picks, { isLast: true }),
  );
}
