import { useEffect, useState } from 'react';
import { useStore } from '../../core/store';
import { withoutTiedPlayers, withTiedPlayers } from '../../drawing/tactical/tiedPlayers';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { createFollowTracking } from '../tracking/followTracking';
import { type Elements, withUndoStep } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';

/** Lets the drawings on this canvas follow players. It ends when others take their place. */
export function useFollowing(canvas: DrawingCanvas, video: () => HTMLVideoElement | null) {
  const [following] = useState(() => {
    const findIn = (elements: Elements, id: string) => {
      const found = elements.find((element) => element.id === id);
      return found && withTiedPlayers(found, elements);
    };
    const find = (id: string) => findIn(canvas.state.get().elements, id);
    return createFollowTracking({
      video,
      find,
      stop: canvas.stop,
      change: (id, change) =>
        canvas.change((now) => {
          const element = findIn(now.elements, id);
          if (!element) return now;
          return { ...withUndoStep(now), elements: withoutTiedPlayers(now.elements, change(element)) };
        }),
      canvas: { canvasWidth: CANVAS_WIDTH, canvasHeight: CANVAS_HEIGHT },
    });
  });
  const isReady = useStore(canvas.state, (now) => now.isReady);
  useEffect(() => (isReady ? following.cancel : undefined), [following, isReady]);
  return following;
}
