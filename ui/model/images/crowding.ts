import { clamp } from '../../core/clamp';
import type { CanvasPoint } from './pitchPlacement';

interface Size {
  w: number;
  h: number;
}

/** The share of the pitch that marks may cover before they get smaller. */
const MOST_COVERED = 0.1;
/** In pixels of the screen: a smaller mark could not be made out, or pressed. */
const LEAST_RADIUS = 5;
const LEAST_ALPHA = 0.45;
/** Of the usual size. */
const LEAST_ARROW = 0.2;

export interface MarkLook {
  /** Of the usual size, from 0 to 1. */
  scale: number;
  alpha: number;
  /** Of arrows, which cover more of the pitch than marks do, and need no room for a press. */
  arrow: { scale: number; alpha: number };
}

/**
 * Few marks have their usual size. The more there are, the smaller and more transparent they get, so that the pitch
 * stays in sight below them; `zoom` is how large a pixel of the drawing reaches the eye.
 */
export function markLook(count: number, usualRadius: number, { w, h }: Size, zoom = 1): MarkLook {
  const fitting = Math.sqrt((MOST_COVERED * w * h) / (Math.PI * Math.max(1, count)));
  const room = Math.min(1, fitting / usualRadius);
  const scale = Math.max(room, Math.min(1, LEAST_RADIUS / (usualRadius * zoom)));
  // Those that can't be made as small as they should be give way by being fainter.
  const alpha = Math.max(LEAST_ALPHA, (room / scale) * (0.5 + 0.5 * scale));
  return {
    scale,
    alpha,
    arrow: { scale: Math.max(LEAST_ARROW, room), alpha: alpha ** 2 },
  };
}

export interface Disc extends CanvasPoint {
  r: number;
  /** The others make way for it, if they can. */
  isHeld?: boolean;
}

const ROUNDS = 300;
/** Of the way that two discs have to move: none at all would lock others up between it and a corner. */
const HELD_SHARE = 0.1;

/**
 * Moves discs apart until none covers another, each as little as that takes, and keeps them within the field. They
 * need room: more than half of the field full of discs stays crowded.
 */
export function spreadDiscs<D extends Disc>(
  discs: readonly D[],
  { x, y, w, h }: Size & CanvasPoint,
  gap = 2,
): D[] {
  const moved = discs.map((disc) => ({ ...disc }));
  for (let round = 0; round < ROUNDS; round += 1) {
    let isApart = true;
    for (const [index, one] of moved.entries()) {
      for (const [after, other] of moved.slice(index + 1).entries()) {
        const least = one.r + other.r + gap;
        let dx = other.x - one.x;
        let dy = other.y - one.y;
        if (Math.hypot(dx, dy) >= least) continue;
        // Discs on one spot leave it in different directions, the same ones each time.
        if (dx === 0 && dy === 0) [dx, dy] = [Math.cos(index + after), Math.sin(index + after)];
        const length = Math.hypot(dx, dy);
        // A little more than needed: the last hair's breadth would take many rounds.
        const push = (least - Math.min(length, least) + 0.2) / length;
        const share = one.isHeld ? HELD_SHARE : other.isHeld ? 1 - HELD_SHARE : 0.5;
        one.x -= dx * push * share;
        one.y -= dy * push * share;
        other.x += dx * push * (1 - share);
        other.y += dy * push * (1 - share);
        isApart = false;
      }
    }
    for (const disc of moved) {
      disc.x = clamp(disc.x, x + disc.r, x + w - disc.r);
      disc.y = clamp(disc.y, y + disc.r, y + h - disc.r);
    }
    if (isApart) break;
  }
  return moved;
}
