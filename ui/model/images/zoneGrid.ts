/*
 * Sorts events into 3 columns by 6 rows and paints the zones on an upright pitch whose top is the
 * attacked goal. zoneGridStats files each event under the index from zoneGridCell, and
 * renderZoneGrid turns that index back into a column and a row, so both must keep to row * COLUMNS
 * + col. Painting goes in layers, from background and pitch through zone fills and grid lines to
 * the texts, which must come last to stay readable.
 */
import { clamp } from '../../core/clamp';
import type { MatchEvent } from '../../core/data/records';
import { normalizeSport } from '../matchSport';
import type { Rect } from '../pitch/fieldSurface';
import { type OutcomeClass, outcomeClassOf, percentOrNull } from '../stats/outcomes';
import { pointTowardsGoal } from '../stats/thirds';
import { bandOf } from '../stats/zones';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { drawSurface } from './pitchPlacement';

interface ZoneGridOptions extends PictureOptions {
  width?: number;
  height?: number;
  attackRight?: boolean;
  mode?: 'count' | 'rate';
  theme?: 'light' | 'dark';
  title?: string;
  teamLabel?: string;
  /** Football without one. */
  sport?: string | null;
  /** What counts as "ok", where that is not how an event ended. */
  outcomeOf?: (event: MatchEvent) => OutcomeClass;
}

export interface ReportZoneCell {
  n: number;
  ok: number;
  fail: number;
}

const COLUMNS = 3;
/**
 * The stripes in drawVerticalPitch have six written out, so a change here needs one there too.
 */
const ROWS = 6;

const THEMES = {
  light: {
    background: '#ffffff',
    border: 'rgba(226,232,240,1)',
    title: '#000000',
    muted: '#666666',
    text: '#111111',
    lines: 'rgba(0, 168, 89, 0.85)',
    grid: 'rgba(144, 238, 144, 0.95)',
    field: '#FFFFFF',
    rate: (rate: number) => `rgba(186, 230, 253, ${0.45 + 0.45 * rate})`,
    // Two flat tones instead of the dark theme's gradual opacity: with 10 events in the busiest
    // zone, 6 give the stronger green and 5 the paler one.
    share: (share: number) => (share > 0.55 ? '#90EE90' : '#B4D4A0'),
  },
  dark: {
    background: '#0b1220',
    border: 'rgba(148,163,184,0.2)',
    title: '#e2e8f0',
    muted: '#94a3b8',
    text: '#ffffff',
    lines: 'rgba(52, 211, 153, 0.55)',
    grid: 'rgba(52, 211, 153, 0.25)',
    field: 'rgba(15, 40, 28, 0.55)',
    rate: (rate: number) => `rgba(56, 189, 248, ${0.12 + 0.4 * rate})`,
    share: (share: number) => `rgba(52, 211, 153, ${0.12 + 0.4 * share})`,
  },
};

/** Row 0 lies in front of the attacked goal, column 0 on the side's left wing. */
export function zoneGridCell(x: number, y: number, attackRight: boolean) {
  const [along, across] = pointTowardsGoal(x, y, attackRight);
  // The distance along the pitch grows towards the attacked goal while rows count away from it,
  // hence the flip: 95 along becomes 5, which falls in row 0.
  const row = bandOf(100 - along, ROWS);
  const col = bandOf(across, COLUMNS);
  return { row, col, index: row * COLUMNS + col };
}

export function zoneGridStats(
  events: readonly MatchEvent[],
  attackRight: boolean,
  outcomeOf: (event: MatchEvent) => OutcomeClass = outcomeClassOf,
): ReportZoneCell[] {
  // The factory function gives each zone an object of its own; a shared one would add up all zones
  // together.
  const cells = Array.from({ length: COLUMNS * ROWS }, () => ({ n: 0, ok: 0, fail: 0 }));
  for (const event of events) {
    // Skips events without a place but keeps a coordinate of 0.
    if (event.x == null || event.y == null) continue;
    const cell = cells[zoneGridCell(event.x, event.y, attackRight).index]!;
    const outcome = outcomeOf(event);
    cell.n += 1;
    // An outcome that is neither success nor fail raises n alone, so ok + fail may be less than n.
    if (outcome === 'success') cell.ok += 1;
    if (outcome === 'fail') cell.fail += 1;
  }
  return cells;
}

/** Where nobody judged, in no zone, a count alone: "7 / 0" would say that all seven failed. */
export function zoneText({ n, ok, fail }: ReportZoneCell, mode: 'count' | 'rate', isJudged: boolean): string {
  // Events without a verdict stay out of the rate: 3 ok, 1 fail and 5 others give 75 %, not 33 %.
  if (mode === 'rate') return `${percentOrNull(ok, ok + fail) ?? 0} %`;
  return isJudged ? `${n} / ${ok}` : String(n);
}

