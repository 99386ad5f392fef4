/*
 * Paints a rounded box that grows from its centre, with an optional fill, a glowing border over a
 * dark one, a thin white line inside and bright corners. Size and line widths are worked out
 * first; the layers then go onto the canvas from back to front within one `apart`. The fill and
 * both borders share one path, which therefore must not be replaced between them.
 */
import { hexToRgb, rgba } from '../colors';
import { apart, glow, linearGradient, noGlow, partOf, traceLine } from './brush';
import type { Canvas2d } from './stage';

interface BoxLook {
  x: number;
  y: number;
  /**
   * May be negative, as may `h`: the box then lies to the other side of `x`.
   */
  w: number;
  h: number;
  color: string;
  /**
   * If empty, `color` is used.
   */
  borderColor: string;
  opacity: number;
  strokeWidth: number;
  reveal: number;
  filled: boolean;
  /** Times as strong as usual. */
  insideStrength: number;
  /** Strength of the lines, from 0 to 1. */
  border: number;
  lineStyle?: string;
  pulse: boolean;
  breath: number;
  glowPulse: number;
}

const SKY = { r: 56, g: 189, b: 248 };

/** A box with lit corners around something worth to look at. */
export function drawBoxFrame(ctx: Canvas2d, look: BoxLook) {
  const { opacity, reveal, pulse, lineStyle } = look;
  const fullWidth = Math.abs(look.w);
  const fullHeight = Math.abs(look.h);
  // Ends here for boxes too small to see, and for NaN.
  if (!(fullWidth >= 2 && fullHeight >= 2)) return;
  // Grows from a tenth to full size, with a swell that is 0 at both ends: at half the reveal 0.55
  // * 1.05 = 0.5775.
  const size =
    (pulse ? 1 + 0.028 * look.breath : 1) *
    (0.1 + 0.9 * reveal) *
    (reveal < 1 ? 1 + 0.05 * Math.sin(Math.PI * reveal) : 1);
  const width = fullWidth * size;
  const height = fullHeight * size;
  // Placed from the centre, which holds for negative sizes: `x` 100 and `w` -40 give a centre of
  // 80 and a left edge of 60.
  const left = look.x + look.w / 2 - width / 2;
  const top = look.y + look.h / 2 - height / 2;
  const shorter = Math.min(width, height);
  const corner = Math.min(14, 0.1 * shorter);
  const line = Math.max(4.2, 1.25 * look.strokeWidth);
  const border = look.borderColor || look.color;
  const lines = opacity * look.border;

  apart(ctx, () => {
    noGlow(ctx);
    ctx.setLineDash([]);
    ctx.lineCap = 'round';
    ctx.lineJoin = 'round';
    const trace = (inset: number, radius: number) => {
      ctx.beginPath();
      const inner = [Math.max(1, width - 2 * inset), Math.max(1, height - 2 * inset)] as const;
      ctx.roundRect(left + inset, top + inset, ...inner, Math.min(radius, inner[0] / 2, inner[1] / 2));
    };

    trace(0, corner);
    if (look.filled) {
      const rgb = hexToRgb(look.color, SKY);
      const inside = opacity * look.insideStrength;
      ctx.globalAlpha = reveal;
      ctx.fillStyle = linearGradient(ctx, { x: left, y: top }, { x: left, y: top + height }, [
        [0, rgba(rgb, 0.32 * inside)],
        [0.55, rgba(rgb, 0.14 * inside)],
        [1, rgba(rgb, 0.06 * inside)],
      ]);
      ctx.fill();
    }

    const around = 2 * (width + height);
    // One dash grows along the border, and the gap is longer than the whole path, so no second
    // dash appears. Line styles only start once the reveal is done.
    if (reveal < 0.999) ctx.setLineDash([Math.max(2, around * reveal), 2 * around + 2000]);
    else if (lineStyle === 'dashed') ctx.setLineDash([2.8 * line, 1.6 * line]);
    else if (lineStyle === 'dotted') ctx.setLineDash([2, 1.8 * line]);
    else if (lineStyle === 'block') ctx.setLineDash([5 * line, 1.8 * line]);
    ctx.globalAlpha = 0.9 * lines * reveal;
    ctx.strokeStyle = 'rgba(0,0,0,0.7)';
    ctx.lineWidth = 2.2 * line;
    ctx.stroke();
    ctx.globalAlpha = lines * reveal;
    ctx.strokeStyle = border;
    ctx.lineWidth = line;
    // Set after the dark line, so that only the coloured one glows.
    glow(ctx, border, pulse ? 10 + 8 * look.glowPulse : 10);
    ctx.stroke();

    noGlow(ctx);
    ctx.setLineDash([]);
    ctx.globalAlpha = 0.75 * lines * reveal;
    ctx.strokeStyle = 'rgba(255,255,255,0.88)';
    ctx.lineWidth = Math.max(1.6, 0.32 * line);
    // Replaces the shared path, which is no longer needed.
    trace(2, Math.max(2, corner - 2));
    ctx.stroke();

    // The corners start at 0.35 of the reveal and are complete at 0.9; 0.625 gives a half. The
    // return leaves only the callback, so `apart` still restores the canvas.
    const shown = partOf(reveal, 0.35, 0.9);
    if (shown <= 0.02) return;
    const reach = Math.min(28, 0.28 * shorter) * shown;
    ctx.globalAlpha = 0.95 * lines * shown;
    ctx.strokeStyle = 'rgba(255,255,255,0.95)';
    ctx.lineWidth = Math.max(3, 0.95 * line);
    glow(ctx, border, 6);
    // The sign turns each arm inwards: to the right from the left edge, to the left from the right
    // edge.
    for (const [x, inward] of [
      [left, reach],
      [left + width, -reach],
    ] as const) {
      for (const [y, down] of [
        [top, reach],
        [top + height, -reach],
      ] as const) {
        traceLine(ctx, [
          { x: x + inward, y },
          { x, y },
          { x, y: y + down },
        ]);
        ctx.stroke();
      }
    }
  });
}
