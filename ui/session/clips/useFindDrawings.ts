/*
 * Finds the saved drawings of an event and adds the reveal pause and the calibration an export
 * needs. The outer call fixes the calibration and the active video for the whole export; the inner
 * one runs per event and reads drawings and style afresh.
 */
import { useCallback, useRef } from 'react';
import { calibrationVideoKey, loadPitchCalibration } from '../../drawing/pitch/calibrationStore';
import { flushDrawings } from '../drawings/canvasDrawings';
import { useDrawingSession } from '../drawings/DrawingSessionProvider';
import { useEventDrawings } from '../drawings/EventDrawingsProvider';
import { useVideoStore } from '../videos/VideoSourceProvider';
import type { ClipDrawings } from './clipOptions';
import type { FindDrawings } from './eventClip';

/** Gives the function that finds the drawings of events for one export, as they look on the screen now. */
export function useFindDrawings() {
  const sources = useVideoStore();
  const drawings = useEventDrawings();
  const { drawStyle } = useDrawingSession();
  // Lets the callback read the values of the newest render while depending on `sources` alone.
  const latest = useRef({ drawings, drawStyle });
  latest.current = { drawings, drawStyle };

  return useCallback((): FindDrawings => {
    const video = document.querySelector<HTMLVideoElement>('video[data-analysis-video=true]');
    const calibration = loadPitchCalibration(calibrationVideoKey(video));
    const { activeVideoId } = sources.state.get();
    return async ({ id, videoId }): Promise<ClipDrawings | null> => {
      // The last stroke may not have been saved yet.
      await flushDrawings();
      const { drawings, drawStyle } = latest.current;
      const saved = await drawings.loadDrawings(id);
      if (!saved?.elements.length) return null;
      // The calibration read above belongs to the video on screen; drawings of another video get
      // null rather than metres that don't fit.
      const isOnScreen = !videoId || videoId === activeVideoId;
      return {
        ...saved,
        revealPauseSec: drawStyle.revealPauseSec,
        calibration: isOnScreen ? calibration : null,
      };
    };
  }, [sources]);
}
