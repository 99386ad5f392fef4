import { eventTypeEntry } from '../../model/eventTypes';
import { panelKindOf, type TagButtonConfig } from '../../model/tagPanel';
import { askForPlace, holdForSubTags } from './askForMore';
import {
  addDraft,
  asksForPlace,
  chipSubTags,
  clipSeconds,
  eventTypeOfButton,
  findButton,
  fixedSubTagsOf,
} from './buttonEvent';
import { openIndividualFlow, refuseEmptySquad } from './openIndividualFlow';
import { pressClip, withClip } from './pressClip';
import { chooseDetails, clipAsksPlace, clipStored } from './pressNotices';
import type { EventDraft, PressState } from './pressState';
import { type Effect, inTurn, type Moment, type PressStep, say, step } from './pressStep';

const playOn = (button: TagButtonConfig): Effect[] => [
  { do: 'play' },
  { do: 'pauseAfter', seconds: button.postDuration },
];

function hasSubTagsToChoose(button: TagButtonConfig, { boards }: Moment): boolean {
  if (button.linkedCompanions.some((id) => findButton(boards, id)?.type === 'descriptor')) return true;
  if (button.useCustomSubTags && button.customSubTagGroups?.some(({ values }) => values.length > 0))
    return true;
  const catalogue = eventTypeEntry(eventTypeOfButton(button))?.subTags ?? {};
  return Object.values(catalogue).some((values) => values.length > 0);
}

/** An "auto" button: one press is one event, with the clip around it. */
export function pressAuto(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  const clip = pressClip(button, at);
  const isIndividual = panelKindOf(at.board) === 'individual';
  const refused = isIndividual && refuseEmptySquad(state, at);
  if (refused) return refused;

  const draft: EventDraft = { ...clip, subTags: fixedSubTagsOf(button), chips: [] };
  const wantsPlace = asksForPlace(button, at.board);
  return inTurn(
    state,
    (now) => step(withClip(now, button, clip, at.now), ...playOn(button)),
    (now) => {
      if (isIndividual) return openIndividualFlow(now, button, clip, at);
      if (hasSubTagsToChoose(button, at)) {
        return inTurn(
          now,
          (then) => holdForSubTags(then, button, draft, at),
          (then) =>
            wantsPlace
              ? askForPlace(then, button, undefined, at)
              : step(then, say(chooseDetails(button.label))),
        );
      }
      return wantsPlace ? askForPlace(now, button, draft, at) : step(now, addDraft(draft, button, at));
    },
  );
}

/** A button with a post-roll that records nothing: its clip is known at the press. */
export function pressFixedClip(state: PressState, button: TagButtonConfig, at: Moment): PressStep {
  const clip = pressClip(button, at);
  const seconds = clipSeconds(clip);
  const chips = [...(state.recordingChips.get(button.id) ?? [])];
  const draft: EventDraft = {
    ...clip,
    subTags: [...fixedSubTagsOf(button), ...chipSubTags(chips)],
    chips,
    notes: `Duration: ${seconds}s [auto]`,
  };
  return inTurn(
    state,
    (now) => step(withClip(now, button, clip, at.now), ...playOn(button)),
    (now) => {
      if (panelKindOf(at.board) === 'individual') return openIndividualFlow(now, button, clip, at);
      return asksForPlace(button, at.board)
        ? askForPlace(now, button, draft, at, clipAsksPlace(button.label, seconds))
        : step(now, addDraft(draft, button, at, { said: clipStored(button.label, seconds) }));
    },
  );
}
