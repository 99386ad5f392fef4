/*
 * Paints marks that are made of a list of points: ringed players joined by links, filled and
 * measured areas, and a route with its legs. Each painter gets a stage whose context is already
 * set, and works from the bottom up: fill, then lines, then rings or discs, then figures. All but
 * the route cut the points to the revealed share first, and a shape closes only once the full list
 * shows. Pixels decide whether a figure has room, while metres, worked out from the stage, decide
 * what it says.
 */
import { hexToRgb, rgba } from '../colors';
import type { ElementPoint, Point } from '../drawingElement';
import { isClosedShape } from '../geometry/closedShape';
import { along, angleTo, clamp, distance, meanPoint, middle, polylineLength } from '../geometry/plane';
import { nodeRadius, perspectiveRingRadii } from '../geometry/ringEllipse';
import {
  canvasPointToMetres,
  formatMetres,
  formatSquareMetres,
  metresBetween,
  polygonAreaSquareMetres,
} from '../pitch/metres';
import { apart, glow, lineDashes, noGlow, paintDisc, revealDash, traceLine } from './brush';
import { drawAreaHatch, paintMownGrass } from './hatch';
import { insideOf } from './inside';
import { labelBox, paintLabel, paintPill } from './labels';
import { drawRing } from './ring';
import type { Painter, Painters, Stage } from './stage';

const RED = { r: 239, g: 68, b: 68 };

/** Players and corners come one by one while the element sketches itself in. */
function shownPoints({ element, reveal }: Stage): readonly ElementPoint[] {
  // With 5 points a reveal of 0.3 gives ceil(1.5) = 2 of them, and anything above 0.8 gives all 5,
  // so the list is whole before the reveal ends. At 0 the first point still shows. An empty list
  // stays empty, so callers must check for that. From 0.999 on this is the element's own array,
  // not a copy.
  const points = element.points ?? [];
  return reveal >= 0.999 ? points : points.slice(0, Math.max(1, Math.ceil(reveal * points.length)));
}

type Link = readonly [from: Point, to: Point];

/** Each point with the next, and around if the shape is closed. */
const linksOf = (points: readonly Point[], closed: boolean): Link[] =>
  points.flatMap((from, i) => {
    // The way back to the start needs three points: with two it would lie on the first link again.
    // Three closed points give three links, three open ones two, and a single point none.
    const to = points[i + 1] ?? (closed && points.length > 2 ? points[0] : undefined);
    return to ? [[from, to] as const] : [];
  });

/** Rings at the feet of players, joined by links; closed ones hold an area between them. */
const playerLink: Painter = (stage) => {
  const { ctx, element, options, reveal, alpha, opacity, nowMs, scale, lineWidth, canvasHeight } = stage;
  const points = shownPoints(stage);
  if (!points.length) return;
  // The points must exist here, as an empty list has already returned. This counts the stored
  // ones, not those shown, so that the pace of each ring does not change while more of them
  // appear.
  const count = element.points!.length;
  const isWhole = points.length === count;
  const closed = isWhole && points.length > 2 && isClosedShape(element);
  const color = element.color || '#ef4444';
  const size = nodeRadius(element, scale);
  const links = linksOf(points, closed);

  // Only an explicit false leaves the area empty; an unset `filled` counts as filled. The hatch
  // comes before links and rings, which would otherwise lie under it.
  if (closed && element.filled !== false) {
    const inside = insideOf(element);
    drawAreaHatch(ctx, points, {
      reveal,
      opacity: alpha,
      strength: inside.strength,
      tint: hexToRgb(inside.color ?? color, RED),
    });
  }
  if (links.length) paintLinks(stage, links, size);

  const isLive = options.currentElement?.id === element.id;
  // Swings between 0 and 1, and widens the ring of the last point by up to 2 while this element is
  // the current one.
  const livePulse = 0.5 + 0.5 * Math.sin(nowMs / 180);
  points.forEach((point, i) => {
    const follows = isLive && i === points.length - 1;
    // Each ring has a progress of its own, behind the one before it. With 4 points at reveal 0.6,
    // three show: the first two are at 1, the third at 2.4 - 2 + 0.35 = 0.75, which makes its
    // radius 0.98 of the full one.
    const own = reveal >= 0.999 ? 1 : clamp(reveal * count - i + 0.35, 0.15, 1);
    const radius = (size + (follows ? 2 * livePulse : 0)) * (0.92 + 0.08 * own);
    const ring = { cx: point.x, cy: point.y, ...perspectiveRingRadii(radius, point.y, canvasHeight) };
    drawRing(ctx, {
      ...ring,
      color,
      opacity: alpha * Math.max(0.5, own),
      strokeWidth: Math.max(2.8, 0.75 * lineWidth),
      reveal: Math.max(0.25, own),
      nowMs: nowMs + 160 * i,
      filled: false,
    });
    // Comes after the ring is painted and gets the same ellipse. The last point of the current
    // element is passed over.
    if (!follows) options.cutOutPlayers?.(ctx, ring);
  });

  // Figures wait for the full list, as the area needs each corner. They use `opacity` in place of
  // `alpha`, so the fade of a new element does not dim them.
  if (element.showMeters && isWhole && reveal > 0.95) {
    ctx.globalAlpha = opacity;
    paintGaps(stage, points, links, closed);
  }
};

