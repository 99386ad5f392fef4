/*
 * Paints a column of light over a player, with a lit ellipse and rings at the feet and, if asked
 * for, darkness around it. `drawPlayerBeam` works out size and strength for the frame, then paints
 * from back to front: darkness, column, ground light, rings. The column is the costly part, so
 * `paintLight` makes it as a picture of fixed size, and `paintColumn` gets that from the store and
 * stretches it. What changes from frame to frame must therefore stay out of the picture and its
 * key.
 */
import { hexToRgb, type Rgb, rgba, WHITE } from '../colors';
import type { Point } from '../drawingElement';
import { clamp } from '../geometry/plane';
import {
  apart,
  glow,
  linearGradient,
  noGlow,
  radialGradient,
  type Stops,
  traceEllipse,
  traceLine,
} from './brush';
import type { PaintStore } from './paintStore';
import { strokeTurningArcs } from './ring';
import type { Canvas2d } from './stage';

interface BeamLook {
  /** The player's feet. */
  baseX: number;
  baseY: number;
  /**
   * Taken as 14 if smaller; it sets the width of the column and of the rings.
   */
  radius: number;
  beamHeight: number;
  opacity: number;
  intensity: number;
  softEdges: boolean;
  pulse: boolean;
  color: string;
  /** 0 to 1, in the pace of `revealEase`. */
  reveal: number;
  nowMs: number;
  /** Darkens all else. */
  spotlightDim: boolean;
  /**
   * Needed for the darkness only, which is left out unless both sizes are above 0.
   */
  canvasWidth: number;
  canvasHeight: number;
}

const TURN_MS = 1600;

/** Puts a player into a column of light that reaches beyond the top of the picture, with a ring on the ground. */
export function drawPlayerBeam(ctx: Canvas2d, look: BeamLook, store: PaintStore) {
  const { softEdges, nowMs } = look;
  const reveal = clamp(look.reveal, 0, 1);
  const radius = Math.max(14, look.radius);
  const height = Math.max(40, look.beamHeight) * (0.12 + 0.88 * reveal);
  // Between 0.92 and 1, so a pulse only ever narrows and dims the beam.
  const breath = look.pulse ? 0.96 + 0.04 * Math.sin(nowMs / 380) : 1;
  // The strength without breath and reveal, which stays the same over the frames and can be part
  // of the picture's key. The lower bound of 0.08 also keeps it fit to divide by. With opacity and
  // intensity 1 it is 1.2; half revealed and without a pulse `strength` is 0.6, so the column is
  // painted with an alpha of 0.5.
  const fullStrength = clamp(look.opacity * look.intensity * 1.2, 0.08, 1.55);
  const strength = clamp(look.opacity * look.intensity * breath * 1.2, 0.08, 1.55) * reveal;
  const rgb = hexToRgb(look.color, WHITE);
  const at = { x: look.baseX, y: look.baseY };

  apart(ctx, () => {
    noGlow(ctx);
    ctx.setLineDash([]);
    ctx.globalAlpha = 1;
    if (look.spotlightDim) dimAround(ctx, look, radius, height, breath, reveal);
    const column = { rgb, radius, strength: fullStrength, softEdges };
    paintColumn(ctx, at, height, column, { breath, alpha: strength / fullStrength, store });

    const growth = 0.35 + 0.65 * reveal;
    const rx = 1.65 * radius * growth;
    // For a radius of 20 the full ellipse is 33 by 12, as 0.42 of the radius would be only 8.4.
    const ry = Math.max(12, 0.42 * radius) * growth;
    ctx.fillStyle = radialGradient(ctx, at, 0, rx, [
      [0, rgba(rgb, 0.58 * strength)],
      [0.4, rgba(rgb, 0.28 * strength)],
      [0.75, rgba(rgb, 0.09 * strength)],
      [1, rgba(rgb, 0)],
    ]);
    traceEllipse(ctx, at, rx, ry);
    ctx.fill();

    const ring = (size: number, width: number, ink: string) => {
      traceEllipse(ctx, at, rx * size, ry * size);
      ctx.lineWidth = width;
      ctx.strokeStyle = ink;
      ctx.stroke();
    };
    // The dark ring is wider than the coloured one on it, and shows 0.95 on either side.
    ring(0.74, 5.5, 'rgba(0,0,0,0.62)');
    if (softEdges) glow(ctx, rgba(rgb, 0.7 * strength), 16);
    ring(0.74, 3.6, rgba(rgb, 0.92 * strength));
    noGlow(ctx);
    ring(0.54, 1.6, rgba(rgb, Math.min(0.85, 0.65 * strength)));
    // The arcs wait for a nearly full reveal, and do not show at time 0.
    if (reveal >= 0.9 && nowMs > 0) {
      ctx.strokeStyle = 'rgba(255,255,255,0.82)';
      ctx.lineWidth = 2;
      ctx.lineCap = 'round';
      const arcs = { cx: at.x, cy: at.y, rx: 0.84 * rx, ry: 0.84 * ry };
      strokeTurningArcs(ctx, arcs, (nowMs / TURN_MS) * 2 * Math.PI, 0.55);
    }
    ring(0.58, 1.6, 'rgba(255,255,255,0.65)');
  });
}

