/*
 * Paints a pressing or defensive line through its points, marks wide gaps in red and writes
 * distances and a name. Distances, gap flags and segments share one index: entry i belongs to the
 * stretch between points i and i + 1. The line itself follows the revealed points, while distances
 * and name use all points and wait until the reveal is nearly done. The cut-outs for players come
 * last, and only for a finished element.
 */
import { hexToRgba } from '../../colors';
import type { DrawingElement, Point } from '../../drawingElement';
import { along, angleTo, middle } from '../../geometry/plane';
import { metresBetween } from '../../pitch/metres';
import { TACTICAL_DEFAULT_LABELS } from '../../tacticalKinds';
import { apart, paintDisc, revealedPoints, traceLine } from '../brush';
import type { Painter, Stage } from '../stage';
import { drawMetresPill, drawNamePill } from './labelPill';
import { strokeWithOutline } from './strokes';

const GAP_COLOR = '#ef4444';
/**
 * A gap this wide is flagged whatever the others are.
 */
const WIDEST_GAP_M = 18;

/** Which of these distances between neighbours an opponent could play through. */
export function lineGapFlags(metres: readonly number[]): boolean[] {
  // The middle of the sorted distances; for an even count, the upper of the two in the middle.
  // With 8, 9 and 14 it is 9, and 14 is flagged as it exceeds 13.5. With two distances it is the
  // longer one, so only the fixed limit can flag either. An empty list gives an empty result.
  const usual = metres.toSorted((a, b) => a - b)[Math.floor(metres.length / 2)] ?? 0;
  return metres.map((length) => length >= WIDEST_GAP_M || (metres.length > 1 && length > 1.5 * usual));
}

const EXTENSION = 40;

/** A pressing or a defensive line: through its players, with the distances between them. */
export const paintTacticalChain: Painter = (stage) => {
  const { ctx, element, options, scale, reveal } = stage;
  const points = element.points ?? [];
  if (points.length < 2) return;
  const isDefensive = element.tool === 'tac-defline';
  const isLive = options.currentElement?.id === element.id;
  const color = element.color || (isDefensive ? '#facc15' : '#ef4444');
  const width = Math.max(3, (element.strokeWidth || 5) * (isDefensive ? 1.15 : 0.95) * scale);
  const shown = revealedPoints(points, reveal);
  const metres = points.slice(1).map((point, i) => metresBetween(points[i]!, point, stage));
  // While the line is being drawn nothing is flagged, and `gaps[i]` is then undefined, which
  // counts as no gap below.
  const gaps = isLive ? [] : lineGapFlags(metres);

  // Goes on past `last` in the direction that leads there from `before`.
  const beyond = (last: Point, before: Point) => along(last, angleTo(before, last), EXTENSION * scale);
  const extensions: [Point, Point][] =
    isDefensive && shown.length === points.length
      ? [
          [beyond(points[0]!, points[1]!), points[0]!],
          [points.at(-1)!, beyond(points.at(-1)!, points.at(-2)!)],
        ]
      : [];

  apart(ctx, () => {
    if (isDefensive) {
      // A faint band, four times as wide, lies under the line and includes the extensions once
      // they exist.
      traceLine(ctx, extensions.length ? [extensions[0]![0], ...shown, extensions[1]![1]] : shown);
      ctx.strokeStyle = hexToRgba(color, 0.22);
      ctx.lineWidth = 4 * width;
      ctx.stroke();
    } else {
      ctx.setLineDash([16 * scale, 8 * scale]);
    }
    shown.slice(1).forEach((point, i) => {
      strokeWithOutline(ctx, [shown[i]!, point], gaps[i] ? GAP_COLOR : color, width);
    });
    // Replaces the dashes of the line. The extensions are thinner too, so they read as a
    // continuation and not as a stretch between players.
    ctx.setLineDash([6 * scale, 6 * scale]);
    for (const extension of extensions) strokeWithOutline(ctx, extension, color, 0.7 * width);
  });
  for (const point of shown) {
    paintDisc(ctx, point, 4.5 * scale, { fill: '#ffffff', outline: color, outlineWidth: 2 * scale });
  }

  if (reveal >= 0.95) {
    paintDistances(stage, points, metres, gaps);
    paintName(stage, points, color);
  }
  if (isLive) return;
  for (const { x, y } of points) {
    options.cutOutPlayers?.(ctx, { cx: x, cy: y, rx: 20 * scale, ry: 8 * scale });
  }
};

function paintDistances(
  { ctx, element, scale }: Stage,
  points: readonly Point[],
  metres: readonly number[],
  gaps: readonly boolean[],
) {
  // Here distances show unless they are switched off, while an arrow falls back on its tool.
  if (element.tactical?.showDistance === false) return;
  metres.forEach((length, i) => {
    const { x, y } = middle(points[i]!, points[i + 1]!);
    drawMetresPill(ctx, length, { x, y: y - 15 * scale }, 0.85 * scale, gaps[i]);
  });
}

/** The name that the user gave, or what such an element is called. */
export const nameOf = ({ tactical }: DrawingElement) =>
  tactical?.label ?? (tactical && TACTICAL_DEFAULT_LABELS[tactical.kind]?.en) ?? '';

const BELOW_POINT = 24;
/** Where a player stands, his own name is at that place. */
const BELOW_PLAYER = 47;

function paintName({ ctx, element, scale }: Stage, points: readonly Point[], color: string) {
  const name = nameOf(element);
  if (!name) return;
  // Needs at least one point, which the check at the start of `paintTacticalChain` ensures. Of
  // points equally far left, the earliest wins.
  const first = points.reduce((leftmost, point) => (point.x < leftmost.x ? point : leftmost));
  // `nodeIds` runs parallel to the points. `first` is one of these very objects, so `indexOf`
  // finds its place by identity.
  const hasPlayer = Boolean(element.tactical?.nodeIds?.[points.indexOf(first)]);
  const at = { x: first.x, y: first.y + (hasPlayer ? BELOW_PLAYER : BELOW_POINT) * scale };
  drawNamePill(ctx, name, at, 0.9 * scale, color);
}
