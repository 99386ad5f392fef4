/*
 * Paints the two tactical tokens: a player as a flat ring with a name pill below, and a ball with
 * its shadow. Both read their place from the element, with 0 for a missing coordinate, and hold
 * their radius above a minimum before it is scaled. The player also offers his ring to
 * `cutOutPlayers` after all the rest is drawn.
 */
import { hexChannels } from '../../../model/format';
import { hexToRgba } from '../../colors';
import type { DrawingElement, Point } from '../../drawingElement';
import { along } from '../../geometry/plane';
import { paintDisc, traceEllipse, traceLine } from '../brush';
import type { Painter } from '../stage';
import { drawNamePill } from './labelPill';

const PLAYER_COLOR = '#3b82f6';
const INK = '#111827';

const placeOf = ({ x = 0, y = 0 }: DrawingElement): Point => ({ x, y });

/** "10 · Mansour": the number, and the last part of the name. */
export function playerLabel({ tactical, text }: DrawingElement): string {
  // Without `trim`, a space at the end would make the last part empty.
  const lastName = tactical?.name?.trim().split(/\s+/).at(-1);
  // The number becomes text before the filter, so a shirt number 0 is kept.
  const parts = [tactical?.number?.toString(), lastName].filter(Boolean);
  return parts.join(' · ') || (text ?? '');
}

/** Dark kits would be lost on the grass within a dark edge. */
function isDark(color: string): boolean {
  // A colour that cannot be read counts as white, and so gets the dark edge.
  const [red, green, blue] = hexChannels(color) ?? [255, 255, 255];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue < 77;
}

/** A flat ring on the grass at a player's feet, and below it who he is. */
export const paintPlayer: Painter = ({ ctx, element, scale, options }) => {
  const at = placeOf(element);
  const color = element.color || PLAYER_COLOR;
  const rx = Math.max(18, element.radius ?? 30) * scale;
  // The flattening makes the ring seem to lie on the grass: a radius of 30 becomes 30 by 10.8.
  const ry = 0.36 * rx;
  traceEllipse(ctx, at, rx, ry);
  ctx.fillStyle = hexToRgba(color, 0.28);
  ctx.fill();
  ctx.strokeStyle = isDark(color) ? 'rgba(255,255,255,0.8)' : 'rgba(0,0,0,0.5)';
  // The edge is stroked first and wider, so 0.7 of it shows on either side of the coloured ring.
  ctx.lineWidth = 4 * scale;
  ctx.stroke();
  ctx.strokeStyle = color;
  ctx.lineWidth = 2.6 * scale;
  ctx.stroke();
  const label = playerLabel(element);
  const below = { x: at.x, y: at.y + ry + 13 * scale };
  if (label) drawNamePill(ctx, label, below, scale, color);
  // Checks the stored coordinates, since `at` would give 0 for a missing one.
  if (element.x != null && element.y != null) options.cutOutPlayers?.(ctx, { cx: at.x, cy: at.y, rx, ry });
};

export const paintBall: Painter = ({ ctx, element, scale }) => {
  const at = placeOf(element);
  const r = Math.max(6, element.radius ?? 9) * scale;
  traceEllipse(ctx, { x: at.x, y: at.y + 0.9 * r }, 1.1 * r, 0.35 * r);
  ctx.fillStyle = 'rgba(0,0,0,0.35)';
  ctx.fill();
  paintDisc(ctx, at, r, { fill: '#ffffff', outline: INK, outlineWidth: 1.6 * scale });
  // Five corners, 72 degrees apart, with the first straight above the centre.
  const corners = [0, 1, 2, 3, 4].map((i) => along(at, -Math.PI / 2 + (i * 2 * Math.PI) / 5, 0.42 * r));
  traceLine(ctx, corners, true);
  ctx.fillStyle = INK;
  ctx.fill();
};