/** Links end at the rings of their players, and do not cross them. */
function paintLinks(stage: Stage, links: readonly Link[], ringSize: number) {
  const { ctx, element, reveal, border, scale, canvasHeight } = stage;
  const color =
    element.borderColor && element.borderColor !== 'transparent' ? element.borderColor : '#ffffff';
  // A width of its own is scaled here, so 4 at scale 1.5 gives 6. Without one it derives from
  // `lineWidth`, which holds the scale already. A stored 0 is not null and ends at the lower bound
  // of 1.5.
  const width =
    element.linkWidth == null
      ? clamp(0.9 * stage.lineWidth, 2.6, 14)
      : clamp(element.linkWidth * scale, 1.5, 18);
  const path = new Path2D();
  for (const [from, to] of links) {
    const length = distance(from, to);
    if (length < 2) continue;
    const heading = angleTo(from, to);
    // The gap equals `rx` for a level link and `ry` for an upright one, with values between for
    // slanted ones. The cap of 0.42 at each end keeps at least 16% of the link: with a length of
    // 50 and a gap of 30, both ends take 21 and 8 remain.
    const gapAt = ({ y }: Point) => {
      const { rx, ry } = perspectiveRingRadii(ringSize, y, canvasHeight);
      return Math.min(0.42 * length, Math.hypot(Math.cos(heading) * rx, Math.sin(heading) * ry));
    };
    const start = along(from, heading, gapAt(from));
    const end = along(to, heading, -gapAt(to));
    path.moveTo(start.x, start.y);
    path.lineTo(end.x, end.y);
  }
  apart(ctx, () => {
    // `border` is 1 for kinds whose border opacity is already part of the alpha, so it is not
    // counted twice.
    ctx.globalAlpha *= border;
    ctx.setLineDash(lineDashes(element.lineStyle, width));
    revealDash(
      ctx,
      reveal,
      links.reduce((sum, [from, to]) => sum + distance(from, to), 0),
    );
    const stroke = (ink: string, lineWidth: number, blur: number) => {
      ctx.strokeStyle = ink;
      ctx.lineWidth = lineWidth;
      glow(ctx, ink, blur);
      ctx.stroke(path);
    };
    // The order matters, as each stroke is narrower than the one under it: at width 6 a dark edge
    // of 10.5, the glowing colour of 6, and a light core of 1.68.
    stroke('rgba(0,0,0,0.55)', 1.75 * width, 0);
    stroke(color, width, 10);
    stroke('rgba(255,255,255,0.65)', Math.max(1.2, 0.28 * width), 0);
  });
}

/** How far players stand apart, in red and amber where the gap is wide. */
function paintGaps(stage: Stage, points: readonly Point[], links: readonly Link[], closed: boolean) {
  const { ctx, scale } = stage;
  const size = Math.round(15 * Math.max(1, scale));
  // A pill needs room, so links shorter than three text sizes (45 pixels at scale 1) get none.
  const long = links.filter(([from, to]) => distance(from, to) >= 3 * size);
  for (const [from, to] of long) {
    const metres = metresBetween(from, to, stage);
    const back =
      metres > 20 ? 'rgba(220,38,38,0.92)' : metres > 12 ? 'rgba(217,119,6,0.92)' : 'rgba(15,23,42,0.88)';
    paintPill(ctx, formatMetres(metres, stage), middle(from, to), size, back);
  }
  if (!closed) return;
  const area = formatSquareMetres(polygonAreaSquareMetres(points, stage), stage);
  const center = meanPoint(points);
  const places = long.map(([from, to]) => middle(from, to));
  // A pill is in the way only if it is near both across and up or down. The search goes down in
  // six steps from the centre and takes the first free one. At size 15, with a pill right on the
  // centre, 12 and 24 are too close (25.5 is needed), so the area stands 36 lower. If none is free
  // it stays at the centre.
  const isFree = (y: number) =>
    places.every((place) => Math.abs(place.x - center.x) > 5 * size || Math.abs(place.y - y) > 1.7 * size);
  // In a flat area it stands below the distances: above them are players.
  const y = [0, 1, 2, 3, 4, 5].map((step) => center.y + 0.8 * step * size).find(isFree) ?? center.y;
  paintPill(ctx, area, { ...center, y }, Math.round(1.15 * size), 'rgba(15,23,42,0.8)');
}

