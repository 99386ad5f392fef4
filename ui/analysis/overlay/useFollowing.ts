/*
 * Builds one tracker per canvas and gives it ways to find, change and stop drawings by their id.
 * An element is handed out together with its tied players, and a changed one is split from them
 * again before it goes back into the elements.
 */
import { useEffect, useState } from 'react';
import { useStore } from '../../core/store';
import { withoutTiedPlayers, withTiedPlayers } from '../../drawing/tactical/tiedPlayers';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { createFollowTracking } from '../tracking/followTracking';
import type { Elements } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';
import { changeBehindMenu } from './menus/styling';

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
      change(id, change) {
        const changed = (elements: Elements) => {
          const element = findIn(elements, id);
          return element ? withoutTiedPlayers(elements, change(element)) : elements;
        };
        // An element may be deleted while it is tracked; then the state is returned as it is.
        canvas.change((now) => (find(id) ? changeBehindMenu(now, changed) : now));
      },
      canvas: { canvasWidth: CANVAS_WIDTH, canvasHeight: CANVAS_HEIGHT },
    });
  });
  const isReady = useStore(canvas.state, (now) => now.isReady);
  // The cancel is the cleanup of the effect, so it runs when a ready canvas closes or the
  // component goes away.
  useEffect(() => (isReady ? following.cancel : undefined), [following, isReady]);
  return following;
}
