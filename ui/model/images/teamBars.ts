/*
 * Draws a bar for each row that `teamVolumeRows` answers, with the focused player in another
 * colour and the average as a line across. The scale is fixed before drawing, and bars, grid and
 * average are all measured from the plot's bottom with it. Bars come before the average line, and
 * the counts come last so that both stay readable.
 */
import { clamp } from '../../core/clamp';
import type { MatchEvent, Player } from '../../core/data/records';
import { teamVolumeRows } from '../stats/challenges';
import { drawPicture, type PictureOptions, strokeLine, writeText } from './canvas';
import { ONE_PAGER_COLORS } from './onePagerMaps';

interface TeamBarsOptions extends PictureOptions {
  players: readonly Pick<Player, 'id' | 'name' | 'number'>[];
  teamEvents: readonly MatchEvent[];
  focusPlayerId: string;
  isAr?: boolean;
  width?: number;
  height?: number;
}

const GRID_LINES = 4;

/** How busy one player was among his team; empty when nobody was. */
export function renderPlayerVsTeamBars(options: TeamBarsOptions): string {
  const { players, teamEvents, focusPlayerId, isAr = false, width = 1100, height = 260 } = options;
  const { rows, avg } = teamVolumeRows(players, teamEvents, focusPlayerId);
  if (rows.length === 0) return '';
  // Leaves 40 on the left for the grid's numbers, 28 above for the average's label and 32 below
  // for the shirt numbers. The default size leaves a plot of 1044 by 200.
  const plot = { x: 40, y: 28, w: width - 40 - 16, h: height - 28 - 32 };
  const bottom = plot.y + plot.h;
  const right = plot.x + plot.w;
  // Rounded up to a multiple of five, so a highest count of 12 gives 15. The lower bound of 1
  // makes it at least 5, which keeps the divisions by it valid.
  const top = Math.ceil(Math.max(1, avg, ...rows.map(({ count }) => count)) / 5) * 5;
  const slot = plot.w / rows.length;
  // Aims at gaps of 6 within limits: 20 players would get 46.2 and are held at 28, while 87 would
  // get 6 and are raised to 8.
  const barWidth = clamp((plot.w - 6 * rows.length) / rows.length, 8, 28);

  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = '#FFFFFF';
    context.fillRect(0, 0, width, height);
    context.strokeStyle = '#E5E5E5';
    context.lineWidth = 1;
    for (let line = 0; line <= GRID_LINES; line += 1) {
      // With a top of 5 the lines stand at 0, 1, 3, 4 and 5.
      const value = Math.round((top * line) / GRID_LINES);
      // A quarter of five is no whole number: the line stands where its number says.
      const y = bottom - (value / top) * plot.h;
      strokeLine(context, plot.x, y, right, y);
      writeText(context, String(value), plot.x - 6, y, { color: '#666666', size: 10, align: 'right' });
    }
    // Canvas heights grow downwards, so a bar's upper edge is taken off the bottom: 12 of 15 in
    // the default plot is 228 − 160 = 68.
    const bars = rows.map((row, index) => ({
      ...row,
      center: plot.x + slot * (index + 0.5),
      y: bottom - (row.count / top) * plot.h,
    }));
    for (const { center, y, focus } of bars) {
      context.fillStyle = focus ? ONE_PAGER_COLORS.focus : ONE_PAGER_COLORS.grey;
      context.fillRect(center - barWidth / 2, y, barWidth, bottom - y);
    }
    const averageY = bottom - (avg / top) * plot.h;
    context.strokeStyle = ONE_PAGER_COLORS.fail;
    context.lineWidth = 1.6;
    strokeLine(context, plot.x, averageY, right, averageY);
    // The line would strike out the counts near the average.
    for (const { center, y, number, count } of bars) {
      const style = { size: 10, baseline: 'alphabetic' } as const;
      // The white halo keeps the digits legible where the average line passes behind them.
      writeText(context, String(count), center, y - 4, {
        ...style,
        color: '#111111',
        bold: true,
        halo: '#FFFFFF',
      });
      writeText(context, number, center, height - 12, { ...style, color: '#333333' });
    }
    writeText(context, `${isAr ? 'متوسط' : 'Avg'} ${Math.round(avg)}`, right, 12, {
      color: ONE_PAGER_COLORS.fail,
      size: 11,
      bold: true,
      align: 'right',
      baseline: 'alphabetic',
    });
  };
  return drawPicture(width, height, draw, options);
}
