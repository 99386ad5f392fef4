import { useEffect, useRef } from 'react';
import { useStore } from '../../core/store';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { useMatchOperations } from '../../session/MatchContext';
import type { DrawingCanvas } from './drawingCanvas';
import { startOf } from './painting/reveal';

const SHORTEST_REST_SECONDS = 4;

/** A presentation plays the part of the clip that holds the drawings, and opens at the first of them. */
export function usePresentation(canvas: DrawingCanvas, isPresenting: boolean, eventId: string | undefined) {
  const { setTool, drawStyle } = useDrawingSession();
  const { playClip, setIsPlaying } = useMatchOperations();
  const pause = drawStyle.revealPauseSec;
  const span = useStore(canvas.state, ({ elements }) => {
    if (!isPresenting || elements.length === 0) return '';
    const starts = elements.map(startOf);
    return `${Math.min(...starts)}:${Math.max(...starts) + Math.max(SHORTEST_REST_SECONDS, 2 * pause)}`;
  });
  const begun = useRef('');

  useEffect(() => {
    const key = `${eventId ?? 'scene'}:${span}`;
    // Those of the event before may still be there when the clip of another has begun.
    if (!span || key === begun.current || !canvas.state.get().isReady) return;
    begun.current = key;
    const [first, end] = span.split(':').map(Number) as [number, number];
    setTool('select');
    canvas.openPresentation();
    setIsPlaying(false);
    playClip(first, end, eventId);
  }, [canvas, span, eventId, setTool, playClip, setIsPlaying]);
}
