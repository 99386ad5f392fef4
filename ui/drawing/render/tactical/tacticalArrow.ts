/*
 * Paints the tactical arrows for moves, directions and passes. The ends that are tied to players
 * are pulled in first, then `reveal` places the tip between them, and line and head are drawn up
 * to that tip. The pill with the distance comes last and measures between the untouched ends, so
 * that the gap at the players does not shorten the metres.
 */
import type { Point } from '../../drawingElement';
import { along, angleTo, distance, middle } from '../../geometry/plane';
import type { KindWith } from '../../kinds';
import { metresBetween } from '../../pitch/metres';
import { apart, glow, traceLine } from '../brush';
import type { Canvas2d, Painter } from '../stage';
import { drawMetresPill } from './labelPill';
import { strokeWithOutline } from './strokes';

type ArrowKind = KindWith<{ tactical: { form: 'line' } }>;

/** Lengths grow with the canvas. */
const LOOKS: Readonly<Record<ArrowKind, { width: number; head: number; dash?: [number, number] }>> = {
  'tac-move': { width: 0.9, head: 18, dash: [14, 9] },
  'tac-direction': { width: 1.25, head: 22 },
  'tac-pass': { width: 0.9, head: 14, dash: [2, 9] },
};

/** Arrows leave the players free to whom they are tied; short ones keep some of their length. */
const pointTowards = (from: Point, to: Point, length: number): Point =>
  along(from, angleTo(from, to), Math.min(length, 0.45 * (distance(from, to) || 1)));

function drawTacticalArrowhead(ctx: Canvas2d, tip: Point, angle: number, size: number, color: string) {
  const head = (length: number, spread: number, fill: string) => {
    // The negative length goes back from the tip, so `angle` is the way the arrow points.
    traceLine(ctx, [tip, along(tip, angle - spread, -length), along(tip, angle + spread, -length)], true);
    ctx.fillStyle = fill;
    ctx.fill();
  };
  // The larger dark head goes first and leaves a rim around the coloured one.
  head(1.1 * size, Math.PI / 6, 'rgba(0,0,0,0.6)');
  head(size, Math.PI / 6.5, color);
}

export const paintTacticalArrow: Painter = (stage) => {
  const { ctx, element, scale, reveal } = stage;
  // An end that is not set falls on the start, which gives an arrow without length.
  const { tool, x = 0, y = 0, endX = x, endY = y, tactical } = element;
  const look = LOOKS[tool as ArrowKind];
  const color = element.color || '#ffffff';
  const start = { x, y };
  const end = { x: endX, y: endY };
  // With scale 1 and both ends tied, points 100 apart lose 16 and 18, so 66 remain. Points 20
  // apart lose at most 9 each, so 2 remain and the arrow cannot turn round.
  const from = tactical?.startId ? pointTowards(start, end, 16 * scale) : start;
  const to = tactical?.endId ? pointTowards(end, start, 18 * scale) : end;
  const tip = { x: from.x + (to.x - from.x) * reveal, y: from.y + (to.y - from.y) * reveal };

  // Taken from the whole way and not from the tip, which lies on `from` while `reveal` is 0.
  const heading = angleTo(from, to);
  const headSize = look.head * scale;
  const hasHead = reveal > 0.8;
  // Under the tip of the head a thick line would show.
  const lineEnd = hasHead ? along(tip, heading, -Math.min(0.6 * headSize, distance(from, tip))) : tip;

  apart(ctx, () => {
    // A run with the ball is drawn through.
    if (look.dash && !tactical?.withBall) ctx.setLineDash(look.dash.map((length) => length * scale));
    if (tool === 'tac-direction' || element.glow) glow(ctx, color, 10 * scale);
    // With the default stroke of 5 at scale 1, a move is 4.5 wide and a direction 6.25.
    const width = Math.max(3, (element.strokeWidth || 5) * look.width * scale);
    strokeWithOutline(ctx, [from, lineEnd], color, width);
    if (hasHead) drawTacticalArrowhead(ctx, tip, heading, headSize, color);
  });

  // Without a setting of its own, only a pass shows its distance.
  if (!(tactical?.showDistance ?? tool === 'tac-pass') || reveal <= 0.95) return;
  const metres = metresBetween(start, end, stage);
  const center = middle(start, end);
  if (metres >= 1) drawMetresPill(ctx, metres, { x: center.x, y: center.y - 14 * scale }, 0.9 * scale);
};