function paintCorners({ ctx, color }: Stage, points: readonly Point[], radius: number) {
  // The outline before this may have left a glow and a reveal dash, which would also mark the rims
  // of the discs.
  noGlow(ctx);
  ctx.setLineDash([]);
  for (const point of points)
    paintDisc(ctx, point, radius, { fill: color, outline: '#ffffff', outlineWidth: 1.6 });
}

const formationArea: Painter = (stage) => {
  const { ctx, element, color, strokeWidth, alpha, border, reveal } = stage;
  const points = shownPoints(stage);
  if (!points.length) return;
  const closed = points.length === element.points!.length && points.length > 2;
  if (closed) {
    // Grass stripes are plain rectangles over the bounds, and only the clip gives them the shape
    // of the area. The outline is stroked outside this block, as the clip would cut off its outer
    // half.
    apart(ctx, () => {
      traceLine(ctx, points, true);
      ctx.clip();
      paintMownGrass(stage, points);
      ctx.fillStyle = rgba(hexToRgb(stage.fillColor, RED), (element.fillColor ? 0.35 : 0.1) * reveal);
      traceLine(ctx, points, true);
      ctx.fill();
    });
  }
  if (points.length > 1) {
    traceLine(ctx, points, closed);
    revealDash(ctx, reveal, polylineLength(points));
    ctx.strokeStyle = color;
    // Built on `strokeWidth`, not the scaled `lineWidth`, so it does not grow with the canvas. The
    // default of 5 gives 6.5, with a light core of 1.75 stroked over the same path.
    ctx.lineWidth = Math.max(4.5, strokeWidth + 1.5);
    ctx.globalAlpha = alpha * border;
    glow(ctx, color, 6);
    ctx.stroke();
    noGlow(ctx);
    ctx.strokeStyle = 'rgba(255,255,255,0.35)';
    ctx.lineWidth = Math.max(1.5, 0.35 * strokeWidth);
    ctx.stroke();
    ctx.globalAlpha = alpha;
  }
  paintCorners(stage, points, 5);
};

const SIDE_LABEL = 18;
const AREA_LABEL = 24;

/** An area with the length of its sides, its surface, and how wide and deep it is. */
const measuredArea: Painter = (stage) => {
  const { ctx, element, color, alpha, opacity, border, strokeWidth, reveal } = stage;
  const points = shownPoints(stage);
  if (!points.length) return;
  const closed = points.length === element.points!.length && points.length > 2;
  if (points.length > 1) {
    traceLine(ctx, points, closed);
    if (closed) {
      // The fill uses the path before the outline does, so the inner half of the outline stays on
      // top.
      ctx.globalAlpha = alpha * (element.fillOpacity ?? 0.2) * reveal;
      ctx.fillStyle = stage.fillColor;
      ctx.fill();
    }
    ctx.globalAlpha = alpha * border;
    revealDash(ctx, reveal, polylineLength(points));
    ctx.strokeStyle = color;
    ctx.lineWidth = Math.max(3, strokeWidth);
    ctx.stroke();
    ctx.globalAlpha = alpha;
  }
  paintCorners(stage, points, 4);
  // Figures need the closed shape. Their alpha keeps the fade of a new element but softens its
  // opacity: 0.16 becomes 0.16 ** 0.25, about 0.63. The fallback to 1 avoids dividing by zero for
  // an invisible element.
  if (!closed) return;

  // The figures of a faint area can be read all the same.
  ctx.globalAlpha = (alpha / (opacity || 1)) * opacity ** 0.25;
  const center = meanPoint(points);
  let around = 0;
  for (const [from, to] of linksOf(points, true)) {
    const side = metresBetween(from, to, stage);
    // Added before the length check, so sides too short for a label still count in the perimeter.
    around += side;
    if (distance(from, to) <= 40) continue;
    const text = formatMetres(side, stage);
    paintLabel(ctx, text, besideLink(stage, text, from, to, center), { size: SIDE_LABEL, ink: color });
  }
  // Width and depth are the extent along the axes of the ground in metres, not the lengths of
  // sides, so a turned square measures more than its side.
  const ground = points.map((point) => canvasPointToMetres(point, stage));
  const span = (axis: 'x' | 'y') => {
    const places = ground.map((point) => point[axis]);
    return formatMetres(Math.max(...places) - Math.min(...places), stage);
  };
  const area = formatSquareMetres(polygonAreaSquareMetres(points, stage), stage);
  const lines: [string, string] = [
    `${area}  •  P ${formatMetres(around, stage)}`,
    `W ${span('x')}  ×  D ${span('y')}`,
  ];
  paintSummary(stage, center, lines);
};

