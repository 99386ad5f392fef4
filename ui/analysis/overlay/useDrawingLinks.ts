import { type RefObject, useEffect, useRef } from 'react';
import { claimHistory, type SharedHistory } from '../../core/page/sharedHistory';
import { onAnnounced } from '../../core/page/windowEvents';
import { useStore } from '../../core/store';
import { clamp } from '../../drawing/geometry/plane';
import { isLens } from '../../drawing/geometry/ringEllipse';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { isInk } from '../tools/newElement';
import {
  changeElements,
  type Elements,
  redoStep,
  selectedElement,
  undoStep,
  withUndoStep,
} from './canvasState';
import { applyColor, applySize, transform } from './commands';
import type { DrawingCanvas } from './drawingCanvas';

/** The toolbar acts on the drawings through these; and the style of the selected one shows there. */
export function useToolbarLink(
  canvas: DrawingCanvas,
  takePicture: RefObject<(() => Promise<ImageBitmap>) | null>,
) {
  const session = useDrawingSession();
  const { registerActions, setActiveColor, setOpacity, tool, drawStyle } = session;

  useEffect(() => {
    const size = (field: Parameters<typeof applySize>[1]) => (value: number) =>
      canvas.change((now) => applySize(now, field, value));
    registerActions({
      undo: () => canvas.change(undoStep),
      clearAll: canvas.clear,
      navigateDrawing: canvas.navigate,
      applyColorToSelected: (color) => canvas.change((now) => applyColor(now, color)),
      applyOpacityToSelected: size('opacity'),
      applyStrokeWidthToSelected: size('strokeWidth'),
      applyRingScaleToSelected: size('ringScale'),
      applyLinkWidthToSelected: size('linkWidth'),
      applyTacticalTemplate: canvas.placeTemplate,
      saveTacticalTemplate: canvas.saveTemplate,
      takePicture: () => takePicture.current!(),
    });
    return () => registerActions(null);
  }, [canvas, registerActions, takePicture]);

  const selected = useStore(canvas.state, selectedElement);
  const latest = useRef(selected);
  latest.current = selected;
  const selectedId = selected?.id;
  useEffect(() => {
    if (tool !== 'select' || !selectedId || !latest.current) return;
    const { color, opacity } = latest.current;
    if (isInk(color)) setActiveColor(color);
    if (Number.isFinite(opacity)) setOpacity(clamp(opacity!, 0.1, 1));
  }, [tool, selectedId, setActiveColor, setOpacity]);

  useEffect(() => canvas.setPause(drawStyle.revealPauseSec), [canvas, drawStyle.revealPauseSec]);

  // Each tool has a zoom of its own: only a new value of the lens tool is meant for a lens.
  const zoom = useRef({ tool, value: drawStyle.magnifierZoom });
  useEffect(() => {
    const before = zoom.current;
    zoom.current = { tool, value: drawStyle.magnifierZoom };
    if (tool !== 'magnifier' || before.tool !== tool || before.value === drawStyle.magnifierZoom) return;
    canvas.change((now) => {
      const chosen = selectedElement(now);
      const lens = chosen && isLens(chosen) ? chosen : now.elements.findLast(isLens);
      if (!lens || Math.abs((lens.zoom ?? 2) - drawStyle.magnifierZoom) < 0.01) return now;
      const elements = now.elements.map((element) =>
        element === lens ? { ...lens, zoom: drawStyle.magnifierZoom } : element,
      );
      return { ...now, elements };
    });
  }, [canvas, tool, drawStyle.magnifierZoom]);
}

/**
 * Undo and redo of the whole application act on the drawings while they are open, and where these have no step to take, on
 * what was done to the events meanwhile.
 */
export function useHistoryLink(canvas: DrawingCanvas, match?: SharedHistory) {
  // Each step changes the events, and what can be taken back then.
  useMatchPart('events');
  const canUndo = useStore(canvas.state, ({ undo }) => undo.length > 0) || Boolean(match?.canUndo);
  const canRedo = useStore(canvas.state, ({ redo }) => redo.length > 0) || Boolean(match?.canRedo);
  useEffect(() => {
    function step(ofDrawings: typeof undoStep, ofMatch: (() => void) | undefined) {
      const before = canvas.state.get();
      canvas.change(ofDrawings);
      if (canvas.state.get() === before) ofMatch?.();
    }
    return claimHistory({
      undo: () => step(undoStep, match?.undo),
      redo: () => step(redoStep, match?.redo),
      canUndo,
      canRedo,
    });
  }, [canvas, match, canUndo, canRedo]);

  useEffect(
    () => onAnnounced('zvp-glint-transform', (change) => canvas.change((now) => transform(now, change))),
    [canvas],
  );
}

const PUBLISH_DELAY_MS = 300;

/** What the timeline tells of a drawing. A drag changes none of it, and must not draw the player anew at each move. */
const timingOf = (elements: Elements) =>
  elements
    .map(({ id, tool, color, startTime, endTime }) => [id, tool, color, startTime, endTime].join())
    .join(';');

/** The player shows when the drawings are, and moves them there. */
export function useTimelineLink(canvas: DrawingCanvas) {
  const { operations } = useVideoStore();
  const key = useStore(canvas.state, ({ elements }) => timingOf(elements));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key stands for what the timeline shows of the list
  useEffect(
    () => operations.setTimelineDrawings([...canvas.state.get().elements]),
    [canvas, operations, key],
  );

  useEffect(() => {
    let last: { id: string; elements: Elements } | null = null;
    operations.registerTimelineDrawingUpdater((id, startTime, endTime) => {
      canvas.change((now) => {
        // A drag sends many times, and undo takes them back together.
        const goesOn = last?.id === id && last.elements === now.elements;
        const state = goesOn ? now : withUndoStep(now);
        return changeElements(state, [id], (element) => ({ ...element, startTime, endTime }));
      });
      last = { id, elements: canvas.state.get().elements };
    });
    let timer: ReturnType<typeof setTimeout>;
    const stop = canvas.state.subscribe(() => {
      clearTimeout(timer);
      timer = setTimeout(
        () => operations.setDrawings(canvas.visible(), CANVAS_WIDTH, CANVAS_HEIGHT),
        PUBLISH_DELAY_MS,
      );
    });
    return () => {
      clearTimeout(timer);
      stop();
      operations.registerTimelineDrawingUpdater(null);
      operations.setTimelineDrawings([]);
    };
  }, [canvas, operations]);
}
