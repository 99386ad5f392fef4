import { clamp } from '../../core/clamp';
import { hbRadialPoints } from '../../model/pitch/radialPoints';

/* How the court and the players around a spot lie in the space that the panel has, in pixels. */

export interface Size {
  width: number;
  height: number;
}

interface CourtView {
  /** Metres. */
  left: number;
  top: number;
  width: number;
  height: number;
  pixelsPerMetre: number;
}

/** The court with its goals and a little room around, in metres. */
const COURT = { left: -1.85, right: 41.85, height: 20.9, middle: 10 };
/** Where the space is high, so much of the court's length shows all the same. */
const LEAST_LENGTH = { spot: 24, player: 15 };
const AROUND_SPOT = 2;

interface Shown {
  goal: 'left' | 'right';
  isWhole?: boolean;
  /** Where the action was, in metres: it stays in sight beside the list of players. */
  spotX?: number;
}

/** The half in play, as high as the space; the whole court, as large as it gets. */
export function courtView({ width, height }: Size, { goal, isWhole = false, spotX }: Shown): CourtView {
  const length = isWhole ? COURT.right - COURT.left : LEAST_LENGTH[spotX === undefined ? 'spot' : 'player'];
  const shownHeight = Math.max(COURT.height, (height / width) * length);
  const pixelsPerMetre = height / shownHeight;
  const shownWidth = width / pixelsPerMetre;
  const surplus = isWhole ? (shownWidth - length) / 2 : 0;
  let left = goal === 'right' && !isWhole ? COURT.right - shownWidth : COURT.left - surplus;
  if (spotX !== undefined) left = clamp(left, spotX + AROUND_SPOT - shownWidth, spotX - AROUND_SPOT);
  return {
    left,
    top: COURT.middle - shownHeight / 2,
    width: shownWidth,
    height: shownHeight,
    pixelsPerMetre,
  };
}

const RING_METRES = 2.4;
const GAP = 3;
const EDGE = 4;

/**
 * Where players stand around the spot, each as large as a finger. The ring moves until all of them are inside the box;
 * null when it has no room for them.
 */
export function ringAround(
  spot: { x: number; y: number },
  count: number,
  chip: number,
  box: { left: number; top: number } & Size,
  pixelsPerMetre: number,
): { x: number; y: number }[] | null {
  const needed = count > 1 ? chip / (2 * Math.sin(Math.PI / count)) + GAP : 0;
  const radius = Math.max(needed, RING_METRES * pixelsPerMetre);
  const reach = radius + chip / 2 + EDGE;
  const fitting = Math.min(box.width, box.height) >= 2 * reach ? radius : needed;
  const room = fitting + chip / 2 + EDGE;
  if (Math.min(box.width, box.height) < 2 * room) return null;
  const x = clamp(spot.x, box.left + room, box.left + box.width - room);
  const y = clamp(spot.y, box.top + room, box.top + box.height - room);
  return hbRadialPoints(x, y, count, fitting);
}
