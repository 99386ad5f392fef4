/*
 * Ties the drawing canvas to a saver. The drawings of one place (match, video and event) are
 * loaded and opened on the canvas, and later changes of the elements go back to the saver under
 * that same place. One effect owns this cycle and starts afresh when the place changes; a failed
 * load is tried again, and until one succeeds nothing is handed over. Other effects start the
 * saver, flush it when asked, and take the drawings of a cleared event off the canvas.
 */
import { useEffect, useRef, useState } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { registerPersistFlush } from '../../core/page/persistFlush';
import { onAnnounced } from '../../core/page/windowEvents';
import { errorMessage } from '../../core/texts/errors';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { shareDrawings } from '../../session/drawings/canvasDrawings';
import { useEventDrawings } from '../../session/drawings/EventDrawingsProvider';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { filterEvents } from '../../session/match/eventFilter';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { type Elements, writtenElements } from './canvasState';
import { clearAll, deleteElements } from './commands';
import type { DrawingCanvas } from './drawingCanvas';
import { createDrawingSaver, type DrawingPlace } from './drawingSaver';

function showFailure(error: unknown) {
  showNotice({
    kind: 'error',
    en: 'Drawing not saved',
    ar: 'تعذّر حفظ الرسم',
    quote: error instanceof Error ? error.message : undefined,
    id: 'drawing-save-failed',
  });
}

const RETRY_MS = 3000;
const NOT_LOADED = {
  kind: 'error',
  en: 'Could not load the drawings — trying again',
  ar: 'تعذّر تحميل الرسوم — جارٍ المحاولة من جديد',
  id: 'drawings-not-loaded',
} as const;

interface DrawingStoreInput {
  event: MatchEvent | undefined;
  activeVideoId: string | null;
  /** Nothing may stand over a presentation. */
  isQuiet: boolean;
}

/** Brings the drawings of the selected event to the canvas, and keeps every change. */
export function useDrawingStore(canvas: DrawingCanvas, { event, activeVideoId, isQuiet }: DrawingStoreInput) {
  const drawings = useEventDrawings();
  const sources = useVideoStore();
  const { getEvents, getCurrentTime } = useMatchOperations();
  const matchId = useMatchPart('match').id;
  const latest = useRef(drawings);
  // The saver is made only once, so it reads the drawings through this ref; a value captured at
  // that moment would grow old.
  latest.current = drawings;
  const clipEventId = useMatchPart('clipPlayback')?.eventId;
  const playedId = useRef(clipEventId);
  // After its end the clip is still what one draws on.
  if (clipEventId) playedId.current = clipEventId;

  // The function given to useState runs for the first render only. The effects depend on the
  // saver, so a new one at each render would close the canvas and load again each time.
  const [saver] = useState(() =>
    createDrawingSaver({
      drawings: () => latest.current,
      getEvents,
      eventsOfVideo: (videoId) =>
        filterEvents(getEvents(), {
          eventFilter: 'all',
          teamFilter: 'all',
          videos: sources.state.get().videos,
          activeVideoId: videoId,
        }),
      getShown: () => ({ playhead: getCurrentTime(), playedId: playedId.current }),
      onFailure: showFailure,
    }),
  );

  const eventId = event?.id ?? null;
  useEffect(() => {
    const place: DrawingPlace = { matchId, videoId: activeVideoId, eventId };
    let isCurrent = true;
    // The elements that need no saving: null until a load succeeds, then the array last loaded or
    // handed to the saver.
    let known: Elements | null = null;
    canvas.close();
    let retry: ReturnType<typeof setTimeout> | undefined;
    async function open() {
      try {
        const elements = await saver.load(place);
        // The place may have changed during the load, and a late answer must not land on a canvas
        // that now belongs to another.
        if (!isCurrent) return;
        // Set before the canvas opens, so that news of this same array is not taken for a change
        // and saved.
        known = elements;
        canvas.open(elements);
        if (eventId && elements.length > 0 && !isQuiet)
          showNotice({ kind: 'info', ...inBothLanguages('drawingsLoaded') });
      } catch (error) {
        if (!isCurrent) return;
        // Until they are there nothing can be drawn, since that would take their place.
        showNotice({ ...NOT_LOADED, quote: errorMessage(error) });
        retry = setTimeout(open, RETRY_MS);
      }
    }
    void open();
    const stop = canvas.state.subscribe(() => {
      const { elements, isReady } = canvas.state.get();
      // Arrays are compared by identity, so a change of state that keeps the same elements array
      // saves nothing.
      if (!isReady || known === null || elements === known) return;
      known = elements;
      saver.changed(place, writtenElements(canvas.state.get()));
    });
    const takeBack = shareDrawings({
      getSnapshot: () => ({
        elements: writtenElements(canvas.state.get()),
        canvasWidth: CANVAS_WIDTH,
        canvasHeight: CANVAS_HEIGHT,
        ...(eventId && { ownerEventId: eventId }),
      }),
      flush: saver.flush,
    });
    return () => {
      isCurrent = false;
      clearTimeout(retry);
      // Corners that were clicked already belong to these drawings.
      canvas.endLive();
      // Stops only after endLive, so that what endLive adds still reaches the subscription and is
      // saved under the old place.
      stop();
      takeBack();
    };
  }, [canvas, saver, matchId, activeVideoId, eventId, isQuiet]);

  useEffect(() => {
    const stops = [
      saver.start(),
      registerPersistFlush(saver.flush),
      onAnnounced('zvp-flush-drawings', () => void saver.flush().catch(() => {})),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [saver]);

  useEffect(
    () =>
      onAnnounced('zvp-clear-event-drawings', async (id) => {
        // Clearing the event on show goes through the canvas, where the subscription picks it up.
        // For another event, only the elements that the saver names as taken by it are deleted
        // here.
        if (id === eventId) return canvas.change(clearAll);
        const taken = await saver.takenBy(id);
        if (taken.length > 0) canvas.change((now) => deleteElements(now, taken));
      }),
    [canvas, saver, eventId],
  );
}
