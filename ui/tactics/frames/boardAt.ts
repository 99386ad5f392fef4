/*
 * Works out what the board shows at a point between two frames. boardAt eases the raw fraction and
 * mixes pieces and ball, while tweenBoardStrokes eases it for itself and matches drawings by id:
 * those in both frames move, new ones come in, missing ones fade. At fraction 0, or on the last
 * frame, the frame is shown as it is. Nothing here changes the frames, but the results may share
 * records with them.
 */
import { clamp } from '../../core/clamp';
import type { Point } from '../../drawing/drawingElement';
import {
  type BoardBall,
  type BoardConnector,
  type BoardContent,
  type BoardFrame,
  type BoardPlayer,
  type BoardStroke,
  FONT_SIZE,
  PIECE_SIZE,
  VISION_RANGE,
  VISION_SPREAD,
} from '../board';
import { easeInOutCubic, revealEase } from './timeline';

interface TweenedStroke {
  stroke: BoardStroke;
  /** How much of its outline is drawn. */
  reveal: number;
  /**
   * From 0 to 1; it falls while a drawing goes and rises while one fades in.
   */
  opacity: number;
}

/** What a picture of the board shows. */
export interface BoardView {
  players: BoardPlayer[];
  ball: BoardBall | null;
  connectors: BoardConnector[];
  strokes: TweenedStroke[];
}

/**
 * Measured on the raw fraction, unlike GONE_AT: at exactly 0.05 the old links still show.
 */
const LINKS_CHANGE_AT = 0.05;
/**
 * Measured on the eased part, which reaches 0.35 at a raw fraction of about 0.44.
 */
const GONE_AT = 0.35;

const between = (from: number, to: number, part: number) => from + (to - from) * part;

const pointBetween = (from: Point, to: Point, part: number): Point => ({
  x: between(from.x, to.x, part),
  y: between(from.y, to.y, part),
});

/** The shorter way round; half a turn goes as it is written. */
function angleBetween(from: number, to: number, part: number): number {
  const way = to - from;
  // From 10 to 350 the way is 340, less one full turn: -20, so half way is 0. Half turns are kept
  // apart because Math.round takes 0.5 to 1 and -0.5 to 0: both 180 and -180 would then turn by
  // -180. The result is not brought back into 0 to 360.
  const shorter = Math.abs(way) % 360 === 180 ? way : way - 360 * Math.round(way / 360);
  return from + shorter * part;
}

const isShown = ({ hidden }: BoardStroke) => !hidden;
const whole = (stroke: BoardStroke): TweenedStroke => ({ stroke, reveal: 1, opacity: 1 });

/**
 * What playerBetween mixes. A key missing here would not move when it is the only one that
 * changes.
 */
const PLAYER_MOTION = [
  'x',
  'y',
  'rotation',
  'size',
  'visionAngle',
  'visionRange',
  'visionSpread',
  'visionOn',
] as const;
const STROKE_MOTION = ['rotation', 'scaleX', 'scaleY', 'fontSize'] as const;

/** What stands still stays the same record, which need not be drawn anew. */
const isStill = <Item>(from: Item, to: Item, motion: readonly (keyof Item)[]) =>
  motion.every((key) => from[key] === to[key]);

function playerBetween(from: BoardPlayer, to: BoardPlayer, part: number): BoardPlayer {
  if (isStill(from, to, PLAYER_MOTION)) return from;
  // When the next frame has no angle, the view keeps this one instead of turning to 0.
  const angle = from.visionAngle ?? 0;
  return {
    ...from,
    ...pointBetween(from, to, part),
    rotation: angleBetween(from.rotation ?? 0, to.rotation ?? 0, part),
    size: between(from.size ?? PIECE_SIZE, to.size ?? PIECE_SIZE, part),
    visionAngle: angleBetween(angle, to.visionAngle ?? angle, part),
    visionRange: between(from.visionRange ?? VISION_RANGE, to.visionRange ?? VISION_RANGE, part),
    visionSpread: between(from.visionSpread ?? VISION_SPREAD, to.visionSpread ?? VISION_SPREAD, part),
    visionOn: part < 0.5 ? from.visionOn : to.visionOn,
  };
}

function ballBetween(from: BoardBall | null, to: BoardBall | null, part: number): BoardBall | null {
  // With a ball in only one of the frames, that ball stands still for the whole move.
  if (!from || !to) return from ?? to;
  return { ...pointBetween(from, to, part), size: between(from.size, to.size, part) };
}

