import type { DrawingElement } from '../../../drawing/drawingElement';
import { DRAWING_FPS, drawingRevealDurationMs } from '../../../drawing/timing';
import { drawingWindow } from '../../../session/player/presentationStop';
import type { Elements } from '../canvasState';

export const startOf = (element: DrawingElement) => drawingWindow(element).start;

/** How drawings sketch themselves in while the video plays. */
export interface Reveals {
  /** When each one began to, on a clock that never goes back. */
  startedMs: ReadonlyMap<string, number>;
  /** Those at which playback has stopped lately. */
  shown: ReadonlySet<string>;
  /** Second of the video at the last look; null where playback begins anew. */
  previousTime: number | null;
  pauseSec: number;
}

export const newReveals = (pauseSec: number): Reveals => ({
  startedMs: new Map(),
  shown: new Set(),
  previousTime: null,
  pauseSec,
});

const FRAME_SECONDS = 1 / DRAWING_FPS;
const SOON_AFTER_SECONDS = 0.12;
const NEAR_SECONDS = 0.25;
const ROUNDING_SECONDS = 0.001;

/** Looks where playback has come to. Gives where it has to stop, if it has come to a drawing. */
export function playedTo(
  reveals: Reveals,
  elements: Elements,
  { time, isPlaying, nowMs }: { time: number; isPlaying: boolean; nowMs: number },
): { reveals: Reveals; stopAt: number | null } {
  const { previousTime } = reveals;
  const near = elements.filter(
    (element) => reveals.shown.has(element.id) && Math.abs(startOf(element) - time) <= NEAR_SECONDS,
  );
  const shown = near.length === reveals.shown.size ? reveals.shown : new Set(near.map(({ id }) => id));
  const here = { ...reveals, shown, previousTime: time };
  if (!isPlaying) return { reveals: here, stopAt: null };

  const reached = elements.filter((element) => {
    const start = startOf(element);
    const hasBegun = time >= start - FRAME_SECONDS - ROUNDING_SECONDS;
    const isPassed = previousTime !== null && previousTime < start;
    return !shown.has(element.id) && hasBegun && (isPassed || time <= start + SOON_AFTER_SECONDS);
  });
  if (reached.length === 0) return { reveals: here, stopAt: null };
  const stopAt = Math.min(...reached.map(startOf));
  const startedMs = new Map([...reveals.startedMs, ...reached.map(({ id }) => [id, nowMs] as const)]);
  return {
    reveals: {
      ...here,
      startedMs,
      shown: new Set([...shown, ...reached.map(({ id }) => id)]),
      previousTime: stopAt,
    },
    stopAt,
  };
}

/**
 * Texts stop playback once more where they end. Gives all that end there; null where there is none, or only those that did
 * so last: texts of one moment would stop it in turns.
 */
export function endingTexts(elements: Elements, time: number, last: readonly string[]): string[] | null {
  const ids = elements
    .filter(
      ({ tool, endTime }) =>
        tool === 'text' && endTime != null && time >= endTime - FRAME_SECONDS && time <= endTime + 0.2,
    )
    .map(({ id }) => id);
  return ids.every((id) => last.includes(id)) ? null : ids;
}

/** 0 to 1: how much of the element is there. Those that were not stopped at are whole. */
export function revealOf(element: DrawingElement, { startedMs, pauseSec }: Reveals, nowMs: number): number {
  const started = startedMs.get(element.id);
  if (started === undefined) return 1;
  return Math.min(1, Math.max(0, (nowMs - started) / drawingRevealDurationMs(element, pauseSec)));
}

export function isRevealing(
  element: DrawingElement,
  { startedMs, pauseSec }: Reveals,
  nowMs: number,
  graceMs = 0,
): boolean {
  const started = startedMs.get(element.id);
  return started !== undefined && nowMs - started < drawingRevealDurationMs(element, pauseSec) + graceMs;
}
