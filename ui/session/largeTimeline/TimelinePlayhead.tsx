/*
 * Draws the line of the current time over all lanes, with a dashed one at half time. Both the
 * match clock and the playhead shown by the player call one function, which writes the position
 * straight to the element.
 */
import { useEffect, useLayoutEffect, useRef } from 'react';
import type { Sport } from '../../core/data/records';
import { useMatchClockStore } from '../MatchContext';
import { watchShownPlayhead } from '../player/shownPlayhead';
import { MATCH_SECONDS } from '../player/timeline/timelineView';
import { percent } from './timelineScale';

/** Moves with each frame of the video in a layer of its own, without React and without painting. */
export function TimelinePlayhead({ length, sport }: { length: number; sport: Sport }) {
  const clock = useMatchClockStore();
  const head = useRef<HTMLDivElement>(null);
  // Holds the newest function, so the subscriptions below can stay while the length changes and
  // still use the right one.
  const place = useRef((_seconds: number) => {});
  // A percentage in translateX is taken from the element's own width. The head is as wide as the
  // lanes, so 2700 of 5400 moves it by 50%, to their middle.
  place.current = (seconds) => {
    if (head.current) head.current.style.transform = `translateX(${percent(seconds, length)})`;
  };
  // Without a dependency list it runs after each render, so a new length moves the head before the
  // browser paints.
  useLayoutEffect(() => place.current(clock.get().currentTime));
  useEffect(() => {
    const stops = [
      clock.subscribe(() => place.current(clock.get().currentTime)),
      watchShownPlayhead((seconds) => place.current(seconds)),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [clock]);
  // What reaches out of it would make the strip scroll.
  return (
    <div className="pointer-events-none absolute inset-y-0 right-2 left-34.5 overflow-clip [overflow-clip-margin:6px]">
      <div
        style={{ left: percent(MATCH_SECONDS[sport] / 2, length) }}
        className="absolute inset-y-0 border-foreground/40 border-l border-dashed"
      >
        <span className="absolute bottom-0 left-1 text-2xs text-muted-foreground">HT</span>
      </div>
      <div ref={head} data-timeline-playhead className="absolute inset-0 will-change-transform">
        <div className="-translate-x-1/2 absolute inset-y-0 left-0 w-0.5 bg-foreground" />
        <div className="-translate-x-1/2 absolute top-0 left-0 size-2 rounded-full bg-foreground" />
      </div>
    </div>
  );
}
