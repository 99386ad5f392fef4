import type { Store } from '../../core/store';
import type { DrawingElement } from '../../drawing/drawingElement';
import { perspectiveRingRadii } from '../../drawing/geometry/ringEllipse';
import { drawElement } from '../../drawing/render/drawElement';
import { liesOnGrass } from '../../drawing/render/drawShown';
import { createPaintStore } from '../../drawing/render/paintStore';
import { drawRing } from '../../drawing/render/ring';
import { isAppearing } from '../../drawing/timing';
import type { MatchClock } from '../../session/match/playbackClock';
import { drawCalibrationQuad } from '../calibration/cornerClicks';
import type { PitchStore } from '../calibration/pitchStore';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { videoPicture } from '../tracking/screenFrame';
import { type Elements, targetIds } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';
import type { MarksFrame } from './drawMarks';
import { frameInSight, type SeenFrame, seeFrame } from './frameInSight';
import { createMarksPainter } from './marksPainter';

interface PaintLoopInput {
  canvas: DrawingCanvas;
  clock: Store<MatchClock>;
  /** Lies on the whole picture, and gets a canvas with the drawings. */
  surface: HTMLElement;
  /** What is being drawn: apart, so that it follows the pointer however much else there is. */
  live: HTMLCanvasElement;
  video: HTMLVideoElement | null;
  isPresenting: boolean;
  pitch: PitchStore;
  canvasPerScreenPx: () => number;
  tool: () => string;
}

const isLens = ({ tool }: DrawingElement) => tool === 'magnifier';
const needsPicture = (element: DrawingElement) => isLens(element) || liesOnGrass(element);
/** A jump that takes longer may never end, as in a damaged file. */
const LONGEST_JUMP_MS = 3000;
const isPulsing = ({ tool, textAnimation }: DrawingElement) => tool === 'text' && textAnimation === 'pulse';

