/*
 * Lays a bar over the timeline for each drawing and lets the pointer shift the whole bar or one of
 * its ends. The list works out the windows, stacks drawings that start together and remembers
 * which bar was chosen last. A bar turns its window into a band of the current view, and its three
 * buttons share one set of pointer handlers. A press pauses playback and opens a drag, moves
 * retime the drawing and take the playhead along, and a release without a drag counts as a click
 * that seeks.
 */
import { type PointerEvent, useRef, useState } from 'react';
import { cx } from '../../../core/cx';
import { useStore } from '../../../core/store';
import { leftToRight } from '../../../core/texts/direction';
import { useLang, usePick } from '../../../core/texts/lang';
import type { DrawingElement } from '../../../drawing/drawingElement';
import { toolName } from '../../../drawing/toolNames';
import type { ClipWindow } from '../../../model/clipWindow';
import { formatClock } from '../../../model/format';
import { useMatchClock } from '../../MatchContext';
import type { RetimeDrawing } from '../../videos/VideoSourceProvider';
import type { Playback } from '../playback';
import { drawingWindow } from '../presentationStop';
import { type DrawingDragMode, retimedDrawing } from './drawingDrag';
import { bandOf } from './TimelineBands';
import type { Timeline } from './timelineState';

interface BarActions {
  timeline: Timeline;
  playback: Playback;
  retime: RetimeDrawing;
}

const DRAG_THRESHOLD_PX = 4;
/**
 * From the fourth drawing with the same start on, bars share the last row: of five, those with
 * index 2, 3 and 4 all get row 2 and lie over one another.
 */
const MOST_ROWS = 3;

/** When each drawing shows. Bars and their ends can be dragged. */
export function DrawingTimingBars({ drawings, ...actions }: BarActions & { drawings: DrawingElement[] }) {
  const [selectedId, setSelectedId] = useState<string | null>(null);
  // In an order that stays: a bar that changed places with another would slip from the pointer that drags it.
  const bars = drawings.map((drawing) => ({ drawing, window: drawingWindow(drawing) }));
  return bars.map((bar) => {
    const { drawing, window } = bar;
    // Drawings of one moment share the height of the lane.
    const together = bars.filter((other) => other.window.start === window.start);
    return (
      <DrawingTimingBar
        key={drawing.id}
        drawing={drawing}
        window={window}
        row={Math.min(together.indexOf(bar), MOST_ROWS - 1)}
        rows={Math.min(together.length, MOST_ROWS)}
        isSelected={drawing.id === selectedId}
        onSelect={() => setSelectedId(drawing.id)}
        {...actions}
      />
    );
  });
}

interface DrawingTimingBarProps extends BarActions {
  drawing: DrawingElement;
  window: ClipWindow;
  row: number;
  rows: number;
  isSelected: boolean;
  onSelect: () => void;
}

function DrawingTimingBar({
  drawing: { id, tool, color },
  window,
  row,
  rows,
  isSelected,
  onSelect,
  timeline,
  playback,
  retime,
}: DrawingTimingBarProps) {
  const { lang } = useLang();
  const pick = usePick();
  const name = toolName(tool, lang);
  const view = useStore(timeline.state, (now) => now.view);
  const isShowing = useMatchClock(
    ({ currentTime }) => currentTime >= window.start && currentTime <= window.end,
  );
  // Holds the window as it was at the press. The window prop may change with each retime, so
  // measuring from it would add the distance already covered again.
  const drag = useRef<{
    mode: DrawingDragMode;
    fromX: number;
    trackWidth: number;
    window: ClipWindow;
    moved: boolean;
  }>(null);
  const { start, end } = window;
  const band = bandOf(window, view, 0.5);
  // The hooks stand above this return, so their order stays the same whether or not the bar has a
  // band.
  if (!band) return null;

  const part = (mode: DrawingDragMode) => ({
    'data-drawing-control': mode,
    tabIndex: -1,
    onPointerDown(event: PointerEvent) {
      event.preventDefault();
      event.stopPropagation();
      // Moves and the release keep coming to this button after the pointer has left it, which
      // happens at once with an end only a few pixels wide.
      event.currentTarget.setPointerCapture(event.pointerId);
      playback.pause();
      onSelect();
      // The width falls back to 1 when no track is found or it has no width, since the moves
      // divide by it.
      const track = event.currentTarget.closest('[data-timeline-track]');
      drag.current = {
        mode,
        fromX: event.clientX,
        trackWidth: Math.max(1, track?.clientWidth ?? 1),
        window,
        moved: false,
      };
    },
    onPointerMove(event: PointerEvent) {
      const { current } = drag;
      if (!current) return;
      const movedPx = event.clientX - current.fromX;
      // Once 4 pixels are reached the press stays a drag, even when the pointer comes back to
      // where it began; a shift of 3 still ends as a click.
      current.moved ||= Math.abs(movedPx) >= DRAG_THRESHOLD_PX;
      if (!current.moved) return;
      // Pixels become seconds by the share of the track they cover: 50 pixels on a track of 1000,
      // with 600 seconds in view, are 30 seconds.
      const next = retimedDrawing(mode, current.window, (movedPx / current.trackWidth) * view.length, view);
      retime(id, next.start, next.end);
      playback.seekTo(mode === 'end' ? next.end : next.start);
    },
    onPointerUp() {
      const wasDragged = drag.current?.moved;
      drag.current = null;
      // The last move has already passed on the new times, so a drag leaves nothing to do here.
      if (wasDragged) return;
      // Playback halts once at a drawing while its id is remembered; forgetting it lets
      // presentationStop choose this drawing again.
      playback.forgetHalt(id);
      playback.seekTo(mode === 'end' ? end : start, { pause: true });
    },
    onPointerCancel() {
      // Times that earlier moves have handed to retime stay as they are.
      drag.current = null;
    },
  });

  // Each end takes at most a quarter of the bar, so at least half is left to grab for moving it.
  const handle = 'absolute inset-y-0 w-1/4 max-w-1.5 cursor-ew-resize hover:bg-black/40';
  // Row 1 of 2 begins at 50% of the lane and is 50% high.
  const place = { top: `${(row * 100) / rows}%`, height: `${100 / rows}%` };
  return (
    <div style={{ ...band, ...place }} className="absolute z-[3] min-w-2.5 py-px">
      <button
        type="button"
        {...part('move')}
        title={`${name} · ${leftToRight(`${formatClock(start)} → ${formatClock(end)}`)}`}
        onDoubleClick={() => playback.playFrom(start, end)}
        style={{ backgroundColor: color }}
        className={cx(
          'block size-full cursor-grab rounded-xs bg-primary shadow-[inset_0_0_0_1px_rgb(0_0_0/0.3)]',
          !isShowing && 'opacity-50',
          isSelected && 'outline-[1.5px] outline-foreground',
        )}
      />
      <button
        type="button"
        {...part('start')}
        title={`${pick('Drawing', 'رسم')} · ${name} · ${formatClock(start)}`}
        className={`${handle} left-0`}
      />
      <button
        type="button"
        {...part('end')}
        title={`${pick('End of drawing', 'نهاية الرسم')} · ${formatClock(end)}`}
        className={`${handle} right-0`}
      />
    </div>
  );
}
