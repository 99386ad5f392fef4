import type { MatchEvent, Player } from '../../core/data/records';
import type { Rect } from '../fieldSurface';
import { PITCH_COLORS } from '../fullPitchGeometry';
import { type OutcomeClass, outcomeClassOf } from '../stats/outcomes';
import { towardsGoal } from '../stats/thirds';
import { shirtNumberOf } from '../subTagStats';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { drawArrow } from './drawArrow';
import {
  OUTCOME_FILL_COLORS,
  OUTCOME_RING_COLORS,
  REPORT_OUTCOME_FILL_COLORS,
  REPORT_OUTCOME_RING_COLORS,
} from './outcomeColors';
import { type CanvasPoint, drawSurface, pointOnPitch } from './pitchPlacement';

type PlayerFields = Pick<Player, 'id' | 'number'>;

interface MapShape {
  /** A standing pitch, with the attack upwards. */
  portrait?: boolean;
  width?: number;
  /** Of the pitch: legend and timeline come on top of it. */
  height?: number;
  attackRight?: boolean;
  /** What the colours tell, where that is not how an event ended. */
  outcomeOf?: (event: MatchEvent) => OutcomeClass;
}

export interface ActionMapOptions extends MapShape, PictureOptions {
  dark?: boolean;
  /** For white pages. */
  reportLight?: boolean;
  sport?: string | null;
  teamLabel?: string;
  halfLabel?: string;
  drawHalfLabel?: boolean;
  showLegend?: boolean;
  showTimeline?: boolean;
  legendSuccess?: string;
  legendFail?: string;
}

/** Where a marker is found under the pointer, in the picture's pixels. */
export interface ActionMarker<E = MatchEvent> {
  event: E;
  x: number;
  y: number;
  r: number;
}

const LEGEND_HEIGHT = 22;
const TIMELINE_HEIGHT = 32;
/** More markers than this carry no numbers. */
const MOST_NUMBERS = 56;
/** Those drawn last lie on top. */
const DRAWING_ORDER: Readonly<Record<OutcomeClass, number>> = { fail: 0, neutral: 1, success: 2 };

const THEMES = {
  report: {
    background: PITCH_COLORS.report,
    grass: 'report',
    lines: 'rgba(255,255,255,0.95)',
    team: 'rgba(255,255,255,0.9)',
    half: 'rgba(255,255,255,0.95)',
    legend: '#FFFFFF',
    legendText: '#333333',
    count: '#666666',
    timeline: '#FFFFFF',
    axis: 'rgba(0,0,0,0.18)',
    minutes: '#555555',
    fill: REPORT_OUTCOME_FILL_COLORS,
    ring: REPORT_OUTCOME_RING_COLORS,
  },
  dark: {
    background: PITCH_COLORS.dark,
    grass: 'dark',
    lines: 'rgba(226,232,240,0.4)',
    team: 'rgba(255,255,255,0.55)',
    half: 'rgba(255,255,255,0.75)',
    legend: '#0b1220',
    legendText: 'rgba(203,213,225,0.95)',
    count: 'rgba(148,163,184,0.85)',
    timeline: '#0b1220',
    axis: 'rgba(255,255,255,0.15)',
    minutes: 'rgba(148,163,184,0.9)',
    fill: OUTCOME_FILL_COLORS,
    ring: OUTCOME_RING_COLORS,
  },
  soft: {
    background: '#1a2e22',
    grass: 'soft',
    lines: 'rgba(226,232,240,0.55)',
    team: 'rgba(255,255,255,0.65)',
    half: 'rgba(255,255,255,0.8)',
    legend: '#f8fafc',
    legendText: 'rgba(51,65,85,0.95)',
    count: 'rgba(100,116,139,0.9)',
    timeline: '#f1f5f9',
    axis: 'rgba(15,23,42,0.12)',
    minutes: 'rgba(100,116,139,0.9)',
    fill: OUTCOME_FILL_COLORS,
    ring: OUTCOME_RING_COLORS,
  },
};

const sizeOf = ({ portrait = false, width, height }: MapShape) => ({
  portrait,
  width: width ?? (portrait ? 360 : 560),
  height: height ?? (portrait ? 540 : 380),
});

