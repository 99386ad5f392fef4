import type { MatchEvent } from '../../core/data/records';
import { isDesktop } from '../../core/page/desktop';
import type { Store } from '../../core/store';
import { inBothLanguages, type TextKey } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { setReceiverSubTag } from '../../model/matchEventRows';
import { isHalfStartMarker } from '../../model/stats/halves';
import type { VideoStore } from '../videos/VideoSourceProvider';
import {
  completed,
  type EventChange,
  forgotten,
  lastAdded,
  recorded,
  redone,
  type SteppedEvents,
  undone,
} from './eventHistory';
import { withEvent, withoutEvent } from './eventList';
import { type EventPatch, editedFields } from './eventPatch';
import type { EventSaver } from './eventSaver';
import type { MatchState } from './matchState';
import { type AddEvent, newEvent } from './newEvent';
import { savePlaybackPosition } from './playbackPosition';
import type { UnsavedEvent } from './unsavedEvents';

const workOf = ({ before, after }: EventChange): UnsavedEvent => ({
  id: (after ?? before)!.id,
  event: after,
  fields: before && after ? editedFields(before, after) : 'all',
});

export interface EventChangesOptions {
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

  function change(events: MatchEvent[], step: EventChange, { isNew = false } = {}) {
    setEvents(events, { history: recorded(state.get().history, step) });
    saver?.changed([workOf(step)], { isNew });
  }

  function takeStep(step: SteppedEvents, nothing: TextKey) {
    if (!step.change) {
      state.update((now) => ({ ...now, history: step.history }));
      showNotice({ kind: 'info', ...inBothLanguages(nothing) });
      return;
    }
    setEvents(step.events, { history: step.history });
    // Whoever holds the key down steps on: the events are written where they come to rest.
    saver?.changed([workOf(step.change)], { delayMs: isDesktop() ? 400 : 200 });
  }

  function eventNow(videoId: string, ...[type, notes, subTags, extras = {}]: Parameters<AddEvent>) {
    const { selectedPlayerId, selectedTeamId } = state.get();
    const currentTime = getCurrentTime();
    return newEvent(type, notes, subTags, extras, { currentTime, videoId, selectedPlayerId, selectedTeamId });
  }

  const addEvent: AddEvent = (type, notes, subTags, extras = {}) => {
    const { activeVideoId, videos, isLiveSource } = sources.state.get();
    const videoId = extras.videoId ?? activeVideoId;
    if (!videoId || (videoId !== activeVideoId && !videos.some(({ id }) => id === videoId))) {
      showNotice({ kind: 'error', ...inBothLanguages('selectVideoBeforeTagging') });
      return false;
    }
    const { events } = state.get();
    const event = eventNow(videoId, type, notes, subTags, extras);
    const before = (extras.id && events.find(({ id }) => id === extras.id)) || null;
    change(withEvent(events, event), { before, after: event }, { isNew: true });
    if (!matchId) return true;
    if (!isLiveSource) {
      savePlaybackPosition(matchId, videoId, Math.max(event.timestamp, event.endClip ?? 0));
    }
    if (!getUserId())
      showNotice({
        kind: 'warning',
        ...inBothLanguages('eventsLocalOnly'),
        id: 'events-local-only',
        durationMs: 5000,
      });
    return true;
  };

  function patched(id: string, patch: EventPatch): EventChange | null {
    const before = state.get().events.find((event) => event.id === id);
    if (!before) return null;
    const after = { ...before, ...patch };
    // Loaded events carry their receiver among the sub-tags too.
    if ('receiverId' in patch && after.subTags) {
      after.subTags = setReceiverSubTag(after.subTags, after.receiverId);
    }
    return editedFields(before, after).length > 0 ? { before, after } : null;
  }

  function updateEvent(id: string, patch: EventPatch) {
    const step = patched(id, patch);
    if (step?.after) change(withEvent(state.get().events, step.after), step);
  }

  function removeEvent(id: string) {
    const { events } = state.get();
    const before = events.find((event) => event.id === id);
    if (before) change(withoutEvent(events, id), { before, after: null });
  }

  return {
    addEvent,
    updateEvent,
    removeEvent,

    completeEvent(id: string, patch: EventPatch) {
      const step = patched(id, patch);
      if (!step?.after) return;
      const { events, history } = state.get();
      setEvents(withEvent(events, step.after), { history: completed(history, step.after) });
      saver?.changed([workOf(step)]);
    },

    withdrawEvent(id: string) {
      const { events, history } = state.get();
      const before = events.find((event) => event.id === id);
      if (!before) return;
      setEvents(withoutEvent(events, id), { history: forgotten(history, id) });
      saver?.changed([workOf({ before, after: null })]);
    },

    noteRunning(running: Parameters<AddEvent>[]) {
      saver?.noteRunning(
        running.map((added) =>
          eventNow(added[3]?.videoId ?? sources.state.get().activeVideoId ?? '', ...added),
        ),
      );
    },

    undoLastEvent() {
      const { events, history } = state.get();
      const tagged = events.filter((event) => !isHalfStartMarker(event));
      const last = lastAdded(tagged, history, getCurrentTime());
      if (last) removeEvent(last.id);
      return last;
    },
    undo: () => takeStep(undone(state.get().events, state.get().history), 'nothingToUndo'),
    redo: () => takeStep(redone(state.get().events, state.get().history), 'nothingToRedo'),
  };
}
