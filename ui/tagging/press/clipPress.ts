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
import { pressClip, withClip } from './pressClip';
import { chooseDetails, clipAsksPlace, clipStored } from './pressNotices';
import type { EventDraft, PressState } from './pressState';
import { type Effect, inTurn, type Moment, type PressStep, say, step } from './pressStep';

const playOn = (button: TagButtonConfig): Effect[] => [
  { do: 'play' },
  { do: 'pauseAfter', seconds: button.postDuration },
];

/** Whether the user has given the button sub-tags of its own. */
export const hasOwnSubTags = (button: TagButtonConfig, { boards }: Pick<Moment, 'boards'>): boolean =>
  button.linkedCompanions.some((id) => findButton(boards, id)?.type === 'descriptor') ||
  Boolean(button.useCustomSubTags && button.customSubTagGroups?.some(({ values }) => values.length > 0));

function hasSubTagsToChoose(button: TagButtonConfig, at: Moment): boolean {
  if (hasOwnSubTags(button, at)) return true;
  if (isOwnFreeBoard(at)) return false;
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
    state,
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
  if (isOwnFreeBoard(at) && draft.subTags.length === 0 && hasOwnSubTags(button, at))
    return storeAndAsk(state, button, draft, picks, at);
  if (!picks.player && !picks.place) return step(state, addDraft(draft, button, at, { said: said.stored }));
  return inTurn(
    state,
    (now) => step(now, addDraft(draft, button, at, { said: picks.place ? said.asksPlace : said.stored })),
    (now) => askOverWindow(now, button, draft, picks, { isLast: true }),
  );
}