/** Moves markers apart that were tagged on one spot: at random to the eye, and yet always the same. */
function jitter({ x, y }: CanvasPoint, index: number, salt: number, amplitude: number): CanvasPoint {
  const fraction = (seed: number) => {
    const value = Math.sin(seed) * 43758.5453;
    return value - Math.floor(value) - 0.5;
  };
  return {
    x: x + fraction(12.9898 * index + 78.233 * salt) * amplitude,
    y: y + fraction(93.989 * index + 12.9898 * salt) * amplitude,
  };
}

/** Everything that decides where a marker lies, for the picture and for the pointer over it. */
function placeMarkers<E extends MatchEvent>(events: readonly E[], shape: MapShape) {
  const { portrait, width, height } = sizeOf(shape);
  const { outcomeOf = outcomeClassOf } = shape;
  const side = width * (portrait ? 0.07 : 0.055);
  const pitch: Rect = { x: side, y: 0.055 * height, w: width - 2 * side, h: (1 - 0.055 - 0.05) * height };
  const located = events
    .filter(({ x, y }) => x != null && y != null)
    .map((event) => ({ event, outcome: outcomeOf(event) }))
    .sort((a, b) => DRAWING_ORDER[a.outcome] - DRAWING_ORDER[b.outcome]);
  // 0 up to 12 markers, 1 from 62 on.
  const crowding = Math.min(1, Math.max(0, (located.length - 12) / 50));
  const amplitude = 4 + 6 * (1 - crowding);
  const attackRight = shape.attackRight ?? true;
  const place = (x: number, y: number) =>
    pointOnPitch(pitch, portrait ? towardsGoal(x, attackRight) : x, y, portrait);
  return {
    pitch,
    crowding,
    radius: Math.max(12, Math.min(20, 0.042 * width * (1 - 0.3 * crowding))),
    markers: located.map(({ event, outcome }, index) => {
      const spot = place(event.x!, event.y!);
      const { endX, endY } = event;
      return {
        event,
        outcome,
        center: jitter(spot, index, 7, amplitude),
        arrow:
          endX == null || endY == null
            ? null
            : { from: jitter(spot, index, 3, 0.25 * amplitude), to: place(endX, endY) },
      };
    }),
  };
}

type Placed = ReturnType<typeof placeMarkers>;
type Theme = (typeof THEMES)[keyof typeof THEMES];

/** In drawing order: look from the last to the first for the one on top. */
export function actionMarkerLayout<E extends MatchEvent>(
  events: readonly E[],
  _players: readonly PlayerFields[],
  options: ActionMapOptions = {},
): ActionMarker<E>[] {
  const { markers, radius } = placeMarkers(events, options);
  return markers.map(({ event, center }) => ({ event: event as E, ...center, r: radius + 8 }));
}

/** Where actions happened, how they ended and who did them, over a legend and a line of minutes. */
export function renderActionMap(
  events: readonly MatchEvent[],
  players: readonly PlayerFields[],
  options: ActionMapOptions = {},
): string {
  const { portrait, width, height } = sizeOf(options);
  const { showLegend = true, showTimeline = true, sport } = options;
  const theme = THEMES[options.reportLight ? 'report' : options.dark ? 'dark' : 'soft'];
  const placed = placeMarkers(events, options);
  const timelineTop = height + (showLegend ? LEGEND_HEIGHT : 0);
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = theme.background;
    context.fillRect(0, 0, width, height);
    drawSurface(context, placed.pitch, portrait, { sport, grass: theme.grass, lineColor: theme.lines });
    drawCaptions(context, placed.pitch, width, theme, options);
    drawMarkers(context, placed, width, theme, players);
    if (showLegend) drawLegend(context, placed, width, height, theme, options);
    if (showTimeline) drawTimeline(context, placed, width, timelineTop, theme);
  };
  return drawPicture(width, timelineTop + (showTimeline ? TIMELINE_HEIGHT : 0), draw, options);
}

