/*
 * Counts a team's events per third and draws three columns, each with a label on top, a bar rising
 * from a common base and a percentage beneath. Bar heights are relative to the busiest third,
 * percentages to the total, so the tallest bar has full height even when it holds only 40% of the
 * events.
 */
import { BRAND } from '../../core/controls/brand';
import type { MatchEvent } from '../../core/data/records';
import { percentOrNull } from '../stats/outcomes';
import { countThirds, type PitchThird } from '../stats/thirds';
import { drawPicture, type PictureOptions, writeText } from './canvas';

interface ThirdsBarsOptions extends PictureOptions {
  width?: number;
  height?: number;
  attackRight?: boolean;
  labels?: Record<PitchThird, string>;
}

const BARS: readonly (readonly [third: PitchThird, color: string])[] = [
  ['def', BRAND.secondary],
  ['mid', BRAND.primary],
  ['att', BRAND.accent],
];
/** Above the tallest bar, for its count. */
const ROOM_FOR_COUNT = 20;

/** How much of a team's game took place in each third. */
export function renderThirdsBars(events: readonly MatchEvent[], options: ThirdsBarsOptions = {}): string {
  const { width = 720, height = 120, attackRight = true } = options;
  const { labels = { def: 'DEF', mid: 'MID', att: 'ATT' } } = options;
  const counts = countThirds(events, attackRight);
  // Without the 1, three empty thirds would divide zero by zero; with it their bars have height 0.
  const most = Math.max(1, counts.def, counts.mid, counts.att);
  // Leaves 12 pixels at either side: a width of 720 gives columns of 232 and, after a gap of 4 on
  // both sides, bars of 224.
  const column = (width - 24) / 3;
  const track = height - 40;
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = '#0f172a';
    context.fillRect(0, 0, width, height);
    BARS.forEach(([third, color], index) => {
      const left = 12 + index * column + 4;
      // At the default height the track is 80 and the tallest bar 60, so the count above it stays
      // inside the track.
      const bar = (counts[third] / most) * (track - ROOM_FOR_COUNT);
      const top = 24 + track - bar;
      context.fillStyle = 'rgba(255,255,255,0.06)';
      context.fillRect(left, 24, column - 8, track);
      context.fillStyle = color;
      context.fillRect(left, top, column - 8, bar);
      if (bar > 0) {
        // The first bar is as dark as the ground.
        context.strokeStyle = '#94a3b8';
        context.lineWidth = 1;
        // The half-pixel inset puts the one-pixel outline on whole pixels within the bar.
        context.strokeRect(left + 0.5, top + 0.5, column - 9, bar - 1);
      }
      const write = (text: string, y: number, size: number, textColor: string, bold = true) =>
        writeText(context, text, left + (column - 8) / 2, y, {
          color: textColor,
          size,
          bold,
          baseline: 'alphabetic',
        });
      write(labels[third], 16, 12, '#e2e8f0');
      write(String(counts[third]), top - 6, 16, '#e2e8f0');
      write(`${percentOrNull(counts[third], counts.total) ?? 0}%`, height - 6, 10, '#94a3b8', false);
    });
  };
  return drawPicture(width, height, draw, options);
}
