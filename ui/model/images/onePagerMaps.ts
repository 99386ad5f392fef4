/*
 * Draws a player's passes, shots, challenges or all actions on one pitch, lying or upright, dark
 * or for paper. The two render functions pick the located events and hand drawMap a callback;
 * drawMap lays out the pitch, chooses the palette and the look for the number of marks, and calls
 * back once per event. passColor and markerOf decide colour and shape apart from any canvas, so
 * other maps can use them too. The callbacks rely on the alpha that drawMap has set on the
 * context.
 */
import type { MatchEvent } from '../../core/data/records';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { CHALLENGE_KINDS, challengeKind } from '../stats/challenges';
import { withoutHalfMarkers } from '../stats/halfMarkers';
import { outcomeClassOf } from '../stats/outcomes';
import { CONCEDED } from '../stats/saves';
import { shotOutcomeOf } from '../stats/shots';
import { hasSubTagText } from '../stats/subTagText';
import { pointTowardsGoal } from '../stats/thirds';
import { drawPicture, fillDisc, type PictureOptions, strokeLine } from './canvas';
import { type MarkLook, markLook } from './crowding';
import { drawArrow } from './drawArrow';
import { type CanvasPoint, drawSurface, pointOnPitch } from './pitchPlacement';

interface OnePagerMapOptions extends PictureOptions {
  events: readonly MatchEvent[];
  attackRight?: boolean;
  width?: number;
  height?: number;
  sport?: string | null;
  portrait?: boolean;
  /** For white pages. */
  reportLight?: boolean;
}

/**
 * The event types of all groups in CONCEDED as one flat list, for the lookup in markerOf.
 */
const GOALS_AGAINST = Object.values(CONCEDED).flat();

export type MarkerMapMode = 'shot' | 'challenge' | 'all';

interface Marker {
  shape: 'dot' | 'cross';
  color: string;
  /** Added to the usual size. */
  extra?: number;
}

export const ONE_PAGER_COLORS = {
  ok: '#0000FF',
  fail: '#FF0000',
  key: '#FFFF00',
  goal: '#FFD700',
  focus: '#00A859',
  grey: '#A3A3A3',
} as const;
const DARK_COLORS = {
  ok: '#38bdf8',
  fail: '#f43f5e',
  key: '#38bdf8',
  goal: '#facc15',
  grey: '#A3A3A3',
} as const;

/**
 * Only the keys that both palettes share, with plain strings as values: ONE_PAGER_COLORS fits as
 * well, and its further colour is ignored.
 */
type Colors = Record<keyof typeof DARK_COLORS, string>;

export function drawDotMarker(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  color: string,
  radius = 13,
): void {
  // Below a radius of 11 shadow and rim get thinner with the dot, or they would swallow it. A
  // radius of 5.5 gives a rim of 1.2 instead of 2.4.
  const edge = Math.min(1, radius / 11);
  fillDisc(context, x, y, radius + 1.5 * edge, 'rgba(0,0,0,0.25)');
  fillDisc(context, x, y, radius, color, { color: '#FFFFFF', width: 2.4 * edge });
}

export function drawCrossMarker(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  color: string,
  halfSize = 12,
): void {
  context.lineCap = 'round';
  // The wide white stroke has to come first. The coloured one on top leaves 0.95 pixels of white
  // on either side, which sets the cross off from the grass.
  for (const [stroke, width] of [
    ['rgba(255,255,255,0.95)', 5.5],
    [color, 3.6],
  ] as const) {
    context.strokeStyle = stroke;
    // Thins the strokes of small crosses: a half size of 5 halves them to 2.75 and 1.8.
    context.lineWidth = width * Math.min(1, halfSize / 10);
    strokeLine(context, x - halfSize, y - halfSize, x + halfSize, y + halfSize);
    strokeLine(context, x + halfSize, y - halfSize, x - halfSize, y + halfSize);
  }
}

/** A pitch on which the player's side always attacks to the right, or upwards, with his located events. */
function drawMap(
  { attackRight = true, portrait = false, reportLight = false, sport, ...options }: OnePagerMapOptions,
  located: readonly MatchEvent[],
  drawEvent: (
    context: CanvasRenderingContext2D,
    event: MatchEvent,
    place: (x: number, y: number) => CanvasPoint,
    width: number,
    colors: Colors,
    look: MarkLook,
  ) => void,
): string {
  const { width = portrait ? 320 : 520, height = portrait ? 480 : 300 } = options;
  const marginX = portrait ? 10 : 18;
  const pitch = { x: marginX, y: 12, w: width - 2 * marginX, h: height - 24 };
  const colors = reportLight ? ONE_PAGER_COLORS : DARK_COLORS;
  // Turns the point towards the attacked goal first and then scales it, so callbacks pass raw
  // coordinates and get pixels.
  const place = (x: number, y: number) =>
    pointOnPitch(pitch, ...pointTowardsGoal(x, y, attackRight), portrait);
  // Judged by the size that the marker map uses. At a width of 520 the share would be 11.44, so 12
  // holds; it grows only from about 546 pixels.
  const look = markLook(located.length, Math.max(12, 0.022 * width), pitch, options.zoom);
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = reportLight ? PITCH_COLORS.report : '#0a1410';
    context.fillRect(0, 0, width, height);
    drawSurface(context, pitch, portrait, {
      sport,
      grass: reportLight ? 'report' : 'soft',
      lineColor: reportLight ? 'rgba(255,255,255,0.95)' : 'rgba(226,232,240,0.55)',
    });
    // Holds for dots and crosses. drawArrow sets its own alpha between save and restore, so this
    // value is back for the next event.
    context.globalAlpha = look.alpha;
    for (const event of located) drawEvent(context, event, place, width, colors, look);
  };
  return drawPicture(width, height, draw, options);
}

