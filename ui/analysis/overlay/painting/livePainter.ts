import type { Store } from '../../../core/store';
import { isLens, perspectiveRingRadii } from '../../../drawing/geometry/ringEllipse';
import { drawElement } from '../../../drawing/render/drawElement';
import { createPaintStore } from '../../../drawing/render/paintStore';
import { drawRing } from '../../../drawing/render/ring';
import type { MatchClock } from '../../../session/match/playbackClock';
import { drawCalibrationQuad } from '../../calibration/cornerClicks';
import type { PitchStore } from '../../calibration/pitchStore';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../../tools/canvasSize';
import { videoPicture } from '../../tracking/screenFrame';
import type { Elements } from '../canvasState';
import type { DrawingCanvas } from '../drawingCanvas';

export interface LivePainterInput {
  canvas: DrawingCanvas;
  clock: Store<MatchClock>;
  /** What is being drawn: apart, so that it follows the pointer however much else there is. */
  live: HTMLCanvasElement;
  video: HTMLVideoElement | null;
  pitch: PitchStore;
  tool: () => string;
}

/** Of the ring under the pointer. */
const RING_COLOR = '#22c55e';
const LINK_COLOR = '#a78bfa';

/** Draws what follows the pointer. `onImage` is called when an image in it has come. */
export function createLivePainter(input: LivePainterInput, onImage: () => void) {
  const { canvas, clock, live, video, pitch } = input;
  const { canvasPerScreenPx } = canvas;
  const ctx = live.getContext('2d')!;
  const store = createPaintStore(onImage);
  let isShown = false;

  const isIdle = () => {
    const { live: element, hover, picking } = canvas.state.get();
    return !element && !hover && !picking;
  };

  /** No more pixels than the screen shows: the first frames of a stroke wait for their memory. */
  function fitToScreen() {
    const scale = Math.min(1, devicePixelRatio / canvasPerScreenPx());
    const [width, height] = [Math.ceil(CANVAS_WIDTH * scale), Math.ceil(CANVAS_HEIGHT * scale)];
    if (live.width !== width || live.height !== height) Object.assign(live, { width, height });
    ctx.setTransform(width / CANVAS_WIDTH, 0, 0, height / CANVAS_HEIGHT, 0, 0);
  }

  return {
    /** What was drawn and is done still shows here. */
    isLeftOver: () => isShown && isIdle(),

    /** `areMarksThere` tells whether the canvas of all drawings shows this list. */
    paint(nowMs: number, areMarksThere: (elements: Elements) => boolean) {
      const { live: element, hover, elements, picking } = canvas.state.get();
      if (isIdle()) {
        // What was drawn stays until it shows there too.
        if (!isShown || !areMarksThere(elements)) return;
        isShown = false;
        live.hidden = true;
        return;
      }
      if (!isShown) fitToScreen();
      isShown = true;
      live.hidden = false;
      ctx.clearRect(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
      if (picking?.for === 'corners') {
        drawCalibrationQuad(ctx, picking.points, hover, Math.max(1, canvasPerScreenPx()));
      } else if (hover) {
        drawRing(ctx, {
          cx: hover.x,
          cy: hover.y,
          ...perspectiveRingRadii(0.028 * CANVAS_WIDTH, hover.y, CANVAS_HEIGHT),
          color: input.tool() === 'highlight-player' ? RING_COLOR : LINK_COLOR,
          opacity: 0.85,
          strokeWidth: 2.5,
          reveal: 1,
          nowMs,
          filled: false,
        });
      }
      if (!element) return;
      const picture = isLens(element) ? videoPicture(video) : null;
      drawElement(ctx, element, CANVAS_WIDTH, CANVAS_HEIGHT, nowMs, {
        elements,
        currentElement: element,
        picture,
        store,
        currentTime: clock.get().currentTime,
        calibration: pitch.state.get(),
      });
      (picture?.image as VideoFrame | undefined)?.close();
    },
  };
}