/** Draws when something has changed, at each frame of a playing video, and all the time while something moves. */
export function startPainting(input: PaintLoopInput) {
  const { canvas, clock, surface, live, video, isPresenting, pitch } = input;
  const painter = createMarksPainter(surface, { onFree: wake, onImage: want });
  const liveStore = createPaintStore(() => want());
  const liveCtx = live.getContext('2d')!;
  let animation = 0;
  let frameCallback = 0;
  let isWanted = true;
  let isLiveShown = false;
  /** Null while the video stands. */
  let seen: SeenFrame | null = null;
  let hadMarks = false;
  /** A list of which nothing is in sight: nobody draws it. */
  let unseen: Elements | null = null;
  let framesShown = 0;
  /** Of the picture in sight, which a jump leaves there until the next one is ready. Null until that is known. */
  let pictureTime = video && !video.seeking ? video.currentTime : null;
  let jumpLimit: ReturnType<typeof setTimeout> | undefined;
  let isJumpOverdue = false;
  const last = { state: canvas.state.get(), ...clock.get() };

  /** Only what is being drawn has changed, or the worker is free for what waits. */
  function wake() {
    animation ||= requestAnimationFrame(tick);
  }

  function want() {
    isWanted = true;
    wake();
  }

  function onState() {
    const { elements, selectedIds, primaryId, writing } = canvas.state.get();
    const before = last.state;
    last.state = canvas.state.get();
    const isSame =
      elements === before.elements &&
      selectedIds === before.selectedIds &&
      primaryId === before.primaryId &&
      writing === before.writing;
    if (isSame) wake();
    else want();
  }

  const areMarksThere = (elements: Elements) => elements === unseen || painter.hasDrawn(elements);
  /** The marks belong to the picture in sight, not to the one that is still to come. */
  const standingTime = () => (video?.seeking && !isJumpOverdue ? pictureTime : clock.get().currentTime);
  function visible(showsLost = canvas.canCorrect()) {
    const time = seen?.mediaTime ?? standingTime();
    return time === null ? [] : canvas.visible(time, showsLost);
  }

  function frameOf(shown: DrawingElement[], nowMs: number): MarksFrame {
    const { writing } = canvas.state.get();
    const time =
      seen && video
        ? frameInSight(seen, nowMs + painter.latencyMs(), video.playbackRate)
        : (standingTime() ?? clock.get().currentTime);
    return {
      shown: shown.map((element) => ({ id: element.id, reveal: canvas.reveal(element) })),
      selectedIds: [],
      time,
      nowMs,
      canCorrect: canvas.canCorrect(),
      writing: writing && { id: writing.id, text: writing.text },
      canvasPerScreenPx: input.canvasPerScreenPx(),
      calibration: pitch.state.get(),
      picture: shown.some(needsPicture) ? videoPicture(video, framesShown) : null,
    };
  }

  function paintMarks(nowMs: number) {
    const state = canvas.state.get();
    const shown = visible();
    const isMoving =
      canvas.isRevealing() ||
      shown.some((element) => isPulsing(element) || isAppearing(Date.now() - (element.createdAt ?? 0)));
    if (shown.length > 0 || hadMarks) {
      painter.paint(state.elements, {
        ...frameOf(shown, nowMs),
        selectedIds: isPresenting ? [] : [...targetIds(state), ...(state.primaryId ? [state.primaryId] : [])],
      });
    }
    hadMarks = shown.length > 0;
    unseen = hadMarks ? null : state.elements;
    return isMoving;
  }

  /** No more pixels than the screen shows: the first frames of a stroke wait for their memory. */
  function fitLive() {
    const scale = Math.min(1, devicePixelRatio / input.canvasPerScreenPx());
    const [width, height] = [Math.ceil(CANVAS_WIDTH * scale), Math.ceil(CANVAS_HEIGHT * scale)];
    if (live.width !== width || live.height !== height) Object.assign(live, { width, height });
    liveCtx.setTransform(width / CANVAS_WIDTH, 0, 0, height / CANVAS_HEIGHT, 0, 0);
  }

  function paintLive(nowMs: number) {
    const { live: element, hover, elements, picking } = canvas.state.get();
    if (!element && !hover && !picking) {
      // What was drawn stays until the worker shows it too.
      if (!isLiveShown || !areMarksThere(elements)) return;
      isLiveShown = false;
      live.hidden = true;
      return;
    }
    if (!isLiveShown) fitLive();
    isLiveShown = true;
    live.hidden = false;
    liveCtx.clearRect(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
    if (picking?.for === 'corners') {
      drawCalibrationQuad(liveCtx, picking.points, hover, Math.max(1, input.canvasPerScreenPx()));
    } else if (hover) {
      drawRing(liveCtx, {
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
    const frame = isLens(element) ? videoPicture(video) : null;
    drawElement(liveCtx, element, CANVAS_WIDTH, CANVAS_HEIGHT, nowMs, {
      elements,
      currentElement: element,
      picture: frame,
      store: liveStore,
      currentTime: clock.get().currentTime,
      calibration: pitch.state.get(),
    });
    (frame?.image as VideoFrame | undefined)?.close();
  }

  function tick(nowMs: number) {
    animation = 0;
    const { live: element, hover, picking, elements } = canvas.state.get();
    paintLive(nowMs);
    if (!painter.isBusy() && isWanted) {
      isWanted = false;
      if (paintMarks(nowMs)) want();
    }
    const isLeftOver = isLiveShown && !element && !hover && !picking;
    if ((element && element.pulse !== false) || (isLeftOver && areMarksThere(elements))) wake();
  }

  function onVideoFrame(_now: number, { mediaTime, expectedDisplayTime }: VideoFrameCallbackMetadata) {
    frameCallback = video?.requestVideoFrameCallback?.(onVideoFrame) ?? 0;
    framesShown += 1;
    pictureTime = mediaTime;
    // After a jump the picture comes later than the time, and players are cut out of it.
    if (!clock.get().isPlaying) return want();
    // The last frame before a jump says nothing of where playback goes on.
    if (video?.seeking) return;
    seen = seeFrame(seen, mediaTime, expectedDisplayTime);
    canvas.playTo(mediaTime, true);
    if (canvas.state.get().elements.length > 0) want();
  }

  let isHalting = false;
  function onClock() {
    const { currentTime, isPlaying } = clock.get();
    if (last.isPlaying && !isPlaying) {
      isHalting = true;
      queueMicrotask(() => {
        isHalting = false;
      });
    }
    const isMoved = currentTime !== last.currentTime;
    Object.assign(last, { currentTime, isPlaying });
    if (isPlaying) return;
    seen = null;
    if (isPresenting && isHalting && isMoved) canvas.haltedAt(currentTime);
    else canvas.playTo(currentTime, false);
    want();
  }

  const stops = [canvas.state.subscribe(onState), pitch.state.subscribe(want), clock.subscribe(onClock)];
  const resize = new ResizeObserver(want);
  resize.observe(live.parentElement!);
  frameCallback = video?.requestVideoFrameCallback?.(onVideoFrame) ?? 0;
  function onSeeking() {
    clearTimeout(jumpLimit);
    isJumpOverdue = false;
    jumpLimit = setTimeout(() => {
      isJumpOverdue = true;
      want();
    }, LONGEST_JUMP_MS);
  }
  /** A jump within one frame brings no new one. */
  function onSeeked() {
    clearTimeout(jumpLimit);
    isJumpOverdue = false;
    pictureTime = video!.currentTime;
    want();
  }
  if (video?.seeking) onSeeking();
  video?.addEventListener('seeking', onSeeking);
  video?.addEventListener('seeked', onSeeked);
  want();
  return {
    /** All that was drawn for the frame in sight, without handles and players who are lost. */
    takePicture() {
      canvas.endLive();
      const frame = { ...frameOf(visible(false), performance.now()), canCorrect: false };
      return painter.takePicture(canvas.state.get().elements, frame);
    },
    stop() {
      for (const stop of stops) stop();
      resize.disconnect();
      cancelAnimationFrame(animation);
      clearTimeout(jumpLimit);
      video?.removeEventListener('seeking', onSeeking);
      video?.removeEventListener('seeked', onSeeked);
      if (frameCallback) video?.cancelVideoFrameCallback?.(frameCallback);
      painter.close();
    },
  };
}

/** Of the ring under the pointer. */
const RING_COLOR = '#22c55e';
const LINK_COLOR = '#a78bfa';
