/*
 * Turns what the user does into steps of before-and-after changes. A step is applied to the event
 * list and entered in the history in one state update, then goes to the saver as work to store.
 * Undo and redo run through the same stages, but take their step from the history and save after a
 * short delay. Completing or withdrawing an event rewrites the history instead of adding a step.
 * Without a saver the changes live in the state only.
 */
import type { MatchEvent } from '../../core/data/records';
import { isDesktop } from '../../core/page/desktop';
import type { SharedHistory } from '../../core/page/sharedHistory';
import type { Store } from '../../core/store';
import { inBothLanguages, type TextKey } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { setReceiverSubTag } from '../../model/matchEventRows';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import type { VideoStore } from '../videos/VideoSourceProvider';
import {
  changesIn,
  completed,
  type EarlierChanges,
  forgotten,
  type HistoryStep,
  lastAdded,
  nextStep,
  recorded,
  redone,
  type SteppedEvents,
  undone,
} from './eventHistory';
import { changedId, type EventChange, withChanges } from './eventList';
import { type EventPatch, type EventPatches, editedFields } from './eventPatch';
import type { EventSaver } from './eventSaver';
import type { MatchState } from './matchState';
import { type AddEvent, newEvent } from './newEvent';
import { savePlaybackPosition } from './playbackPosition';
import { writeRunningNote } from './runningNotes';
import type { UnsavedEvent } from './unsavedEvents';

/**
 * An edit sends just the fields that differ: a changed note gives ['notes']. An added or removed
 * event has only one side to compare, so it counts as 'all'.
 */
const workOf = (step: HistoryStep): UnsavedEvent[] =>
  step.map((change) => {
    const { before, after } = change;
    return {
      id: changedId(change),
      event: after,
      fields: before && after ? editedFields(before, after) : 'all',
    };
  });

interface EventChangesOptions {
  matchId: string | null;
  state: Store<MatchState>;
  setEvents: (events: MatchEvent[], change?: Partial<MatchState>) => void;
  saver: EventSaver | null;
  sources: VideoStore;
  getCurrentTime: () => number;
  getUserId: () => string | null;
}

