/*
 * Draws an ellipse that looks like a glowing ring lying on the ground, along with moving arcs and
 * ticks for ellipses. `drawRing` works out the grown size and line width once, then lays shadow,
 * inside and strokes over each other. A spark leads the line while it is sketched, and turning
 * arcs take over near the end.
 */
import { hexToRgb, rgba, WHITE } from '../colors';
import { along } from '../geometry/plane';
import type { RingEllipse } from '../geometry/ringEllipse';
import { apart, glow, noGlow, paintDisc, radialGradient, traceEllipse } from './brush';
import type { Inside } from './inside';
import type { Canvas2d } from './stage';

interface RingLook extends RingEllipse {
  color: string;
  opacity: number;
  strokeWidth: number;
  /** 0 to 1, in the pace of `revealEase`. */
  reveal: number;
  nowMs: number;
  filled: boolean;
  inside?: Inside;
  /** Strength of the line, from 0 to 1. */
  border?: number;
  dashes?: readonly number[];
}

const TURN_MS = 1800;
/** A line much wider than this part of the ring's height leaves nothing of its inside. */
const FULL_WIDTH = 0.3;

/** Beyond its full width a line still grows, but slowly. */
function ringLineWidth(strokeWidth: number, ry: number) {
  // Stroke width 10 wants 9.5. At a ring height of 20 the full width is 6, and a third of the
  // excess makes it 7.17.
  const wanted = Math.max(2.4, 0.95 * strokeWidth);
  const full = Math.max(1.6, FULL_WIDTH * ry);
  return wanted <= full ? wanted : full + (wanted - full) / 3;
}

/** A glowing ring on the grass at a player's feet, as television draws it. */
export function drawRing(
  ctx: Canvas2d,
  { cx, cy, color, opacity, reveal, nowMs, filled, inside, border = 1, dashes = [], ...look }: RingLook,
) {
  // The sine adds up to 6 percent midway and fades out again, so the growth still ends at exactly
  // 1: reveal 0.5 gives 0.56 times 1.06, about 0.59.
  const growth = (0.12 + 0.88 * reveal) * (reveal < 1 ? 1 + 0.06 * Math.sin(Math.PI * reveal) : 1);
  const rx = look.rx * growth;
  const ry = look.ry * growth;
  const center = { x: cx, y: cy };
  const width = ringLineWidth(look.strokeWidth, ry);

  apart(ctx, () => {
    ctx.setLineDash([]);
    noGlow(ctx);
    ctx.lineCap = 'round';
    ctx.globalAlpha = 0.42 * opacity * reveal;
    traceEllipse(ctx, { x: cx, y: cy + Math.max(2, 0.24 * ry) }, 1.06 * rx, 1.02 * ry);
    ctx.fillStyle = 'rgba(0,0,0,0.52)';
    ctx.fill();

    const rgb = hexToRgb(inside?.color ?? color, WHITE);
    // The strength of the inside counts only for a filled ring. An unfilled one keeps a faint tint
    // of its own.
    const strength = opacity * (filled ? (inside?.strength ?? 1) : 1);
    const rim = (filled ? 0.5 : 0.22) * strength;
    // Opacity is already part of the gradient's colours; setting it here too would apply it twice.
    ctx.globalAlpha = reveal;
    ctx.fillStyle = radialGradient(ctx, center, Math.min(rx, Math.max(1, 0.15 * rx)), rx, [
      [0, rgba(rgb, (filled ? 0.34 : 0.04) * strength)],
      [0.68, rgba(rgb, 0.72 * rim)],
      [0.95, rgba(rgb, rim)],
      [1, rgba(rgb, 0)],
    ]);
    traceEllipse(ctx, center, rx, ry);
    ctx.fill();

    const stroke = (size: number, lineWidth: number, ink: string, alpha: number, blur: number) => {
      // Half the sum of the radii stands in for one radius, which is close enough for a dash. With
      // 50 and 20 the way around is about 220, so reveal 0.5 draws 110. The gap is longer than the
      // rest, so no second dash appears.
      const around = Math.PI * size * (rx + ry);
      if (reveal < 0.999) ctx.lineDashOffset = 0;
      ctx.setLineDash(reveal < 0.999 ? [Math.max(1.5, around * reveal), 2 * around + 2000] : dashes);
      ctx.globalAlpha = alpha * opacity * border * reveal;
      ctx.lineWidth = lineWidth;
      ctx.strokeStyle = ink;
      glow(ctx, ink, blur);
      traceEllipse(ctx, center, rx * size, ry * size);
      ctx.stroke();
    };
    // Dark, then coloured, then light, each narrower than the one before, which gives the line an
    // edge and a shine.
    stroke(1, 1.85 * width, 'rgba(0,0,0,0.62)', 0.85, 0);
    stroke(1, 1.15 * width, color, 1, 10);
    stroke(1, Math.max(1.2, 0.28 * width), 'rgba(255,255,255,0.62)', 0.85, 0);
    // The inner ring needs room: with a width of 4.75 it is left out at a height of 20 and drawn
    // at 40.
    if (0.28 * ry > 1.2 * width) stroke(0.76, Math.max(1.2, 0.42 * width), color, 0.65, 4);

    ctx.setLineDash([]);
    if (reveal > 0.04 && reveal < 0.98) {
      const angle = 2 * Math.PI * reveal;
      ctx.globalAlpha = opacity;
      glow(ctx, color, 14);
      // The angle follows the same reveal as the dash, so the spark stays near the end of the
      // line.
      const spark = { x: cx + rx * Math.cos(angle), y: cy + ry * Math.sin(angle) };
      paintDisc(ctx, spark, Math.max(3.2, 0.85 * width), { fill: '#ffffff' });
    }
    // A clock at 0 draws no arcs. Otherwise they go around once in 1800 ms.
    if (reveal >= 0.95 && nowMs > 0) {
      ctx.globalAlpha = 0.75 * opacity;
      ctx.strokeStyle = '#ffffff';
      ctx.lineWidth = Math.max(1.6, 0.48 * width);
      glow(ctx, color, 8);
      strokeTurningArcs(ctx, { cx, cy, rx: 1.12 * rx, ry: 1.12 * ry }, (nowMs / TURN_MS) * 2 * Math.PI, 0.52);
    }
  });
}

/** Two short arcs across from each other, which run around an ellipse. */
export function strokeTurningArcs(
  ctx: Canvas2d,
  { cx, cy, rx, ry }: RingEllipse,
  angle: number,
  length: number,
) {
  // Half a turn lies between the arcs. The length is in radians, so 0.52 is about 30 degrees.
  for (const from of [angle, angle + Math.PI]) {
    traceEllipse(ctx, { x: cx, y: cy }, rx, ry, from, from + length);
    ctx.stroke();
  }
}

/** Four short lines that point at a circle from outside, or from its rim. */
export function strokeTicks(ctx: Canvas2d, { cx, cy, rx, ry }: RingEllipse, from: number, to: number) {
  for (const quarter of [0, 1, 2, 3]) {
    const angle = (quarter * Math.PI) / 2;
    const rim = { x: cx + rx * Math.cos(angle), y: cy + ry * Math.sin(angle) };
    // Both distances count outwards from the rim: with rx 50, a tick from 4 to 10 runs from 54 to
    // 60 on the right.
    const inner = along(rim, angle, from);
    const outer = along(rim, angle, to);
    ctx.beginPath();
    ctx.moveTo(inner.x, inner.y);
    ctx.lineTo(outer.x, outer.y);
    ctx.stroke();
  }
}
