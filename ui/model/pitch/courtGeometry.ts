import { type FieldOptions, fillBands, type Rect } from './fieldSurface';

export const COURT_LENGTH = 40;
export const COURT_WIDTH = 20;

/** In metres. */
export const COURT_DIMENSIONS = {
  goalWidth: 3,
  goalDepth: 1.5,
  /** Radius of the goal-area line. */
  goalArea: 6,
  /** Radius of the free-throw line. */
  freeThrow: 9,
  /** The 7 m mark, from the goal line. */
  penalty: 7,
  /** The goalkeeper's restraining mark, from the goal line. */
  gkRestrain: 4,
  centerSpot: 0.18,
  centerCircle: 0.9,
  subLineFromCentre: 4.5,
  subLineLen: 0.55,
} as const;

export const COURT_COLORS = {
  floorLight: '#1a5fad',
  floorDark: '#154f93',
  /** On paper, whose marks are dark blue. */
  paperLight: '#9cc4e8',
  paperDark: '#8ab7e0',
  apron: '#0c2d56',
  goalArea: '#2eb8c9',
  goalAreaDeep: '#1a9aab',
  freeThrowWash: 'rgba(120, 200, 255, 0.14)',
  wingWash: 'rgba(255, 200, 80, 0.10)',
  midWash: 'rgba(255, 255, 255, 0.04)',
  line: 'rgba(255, 255, 255, 0.92)',
  lineSoft: 'rgba(255, 255, 255, 0.55)',
  goalFrame: '#e53935',
  goalNet: 'rgba(255, 255, 255, 0.35)',
  goalMouth: 'rgba(20, 30, 50, 0.45)',
  label: 'rgba(255, 255, 255, 0.38)',
} as const;

const UPPER_POST = (COURT_WIDTH - COURT_DIMENSIONS.goalWidth) / 2;
const LOWER_POST = (COURT_WIDTH + COURT_DIMENSIONS.goalWidth) / 2;

/** SVG paths in metres. The line comes in three pieces, so that it can be dashed without the goal line. */
export interface GoalAreaPath {
  fill: string;
  line: string;
  arcA: string;
  arcB: string;
}

/** The goal area (radius 6) or free-throw area (radius 9) of one goal. The latter leaves the court by 0.5 m. */
export function goalAreaPath(left: boolean, radius: number): GoalAreaPath {
  const goalLine = left ? 0 : COURT_LENGTH;
  const front = left ? radius : COURT_LENGTH - radius;
  const arcTo = `A ${radius} ${radius} 0 0 ${left ? 1 : 0}`;
  const start = `M ${goalLine} ${UPPER_POST - radius}`;
  const upperCorner = `${front} ${UPPER_POST}`;
  const lowerCorner = `${front} ${LOWER_POST}`;
  const end = `${goalLine} ${LOWER_POST + radius}`;
  return {
    fill: `${start} ${arcTo} ${upperCorner} L ${lowerCorner} ${arcTo} ${end} Z`,
    line: `M ${upperCorner} L ${lowerCorner}`,
    arcA: `${start} ${arcTo} ${upperCorner}`,
    arcB: `M ${lowerCorner} ${arcTo} ${end}`,
  };
}

function paintSurface(ctx: CanvasRenderingContext2D, rect: Rect, grass: string) {
  if (grass === 'none') return;
  if (grass === 'dark') {
    ctx.fillStyle = COURT_COLORS.apron;
    ctx.fillRect(rect.x, rect.y, rect.w, rect.h);
  } else if (grass === 'report') {
    // Pictures for paper have the green of grass all around, which no hall has.
    ctx.fillStyle = COURT_COLORS.floorDark;
    ctx.fillRect(rect.x - rect.w, rect.y - rect.h, 3 * rect.w, 3 * rect.h);
    fillBands(ctx, rect, 10, COURT_COLORS.paperLight, COURT_COLORS.paperDark);
  } else {
    fillBands(ctx, rect, 10, COURT_COLORS.floorLight, COURT_COLORS.floorDark);
  }
}

/**
 * Paints a court whose goal lines are the left and right edge of the rectangle. The goals lie outside it: leave
 * `goalDepth` metres on both sides to see them whole.
 */
