/*
 * Carries a recording button from its first press to a stored event, as steps that take a state
 * and a moment and return the next state with effects as data. The first press ends what the
 * exclusion group forbids and adds a recording that already has its event's id. The second press
 * turns that recording into a draft, and the kind of the board decides whether a question follows
 * or the event is simply stored. Interrupted recordings, and those that are settled because a
 * video or the screen is left, are stored without questions. In each of these paths the draft is
 * made before the chips are cleared, since it takes its sub-tags from them.
 */
import {
  isEnabledCategoryButton,
  panelKindOf,
  type SubTagGroup,
  type TagButtonConfig,
} from '../../model/tagPanel';
import { askForSubTags, askOverWindow, picksOf } from './askForMore';
import { addDraft, boardOfButton, chipSubTags, clipSeconds, findButton, fixedSubTagsOf } from './buttonEvent';
import { storeClip } from './clipPress';
import { openIndividualFlow } from './openIndividualFlow';
import { selectionOf } from './openQuestions';
import { addPlayerEvent } from './playerEvent';
import { recordedClip, withClip } from './pressClip';
import {
  recordingAsksOutcome,
  recordingAsksPlace,
  recordingAsksSubTag,
  recordingStarted,
  recordingStored,
  recordingsInterrupted,
  videoLeft,
} from './pressNotices';
import type { EventDraft, PressState, Selection, TagRecording } from './pressState';
import { inTurn, type Moment, type PressStep, say, step } from './pressStep';
import { clearRecordingChips } from './recordingChips';
import { subTagGroupsFromButtons } from './subTagOffers';

/**
 * Categories are typed freely: " Outcome " counts, "Outcomes" does not.
 */
const isOutcome = (category: string) => category.trim().toLowerCase() === 'outcome';

/**
 * Needs a state that still holds the recording's chips; after clearRecordingChips only the
 * button's fixed sub-tags would be left. With 12 seconds and the ending " [interrupted]" the note
 * reads "Duration: 12s [interrupted]".
 */
function recordedDraft(
  state: PressState,
  recording: TagRecording,
  button: TagButtonConfig,
  time: number,
  noteEnd = '',
): EventDraft {
  const clip = recordedClip(recording, button, time);
  const chips = state.recordingChips.get(button.id) ?? [];
  return {
    ...clip,
    eventId: recording.eventId,
    subTags: [...fixedSubTagsOf(button), ...chipSubTags(chips)],
    notes: `Duration: ${clipSeconds(clip)}s${noteEnd}`,
  };
}

/**
 * Leaves the chips and lit labels alone, so callers pair it with clearRecordingChips.
 */
const withoutRecording = (state: PressState, buttonId: string): PressState => ({
  ...state,
  recordings: state.recordings.filter((recording) => recording.buttonId !== buttonId),
});

/**
 * Takes the button first and returns the test for `filter` and `some`: is the other one a label
 * that is aimed at this button?
 */
const targets = (button: TagButtonConfig) => (other: TagButtonConfig) =>
  other.mode === 'label' && Boolean(other.labelTargets?.includes(button.id));

/** The questions of a phase that has ended. */
export function phaseGroups(
  button: TagButtonConfig,
  { board, boards }: Pick<Moment, 'board' | 'boards'>,
): SubTagGroup[] {
  const own = (button.useCustomSubTags && button.customSubTagGroups) || [];
  // Blank values go, and so do groups left without any. A category " " with the values " Won " and
  // "" becomes "Type" with "Won".
  const groups = own
    .map(({ category, values }) => ({
      category: category.trim() || 'Type',
      values: values.map((value) => value.trim()).filter(Boolean),
    }))
    .filter(({ values }) => values.length > 0);
  const allButtons = boards.flatMap(({ buttons }) => buttons);
  // The button's own groups win outright; linked companions are looked at only when none is left,
  // and on all boards, as they may stand on another one.
  const offered = groups.length > 0 ? groups : subTagGroupsFromButtons(button.linkedCompanions, allButtons);
  if (!board || board.layout === 'free') return offered;
  const labelIds = board.buttons.filter(targets(button)).map(({ id }) => id);
  return subTagGroupsFromButtons(labelIds, board.buttons, offered);
}

