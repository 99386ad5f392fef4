/*
 * Draws match events as a picture: a pitch with arrows and numbered discs, and below it a strip
 * with a dot for each timed event. The placement is worked out once, before drawing, and the
 * surface, captions, markers and timeline all use it, so they share one pitch rectangle. The words
 * for the picture are made separately from the same events, and the same minute range serves both
 * the strip and those words. Later steps paint over earlier ones, so the order of the drawing
 * calls matters.
 */
import type { MatchEvent, Player, Sport } from '../../core/data/records';
import { normalizeSport } from '../matchSport';
import type { Rect } from '../pitch/fieldSurface';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { shirtNumberOf } from '../playerLabel';
import { textOn } from '../readableText';
import { minuteLine } from '../stats/matchTime';
import { type OutcomeClass, outcomeClassOf } from '../stats/outcomes';
import { isLocated } from '../stats/zones';
import { type MapShape, type PlacedMarkers, placeMarkers, sizeOf } from './actionMarkers';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { drawArrow } from './drawArrow';
import {
  OUTCOME_FILL_COLORS,
  OUTCOME_RING_COLORS,
  REPORT_OUTCOME_FILL_COLORS,
  REPORT_OUTCOME_RING_COLORS,
} from './outcomeColors';
import { drawSurface } from './pitchPlacement';

type PlayerFields = Pick<Player, 'id' | 'number'>;

export interface ActionMapOptions extends MapShape, PictureOptions {
  dark?: boolean;
  /** For white pages. */
  reportLight?: boolean;
  sport?: string | null;
  teamLabel?: string;
  halfLabel?: string;
  drawHalfLabel?: boolean;
}

/** Below the pitch: a dot for each event, from the first to the last minute. */
export const TIMELINE_HEIGHT = 16;
/** In pixels of the screen: a number in a smaller marker can't be read. */
const LEAST_NUMBERED = 8;

/**
 * Each theme has the same keys, because the drawing functions read them without knowing which
 * theme they got.
 */
const THEMES = {
  report: {
    background: PITCH_COLORS.report,
    grass: 'report',
    lines: 'rgba(255,255,255,0.95)',
    team: 'rgba(255,255,255,0.9)',
    half: 'rgba(255,255,255,0.95)',
    timeline: '#FFFFFF',
    axis: 'rgba(0,0,0,0.18)',
    fill: REPORT_OUTCOME_FILL_COLORS,
    ring: REPORT_OUTCOME_RING_COLORS,
  },
  dark: {
    background: PITCH_COLORS.dark,
    grass: 'dark',
    lines: 'rgba(226,232,240,0.4)',
    team: 'rgba(255,255,255,0.55)',
    half: 'rgba(255,255,255,0.75)',
    timeline: '#0b1220',
    axis: 'rgba(255,255,255,0.15)',
    fill: OUTCOME_FILL_COLORS,
    ring: OUTCOME_RING_COLORS,
  },
  soft: {
    background: '#1a2e22',
    grass: 'soft',
    lines: 'rgba(226,232,240,0.55)',
    team: 'rgba(255,255,255,0.65)',
    half: 'rgba(255,255,255,0.8)',
    timeline: '#f1f5f9',
    axis: 'rgba(15,23,42,0.12)',
    fill: OUTCOME_FILL_COLORS,
    ring: OUTCOME_RING_COLORS,
  },
};

type Theme = (typeof THEMES)[keyof typeof THEMES];

/** Where actions happened, how they ended and who did them, over a line of when. `actionMapNotes` are its words. */
export function renderActionMap(
  events: readonly MatchEvent[],
  players: readonly PlayerFields[],
  options: ActionMapOptions = {},
): string {
  const { portrait, width, height } = sizeOf(options);
  const { sport } = options;
  // A report wins over dark when both are set; with neither, the map is soft.
  const theme = THEMES[options.reportLight ? 'report' : options.dark ? 'dark' : 'soft'];
  const placed = placeMarkers(events, options);
  const draw = (context: CanvasRenderingContext2D) => {
    // The background covers only the map's own height; the strip below is painted by drawTimeline.
    context.fillStyle = theme.background;
    context.fillRect(0, 0, width, height);
    drawSurface(context, placed.pitch, portrait, { sport, grass: theme.grass, lineColor: theme.lines });
    drawCaptions(context, placed.pitch, width, height, theme, options);
    drawMarkers(context, placed, width, theme, players, options.zoom);
    drawTimeline(context, placed, width, height, theme, normalizeSport(sport));
  };
  // The strip is added to the asked height: a default landscape map of 560 by 380 becomes a
  // picture of 560 by 396.
  return drawPicture(width, height + TIMELINE_HEIGHT, draw, options);
}

/**
 * Fixes the order in which outcomes are listed, whichever came first in the match.
 */
const OUTCOMES: readonly OutcomeClass[] = ['success', 'fail', 'neutral'];

/** What stands below the picture as text: how its events ended, and in which minutes the first and the last came. */
export function actionMapNotes(
  events: readonly MatchEvent[],
  { sport, outcomeOf = outcomeClassOf }: Pick<ActionMapOptions, 'sport' | 'outcomeOf'> = {},
) {
  // Events without a place are dropped first, so neither the outcomes nor the minutes speak of
  // them.
  const located = events.filter(isLocated);
  const found = new Set(located.map(outcomeOf));
  const { line, start, end } = minutesOf(located, normalizeSport(sport));
  return {
    outcomes: OUTCOMES.filter((outcome) => found.has(outcome)),
    first: line.minutes[start]?.label ?? '',
    last: line.minutes[end]?.label ?? '',
  };
}

