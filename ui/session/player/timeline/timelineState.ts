/*
 * Keeps the visible part of a timeline's range and changes it by zooming, panning, centring and
 * following the playhead. These moves read the current state, work out a new start and length, and
 * end in `show`, which clamps them to the range. `fit` and a new range go back to the whole. A
 * second store, `readout`, trails the first by up to 100 ms.
 */
import { createStore } from '../../../core/store';
import {
  clampTimelineView,
  followTimelineView,
  panTimelineView,
  type TimelineRange,
  type TimelineView,
  WHOLE_RANGE_TOLERANCE,
  zoomTimelineView,
} from './timelineView';

interface TimelineState {
  range: TimelineRange;
  view: TimelineView;
  isZoomed: boolean;
}

const SMALLEST_FOLLOW_SECONDS = 0.05;
const READOUT_MS = 100;

const wholeOf = (range: TimelineRange): TimelineState => ({
  range,
  view: clampTimelineView(range.start, range.length, range.start, range.end),
  isZoomed: false,
});

/** The view of one timeline. It changes with each frame of a drag, so it lives outside of React. */
export function createTimeline() {
  // A tiny range serves until `setRange` is called; its length is above zero, so a division by the
  // view's length works from the start.
  const state = createStore<TimelineState>(wholeOf({ start: 0, end: 0.05, length: 0.05 }));
  const readout = createStore(state.get());
  let isHeld = false;
  let isReadoutDue = false;

  state.subscribe(() => {
    // Changes during the wait need no timer of their own: the one that is running reads the state
    // when it fires, so the last change still arrives.
    if (isReadoutDue) return;
    isReadoutDue = true;
    setTimeout(() => {
      isReadoutDue = false;
      readout.update(state.get);
    }, READOUT_MS);
  });

  function show({ start, length }: Pick<TimelineView, 'start' | 'length'>) {
    state.update(({ range }) => {
      const view = clampTimelineView(start, length, range.start, range.end);
      // In a range of 100 s a view of 99.93 s is above 99.92 and becomes the whole, which also
      // clears `isZoomed`.
      if (view.length >= range.length - WHOLE_RANGE_TOLERANCE) return wholeOf(range);
      return { range, view, isZoomed: true };
    });
  }

  return {
    state,
    /** The same for numbers: nobody reads those that change with each frame, and the page is laid out for them. */
    readout,
    setTimelineView: (start: number, length: number) => show({ start, length }),
    fit: () => state.update(({ range }) => wholeOf(range)),

    setRange(range: TimelineRange) {
      const { range: old, view, isZoomed } = state.get();
      if (old.start === range.start && old.end === range.end) return;
      state.update(() => wholeOf(range));
      // `view` was read before the update above reset it. The new range has to be in the state
      // first, because `show` clamps against it.
      if (isZoomed) show(view);
    },

    zoom(factor: number, anchor: number) {
      const { range, view } = state.get();
      show(zoomTimelineView(view.start, view.length, range.start, range.end, anchor, factor));
    },

    panBy(seconds: number) {
      const { range, view } = state.get();
      show(panTimelineView(view.start, view.length, range.start, range.end, seconds));
    },

    centreOn(seconds: number) {
      const { view, isZoomed } = state.get();
      if (isZoomed) show({ start: seconds - view.length / 2, length: view.length });
    },

    /** While the user holds the view it does not run after the playhead. */
    hold(held: boolean) {
      isHeld = held;
    },

    follow(time: number) {
      const { view, isZoomed } = state.get();
      if (!isZoomed || isHeld) return;
      const start = followTimelineView(view.start, view.length, time);
      // Between the margins `start` equals `view.start`, so the view is not updated while the
      // playhead crosses the middle.
      if (Math.abs(start - view.start) >= SMALLEST_FOLLOW_SECONDS) show({ start, length: view.length });
    },
  };
}

export type Timeline = ReturnType<typeof createTimeline>;