/** Which question a phase asks before it is stored. Labels pressed while it ran have answered it: "store". */
function phaseQuestion(button: TagButtonConfig, draft: EventDraft, at: Moment) {
  const groups = phaseGroups(button, at);
  const asksOutcome = groups.some(({ category }) => isOutcome(category));
  // Checked before anything else: a missing outcome is asked for even when other sub-tags are
  // there. The card then gets all groups, not just the outcome.
  if (asksOutcome && !draft.subTags.some(({ category }) => isOutcome(category))) {
    return { groups, notice: recordingAsksOutcome };
  }
  const isFree = at.board?.layout === 'free';
  const hasLabels = isFree && Boolean(at.board?.buttons.some(targets(button)));
  // On a free board one sub-tag is answer enough. Elsewhere it counts only when there are no
  // groups: a draft with one sub-tag and a group "Zone" still gets the question. Fixed sub-tags of
  // the button count too.
  const isMarked = draft.subTags.length > 0 && (isFree || groups.length === 0);
  if (hasLabels || isMarked) return 'store';
  return groups.length > 0 ? { groups, notice: recordingAsksSubTag } : 'place';
}

/** What follows the end of a recording: a question, or the event itself. */
function finishRecording(
  state: PressState,
  button: TagButtonConfig,
  draft: EventDraft,
  at: Moment,
  by?: Selection,
): PressStep {
  // Boards of players go their own way from here, and the flow gets `by` so that it knows whose
  // action it was.
  const kind = panelKindOf(at.board);
  if (kind === 'individual') return openIndividualFlow(state, button, draft, at, by);

  const { label } = button;
  const seconds = clipSeconds(draft);
  const question = kind === 'phases' ? phaseQuestion(button, draft, at) : 'place';
  // An object is a question with its groups and notice; the texts "store" and "place" mean that no
  // sub-tags are asked for.
  if (typeof question === 'object') {
    const { groups, notice } = question;
    const { player } = picksOf(button, draft, at);
    // The event is added first, because the answers are completed onto it by its id. The player
    // may be asked for over the card, with `isLast` false as the sub-tags are still open.
    return inTurn(
      state,
      (now) => step(now, addDraft(draft, button, at)),
      (now) => askForSubTags(now, button, draft, groups, notice(label, seconds)),
      (now) =>
        player ? askOverWindow(now, button, draft, { player, place: false }, { isLast: false }) : step(now),
    );
  }
  const picks = picksOf(button, draft, at);
  // "store" only drops the question about the place; a player that picksOf wants is still asked
  // for.
  return storeClip(state, button, draft, question === 'place' ? picks : { ...picks, place: false }, at, {
    stored: recordingStored(label, seconds),
    asksPlace: recordingAsksPlace(label, seconds),
  });
}

/**
 * The second press of a recording button: whoever is selected by now is meant. When it is another button that is
 * pressed, its team and player have been chosen for that one.
 */
export function stopRecording(
  state: PressState,
  recording: TagRecording,
  button: TagButtonConfig,
  at: Moment,
  { isOwnPress }: { isOwnPress: boolean },
): PressStep {
  // Drafted from the state as it came in, before the next lines remove the recording and its
  // chips.
  const draft = recordedDraft(state, recording, button, at.time);
  const { teamId, playerId } = recording;
  const ended = withoutRecording(withClip(state, button, draft, at.now), button.id);
  const cleared = clearRecordingChips(ended, button.id);
  // With nothing left running no label may stay lit, so the whole set is emptied. The pause
  // precedes whatever follows: carryOut keeps the last play or pause, so a recording started by
  // the same press keeps the picture running.
  return inTurn(
    cleared.recordings.length > 0 ? cleared : { ...cleared, activeDescriptors: new Set() },
    (now) => step(now, { do: 'pause' }),
    (now) => finishRecording(now, button, draft, at, isOwnPress ? undefined : { teamId, playerId }),
  );
}

/** Ends the recordings that the button's exclusion group does not tolerate. */
function interruptGroup(
  state: PressState,
  button: TagButtonConfig,
  spared: ReadonlySet<string>,
  at: Moment,
): PressStep {
  // Looks at the active board only: a recording whose button is not on it runs on. Companions of
  // the pressed button are spared.
  const interrupted = state.recordings.flatMap((recording) => {
    const other = at.board?.buttons.find(({ id }) => id === recording.buttonId);
    const isOut =
      recording.exclusionGroup === button.exclusionGroup &&
      isEnabledCategoryButton(other) &&
      !spared.has(recording.buttonId);
    return other && isOut ? [{ recording, other }] : [];
  });
  // Two missing groups are equal as well, so a button without a group would otherwise end other
  // recordings that have none.
  if (!button.exclusionGroup || interrupted.length === 0) return step(state);
  const stored = interrupted.map(({ recording, other }) => {
    const draft = recordedDraft(state, recording, other, at.time, ' [interrupted]');
    const isPlayers = panelKindOf(at.board) === 'individual';
    // Only boards of players name somebody here: the one who was selected when the recording
    // began.
    const playerId = isPlayers ? recording.playerId : undefined;
    return addDraft(draft, other, at, { eventType: other.eventType, playerId });
  });
  // Each round works on the state that the one before left, so several recordings can go at once.
  // The drafts above still read the untouched `state`.
  const next = interrupted.reduce(
    (now, { other }) => clearRecordingChips(withoutRecording(now, other.id), other.id),
    state,
  );
  const labels = interrupted.map(({ other }) => other.label);
  return step(next, ...stored, say(recordingsInterrupted(labels)));
}

