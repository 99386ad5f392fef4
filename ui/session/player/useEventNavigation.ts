/*
 * Plays the clips of events and steps from one event to the next. A step takes the playhead, lets
 * placeAmongEvents correct it to the event being played, finds the neighbour with adjacentEvent
 * and plays that through playClip. The last played marker is remembered for the end of the track,
 * where the time alone does not tell which event it was.
 */
import { useEffect, useRef } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { showNotice } from '../../core/texts/notice';
import { eventClipWindow } from '../../model/clipWindow';
import { liveTagEngine } from '../live/liveTagEngine';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import type { Playback } from './playback';
import { ROUNDING_SECONDS } from './playbackLimits';
import type { Marker } from './timeline/markers';
import type { Timeline } from './timeline/timelineState';
import { adjacentEvent } from './timeline/timelineView';

/**
 * On a track of 100 seconds the end begins at 99.8.
 */
const AT_END_SECONDS = 0.2;

/** Playing events from the timeline. */
export function useEventNavigation(
  markers: readonly Marker[],
  timeline: Timeline,
  playback: Playback,
  trackLength: number,
  /** To its clip playback keeps. */
  openEvent: MatchEvent | undefined,
) {
  const openClip = openEvent && { eventId: openEvent.id, start: eventClipWindow(openEvent).start };
  // A requested clip goes before that of the open event, which counts as played while there is no
  // request.
  const clip = useMatchPart('clipPlayback') ?? openClip;
  const { playClip } = useMatchOperations();
  const { enterLiveReviewMode } = useVideoSource();
  const clipStart = clip?.start ?? 0;
  const played = clip && markers.find(({ event }) => event.id === clip.eventId);
  const endsAt = trackLength - AT_END_SECONDS;

  /** Where the video has ended the playhead cannot say which of the events there was the last. */
  const lastPlayed = useRef<Marker>(null);
  // The last marker outlives its clip until the playhead is seen before the end zone. Watching
  // runs only while no marker is played, and its return value serves as the effect's cleanup.
  useEffect(() => {
    if (played) lastPlayed.current = played;
    else
      return playback.watchPlayhead((time) => {
        if (time < endsAt) lastPlayed.current = null;
      });
  }, [played, playback, endsAt]);

  async function playEventClip(event: MatchEvent) {
    const { start, end } = eventClipWindow(event);
    const isBeingRecorded = liveTagEngine.isActive() && event.videoId === liveTagEngine.getVideoId();
    // The clip of a video still being recorded needs review mode first; if that is refused,
    // nothing is played.
    if (isBeingRecorded && !(await enterLiveReviewMode({ force: true }))) {
      showNotice({
        kind: 'info',
        en: 'Not enough recording to play this clip yet',
        ar: 'لا يوجد تسجيل كافٍ لتشغيل المقطع',
      });
      return;
    }
    playClip(start, end, event.id);
  }

  /** A clip begins before its event: seen from there the next event would be the same one, again and again. */
  function placeAmongEvents(time: number) {
    const last = played || lastPlayed.current;
    // Someone who has moved back before the clip is no longer at its event, so the plain time
    // counts then.
    const isThere = time >= endsAt || (played && time >= clipStart - ROUNDING_SECONDS);
    // For an event at 60 whose clip starts at 55, a playhead at 55 counts as 60, so a step forward
    // looks beyond 60. The maximum keeps a playhead already past the event, say at 63, where it
    // is.
    return last && isThere ? Math.max(time, last.time) : time;
  }

  return {
    playEventClip,
    placeAmongEvents,
    goToAdjacent(direction: -1 | 1) {
      const events = markers.map(({ event }) => event);
      const event = adjacentEvent(events, placeAmongEvents(playback.position()), direction);
      if (!event) return;
      // Not awaited: the timeline centres on the event at once, even while review mode is still
      // being entered.
      void playEventClip(event);
      timeline.centreOn(event.timestamp);
    },
  };
}

export type EventNavigation = ReturnType<typeof useEventNavigation>;
