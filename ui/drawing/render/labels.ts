import { hexToRgb } from '../colors';
import type { Point } from '../drawingElement';
import { apart, noGlow } from './brush';
import type { Canvas2d } from './stage';

const FAMILY = 'Inter, system-ui, sans-serif';

export const labelFont = (size: number, weight: 700 | 800 = 700) => `${weight} ${size}px ${FAMILY}`;

interface LabelLook {
  size: number;
  ink: string;
  back?: string;
  weight?: 700 | 800;
}

/** How much room `paintLabel` takes. */
export function labelBox(ctx: Canvas2d, text: string, size: number, weight?: 700 | 800) {
  ctx.font = labelFont(size, weight);
  return { width: ctx.measureText(text).width + 0.8 * size, height: 1.36 * size };
}

/** A short text on a dark box whose centre is the point. */
export function paintLabel(ctx: Canvas2d, text: string, at: Point, { size, ink, back, weight }: LabelLook) {
  apart(ctx, () => {
    noGlow(ctx);
    const { width, height } = labelBox(ctx, text, size, weight);
    ctx.textAlign = 'center';
    ctx.textBaseline = 'middle';
    ctx.fillStyle = back ?? 'rgba(0,0,0,0.7)';
    ctx.fillRect(at.x - width / 2, at.y - height / 2, width, height);
    ctx.fillStyle = readableInk(ink);
    ctx.fillText(text, at.x, at.y + 0.04 * size);
  });
}

/** A white text on a pill, for what belongs to players. */
export function paintPill(ctx: Canvas2d, text: string, at: Point, size: number, back: string) {
  apart(ctx, () => {
    noGlow(ctx);
    ctx.font = labelFont(size, 800);
    ctx.textAlign = 'center';
    ctx.textBaseline = 'middle';
    const width = ctx.measureText(text).width + 0.9 * size;
    ctx.beginPath();
    ctx.roundRect(at.x - width / 2, at.y - 0.75 * size, width, 1.5 * size, 0.75 * size);
    ctx.fillStyle = back;
    ctx.fill();
    ctx.strokeStyle = 'rgba(255,255,255,0.55)';
    ctx.lineWidth = 1.5;
    ctx.stroke();
    ctx.fillStyle = '#ffffff';
    ctx.fillText(text, at.x, at.y + 0.5);
  });
}

/** The ink itself, or white where it could not be read on a dark box over grass. */
export function readableInk(ink: string): string {
  const rgb = hexToRgb(ink);
  if (!rgb) return '#ffffff';
  const [r, g, b] = [rgb.r, rgb.g, rgb.b].map((part) => (part / 255) ** 2.2) as [number, number, number];
  return 0.2126 * r + 0.7152 * g + 0.0722 * b < 0.25 ? '#ffffff' : ink;
}
