/*
 * Draws shots on a lying pitch of fixed size, with an arrow to the end where one is known and a
 * marker whose colour and shape tell the outcome. The picture and the list of pressable places use
 * the same pitch rectangle and the same conversion, so a press meets what is seen. All arrows are
 * painted before the first marker. Events must have a start; the end may be missing.
 */
import type { MatchEvent } from '../../core/data/records';
import { type shotOutcomeCounts, shotOutcomeOf } from '../stats/shots';
import type { ActionMarker } from './actionMarkers';
import { drawPicture, fillDisc, type PictureOptions, strokeLine } from './canvas';
import { markLook } from './crowding';
import { drawArrow } from './drawArrow';
import { drawPitchOrCourt, pointOnPitch } from './pitchPlacement';

type Outcome = Exclude<keyof ReturnType<typeof shotOutcomeCounts>, 'total'>;
type Shape = 'star' | 'circle' | 'cross' | 'diamond' | 'square' | 'dot';

/**
 * Keyed by the outcomes that are counted, without the total, so a new outcome does not compile
 * until it has a marker here.
 */
export const SHOT_OUTCOME_MARKERS: Readonly<Record<Outcome, { color: string; size: number; shape: Shape }>> =
  {
    Goal: { color: 'hsl(142, 76%, 50%)', size: 10, shape: 'star' },
    'On Target': { color: 'hsl(48, 96%, 56%)', size: 8, shape: 'circle' },
    'Off Target': { color: 'hsl(0, 84%, 60%)', size: 8, shape: 'cross' },
    Blocked: { color: 'hsl(263, 70%, 60%)', size: 7, shape: 'diamond' },
    Saved: { color: 'hsl(199, 89%, 60%)', size: 7, shape: 'square' },
    Unknown: { color: 'hsl(215, 20%, 55%)', size: 5, shape: 'dot' },
  };

export const SHOT_MAP_SIZE = [500, 320] as const;
const [WIDTH, HEIGHT] = SHOT_MAP_SIZE;
/**
 * Centred in the picture: 28 + 444 + 28 is the width of 500, and 14 + 292 + 14 the height of 320.
 */
const PITCH = { x: 28, y: 14, w: 444, h: 292 };
/**
 * In pixels of the unzoomed picture, and the same however much the marks shrink in a crowd.
 */
const HIT_RADIUS = 18;

const outline = { color: 'rgba(255,255,255,0.9)', width: 1.6 };

/** The corners of a shape around its centre, each as a radius and how far round it stands. */
function fillPolygon(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  radii: readonly number[],
  firstTurn = 0,
) {
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
  context.beginPath();
  radii.forEach((radius, corner) => {
    // Turns are counted clockwise from straight up; a first turn of 1/8 starts at 45°.
    const angle = (firstTurn + corner / radii.length) * 2 * Math.PI;
    context.lineTo(x + radius * Math.sin(angle), y - radius * Math.cos(angle));
  });
  context.closePath();
  context.fill();
  context.stroke();
}

export function drawShotMarker(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  color: string,
  size: number,
  shape: string,
): void {
  // The settings below, such as the round line ends of the cross, end with this marker. The
  // caller's transparency is left as it is and applies to the marker.
  context.save();
  context.strokeStyle = outline.color;
  context.fillStyle = color;
  context.lineWidth = outline.width;
  if (shape === 'star') {
    // Ten corners alternate between tip and notch: size 10 gives radii of 12 and 4.5.
    fillPolygon(
      context,
      x,
      y,
      Array.from({ length: 10 }, (_, corner) => (corner % 2 === 0 ? size + 2 : size * 0.45)),
    );
  } else if (shape === 'diamond') fillPolygon(context, x, y, Array(4).fill(size + 1));
  else if (shape === 'square') fillPolygon(context, x, y, Array(4).fill(size * Math.SQRT2), 1 / 8);
  else if (shape === 'circle') {
    fillDisc(context, x, y, size + 3.5, 'transparent', { color, width: 2.2 });
    fillDisc(context, x, y, size, color, { color: 'rgba(255,255,255,0.85)', width: 1.2 });
  } else if (shape === 'cross') {
    const arm = size + 1;
    context.lineCap = 'round';
    // The broad coloured stroke comes first, so that the thin white one lies on it as a highlight.
    for (const [stroke, width] of [
      [color, 3],
      ['rgba(255,255,255,0.5)', 1],
    ] as const) {
      context.strokeStyle = stroke;
      context.lineWidth = width;
      strokeLine(context, x - arm, y - arm, x + arm, y + arm);
      strokeLine(context, x + arm, y - arm, x - arm, y + arm);
    }
  } else fillDisc(context, x, y, size, color, outline);
  context.restore();
}

/**
 * The assertions hold only for events that have both coordinates; callers must sort out the
 * others.
 */
const startOf = ({ x, y }: MatchEvent) => pointOnPitch(PITCH, x!, y!);
const endOf = ({ endX, endY }: MatchEvent) =>
  endX == null || endY == null ? null : pointOnPitch(PITCH, endX, endY);

/** Where a press finds a shot: at the head of its arrow, and before that at its marker, which lies on top. */
export const shotMapMarkers = (located: readonly MatchEvent[]): ActionMarker[] => [
  ...located.flatMap((event) => {
    // A shot with an end is listed twice, once for each end of its arrow; one without an end only
    // at its marker.
    const end = endOf(event);
    return end ? [{ event, ...end, r: HIT_RADIUS }] : [];
  }),
  ...located.map((event) => ({ event, ...startOf(event), r: HIT_RADIUS })),
];

/** Each shot from where it was taken to where it ended. */
export function renderShotMap(
  located: readonly MatchEvent[],
  { sport, ...options }: PictureOptions & { sport?: string | null },
): string {
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = '#1a2e22';
    context.fillRect(0, 0, WIDTH, HEIGHT);
    drawPitchOrCourt(context, PITCH.x, PITCH.y, PITCH.w, PITCH.h, {
      sport,
      grass: 'soft',
      lineColor: 'rgba(226,232,240,0.55)',
      showGoals: true,
    });
    const markerOf = (shot: MatchEvent) => SHOT_OUTCOME_MARKERS[shotOutcomeOf(shot)];
    // An arrow is about as broad as the usual mark.
    const { scale, alpha, arrow } = markLook(located.length, 10, PITCH, options.zoom);
    // A loop of its own, so that no arrow runs over the marker of another shot.
    for (const shot of located) {
      const from = startOf(shot);
      const to = endOf(shot);
      if (!to) continue;
      drawArrow(context, from.x, from.y, to.x, to.y, {
        color: markerOf(shot).color,
        lineWidth: 2.8 * arrow.scale,
        headLen: 11 * arrow.scale,
        headSpread: 0.38,
        alpha: 0.85 * arrow.alpha,
      });
    }
    // Set after the arrows, which are given their own alpha.
    context.globalAlpha = alpha;
    for (const shot of located) {
      const { x, y } = startOf(shot);
      const { color, size, shape } = markerOf(shot);
      drawShotMarker(context, x, y, color, size * scale, shape);
    }
  };
  return drawPicture(WIDTH, HEIGHT, draw, options);
}
