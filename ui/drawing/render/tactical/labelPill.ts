/*
 * Draws short texts on a pill with round ends, centred on a point. The name and metres variants
 * only choose the text and colours; one shared function measures the text and builds the pill
 * around it. Everything is drawn inside `apart`, with the pill first and the letters on top.
 */
import { textOn } from '../../../model/readableText';
import { hexToRgba } from '../../colors';
import type { Point } from '../../drawingElement';
import { apart, glow, noGlow } from '../brush';
import { labelFont } from '../labels';
import type { Canvas2d } from '../stage';
import { textDirection } from '../text';

interface PillLook {
  /** Where 1 suits a canvas of 1280 pixels. */
  size: number;
  back: string;
  ink?: string;
}

/** A label with round ends whose centre is the point. */
export function drawLabelPill(
  ctx: Canvas2d,
  text: string,
  at: Point,
  { size, back, ink = '#ffffff' }: PillLook,
) {
  apart(ctx, () => {
    const fontSize = Math.round(13 * size);
    ctx.font = labelFont(fontSize);
    ctx.direction = textDirection(text);
    ctx.textAlign = 'center';
    ctx.textBaseline = 'middle';
    // The font must be set before this, because `measureText` uses the current one. At size 1 the
    // pill is 13 + 9 = 22 high and reaches 7 beyond the text on either side.
    const width = ctx.measureText(text).width + 14 * size;
    const height = fontSize + 9 * size;
    ctx.beginPath();
    ctx.roundRect(at.x - width / 2, at.y - height / 2, width, height, height / 2);
    ctx.fillStyle = back;
    glow(ctx, 'rgba(0,0,0,0.45)', 6 * size);
    ctx.fill();
    // The glow is for the pill; left on, it would also surround the letters.
    noGlow(ctx);
    ctx.fillStyle = ink;
    ctx.fillText(text, at.x, at.y + 0.5);
  });
}

/** A name on the colour of what it belongs to. */
export const drawNamePill = (ctx: Canvas2d, name: string, at: Point, size: number, color: string) =>
  drawLabelPill(ctx, name, at, { size, back: hexToRgba(color, 0.92), ink: textOn(color) });

export const drawMetresPill = (ctx: Canvas2d, metres: number, at: Point, size: number, isGap = false) =>
  drawLabelPill(ctx, `${Math.round(metres)}m`, at, {
    size,
    back: isGap ? 'rgba(185,28,28,0.92)' : 'rgba(15,23,42,0.85)',
  });
