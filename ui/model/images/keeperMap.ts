/*
 * Draws a keeper's actions as discs on a small pitch and finds the event under a press. Both rest
 * on one list from keeperMarkers: renderKeeperMap paints it in order and keeperEventAt searches it
 * from the end, so the disc painted last is found first. Give both the same list, or a press may
 * answer with another event.
 */
import type { MatchEvent } from '../../core/data/records';
import { isGoalConceded } from '../stats/saves';
import { pointTowardsGoal } from '../stats/thirds';
import { isLocated } from '../stats/zones';
import { drawPicture, fillDisc, type PictureOptions, strokeLine } from './canvas';
import { markLook } from './crowding';
import { type CanvasPoint, drawPitchOrCourt, pointOnPitch } from './pitchPlacement';

export const KEEPER_MAP_SIZE = [720, 405] as const;

interface KeeperMapOptions extends PictureOptions {
  colors: { grass: string; line: string; action: string; goal: string };
  sport?: string | null;
}

/**
 * Size and pitch are fixed, as markers are placed before any canvas exists and must fit the
 * picture drawn later.
 */
const [WIDTH, HEIGHT] = KEEPER_MAP_SIZE;
const PITCH = { x: 12, y: 10, w: WIDTH - 24, h: HEIGHT - 20 };
const RADIUS = 11;
/** A press a little beside a disc still means it. */
const REACH = 16;
const ARM = 5;

interface KeeperMarker extends CanvasPoint {
  event: MatchEvent;
}

/** Where the discs stand, in pixels of the picture: a keeper's own goal is on the left. */
export const keeperMarkers = (events: readonly MatchEvent[], attackRight: boolean): KeeperMarker[] =>
  events.filter(isLocated).map((event) => ({
    event,
    ...pointOnPitch(PITCH, ...pointTowardsGoal(event.x!, event.y!, attackRight)),
  }));

/** The event whose disc is seen at a point of the picture, else the uppermost one near it. */
export function keeperEventAt(
  markers: readonly KeeperMarker[],
  { x, y }: CanvasPoint,
): MatchEvent | undefined {
  // Distances are in pixels of the picture, so a press on an enlarged or reduced picture has to be
  // converted first.
  const within = (reach: number) =>
    markers.findLast((marker) => Math.hypot(marker.x - x, marker.y - y) <= reach)?.event;
  // A disc hit directly wins over a later one that is merely near: at distances of 10 and 14 the
  // first is taken, though both lie within 16.
  return within(RADIUS) ?? within(REACH);
}

export function renderKeeperMap(
  markers: readonly KeeperMarker[],
  { colors, sport, ...options }: KeeperMapOptions,
): string {
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = colors.grass;
    context.fillRect(0, 0, WIDTH, HEIGHT);
    drawPitchOrCourt(context, PITCH.x, PITCH.y, PITCH.w, PITCH.h, {
      sport,
      grass: 'report',
      lineColor: colors.line,
      showGoals: true,
    });
    const { scale, alpha } = markLook(markers.length, RADIUS, PITCH, options.zoom);
    // Shrinks with the disc. At full size the ends lie about 7.1 pixels from the middle, inside
    // the radius of 11.
    const arm = ARM * scale;
    context.globalAlpha = alpha;
    for (const { event, x, y } of markers) {
      const isGoal = isGoalConceded(event);
      fillDisc(context, x, y, RADIUS * scale, isGoal ? colors.goal : colors.action, {
        color: '#FFFFFF',
        width: 2.2 * scale,
      });
      if (!isGoal) continue;
      context.lineWidth = 2 * scale;
      strokeLine(context, x - arm, y - arm, x + arm, y + arm);
      strokeLine(context, x + arm, y - arm, x - arm, y + arm);
    }
  };
  return drawPicture(WIDTH, HEIGHT, draw, options);
}