function drawVerticalPitch(
  context: CanvasRenderingContext2D,
  pitch: Rect,
  { field, lines }: { field: string; lines: string },
  sport?: string | null,
) {
  const { x, y, w, h } = pitch;
  context.fillStyle = field;
  context.fillRect(x, y, w, h);
  context.fillStyle = 'rgba(34, 197, 94, 0.04)';
  for (const band of [1, 3, 5]) context.fillRect(x, y + (band * h) / 6, w, h / 6);
  // Handball takes its markings from the shared surface, so the football lines below must not be
  // drawn over them.
  if (normalizeSport(sport) === 'handball') {
    drawSurface(context, pitch, true, { sport, grass: 'none', lineColor: lines, showGoals: false });
    return;
  }

  const scale = Math.min(w / 220, h / 340);
  const centerX = x + w / 2;
  const radius = 0.12 * Math.min(w, h);
  // Angles are given in half turns, so 0 to 2 is a full circle. With y pointing down they run
  // clockwise, and 0.5 points to the bottom.
  const arc = (cx: number, cy: number, r: number, from: number, to: number) => {
    context.beginPath();
    context.arc(cx, cy, r, from * Math.PI, to * Math.PI);
    context.stroke();
  };
  context.strokeStyle = lines;
  context.lineWidth = Math.max(1.25, 1.6 * scale);
  context.lineJoin = 'round';
  context.strokeRect(x, y, w, h);
  strokeLine(context, x, y + h / 2, x + w, y + h / 2);
  arc(centerX, y + h / 2, radius, 0, 2);
  fillDisc(context, centerX, y + h / 2, 2 * scale, lines);
  for (const [goalLine, inwards] of [
    [y, 1],
    [y + h, -1],
  ] as const) {
    // For the lower goal the height is negative, which makes the rectangle grow upwards, into the
    // pitch.
    context.strokeRect(x + 0.19 * w, goalLine, 0.62 * w, inwards * 0.145 * h);
    context.strokeRect(x + 0.34 * w, goalLine, 0.32 * w, inwards * 0.055 * h);
    const spot = goalLine + inwards * 0.1 * h;
    fillDisc(context, centerX, spot, 1.8 * scale, lines);
    // Only the quarter facing the halfway line is drawn: downwards from the upper spot, upwards
    // from the lower one.
    if (inwards === 1) arc(centerX, spot, 0.75 * radius, 0.25, 0.75);
    else arc(centerX, spot, 0.75 * radius, -0.75, -0.25);
  }
  const corner = 6 * scale;
  // Each quarter circle covers the two directions that lead into the pitch from its corner.
  arc(x, y, corner, 0, 0.5);
  arc(x + w, y, corner, 0.5, 1);
  arc(x + w, y + h, corner, 1, 1.5);
  arc(x, y + h, corner, 1.5, 2);
}

/** A standing pitch in 18 zones, each with what happened there or how much of it succeeded. */
export function renderZoneGrid(events: readonly MatchEvent[], options: ZoneGridOptions = {}): string {
  const { width = 300, height = 460, attackRight = true, mode = 'count', title, teamLabel } = options;
  const theme = options.theme === 'dark' ? THEMES.dark : THEMES.light;
  const cells = zoneGridStats(events, attackRight, options.outcomeOf);
  // Decided over the whole grid, so that all zones show their counts in the same form.
  const isJudged = cells.some(({ ok, fail }) => ok + fail > 0);
  const most = Math.max(1, ...cells.map(({ n }) => n));
  const titleHeight = title ? Math.max(22, 0.055 * height) : 8;
  const x = 0.08 * width;
  const y = titleHeight + 4;
  // At 300 by 460 without title or label, the pitch starts at 24,12 and measures 252 by 429.6; a
  // team label takes another 16 from its height.
  const pitch = { x, y, w: width - 2 * x, h: height - y - 0.04 * height - (teamLabel ? 16 : 0) };
  const cellWidth = pitch.w / COLUMNS;
  const cellHeight = pitch.h / ROWS;

  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = theme.background;
    context.fillRect(0, 0, width, height);
    context.strokeStyle = theme.border;
    context.lineWidth = 1;
    context.strokeRect(0.5, 0.5, width - 1, height - 1);
    if (title) {
      writeText(context, title.toUpperCase(), width / 2, titleHeight / 2 + 2, {
        color: theme.title,
        size: clamp(0.048 * width, 9, 12),
        bold: true,
      });
    }
    drawVerticalPitch(context, pitch, theme, options.sport);

    const cornerOf = (index: number) => ({
      left: x + (index % COLUMNS) * cellWidth,
      top: y + Math.floor(index / COLUMNS) * cellHeight,
    });
    cells.forEach(({ n, ok, fail }, index) => {
      // An empty zone keeps the bare pitch and gets only a dash in the text pass.
      if (n === 0) return;
      const { left, top } = cornerOf(index);
      const judged = ok + fail;
      // In rate mode a zone with events but no verdicts falls back to the shade for its count,
      // since ok / judged would be zero by zero.
      context.fillStyle = mode === 'rate' && judged > 0 ? theme.rate(ok / judged) : theme.share(n / most);
      context.fillRect(left + 0.5, top + 0.5, cellWidth - 1, cellHeight - 1);
    });
    context.strokeStyle = theme.grid;
    context.lineWidth = Math.max(0.8, 0.004 * width);
    for (let column = 1; column < COLUMNS; column += 1) {
      strokeLine(context, x + column * cellWidth, y, x + column * cellWidth, y + pitch.h);
    }
    for (let row = 1; row < ROWS; row += 1) {
      strokeLine(context, x, y + row * cellHeight, x + pitch.w, y + row * cellHeight);
    }
    // With cells of 84 by 71.6 pixels the shorter side decides, giving text of about 20 pixels.
    const size = Math.max(10, 0.28 * Math.min(cellWidth, cellHeight));
    cells.forEach((cell, index) => {
      const { n } = cell;
      const { left, top } = cornerOf(index);
      const text = zoneText(cell, mode, isJudged);
      writeText(context, n === 0 ? '-' : text, left + cellWidth / 2, top + cellHeight / 2, {
        color: n === 0 ? theme.muted : theme.text,
        size,
        bold: true,
      });
    });
    if (teamLabel) {
      writeText(context, `${teamLabel}  ↑`, width / 2, height - 6, {
        color: theme.muted,
        size: Math.max(8, 0.032 * width),
        bold: true,
        baseline: 'bottom',
      });
    }
  };
  return drawPicture(width, height, draw, options);
}
