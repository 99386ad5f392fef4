/*
 * Collects what the clips of one export share: players, event sequences, and a function that finds
 * the drawings of an event. Calling the returned function fixes the players, the sequences and the
 * active video for that export, while drawings and their style are read anew for each event.
 * Calibrations are looked up once per video.
 */
import { useCallback, useRef } from 'react';
import { calibrationVideoKey, loadPitchCalibration } from '../../drawing/pitch/calibrationStore';
import { buildEventSequences } from '../../model/eventSequence';
import { flushDrawings } from '../drawings/canvasDrawings';
import { useDrawingSession } from '../drawings/DrawingSessionProvider';
import { useEventDrawings } from '../drawings/EventDrawingsProvider';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoStore } from '../videos/VideoSourceProvider';
import type { FindDrawings } from './eventClip';
import { slotCalibration } from './slotCalibration';

/** Gives the function that looks into everything that `eventClip` needs, once for all clips of an export. */
export function useEventClips() {
  const sources = useVideoStore();
  const { getEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  const drawings = useEventDrawings();
  const { drawStyle } = useDrawingSession();
  // Renewed on each render, so the callback sees current values without depending on them and
  // keeps its identity.
  const latest = useRef({ players, drawings, drawStyle });
  latest.current = { players, drawings, drawStyle };

  return useCallback(() => {
    const video = document.querySelector<HTMLVideoElement>('video[data-analysis-video=true]');
    const calibration = loadPitchCalibration(calibrationVideoKey(video));
    const { activeVideoId, videos } = sources.state.get();
    const others = new Map<string, ReturnType<typeof slotCalibration>>();
    const calibrationOf = (videoId: string | null | undefined) => {
      // An event without a video counts as belonging to the one on screen.
      if (!videoId || videoId === activeVideoId) return calibration;
      // The map holds promises, not results, so clips that ask for the same video at once share a
      // single hidden copy.
      const known = others.get(videoId) ?? sources.findFile(videoId).then(slotCalibration);
      others.set(videoId, known);
      return known;
    };
    const findDrawings: FindDrawings = async ({ id, videoId }) => {
      // The last stroke may not have been saved yet.
      await flushDrawings();
      const { drawings, drawStyle } = latest.current;
      const saved = await drawings.loadDrawings(id);
      // An event whose drawings were all erased is treated like one that never had any.
      if (!saved?.elements.length) return null;
      return {
        ...saved,
        revealPauseSec: drawStyle.revealPauseSec,
        calibration: await calibrationOf(videoId),
      };
    };
    return {
      players: latest.current.players,
      sequences: buildEventSequences(getEvents(), videos),
      findDrawings,
    };
  }, [sources, getEvents]);
}
