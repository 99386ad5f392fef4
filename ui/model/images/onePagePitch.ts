import type { MatchEvent } from '../../core/data/records';
import { pointTowardsGoal } from '../stats/thirds';
import { isLocated } from '../stats/zones';
import type { ActionMarker } from './actionMarkers';
import { drawPicture, type PictureOptions } from './canvas';
import { type MarkLook, markLook } from './crowding';
import { drawArrow } from './drawArrow';
import {
  drawCrossMarker,
  drawDotMarker,
  type MarkerMapMode,
  markerOf,
  ONE_PAGER_COLORS,
  passColor,
} from './onePagerMaps';
import { type CanvasPoint, drawPitchOrCourt } from './pitchPlacement';

/** The maps of a player's sheet on the screen, in pixels of the drawing. */
export const ONE_PAGE_MAP_SIZE = [720, 405] as const;
/** How far from a marker a press still finds it. */
export const ONE_PAGE_HIT_RADIUS = 22;

const MARGIN = { x: 10, y: 8 };
const DOT_RADIUS = 13;
const CROSS_HALF = 12;

/** Where the playing area lies in the drawing. */
interface PitchInset {
  ml: number;
  mt: number;
  pw: number;
  ph: number;
}

const insetOf = (width: number, height: number): PitchInset => ({
  ml: MARGIN.x,
  mt: MARGIN.y,
  pw: width - 2 * MARGIN.x,
  ph: height - 2 * MARGIN.y,
});

/** Fills the drawing with grass and a pitch or court; where that lies is the answer. */
export function drawOnePagePitch(
  context: CanvasRenderingContext2D,
  width: number,
  height: number,
  sport?: string | null,
): PitchInset {
  const inset = insetOf(width, height);
  context.fillStyle = '#47832D';
  context.fillRect(0, 0, width, height);
  drawPitchOrCourt(context, inset.ml, inset.mt, inset.pw, inset.ph, {
    sport,
    grass: 'report',
    lineColor: 'rgba(255,255,255,0.95)',
    showGoals: true,
  });
  return inset;
}

/** The point of an event in the drawing, on which its side attacks to the right; nothing without a place. */
export function onePageCanvasPoint(
  { x, y }: { x?: number | null; y?: number | null },
  attackRight: boolean,
  { ml, mt, pw, ph }: PitchInset,
): CanvasPoint | null {
  if (x == null || y == null) return null;
  const [along, across] = pointTowardsGoal(x, y, attackRight);
  return { x: ml + (along / 100) * pw, y: mt + (across / 100) * ph };
}

export type OnePageMapMode = 'pass' | MarkerMapMode;

interface OnePageMapOptions extends PictureOptions {
  mode: OnePageMapMode;
  attackRight?: boolean;
  sport?: string | null;
}

const endOf = ({ endX, endY }: MatchEvent) => ({ x: endX, y: endY });

function drawPass(
  context: CanvasRenderingContext2D,
  pass: MatchEvent,
  from: CanvasPoint,
  to: CanvasPoint | null,
  { scale, arrow }: MarkLook,
) {
  const color = passColor(pass, ONE_PAGER_COLORS);
  if (!to) return drawDotMarker(context, from.x, from.y, color, DOT_RADIUS * scale);
  drawArrow(context, from.x, from.y, to.x, to.y, {
    color,
    lineWidth: 5.5 * arrow.scale,
    headLen: 18 * arrow.scale,
    headSpread: 0.38,
    alpha: arrow.alpha,
  });
}

/** The located events of a player on a pitch: passes as arrows, all else as one marker each. */
export function renderOnePageMap(
  events: readonly MatchEvent[],
  { mode, attackRight = true, sport, ...options }: OnePageMapOptions,
): string {
  const [width, height] = ONE_PAGE_MAP_SIZE;
  const draw = (context: CanvasRenderingContext2D) => {
    const inset = drawOnePagePitch(context, width, height, sport);
    const area = { w: inset.pw, h: inset.ph };
    const look = markLook(events.filter(isLocated).length, DOT_RADIUS, area, options.zoom);
    context.globalAlpha = look.alpha;
    for (const event of events) {
      const from = onePageCanvasPoint(event, attackRight, inset);
      if (!from) continue;
      if (mode === 'pass') {
        drawPass(context, event, from, onePageCanvasPoint(endOf(event), attackRight, inset), look);
        continue;
      }
      const { shape, color, extra = 0 } = markerOf(event, mode, ONE_PAGER_COLORS);
      if (shape === 'cross') drawCrossMarker(context, from.x, from.y, color, CROSS_HALF * look.scale);
      else drawDotMarker(context, from.x, from.y, color, (DOT_RADIUS + extra) * look.scale);
    }
  };
  return drawPicture(width, height, draw, options);
}

/** Where a press finds what `renderOnePageMap` drew: an arrow at both ends and in its middle. */
export function onePageMarkers(
  events: readonly MatchEvent[],
  mode: OnePageMapMode,
  attackRight: boolean,
): ActionMarker[] {
  const inset = insetOf(...ONE_PAGE_MAP_SIZE);
  return events.filter(isLocated).flatMap((event) => {
    const from = onePageCanvasPoint(event, attackRight, inset)!;
    const to = mode === 'pass' ? onePageCanvasPoint(endOf(event), attackRight, inset) : null;
    const points = to ? [from, to, { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }] : [from];
    return points.map((point) => ({ event, ...point, r: ONE_PAGE_HIT_RADIUS }));
  });
}
