/*
 * Paints a pitch or court on a canvas, marks on it where events took place and returns the picture
 * as a string. Positions in percent first become pixels of an inset field, and events without a
 * position drop out. The mode then picks one of two ways through that list: glows with dots on top
 * for a heatmap, arrows or single dots otherwise. How many marks there are is weighed once, before
 * either way is taken.
 */
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { drawPicture, fillDisc } from '../../model/images/canvas';
import { markLook } from '../../model/images/crowding';
import { drawArrow } from '../../model/images/drawArrow';
import { drawPitchOrCourt } from '../../model/images/pitchPlacement';

export const MAP_WIDTH = 720;
export const MAP_HEIGHT = 480;

interface PdfMapOptions {
  width?: number;
  height?: number;
  mode: 'heatmap' | 'pass' | 'shot';
  /** Football without one. */
  sport?: string | null;
}

type Colors = Record<TeamSide, string>;

const INSET = 20;
const GLOW_RADIUS = 32;
const LINES = 'rgba(255,255,255,0.35)';
/**
 * Bare red, green and blue numbers, because a glow puts them into `rgba()` twice, with a different
 * opacity each time.
 */
const GLOWS: Colors = { home: '59,130,246', away: '239,68,68' };
const DOTS: Colors = { home: '#AEE51A', away: '#E06666' };

function drawFootballLines(context: CanvasRenderingContext2D, width: number, height: number) {
  context.strokeStyle = LINES;
  context.lineWidth = 2;
  context.strokeRect(INSET, INSET, width - 2 * INSET, height - 2 * INSET);
  context.beginPath();
  context.moveTo(width / 2, INSET);
  context.lineTo(width / 2, height - INSET);
  // Moves to where the arc begins, or a line would run from the foot of the halfway line to the
  // circle.
  context.moveTo(width / 2 + 50, height / 2);
  context.arc(width / 2, height / 2, 50, 0, 2 * Math.PI);
  context.stroke();
  context.strokeRect(INSET, height / 2 - 70, 90, 140);
  context.strokeRect(width - INSET - 90, height / 2 - 70, 90, 140);
}

/** Where events happened, as a PNG data URL; empty where nothing can be drawn. */
export function renderScoutingPdfMap(
  events: readonly MatchEvent[],
  { width = MAP_WIDTH, height = MAP_HEIGHT, mode, sport }: PdfMapOptions,
): string {
  const field = { width: width - 2 * INSET, height: height - 2 * INSET };
  // Percent of the field, not of the picture: at 720 by 480 the field is 680 by 440, so (50, 50)
  // lands on (360, 240).
  const placeOf = (x: number, y: number) =>
    [INSET + (x / 100) * field.width, INSET + (y / 100) * field.height] as const;
  // The loose comparison drops null and undefined but keeps 0, a place on the edge. One missing
  // end coordinate is enough to lose the arrow.
  const placed = events.flatMap(({ teamId, x, y, endX, endY }) => {
    if (x == null || y == null) return [];
    const side: TeamSide = teamId === 'home' ? 'home' : 'away';
    const end = endX == null || endY == null ? null : placeOf(endX, endY);
    return [{ side, start: placeOf(x, y), end }];
  });
  return drawPicture(width, height, (context) => {
    context.fillStyle = '#0f1d12';
    context.fillRect(0, 0, width, height);
    if (sport === 'handball') {
      const look = { grass: 'none', lineColor: LINES } as const;
      drawPitchOrCourt(context, INSET, INSET, field.width, field.height, { sport, ...look });
    } else drawFootballLines(context, width, height);

    const area = { w: field.width, h: field.height };
    const { scale, alpha, arrow } = markLook(placed.length, Math.max(11, width * 0.016), area);
    const edge = { color: '#ffffff', width: 2.2 * scale };
    context.globalAlpha = alpha;
    if (mode !== 'heatmap') {
      for (const { side, start, end } of placed) {
        const color = DOTS[side];
        if (end) {
          drawArrow(context, ...start, ...end, {
            color,
            lineWidth: Math.max(4.5, width * 0.008) * arrow.scale,
            headLen: Math.max(15, width * 0.028) * arrow.scale,
            headSpread: 0.38,
            alpha: arrow.alpha,
          });
        } else fillDisc(context, ...start, Math.max(11, width * 0.016) * scale, color, edge);
      }
      return;
    }
    // Glows get a pass of their own, so that none of them covers the dot of an earlier event.
    for (const { side, start } of placed) {
      const glow = context.createRadialGradient(...start, 0, ...start, GLOW_RADIUS);
      glow.addColorStop(0, `rgba(${GLOWS[side]},0.55)`);
      glow.addColorStop(1, `rgba(${GLOWS[side]},0)`);
      fillDisc(context, ...start, GLOW_RADIUS, glow);
    }
    for (const { side, start } of placed) {
      fillDisc(context, ...start, Math.max(10, width * 0.014) * scale, DOTS[side], edge);
    }
  });
}