/** Darkens the picture, but for a soft hole in which the beam stands. */
function dimAround(
  ctx: Canvas2d,
  look: BeamLook,
  radius: number,
  height: number,
  breath: number,
  reveal: number,
) {
  const { baseX: x, baseY: y, canvasWidth, canvasHeight } = look;
  // Written as a negation so that NaN ends here too.
  if (!(canvasWidth > 0 && canvasHeight > 0)) return;
  apart(ctx, () => {
    ctx.fillStyle = `rgba(0,0,0,${0.28 * reveal})`;
    ctx.fillRect(0, 0, canvasWidth, canvasHeight);
    // From here on paint takes away instead of adding: 0.98 in the middle leaves 2 % of what the
    // canvas holds there. So the darkness must come before it, and the column after the whole
    // function.
    ctx.globalCompositeOperation = 'destination-out';
    ctx.translate(x, y - 0.15 * height);
    // Stretches a circle of radius 1, so that the gradient becomes an ellipse along with the
    // shape. For a height of 200 the hole reaches from 170 above the feet to 110 below.
    ctx.scale(1.3 * Math.max(2.4 * radius, 3.63 * radius * breath), 0.7 * height);
    ctx.fillStyle = radialGradient(ctx, { x: 0, y: 0 }, 0, 1, [
      [0, 'rgba(0,0,0,0.98)'],
      [0.45, 'rgba(0,0,0,0.7)'],
      [1, 'rgba(0,0,0,0)'],
    ]);
    traceEllipse(ctx, { x: 0, y: 0 }, 1);
    ctx.fill();
  });
}

interface Column {
  rgb: Rgb;
  /**
   * Only for the size on the canvas: `paintLight` has a radius of its own, so this one is not in
   * the key.
   */
  radius: number;
  strength: number;
  softEdges: boolean;
}

/** Light has no detail: one small picture serves for columns of any size. */
const PICTURE_WIDTH = 320;
const PICTURE_HEIGHT = 360;
/** The softened foot needs room below the feet. */
const PICTURE_FOOT = 16;
/** Half the width of the picture, in radii: the haze ends within it. */
const HALF_WIDTH = 4;

/**
 * The column is softened as a whole, which takes several times as long as all else of a beam. So it is painted once, and
 * stretched to the height and the breath of each frame.
 */