function drawCaptions(
  context: CanvasRenderingContext2D,
  { x, y, w, h }: Rect,
  width: number,
  theme: Theme,
  { portrait, attackRight = true, teamLabel, halfLabel, drawHalfLabel }: ActionMapOptions,
) {
  if (teamLabel) {
    const arrow = portrait ? '↑' : attackRight ? '→' : '←';
    writeText(context, `${teamLabel} ${arrow}`, x + w - 4, y + h - 3, {
      color: theme.team,
      size: Math.max(9, 0.018 * width),
      bold: true,
      align: 'right',
      baseline: 'bottom',
    });
  }
  if (halfLabel && drawHalfLabel) {
    writeText(context, halfLabel, x + 4, y + 2, {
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
  { markers, crowding, radius }: Placed,
  width: number,
  theme: Theme,
  players: readonly PlayerFields[],
) {
  const arrowWidth = Math.max(4.2, 0.009 * width * (1 - 0.3 * crowding));
  const headLen = Math.max(14, 0.028 * width * (1 - 0.2 * crowding));
  for (const { arrow, outcome } of markers) {
    if (!arrow) continue;
    const won = outcome === 'success';
    drawArrow(context, arrow.from.x, arrow.from.y, arrow.to.x, arrow.to.y, {
      color: theme.fill[outcome],
      lineWidth: won ? 1.1 * arrowWidth : arrowWidth,
      headLen,
      headSpread: 0.38,
      alpha: won ? 0.88 + 0.12 * (1 - crowding) : 0.75 + 0.15 * (1 - crowding),
    });
  }
  const numbers = new Map(players.map((player) => [player.id, shirtNumberOf(player, '·')]));
  const hasNumbers = markers.length <= MOST_NUMBERS;
  for (const { event, outcome, center } of markers) {
    context.globalAlpha = outcome === 'fail' ? 0.75 : 0.95;
    fillDisc(context, center.x, center.y, radius + (hasNumbers ? 1.6 : 1.1), theme.ring[outcome]);
    context.globalAlpha = 1;
    fillDisc(context, center.x, center.y, radius, theme.fill[outcome]);
    if (!hasNumbers) continue;
    writeText(context, numbers.get(event.playerId) || '·', center.x, center.y + 0.4, {
      color: outcome === 'fail' ? '#111111' : '#ffffff',
      size: Math.max(11, 1.05 * radius),
      bold: true,
    });
  }
}

function drawLegend(
  context: CanvasRenderingContext2D,
  { pitch, markers }: Placed,
  width: number,
  top: number,
  theme: Theme,
  { legendSuccess = 'Successful', legendFail = 'Incomplete' }: ActionMapOptions,
) {
  context.fillStyle = theme.legend;
  context.fillRect(0, top, width, LEGEND_HEIGHT);
  const size = Math.max(8, 0.017 * width);
  const middle = top + 13;
  let x = pitch.x;
  for (const [outcome, text] of [
    ['success', legendSuccess],
    ['fail', legendFail],
  ] as const) {
    fillDisc(context, x + 5, middle, 5, theme.ring[outcome]);
    fillDisc(context, x + 5, middle, 3.5, theme.fill[outcome]);
    writeText(context, text, x + 13, middle, { color: theme.legendText, size, align: 'left' });
    x += 13 + context.measureText(text).width + 14;
  }
  const right = pitch.x + pitch.w;
  writeText(context, String(markers.length), right, middle, { color: theme.count, size, align: 'right' });
}

function drawTimeline(
  context: CanvasRenderingContext2D,
  { pitch, markers, crowding }: Placed,
  width: number,
  top: number,
  theme: Theme,
) {
  context.fillStyle = theme.timeline;
  context.fillRect(0, top, width, TIMELINE_HEIGHT);
  const timed = markers.filter(({ event }) => Number.isFinite(event.timestamp));
  if (timed.length === 0) return;
  const times = timed.map(({ event }) => event.timestamp);
  const start = Math.min(...times);
  const end = Math.max(...times);
  const right = pitch.x + pitch.w;
  context.strokeStyle = theme.axis;
  context.lineWidth = 1;
  strokeLine(context, pitch.x, top + 16, right, top + 16);
  for (const { event, outcome } of timed) {
    context.globalAlpha = outcome === 'fail' ? 0.7 : 0.95;
    const x = pitch.x + ((event.timestamp - start) / Math.max(1, end - start)) * pitch.w;
    fillDisc(context, x, top + 16, crowding > 0.55 ? 2.4 : 3.2, theme.fill[outcome]);
  }
  context.globalAlpha = 1;
  const style = { color: theme.minutes, size: Math.max(8, 0.016 * width), baseline: 'top' } as const;
  writeText(context, `${Math.floor(start / 60)}'`, pitch.x, top + 21, { ...style, align: 'left' });
  writeText(context, `${Math.floor(end / 60)}'`, right, top + 21, { ...style, align: 'right' });
}
