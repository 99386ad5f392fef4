import { formatClock } from '../../../model/format';
import { rulerTimes, type TimelineView } from './timelineView';

/** Above the markers; styles repeat it. */
export const RULER_HEIGHT = 19;
/** Room for a time at the end of the track. */
const TIME_WIDTH = 40;

/** Times along the track, and lines down from them. The context's own colour is that of text. */
export function paintRuler(
  context: CanvasRenderingContext2D,
  view: TimelineView,
  width: number,
  height: number,
) {
  const times = rulerTimes(view, width).map((time) => ({
    time,
    x: Math.round(((time - view.start) / view.length) * width),
  }));
  context.globalAlpha = 0.13;
  for (const { x } of times) context.fillRect(x, 0, 1, height);
  context.fillRect(0, RULER_HEIGHT - 1, width, 1);
  context.globalAlpha = 0.65;
  for (const { time, x } of times) {
    if (x + TIME_WIDTH < width) context.fillText(formatClock(time), x + 5, RULER_HEIGHT / 2);
  }
  context.globalAlpha = 1;
}
