/*
 * Builds the player's timeline: a track with the bands passed in, the painted markers and the
 * playhead, a label above it for the marker under the pointer, and the overview strip below.
 * Pointer work on the track goes through useScrub, which also tells which marker is hovered. The
 * view comes from timeline and the position from playback; the playhead subscribes to both itself,
 * so its movement does not render the whole.
 */
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useStore } from '../../core/store';
import { useLang, usePick } from '../../core/texts/lang';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import { formatClock } from '../../model/format';
import { translateSequenceLabel } from '../../model/uiLabels';
import { EventMarkers } from './EventMarkers';
import { type Marker, markerPercent } from './markers';
import { OverviewStrip } from './OverviewStrip';
import type { Playback } from './playback';
import type { Timeline } from './timelineState';
import { useScrub } from './useScrub';

interface PlayerTimelineProps {
  markers: readonly Marker[];
  sequences: EventSequences;
  timeline: Timeline;
  playback: Playback;
  activeEventId: string | undefined;
  playEvent: (event: MatchEvent) => void;
  /** Room for drawings and followed players. */
  tall: boolean;
  /** Bands between the ground and the markers. */
  children?: ReactNode;
}

export function PlayerTimeline({
  markers,
  sequences,
  timeline,
  playback,
  activeEventId,
  playEvent,
  tall,
  children,
}: PlayerTimelineProps) {
  const { lang } = useLang();
  const track = useRef<HTMLDivElement>(null);
  // The marker canvas lets the pointer through to the track, so there is no element to hover:
  // useScrub gets the track and the markers to find the one meant.
  const { hovered, handlers } = useScrub({ track, markers, timeline, playback, playEvent });
  // The label of the hovered marker stands beside the track and not in it, because the track clips
  // whatever reaches over its edge.
  return (
    <div className="px-2">
      <div className="relative">
        <div
          ref={track}
          data-timeline-track
          {...handlers}
          className={cx(
            'relative cursor-pointer touch-none overflow-clip rounded-sm bg-surface-2',
            tall ? 'h-14' : 'h-8',
          )}
        >
          {children}
          <EventMarkers
            markers={markers}
            timeline={timeline}
            playback={playback}
            activeEventId={activeEventId}
            className="pointer-events-none absolute inset-x-0 top-0 h-5.5 w-full"
          />
          <Playhead timeline={timeline} playback={playback} />
        </div>
        {hovered && (
          <HoveredMarker
            marker={hovered}
            timeline={timeline}
            label={`${translateSequenceLabel(eventSequenceLabel(hovered.event, sequences), lang)} · ${formatClock(hovered.time)}`}
          />
        )}
      </div>
      <OverviewStrip markers={markers} timeline={timeline} />
    </div>
  );
}

/** Moves with each frame of the video, without React and in layers of its own, so that nothing is painted anew. */
function Playhead({ timeline, playback }: Pick<PlayerTimelineProps, 'timeline' | 'playback'>) {
  const head = useRef<HTMLDivElement>(null);
  const fill = useRef<HTMLDivElement>(null);
  const pick = usePick();

  useLayoutEffect(() => {
    // Kept between calls, because a change of the view has to place the head again without a new
    // time from the video.
    let time = playback.position();
    const place = () => {
      const { start, length } = timeline.state.get().view;
      // Held between 0 and 1, so a position outside the view rests at the nearer edge. With a view
      // from 600 of length 300, time 675 gives 0.25.
      const ratio = Math.min(1, Math.max(0, (time - start) / length));
      // A translation in percent refers to the element's own width. The head's layer is as wide as
      // the track, so 25% is a quarter of the track; on the thin line itself it would be next to
      // nothing.
      if (head.current) head.current.style.transform = `translateX(${ratio * 100}%)`;
      if (fill.current) fill.current.style.transform = `scaleX(${ratio})`;
    };
    // Runs in a layout effect, before the browser paints, so the head is not seen at the left edge
    // first.
    place();
    const stops = [
      timeline.state.subscribe(place),
      playback.watchPlayhead((seconds) => {
        time = seconds;
        place();
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [timeline, playback]);

  // The layer of the head lets the pointer through and only its knob takes it. Events on the knob
  // still bubble up to the handlers of the track.
  return (
    <>
      <div data-scrub-lane className="absolute inset-x-0 bottom-0 h-2.5 bg-foreground/10">
        <div ref={fill} className="h-full origin-left bg-primary/70 will-change-transform" />
      </div>
      <div ref={head} className="pointer-events-none absolute inset-0 will-change-transform">
        <div className="-translate-x-1/2 absolute inset-y-0 left-0 w-0.5 bg-foreground" />
        <div
          data-scrub-lane
          onPointerEnter={({ currentTarget }) => {
            // Written straight to the element on entering, since the position is not React state.
            // The title keeps that time until the pointer enters again.
            currentTarget.title = `${pick('Play', 'تشغيل')} · ${formatClock(playback.position())}`;
          }}
          className="-translate-x-1/2 pointer-events-auto absolute bottom-0 left-0 size-2.5 rounded-full border-2 border-background bg-foreground"
        />
      </div>
    </>
  );
}

/** The only marker that is an element: the one under the pointer. */
function HoveredMarker({ marker, timeline, label }: { marker: Marker; timeline: Timeline; label: string }) {
  const view = useStore(timeline.state, (now) => now.view);
  // The label moves back by the same share of its own width: at 0% it begins at the marker, at 50%
  // it is centred on it, at 100% it ends there. So it does not stick out at either end of the
  // track.
  const percent = markerPercent(marker.time, view);
  return (
    <div
      data-event-marker={marker.event.id}
      style={{ left: `${percent}%`, translate: `-${percent}%` }}
      className="pointer-events-none absolute bottom-full z-10 mb-1 flex items-center gap-1.5 whitespace-nowrap rounded-sm border bg-popover px-1.5 py-0.5 text-2xs text-popover-foreground shadow-lg"
    >
      <span className="size-2 rounded-full" style={{ backgroundColor: marker.color }} />
      <span dir="auto">{label}</span>
    </div>
  );
}