/** What the user does to the events: each change is shown, can be undone, and goes on its way to the store. */
export function createEventChanges(options: EventChangesOptions) {
  const { matchId, state, setEvents, saver, sources, getCurrentTime, getUserId } = options;

  /** What one press does is one step, however many events it changes. */
  function change(step: HistoryStep, { isNew = false } = {}) {
    // An empty step must stop here: recording it would empty the redo list and take one of the
    // twelve places for undo.
    if (step.length === 0) return;
    const { events, history } = state.get();
    setEvents(withChanges(events, step), { history: recorded(history, step) });
    saver?.changed(workOf(step), { isNew });
  }

  function takeStep(step: SteppedEvents, nothing: TextKey) {
    if (step.changes.length === 0) {
      // The history is kept even though no event changed, because the search may have dropped
      // steps whose events are gone.
      state.update((now) => ({ ...now, history: step.history }));
      showNotice({ kind: 'info', ...inBothLanguages(nothing) });
      return;
    }
    setEvents(step.events, { history: step.history });
    // Whoever holds the key down steps on: the events are written where they come to rest.
    saver?.changed(workOf(step.changes), { delayMs: isDesktop() ? 400 : 200 });
  }

  const undo = (earlier?: EarlierChanges) =>
    takeStep(undone(state.get().events, state.get().history, earlier), 'nothingToUndo');
  const redo = (earlier?: EarlierChanges) =>
    takeStep(redone(state.get().events, state.get().history, earlier), 'nothingToRedo');

  // Time, player and team are read at the moment of the call, so it has to run while the press is
  // being handled.
  function eventNow(videoId: string, ...[type, notes, subTags, extras = {}]: Parameters<AddEvent>) {
    const { selectedPlayerId, selectedTeamId } = state.get();
    const currentTime = getCurrentTime();
    return newEvent(type, notes, subTags, extras, { currentTime, videoId, selectedPlayerId, selectedTeamId });
  }

  /** Gives how many were stored. What changes with them is one step with them. */
  function addEvents(tags: readonly Parameters<AddEvent>[], patches?: EventPatches): number {
    const { activeVideoId, videos, isLiveSource } = sources.state.get();
    const { events } = state.get();
    const step = tags.flatMap((tag) => {
      const { id: givenId, videoId = activeVideoId } = tag[3] ?? {};
      // A tag needs the active video or one from the match's list. Any other is left out, while
      // the rest of the same press is still added.
      if (!videoId || (videoId !== activeVideoId && !videos.some(({ id }) => id === videoId))) return [];
      // A given id that is already in the list makes this an edit of that event, so undo brings
      // the former event back instead of removing it.
      const before = (givenId && events.find(({ id }) => id === givenId)) || null;
      return [{ before, after: eventNow(videoId, ...tag) }];
    });
    if (step.length < tags.length) {
      showNotice({ kind: 'error', ...inBothLanguages('selectVideoBeforeTagging') });
    }
    // The patches are worked out against the list as it was before the new tags, and share their
    // step, so one undo takes back both.
    change([...step, ...(patches ? changesOf(patches) : [])], { isNew: true });
    const last = step.at(-1)?.after;
    if (!last || !matchId) return step.length;
    if (!isLiveSource && last.videoId) {
      // The position is saved at the end of the clip if that lies later: a tag at 40 with a clip
      // until 45 saves 45. A live source saves none.
      savePlaybackPosition(matchId, last.videoId, Math.max(last.timestamp, last.endClip ?? 0));
    }
    // The saver sends nothing without a user id, so the events stay on this device for now.
    if (!getUserId())
      showNotice({
        kind: 'warning',
        ...inBothLanguages('eventsLocalOnly'),
        id: 'events-local-only',
        durationMs: 5000,
      });
    return step.length;
  }

  // Gives no change, one edit or one removal; a null patch means removal.
  function patched(before: MatchEvent, patch: EventPatch | null): EventChange[] {
    if (!patch) return [{ before, after: null }];
    const after = { ...before, ...patch };
    // Loaded events carry their receiver among the sub-tags too.
    if ('receiverId' in patch || 'subTags' in patch) {
      // Runs on the patched copy, so that a new receiver is the one written into the sub-tags, and
      // a new choice of sub-tags still agrees with the receiver.
      after.subTags = setReceiverSubTag(after.subTags, after.receiverId);
    }
    // Choosing again what the event already has gives no change, and so no step and nothing to
    // send.
    return editedFields(before, after).length > 0 ? [{ before, after }] : [];
  }

  const changesOf = (patches: EventPatches) =>
    state.get().events.flatMap((event) => {
      // Undefined means the event is not in the patches, null that it goes; testing for a falsy
      // value would mix up the two.
      const patch = patches.get(event.id);
      return patch === undefined ? [] : patched(event, patch);
    });
  const updateEvents = (patches: EventPatches) => change(changesOf(patches));

  // Ids that are not in the list are ignored. All that are found go in one step, so one undo
  // brings them all back.
  function removeEvents(ids: Iterable<string>) {
    const removed = new Set(ids);
    change(
      state
        .get()
        .events.filter(({ id }) => removed.has(id))
        .map((before) => ({ before, after: null })),
    );
  }

  const addEvent: AddEvent = (...tag) => addEvents([tag]) === 1;
  const removeEvent = (id: string) => removeEvents([id]);

  return {
    addEvent,
    addEvents,
    updateEvent: (id: string, patch: EventPatch) => updateEvents(new Map([[id, patch]])),
    updateEvents,
    removeEvent,
    removeEvents,

    // Stores a later answer without a step of its own: the newest undo step about the event takes
    // the completed event as its result. The redo list stays as it is. An unknown id or a patch
    // without effect does nothing.
    completeEvent(id: string, patch: EventPatch) {
      const { events, history } = state.get();
      const [step] = events.flatMap((event) => (event.id === id ? patched(event, patch) : []));
      if (!step?.after) return;
      setEvents(withChanges(events, [step]), { history: completed(history, step.after) });
      saver?.changed(workOf([step]));
    },

    // The event leaves the history too, so neither undo nor redo can bring it back. The removal
    // still goes to the saver, because the event may have been stored already.
    withdrawEvent(id: string) {
      const { events, history } = state.get();
      const before = events.find((event) => event.id === id);
      if (!before) return;
      const step = [{ before, after: null }];
      setEvents(withChanges(events, step), { history: forgotten(history, id) });
      saver?.changed(workOf(step));
    },

    // Touches neither list nor history. Unlike an added tag, one without a video is kept, with an
    // empty video id.
    noteRunning(running: Parameters<AddEvent>[]) {
      if (!matchId) return;
      writeRunningNote(
        matchId,
        running.map((added) =>
          eventNow(added[3]?.videoId ?? sources.state.get().activeVideoId ?? '', ...added),
        ),
      );
    },

    // The removal is a step like any other, so undo restores the event. If the history holds no
    // added event that still exists, the time decides: with events at 10, 20 and 50 and playback
    // at 30, the one at 20 goes.
    undoLastEvent() {
      const { events, history } = state.get();
      const tagged = events.filter((event) => !isHalfStartMarker(event));
      const last = lastAdded(tagged, history, getCurrentTime());
      if (last) removeEvent(last.id);
      return last;
    },
    undo: () => undo(),
    redo: () => redo(),

    // Limits undo and redo to steps made after this call. The changes held now are remembered as
    // objects and compared by identity; a step containing one of them blocks the press.
    historyFromNow(): SharedHistory {
      const earlier = changesIn(state.get().history);
      return {
        undo: () => undo(earlier),
        redo: () => redo(earlier),
        // A getter, so that each look reads the present history and not the one at the call.
        get canUndo() {
          return nextStep(state.get().history.undo, earlier) !== undefined;
        },
        get canRedo() {
          return nextStep(state.get().history.redo, earlier) !== undefined;
        },
      };
    },
  };
}