/**
 * Compares with null because 0 is a real place, on the edge of the pitch. The callers' non-null
 * assertions on x and y rest on this filter.
 */
const locatedIn = (events: readonly MatchEvent[]) =>
  withoutHalfMarkers(events).filter(({ x, y }) => x != null && y != null);

/** Of an arrow or a dot: how the pass ended, and whether it was a key pass. */
export function passColor(event: MatchEvent, { ok, fail, key }: Colors): string {
  // Failure is asked first, so a key pass that failed shows as failed.
  if (outcomeClassOf(event) === 'fail') return fail;
  // Finds the words in any case and with or without a space. On the dark palette key and ok are
  // the same blue, so there the difference does not show.
  return hasSubTagText(event, /key\s*pass/i) ? key : ok;
}

/** A player's passes as arrows; empty when none has a place. */
export function renderOnePagerPassMap(options: OnePagerMapOptions): string {
  const passes = locatedIn(options.events);
  if (passes.length === 0) return '';
  return drawMap(options, passes, (context, pass, place, width, colors, { scale, arrow }) => {
    const color = passColor(pass, colors);
    const from = place(pass.x!, pass.y!);
    // An arrow needs both coordinates of the end; with one missing the pass becomes a cross or a
    // dot at its start.
    if (pass.endX != null && pass.endY != null) {
      const to = place(pass.endX, pass.endY);
      drawArrow(context, from.x, from.y, to.x, to.y, {
        color,
        lineWidth: Math.max(4.5, 0.009 * width) * arrow.scale,
        headLen: Math.max(15, 0.028 * width) * arrow.scale,
        headSpread: 0.38,
        alpha: arrow.alpha,
      });
    } else if (color === colors.fail) {
      // The colour stands in for the outcome here, so fail must differ from ok and key in both
      // palettes.
      drawCrossMarker(context, from.x, from.y, color, Math.max(10, 0.018 * width) * scale);
    } else drawDotMarker(context, from.x, from.y, color, Math.max(11, 0.02 * width) * scale);
  });
}

function shotMarker(event: MatchEvent, { ok, fail, goal, grey }: Colors): Marker {
  const outcome = shotOutcomeOf(event);
  if (outcome === 'Goal') return { shape: 'dot', color: goal, extra: 1 };
  // A save still means that the shot was on target, so it counts as a success of the shooter.
  if (outcome === 'Saved' || outcome === 'On Target') return { shape: 'dot', color: ok };
  // Nobody said that it missed.
  return outcome === 'Unknown' ? { shape: 'dot', color: grey } : { shape: 'cross', color: fail };
}

/** How an event is marked on the map of shots, challenges or all actions. */
export function markerOf(event: MatchEvent, mode: MarkerMapMode, colors: Colors): Marker {
  if (mode === 'shot') return shotMarker(event, colors);
  if (mode === 'challenge') {
    const kind = challengeKind(event);
    // The entry itself serves as the marker, with its own shape and colour, so the palette passed
    // in has no effect on challenges. A new kind needs an entry in CHALLENGE_KINDS.
    return CHALLENGE_KINDS.find(({ id }) => id === kind)!;
  }
  // A goal that the keeper let in carries no outcome.
  return outcomeClassOf(event) === 'fail' || GOALS_AGAINST.includes(event.type)
    ? { shape: 'cross', color: colors.fail }
    : { shape: 'dot', color: colors.ok };
}

/** Shots, challenges or all actions of a player; the bare pitch when none has a place. */
export const renderOnePagerMarkerMap = ({
  mode,
  ...options
}: OnePagerMapOptions & { mode: MarkerMapMode }): string =>
  drawMap(options, locatedIn(options.events), (context, event, place, width, colors, { scale }) => {
    const { shape, color, extra = 0 } = markerOf(event, mode, colors);
    const { x, y } = place(event.x!, event.y!);
    // The extra is added before scaling: a goal at a width of 520 has 12 + 1 = 13, and 6.5 at a
    // scale of 0.5.
    const size = (Math.max(12, 0.022 * width) + extra) * scale;
    if (shape === 'cross') drawCrossMarker(context, x, y, color, size);
    else drawDotMarker(context, x, y, color, size);
  });