export function drawHandballCourt(
  ctx: CanvasRenderingContext2D,
  x: number,
  y: number,
  w: number,
  h: number,
  options: FieldOptions = {},
): void {
  const { grass = 'soft', showGoals = true, lineColor = COURT_COLORS.line } = options;
  const d = COURT_DIMENSIONS;
  const sx = w / COURT_LENGTH;
  const sy = h / COURT_WIDTH;
  const s = Math.min(sx, sy);
  const lineWidth = options.lineWidth ?? Math.max(1.2, 0.18 * s);
  const centerX = x + w / 2;
  const centerY = y + h / 2;

  const line = (fromX: number, fromY: number, toX: number, toY: number) => {
    ctx.beginPath();
    ctx.moveTo(fromX, fromY);
    ctx.lineTo(toX, toY);
    ctx.stroke();
  };
  /** At `distance` metres from each goal line, on the axis of the goals. */
  const goalMarks = (distance: number, halfLength: number) => {
    for (const at of [x + distance * sx, x + w - distance * sx]) {
      line(at, centerY - halfLength, at, centerY + halfLength);
    }
  };

  /** The pieces of a goal area's edge: each adds to the open path. */
  const areaEdge = (left: boolean, radius: number) => {
    const goalLine = left ? x : x + w;
    const straight = Math.PI * (left ? 0 : 1);
    const front = goalLine + (left ? radius : -radius) * sx;
    const upper = y + UPPER_POST * sy;
    const lower = y + LOWER_POST * sy;
    const quarter = (postY: number, from: number, to: number) =>
      ctx.ellipse(goalLine, postY, radius * sx, radius * sy, 0, from, to, !left);
    return {
      upperArc: () => quarter(upper, 1.5 * Math.PI, straight),
      straight: () => {
        ctx.moveTo(front, upper);
        ctx.lineTo(front, lower);
      },
      lowerArc: () => quarter(lower, straight, 0.5 * Math.PI),
    };
  };
  const fillAreas = (radius: number, color: string) => {
    ctx.fillStyle = color;
    for (const left of [true, false]) {
      const edge = areaEdge(left, radius);
      ctx.beginPath();
      edge.upperArc();
      edge.lowerArc();
      ctx.closePath();
      ctx.fill();
    }
  };
  const strokeAreas = (radius: number) => {
    for (const left of [true, false]) {
      const edge = areaEdge(left, radius);
      for (const piece of [edge.straight, edge.upperArc, edge.lowerArc]) {
        ctx.beginPath();
        piece();
        ctx.stroke();
      }
    }
  };

  const paintAreas = () => {
    ctx.fillStyle = COURT_COLORS.midWash;
    ctx.fillRect(x + 0.35 * w, y, 0.3 * w, h);
    fillAreas(d.freeThrow, COURT_COLORS.freeThrowWash);
    fillAreas(d.goalArea, COURT_COLORS.goalArea);
    const wingLength = 0.85 * d.goalArea * sx;
    const wingDepth = 0.55 * d.goalArea * sy;
    ctx.fillStyle = COURT_COLORS.wingWash;
    for (const wingX of [x, x + w - wingLength]) {
      for (const wingY of [y, y + h - wingDepth]) ctx.fillRect(wingX, wingY, wingLength, wingDepth);
    }
  };

  ctx.save();
  paintSurface(ctx, { x, y, w, h }, grass);
  if (grass !== 'none') paintAreas();

  ctx.strokeStyle = lineColor;
  ctx.fillStyle = lineColor;
  ctx.lineWidth = lineWidth;
  ctx.lineJoin = 'round';
  ctx.lineCap = 'round';
  ctx.strokeRect(x, y, w, h);
  line(centerX, y, centerX, y + h);
  ctx.beginPath();
  ctx.arc(centerX, centerY, d.centerCircle * s, 0, 2 * Math.PI);
  ctx.stroke();
  ctx.beginPath();
  ctx.arc(centerX, centerY, Math.max(1.2, d.centerSpot * s), 0, 2 * Math.PI);
  ctx.fill();
  for (const markX of [centerX - d.subLineFromCentre * sx, centerX + d.subLineFromCentre * sx]) {
    line(markX, y, markX, y + d.subLineLen * sy);
    line(markX, y + h, markX, y + h - d.subLineLen * sy);
  }
  strokeAreas(d.goalArea);
  ctx.setLineDash([Math.max(3, 0.5 * s), Math.max(2.5, 0.4 * s)]);
  strokeAreas(d.freeThrow);
  ctx.setLineDash([]);
  ctx.lineWidth = 1.35 * lineWidth;
  goalMarks(d.penalty, Math.max(3, 0.5 * s));
  ctx.lineWidth = lineWidth;
  goalMarks(d.gkRestrain, Math.max(2, 0.3 * s));

  if (showGoals) {
    ctx.fillStyle = COURT_COLORS.goalMouth;
    ctx.strokeStyle = COURT_COLORS.goalFrame;
    ctx.lineWidth = Math.max(1.4 * lineWidth, 2);
    const depth = d.goalDepth * sx;
    for (const goalX of [x - depth, x + w]) {
      ctx.fillRect(goalX, y + UPPER_POST * sy, depth, d.goalWidth * sy);
      ctx.strokeRect(goalX, y + UPPER_POST * sy, depth, d.goalWidth * sy);
    }
  }
  ctx.restore();
}
