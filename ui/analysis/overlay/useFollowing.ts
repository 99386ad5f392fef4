import { useEffect, useState } from 'react';
import { useStore } from '../../core/store';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { createFollowTracking } from '../tracking/followTracking';
import { changeElements, withUndoStep } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';

/** Lets the drawings on this canvas follow players. It ends when others take their place. */
export function useFollowing(canvas: DrawingCanvas, video: () => HTMLVideoElement | null) {
  const [following] = useState(() => {
    const find = (id: string) => canvas.state.get().elements.find((element) => element.id === id);
    return createFollowTracking({
      video,
      find,
      stop: canvas.stop,
      change: (id, change) =>
        find(id) && canvas.change((now) => changeElements(withUndoStep(now), [id], change)),
      canvas: { canvasWidth: CANVAS_WIDTH, canvasHeight: CANVAS_HEIGHT },
    });
  });
  const isReady = useStore(canvas.state, (now) => now.isReady);
  useEffect(() => (isReady ? following.cancel : undefined), [following, isReady]);
  return following;
}
