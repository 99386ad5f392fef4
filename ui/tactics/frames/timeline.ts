/*
 * Lays frames out in time, each with a hold and then a move to the next, and finds the place that
 * belongs to a moment. The last frame has a hold only. Also holds the easing curves.
 */
import { clamp } from '../../core/clamp';
import type { BoardFrame } from '../board';

type Timed = Partial<Pick<BoardFrame, 'holdMs' | 'transitionMs'>>;

const holdOf = ({ holdMs = 400 }: Timed) => Math.max(0, holdMs);
/**
 * At least 1, since frameAtTime divides by it.
 */
export const moveOf = ({ transitionMs = 800 }: Timed) => Math.max(1, transitionMs);

/** When a frame's hold begins. */
export const frameStartMs = (frames: readonly Timed[], index: number): number =>
  frames.slice(0, index).reduce((sum, frame) => sum + holdOf(frame) + moveOf(frame), 0);

export function boardTimelineDuration(frames: readonly Timed[]): number {
  const last = frames.at(-1);
  return last ? frameStartMs(frames, frames.length - 1) + holdOf(last) : 0;
}

interface TimelinePosition {
  /** The frame that stands still, or moves to the next one. */
  index: number;
  /** How much of that move is done. */
  frac: number;
  done: boolean;
}

export function frameAtTime(frames: readonly Timed[], ms: number): TimelinePosition {
  const last = frames.length - 1;
  // With no move to play, playback is over at once.
  if (last < 1) return { index: 0, frac: 0, done: true };
  let left = Math.max(0, ms);
  for (const [index, frame] of frames.entries()) {
    // A moment on the limit still belongs to the hold, and below to the move, so frac can reach 1.
    if (left <= holdOf(frame)) return { index, frac: 0, done: false };
    left -= holdOf(frame);
    if (index === last) break;
    if (left <= moveOf(frame)) return { index, frac: left / moveOf(frame), done: false };
    left -= moveOf(frame);
  }
  return { index: last, frac: 0, done: true };
}

export function easeInOutCubic(progress: number): number {
  const t = clamp(progress, 0, 1);
  // Slow at both ends: 0.25 gives 0.0625 and 0.75 gives 0.9375.
  return t < 0.5 ? 4 * t ** 3 : 1 - (2 - 2 * t) ** 3 / 2;
}

/** The pace at which drawings come in. */
export const revealEase = (progress: number) => 1 - (1 - clamp(progress, 0, 1)) ** 2.4;
