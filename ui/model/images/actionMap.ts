import type { MatchEvent, Player, Sport } from '../../core/data/records';
import { normalizeSport } from '../matchSport';
import type { Rect } from '../pitch/fieldSurface';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { minuteLine } from '../stats/matchTime';
import { shirtNumberOf } from '../subTagStats';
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
  showLegend?: boolean;
  showTimeline?: boolean;
  legendSuccess?: string;
  legendFail?: string;
}

const LEGEND_HEIGHT = 22;
const TIMELINE_HEIGHT = 32;
/** More markers than this carry no numbers. */
const MOST_NUMBERS = 56;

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

type Theme = (typeof THEMES)[keyof typeof THEMES];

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
    drawCaptions(context, placed.pitch, width, height, theme, options);
    drawMarkers(context, placed, width, theme, players);
    if (showLegend) drawLegend(context, placed, width, height, theme, options);
    if (showTimeline) drawTimeline(context, placed, width, timelineTop, theme, normalizeSport(sport));
  };
  return drawPicture(width, timelineTop + (showTimeline ? TIMELINE_HEIGHT : 0), draw, options);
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
    const arrow = portrait ? '↑' : attackRight ? '→' : '←';
    writeText(context, `${teamLabel} ${arrow}`, x + w, height - 3, {
      color: theme.team,
      size: Math.max(9, 0.018 * width),
      bold: true,
      align: 'right',
      baseline: 'bottom',
    });
  }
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
  { markers, crowding, radius }: PlacedMarkers,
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
  { pitch, markers }: PlacedMarkers,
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
  { pitch, markers, crowding }: PlacedMarkers,
  width: number,
  top: number,
  theme: Theme,
  sport: Sport,
) {
  context.fillStyle = theme.timeline;
  context.fillRect(0, top, width, TIMELINE_HEIGHT);
  const timed = markers.filter(({ event }) => Number.isFinite(event.timestamp));
  if (timed.length === 0) return;
  const line = minuteLine(
    timed.map(({ event }) => event),
    sport,
  );
  const minutes = timed.map(({ event }) => line.indexOf(event));
  const start = Math.min(...minutes);
  const end = Math.max(...minutes);
  const right = pitch.x + pitch.w;
  context.strokeStyle = theme.axis;
  context.lineWidth = 1;
  strokeLine(context, pitch.x, top + 16, right, top + 16);
  for (const [index, { outcome }] of timed.entries()) {
    context.globalAlpha = outcome === 'fail' ? 0.7 : 0.95;
    const x = pitch.x + ((minutes[index]! - start) / Math.max(1, end - start)) * pitch.w;
    fillDisc(context, x, top + 16, crowding > 0.55 ? 2.4 : 3.2, theme.fill[outcome]);
  }
  context.globalAlpha = 1;
  const style = { color: theme.minutes, size: Math.max(8, 0.016 * width), baseline: 'top' } as const;
  writeText(context, line.minutes[start]!.label, pitch.x, top + 21, { ...style, align: 'left' });
  writeText(context, line.minutes[end]!.label, right, top + 21, { ...style, align: 'right' });
}