/** The first press of a recording button. */
export const startRecording = (
  state: PressState,
  button: TagButtonConfig,
  companions: ReadonlySet<string>,
  at: Moment,
): PressStep =>
  inTurn(
    state,
    (now) => interruptGroup(now, button, companions, at),
    (now) => {
      // A press at 65 s with a pre-roll of 5 starts the clip at 60, one at 3 s starts it at 0;
      // `pressedAt` stays 65 or 3. The selection is copied, so later changes on the screen don't
      // touch it.
      const recording: TagRecording = {
        eventId: at.newEventId(),
        buttonId: button.id,
        startTime: Math.max(0, at.time - (button.preDuration ?? 0)),
        pressedAt: at.time,
        exclusionGroup: button.exclusionGroup,
        videoId: at.videoId,
        ...selectionOf(at),
      };
      // Chips left under this button's id would otherwise end up in the new event.
      const cleared = clearRecordingChips(now, button.id);
      return step(
        { ...cleared, recordings: [...cleared.recordings, recording] },
        { do: 'play' },
        say(recordingStarted(button.label, Math.floor(at.time / 60))),
      );
    },
  );

/** What still runs is stored as it stands: the screen closes, or the buttons go. */
export function settleRecordings(
  state: PressState,
  at: Moment,
  isMeant: (recording: TagRecording) => boolean = () => true,
): PressStep {
  // Without `isMeant` every recording is settled.
  const meant = state.recordings.filter(isMeant);
  // Button and board are looked up among all boards, since the active one may have changed since
  // the press. A recording whose button is found nowhere gives no event, but is removed below like
  // the others.
  const stored = meant.flatMap((recording) => {
    const board = boardOfButton(at.boards, recording.buttonId);
    const button = findButton(at.boards, recording.buttonId);
    if (!button) return [];
    const draft = recordedDraft(state, recording, button, at.time);
    if (panelKindOf(board) !== 'individual') return [addDraft(draft, button, at)];
    const { teamId, playerId: primaryId } = recording;
    return [addPlayerEvent({ teamId, primaryId, subTags: draft.subTags }, draft, button, at)];
  });
  const next = meant.reduce(
    (now, { buttonId }) => clearRecordingChips(withoutRecording(now, buttonId), buttonId),
    state,
  );
  // Labels that mark a recording still running must stay lit; they all go out only once none is
  // left.
  if (next.recordings.length > 0) return step(next, ...stored);
  return step({ ...next, activeDescriptors: new Set() }, ...stored);
}

/**
 * Another video has come up: what records in the one that was left ends where that stood. `lastTimeIn` tells it; null
 * when nobody knows.
 */
export function leaveVideo(
  state: PressState,
  videoId: string | null,
  at: Moment,
  lastTimeIn: (videoId: string) => number | null,
): PressStep {
  // Without a new video, `videoId` is null and every recording counts as left.
  const left = state.recordings.filter((recording) => recording.videoId !== videoId);
  if (left.length === 0) return step(state);
  // Each recording is settled by itself, as the videos may have stopped at different times.
  // Comparing by identity works because the earlier turns filter the list without copying its
  // items.
  const settle = (recording: TagRecording) => (now: PressState) => {
    // A known time of 0 is kept, as `??` only replaces null. When nobody knows the time, the
    // recording ends at its own press.
    const time = lastTimeIn(recording.videoId) ?? recording.pressedAt;
    return settleRecordings(now, { ...at, time }, (one) => one === recording);
  };
  // Read for the notice that comes last; a button that is gone leaves an empty label.
  const labels = left.map(({ buttonId }) => findButton(at.boards, buttonId)?.label ?? '');
  return inTurn(state, ...left.map(settle), (now) => step(now, say(videoLeft(labels))));
}
