import type { DrawingElement } from '../../../drawing/drawingElement';
import { isLens } from '../../../drawing/geometry/ringEllipse';
import { liesOnGrass } from '../../../drawing/render/drawShown';
import { isAppearing } from '../../../drawing/timing';
import { type Elements, targetIds } from '../canvasState';
import { frameInSight, type SeenFrame, seeFrame } from '../frameInSight';
import type { MarksFrame } from './drawMarks';
import { createLivePainter, type LivePainterInput } from './livePainter';
import { createMarksPainter } from './marksPainter';
import { watchPicture } from './watchPicture';

interface PaintLoopInput extends LivePainterInput {
  /** Lies on the whole picture, and gets a canvas with the drawings. */
  surface: HTMLElement;
  isPresenting: boolean;
}

const needsPicture = (element: DrawingElement) => isLens(element) || liesOnGrass(element);
const isPulsing = ({ tool, textAnimation }: DrawingElement) => tool === 'text' && textAnimation === 'pulse';

/** Draws when something has changed, at each frame of a playing video, and all the time while something moves. */
export function startPainting(input: PaintLoopInput) {
  const { canvas, clock, surface, video, isPresenting, pitch } = input;
  const painter = createMarksPainter(surface, { onFree: wake, onImage: want });
  const livePainter = createLivePainter(input, want);
  const picture = watchPicture(video, { onFrame: onVideoFrame, onJumpEnd: want });
  let animation = 0;
  let isWanted = true;
  /** Null while the video stands. */
  let seen: SeenFrame | null = null;
  let hadMarks = false;
  /** A list of which nothing is in sight: nobody draws it. */
  let unseen: Elements | null = null;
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
  const standingTime = () => picture.standingTime(clock.get().currentTime);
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
      canvasPerScreenPx: canvas.canvasPerScreenPx(),
      calibration: pitch.state.get(),
      picture: shown.some(needsPicture) ? picture.take() : null,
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

  function tick(nowMs: number) {
    animation = 0;
    livePainter.paint(nowMs, areMarksThere);
    if (!painter.isBusy() && isWanted) {
      isWanted = false;
      if (paintMarks(nowMs)) want();
    }
    const { live, elements } = canvas.state.get();
    if ((live && live.pulse !== false) || (livePainter.isLeftOver() && areMarksThere(elements))) wake();
  }

  function onVideoFrame(mediaTime: number, shownMs: number) {
    // After a jump the picture comes later than the time, and players are cut out of it.
    if (!clock.get().isPlaying) return want();
    // The last frame before a jump says nothing of where playback goes on.
    if (video?.seeking) return;
    seen = seeFrame(seen, mediaTime, shownMs);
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
  resize.observe(input.live.parentElement!);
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
      picture.stop();
      painter.close();
    },
  };
}