function paintColumn(
  ctx: Canvas2d,
  at: Point,
  height: number,
  column: Column,
  { breath, alpha, store }: { breath: number; alpha: number; store: PaintStore },
) {
  const { rgb, strength, softEdges } = column;
  // Holds all that `paintLight` reads from the column; anything more that it reads must be added
  // here. Two decimals let nearly equal strengths share a key.
  const key = [rgb.r, rgb.g, rgb.b, strength.toFixed(2), softEdges].join();
  const picture = store.canvas(`beam ${key}`, key, PICTURE_WIDTH, PICTURE_HEIGHT + PICTURE_FOOT, (onto) =>
    paintLight(onto, column),
  );
  const half = HALF_WIDTH * column.radius * breath;
  // Scales the room below the feet like the rest, so that row 360 of the picture falls on `at.y`:
  // a height of 180 gives 8.
  const foot = (height * PICTURE_FOOT) / PICTURE_HEIGHT;
  ctx.globalAlpha = alpha;
  ctx.drawImage(picture, at.x - half, at.y - height, 2 * half, height + foot);
  ctx.globalAlpha = 1;
}

function paintLight(ctx: OffscreenCanvasRenderingContext2D, { rgb, strength, softEdges }: Column) {
  // 320 / 2 / 4 = 40, which makes the foot 42 and the top 66 to either side.
  const radius = PICTURE_WIDTH / 2 / HALF_WIDTH;
  const x = PICTURE_WIDTH / 2;
  const y = PICTURE_HEIGHT;
  const foot = 1.05 * radius;
  const top = 1.65 * radius;
  const light = (alpha: number) => rgba(rgb, alpha * strength);
  const upward = (stops: Stops) => linearGradient(ctx, { x, y }, { x, y: 0 }, stops);
  const tapered = (wide: number, wideTop: number) => [
    { x: x - wide, y },
    { x: x - wideTop, y: 0 },
    { x: x + wideTop, y: 0 },
    { x: x + wide, y },
  ];

  // A blur of 20. The haze is 92.4 to either side at the top, and three times the blur ends at
  // 152.4, within the half width of 160.
  if (softEdges) ctx.filter = `blur(${0.5 * radius}px)`;
  ctx.fillStyle = upward([
    [0, light(0.24)],
    [0.35, light(0.12)],
    [0.75, light(0.04)],
    [1, light(0)],
  ]);
  traceLine(ctx, tapered(1.5 * foot, 1.4 * top), true);
  ctx.fill();

  // Replaces the wide blur, and stays in force for all fills below.
  if (softEdges) ctx.filter = `blur(${0.16 * radius}px)`;
  ctx.fillStyle = upward([
    [0, light(0.32)],
    [0.25, light(0.16)],
    [0.6, light(0.07)],
    [1, light(0)],
  ]);
  ctx.beginPath();
  ctx.moveTo(x - foot, y);
  ctx.bezierCurveTo(x - 0.98 * foot, 0.72 * y, x - 0.98 * top, 0.28 * y, x - top, 0);
  ctx.lineTo(x + top, 0);
  ctx.bezierCurveTo(x + 0.98 * top, 0.28 * y, x + 0.98 * foot, 0.72 * y, x + foot, y);
  ctx.fill();

  // Bright near both sides and faint between them. The positions are measured across the top, so
  // lower down, where the column is narrower, the bright bands fall outside it.
  const edges = [
    [0, 0],
    [0.08, 0.28],
    [0.28, 0.04],
    [0.5, 0.015],
    [0.72, 0.04],
    [0.92, 0.28],
    [1, 0],
  ] as const;
  ctx.fillStyle = linearGradient(
    ctx,
    { x: x - top, y: 0 },
    { x: x + top, y: 0 },
    edges.map(([at, alpha]) => [at, light(alpha)]),
  );
  traceLine(ctx, tapered(foot, top), true);
  ctx.fill();
  ctx.fillStyle = upward([
    [0, light(0.1)],
    [0.5, light(0.035)],
    [1, light(0)],
  ]);
  // Leaves out 0, where the core painted last has its place. The outermost rays are 39.4 from the
  // middle, just within the foot of 42.
  for (const k of [-3, -2, -1, 1, 2, 3]) ctx.fillRect(x + (k / 3.2) * foot - 1, 0, 2, y);
  ctx.fillStyle = upward([
    [0, light(0.18)],
    [0.45, light(0.06)],
    [1, light(0)],
  ]);
  ctx.fillRect(x - 0.1 * radius, 0, 0.2 * radius, y);
}