function strokeBetween(from: BoardStroke, to: BoardStroke, part: number): BoardStroke {
  // Point lists of different lengths cannot be paired, so the later points are taken at once and
  // count as in place.
  const isPlaced =
    from.points.length !== to.points.length ||
    to.points.every(({ x, y }, index) => from.points[index]!.x === x && from.points[index]!.y === y);
  // The base is the later drawing, so what is not mixed, such as its colour, changes as soon as
  // the move begins.
  if (isPlaced && isStill(from, to, STROKE_MOTION)) return to;
  return {
    ...to,
    points:
      from.points.length === to.points.length
        ? to.points.map((point, index) => pointBetween(from.points[index]!, point, part))
        : to.points,
    rotation: angleBetween(from.rotation ?? 0, to.rotation ?? 0, part),
    scaleX: between(from.scaleX ?? 1, to.scaleX ?? 1, part),
    scaleY: between(from.scaleY ?? 1, to.scaleY ?? 1, part),
    fontSize: between(from.fontSize ?? FONT_SIZE, to.fontSize ?? FONT_SIZE, part),
  };
}

function comingIn(stroke: BoardStroke, part: number): TweenedStroke[] {
  // The limits keep a start before the end of the move and a length that can be divided by. With
  // delay 0.9 and length 1, progress is only 0.1 when the move ends, and about 0.22 of the outline
  // is drawn; the next frame then shows it whole.
  const delay = clamp(stroke.appearDelay ?? 0, 0, 0.9);
  const progress = (part - delay) / clamp(stroke.appearLength ?? 0.55, 0.1, 1);
  // Before its delay has passed, a drawing is left out altogether.
  if (progress <= 0) return [];
  const shown = revealEase(progress);
  if (stroke.appear === 'instant') return [whole(stroke)];
  if (stroke.appear === 'fade') return [{ stroke, reveal: 1, opacity: shown }];
  return [{ stroke, reveal: shown, opacity: 1 }];
}

export function tweenBoardStrokes(
  frames: readonly BoardFrame[],
  index: number,
  frac: number,
): TweenedStroke[] {
  // Hidden drawings are dropped first, so hiding one looks like removing it and showing it again
  // like adding it.
  const from = frames[index]?.strokes.filter(isShown) ?? [];
  const to = frames[index + 1]?.strokes.filter(isShown);
  if (!frames[index] || !to || frac <= 0) return from.map(whole);
  const part = easeInOutCubic(frac);
  const before = new Map(from.map((stroke) => [stroke.id, stroke]));
  const after = new Set(to.map(({ id }) => id));
  // At a raw fraction of 0.4 the eased part is 0.256, which leaves an opacity of about 0.27.
  const opacity = 1 - Math.min(1, part / GONE_AT);
  // The order is that of the next frame, with those that go at the end.
  return [
    ...to.flatMap((stroke) => {
      const earlier = before.get(stroke.id);
      return earlier ? [whole(strokeBetween(earlier, stroke, part))] : comingIn(stroke, part);
    }),
    ...(opacity > 0
      ? from.filter(({ id }) => !after.has(id)).map((stroke) => ({ stroke, reveal: 1, opacity }))
      : []),
  ];
}

/** The board between a frame and the next one: playback, pictures and videos all show this. */
export function boardAt(frames: readonly BoardFrame[], index: number, fraction: number): BoardView {
  const from = frames[index];
  if (!from) return { players: [], ball: null, connectors: [], strokes: [] };
  const strokes = tweenBoardStrokes(frames, index, fraction);
  const to = frames[index + 1];
  if (!to || fraction <= 0) {
    return { players: from.players, ball: from.ball, connectors: from.connectors, strokes };
  }
  const part = easeInOutCubic(fraction);
  // Only pieces of the current frame are mixed. One that the next frame lacks is paired with
  // itself and stands still; one that is new there appears when that frame is reached.
  const later = new Map(to.players.map((player) => [player.id, player]));
  return {
    players: from.players.map((player) => playerBetween(player, later.get(player.id) ?? player, part)),
    ball: ballBetween(from.ball, to.ball, part),
    connectors: (fraction > LINKS_CHANGE_AT ? to : from).connectors,
    strokes,
  };
}

/** Equal texts are equal boards; when a drawing was made and how long the frame stands do not count. */
export const boardFrameSignature = ({ players, ball, strokes, connectors }: BoardContent): string =>
  JSON.stringify([players, ball, strokes.map(({ createdAt: _, ...stroke }) => stroke), connectors]);