/** Outside the area, where its summary needs the room. */
function besideLink({ ctx, strokeWidth }: Stage, text: string, from: Point, to: Point, center: Point): Point {
  const at = middle(from, to);
  const across = angleTo(from, to) + Math.PI / 2;
  const [x, y] = [Math.cos(across), Math.sin(across)];
  const { width, height } = labelBox(ctx, text, SIDE_LABEL);
  // Half of the box as seen across the side, plus half the stroke and 2 to spare. For a level side
  // with stroke 5 this is (24.48 + 5) / 2 + 2, about 16.7; for an upright one the text width
  // counts instead.
  const reach = (Math.abs(x) * width + Math.abs(y) * height + strokeWidth) / 2 + 2;
  // The sign tells whether `across` points away from the centre. It depends on the order of the
  // corners, so both cases occur.
  const isOutside = (at.x - center.x) * x + (at.y - center.y) * y > 0;
  return along(at, across, isOutside ? reach : -reach);
}

function paintSummary({ ctx, color }: Stage, at: Point, [first, second]: [string, string]) {
  const small = AREA_LABEL * 0.72;
  const width = Math.max(labelBox(ctx, first, AREA_LABEL).width, labelBox(ctx, second, small).width);
  ctx.fillStyle = 'rgba(0,0,0,0.78)';
  // One box holds both lines, which then get a transparent back, so that no second layer darkens
  // it. Its height is fixed to suit `AREA_LABEL`: a larger text needs new offsets too.
  ctx.fillRect(at.x - width / 2, at.y - 32, width, 62);
  paintLabel(ctx, first, { x: at.x, y: at.y - 12 }, { size: AREA_LABEL, ink: color, back: 'transparent' });
  paintLabel(ctx, second, { x: at.x, y: at.y + 15 }, { size: small, ink: color, back: 'transparent' });
}

/** A way that was drawn by hand, measured leg by leg. */
const fieldMap: Painter = (stage) => {
  const { ctx, element, color, alpha, lineWidth, strokeColor, fillColor } = stage;
  const route = element.points ?? [];
  if (route.length < 2) return;
  // Thins a dense route. With 200 points the step is 11, which keeps 0, 11 and so on to 198, and
  // the last point, 199: 20 in all. A route of up to 6 points keeps only its two ends. Lengths and
  // area are measured on what is left, so small bends between are cut short.
  const step = Math.max(6, Math.floor(route.length / 18));
  const points = route.filter((_, i) => i % step === 0 || i === route.length - 1);
  if (points.length > 2) {
    ctx.globalAlpha = alpha * 0.18;
    ctx.fillStyle = fillColor;
    traceLine(ctx, points, true);
    ctx.fill();
    ctx.globalAlpha = alpha;
  }
  ctx.setLineDash([14, 8]);
  ctx.strokeStyle = strokeColor;
  ctx.lineWidth = lineWidth;
  traceLine(ctx, points);
  ctx.stroke();
  // Without this the outlines of the discs would be dashed too.
  ctx.setLineDash([]);
  const dot = { fill: color, outline: 'rgba(255,255,255,0.85)' };
  for (const point of points) paintDisc(ctx, point, 9, dot);

  let total = 0;
  for (const [from, to] of linksOf(points, false)) {
    const leg = metresBetween(from, to, stage);
    // Legs without room for a label are part of the total as well.
    total += leg;
    if (distance(from, to) <= 28) continue;
    paintLabel(ctx, formatMetres(leg, stage), middle(from, to), { size: SIDE_LABEL, ink: color });
  }
  const length = formatMetres(total, stage);
  const area = formatSquareMetres(polygonAreaSquareMetres(points, stage), stage);
  const text = points.length > 2 ? `${length} · ${area}` : length;
  paintLabel(ctx, text, meanPoint(points), { size: 22, ink: color, back: 'rgba(0,0,0,0.78)' });
};

/**
 * `satisfies` checks the painters but keeps the exact keys, by which the full table in
 * `drawElement` can be checked for a painter of each kind.
 */
export const FORMATION_PAINTERS = {
  'connect-nodes': playerLink,
  'formation-area': formationArea,
  area: measuredArea,
  'field-map': fieldMap,
} satisfies Painters;