/**
 * Positions on the minute line of the earliest and latest timed event. With no timed event, start
 * is Infinity and end is -Infinity; looking up a minute there finds nothing, which is how
 * actionMapNotes comes to its empty texts.
 */
function minutesOf(events: readonly MatchEvent[], sport: Sport) {
  const timed = events.filter(({ timestamp }) => Number.isFinite(timestamp));
  const line = minuteLine(timed, sport);
  const minutes = timed.map(line.indexOf);
  return { line, start: Math.min(...minutes), end: Math.max(...minutes) };
}

function drawCaptions(
  context: CanvasRenderingContext2D,
  { x, w }: Rect,
  width: number,
  height: number,
  theme: Theme,
  { portrait, attackRight = true, teamLabel, halfLabel, drawHalfLabel }: ActionMapOptions,
) {
  // Beside the pitch: on it, markers would cover who attacks where, and what tells the two halves apart.
  if (teamLabel) {
    // A standing pitch has its attack upwards, so attackRight doesn't change the arrow there.
    const arrow = portrait ? '↑' : attackRight ? '→' : '←';
    writeText(context, `${teamLabel} ${arrow}`, x + w, height - 3, {
      color: theme.team,
      size: Math.max(9, 0.018 * width),
      bold: true,
      align: 'right',
      baseline: 'bottom',
    });
  }
  // The label alone draws nothing: the flag must be set too.
  if (halfLabel && drawHalfLabel) {
    writeText(context, halfLabel, x, 3, {
      color: theme.half,
      size: Math.max(10, 0.022 * width),
      bold: true,
      align: 'left',
      baseline: 'top',
    });
  }
}

function drawMarkers(
  context: CanvasRenderingContext2D,
  { markers, look, radius }: PlacedMarkers,
  width: number,
  theme: Theme,
  players: readonly PlayerFields[],
  zoom = 1,
) {
  // The share of the width counts only above the least size: at 560 the line is 5.04 wide before
  // scaling, at 360 it stays at 4.2.
  const lineWidth = Math.max(4.2, 0.009 * width) * look.arrow.scale;
  const headLen = Math.max(14, 0.028 * width) * look.arrow.scale;
  // All arrows come before the first disc, in a loop of their own, so that no arrow crosses a
  // marker or its number.
  for (const { arrow, outcome } of markers) {
    if (!arrow) continue;
    const won = outcome === 'success';
    drawArrow(context, arrow.from.x, arrow.from.y, arrow.to.x, arrow.to.y, {
      color: theme.fill[outcome],
      lineWidth: won ? 1.1 * lineWidth : lineWidth,
      headLen,
      headSpread: 0.38,
      alpha: (won ? 1 : 0.9) * look.arrow.alpha,
    });
  }
  const numbers = new Map(players.map((player) => [player.id, shirtNumberOf(player, '·')]));
  // The size on the screen decides: a radius of 10 at zoom 0.7 gives 7 and no numbers, at zoom 0.8
  // it gives 8 and they are written.
  const hasNumbers = radius * zoom >= LEAST_NUMBERED;
  // Set for discs and numbers only; the arrows were given their own alpha.
  context.globalAlpha = look.alpha;
  for (const { event, outcome, center } of markers) {
    const fill = theme.fill[outcome];
    fillDisc(context, center.x, center.y, radius, fill, { color: theme.ring[outcome], width: 1.6 });
    if (!hasNumbers) continue;
    writeText(context, numbers.get(event.playerId) || '·', center.x, center.y + 0.4, {
      color: textOn(fill),
      size: 1.05 * radius,
      bold: true,
    });
  }
  // Set back because the timeline is painted next on the same context and its strip must be
  // opaque.
  context.globalAlpha = 1;
}

function drawTimeline(
  context: CanvasRenderingContext2D,
  { pitch, markers, look }: PlacedMarkers,
  width: number,
  top: number,
  theme: Theme,
  sport: Sport,
) {
  context.fillStyle = theme.timeline;
  context.fillRect(0, top, width, TIMELINE_HEIGHT);
  // The empty strip is still painted, since the picture has its height in any case.
  if (markers.length === 0) return;
  const events = markers.map(({ event }) => event);
  const { line, start, end } = minutesOf(events, sport);
  const right = pitch.x + pitch.w;
  const middle = top + TIMELINE_HEIGHT / 2;
  context.strokeStyle = theme.axis;
  context.lineWidth = 1;
  strokeLine(context, pitch.x, middle, right, middle);
  for (const { event, outcome } of markers) {
    // minutesOf left these events out of the range too, so they have no position on the axis.
    if (!Number.isFinite(event.timestamp)) continue;
    context.globalAlpha = outcome === 'fail' ? 0.7 : 0.95;
    // Spreads the range over the pitch's width: from 10 to 50, an event at 20 lies a quarter of
    // the way along. If all fall in one minute, the least divisor of 1 avoids 0 / 0 and the dots
    // lie at the left end.
    const x = pitch.x + ((line.indexOf(event) - start) / Math.max(1, end - start)) * pitch.w;
    // Markers come with fails first and successes last, so a success covers a fail of the same
    // minute.
    fillDisc(context, x, middle, look.scale < 0.7 ? 2.4 : 3.2, theme.fill[outcome]);
  }
  context.globalAlpha = 1;
}
