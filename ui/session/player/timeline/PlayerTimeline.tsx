/*
 * Stacks the layers of the track: bands, lanes, drawn markers, the hovered marker, an optional
 * third lane and the playhead, with the overview strip below while zoomed. One set of marker
 * places serves both the drawing and the pointer handling, so a marker is found where it is
 * painted. The timeline's state says which stretch is in view and the playback where the video
 * stands. React renders the structure, while the playhead listens to both sources itself and moves
 * by transforms.
 */
import { type ReactNode, useCallback, useLayoutEffect, useMemo, useRef } from 'react';
import { clamp } from '../../../core/clamp';
import { cx } from '../../../core/cx';
import type { MatchEvent } from '../../../core/data/records';
import { useStore } from '../../../core/store';
import { pickNow, useLang } from '../../../core/texts/lang';
import { type EventSequences, eventSequenceLabel } from '../../../model/eventSequence';
import { formatClock } from '../../../model/format';
import { translateSequenceLabel } from '../../../model/uiLabels';
import type { Playback } from '../playback';
import { EmphasisedMarkers } from './EmphasisedMarkers';
import { EventMarkers } from './EventMarkers';
import { createMarkerPlaces, type PlacedMarker } from './markerPlaces';
import type { Marker } from './markers';
import { OverviewStrip } from './OverviewStrip';
import { TeamLanes } from './TeamLanes';
import type { Timeline } from './timelineState';
import { useScrub } from './useScrub';

interface PlayerTimelineProps {
  /**
   * Must be in ascending order of time: the places and the playhead lookup search it by halving.
   */
  markers: readonly Marker[];
  sequences: EventSequences;
  timeline: Timeline;
  playback: Playback;
  activeEventId: string | undefined;
  playEvent: (event: MatchEvent) => void;
  /** Bands between the ground and the markers. */
  children?: ReactNode;
  /** What stands in the third lane. Without it there are only the lanes of the teams. */
  thirdLane?: ReactNode;
  /** The playhead stands at the present. */
  isLiveView?: boolean;
}

/** The events of both teams over the time of the video. It takes all the height that it is given. */
export function PlayerTimeline({
  markers,
  sequences,
  timeline,
  playback,
  activeEventId,
  playEvent,
  children,
  thirdLane,
  isLiveView = false,
}: PlayerTimelineProps) {
  const { lang, dir } = useLang();
  // Two boxes: the track takes the pointer over its full height, while the places of markers are
  // measured in the lanes, which begin 19 pixels lower.
  const track = useRef<HTMLDivElement>(null);
  const lanes = useRef<HTMLDivElement>(null);
  // The object caches its rows and its last answer, so it has to outlive a render. New markers
  // need a new one, since those rows belong to the old list by index.
  const places = useMemo(() => createMarkerPlaces(markers), [markers]);
  const nameOf = useCallback(
    ({ event }: Marker) => translateSequenceLabel(eventSequenceLabel(event, sequences), lang),
    [sequences, lang],
  );
  // Gets the same places as the marker layers below. What it returns as hovered already has its
  // pixel position within the lanes, so HoveredMarker can use x and y as they are.
  const { hovered, handlers } = useScrub({ track, lanes, places, timeline, playback, playEvent });
  const isZoomed = useStore(timeline.state, (now) => now.isZoomed);
  // Compares with undefined only: a third lane given as null still keeps its height and its dashed
  // border.
  const hasThirdLane = thirdLane !== undefined;
  return (
    <div className={cx('mx-2 flex flex-1 flex-col', hasThirdLane ? 'min-h-18.25' : 'min-h-15.5')}>
      <div
        ref={track}
        data-timeline-track
        {...handlers}
        className="relative flex min-h-0 flex-1 cursor-pointer touch-none flex-col rounded-md bg-surface-0"
      >
        <div className="absolute inset-0 overflow-clip rounded-md">{children}</div>
        <div ref={lanes} className="relative mt-4.75 flex min-h-0 flex-1 flex-col">
          <TeamLanes />
          <EventMarkers
            places={places}
            nameOf={nameOf}
            timeline={timeline}
            playback={playback}
            className="-top-4.75 pointer-events-none absolute left-0 h-[calc(100%+19px)] w-full"
          />
          <EmphasisedMarkers
            markers={markers}
            places={places}
            timeline={timeline}
            playback={playback}
            activeEventId={activeEventId}
            className="-top-1 pointer-events-none absolute left-0 h-[calc(100%+8px)] w-full"
          />
          {hovered && (
            <HoveredMarker
              placed={hovered}
              width={lanes.current?.clientWidth ?? 1}
              dir={dir}
              label={`${nameOf(hovered.marker)} · ${formatClock(hovered.marker.time)}`}
            />
          )}
        </div>
        {hasThirdLane && <div className="relative h-4.5 border-t border-dashed">{thirdLane}</div>}
        <Playhead timeline={timeline} playback={playback} isLiveView={isLiveView} />
      </div>
      {isZoomed && <OverviewStrip markers={markers} timeline={timeline} slim={hasThirdLane} />}
    </div>
  );
}

/** Moves with each frame of the video, without React and in layers of its own, so that nothing is painted anew. */
function Playhead({
  timeline,
  playback,
  isLiveView,
}: Pick<PlayerTimelineProps, 'timeline' | 'playback' | 'isLiveView'>) {
  const colour = isLiveView ? 'bg-on-air' : 'bg-foreground';
  const head = useRef<HTMLDivElement>(null);
  const fill = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    // Kept between calls because either source can move the head. When the view changes while the
    // video is paused no new second arrives, and the last known one has to be placed again.
    let time = playback.position();
    const place = () => {
      const { start, length } = timeline.state.get().view;
      // Outside of the view the head rests at the nearer end. For a view that starts at 100 and
      // lasts 120 seconds, 130 s gives 0.25 and 300 s gives 1. Both elements are as wide as the
      // track, so the same ratio serves as a shift of the head and as a scale of the fill.
      const ratio = clamp((time - start) / length, 0, 1);
      if (head.current) head.current.style.transform = `translateX(${ratio * 100}%)`;
      if (fill.current) fill.current.style.transform = `scaleX(${ratio})`;
    };
    // Placed once before anything is reported, and in a layout effect, so that the first paint
    // does not show the head at the left end.
    place();
    const stops = [
      timeline.state.subscribe(place),
      playback.watchPlayhead((seconds) => {
        time = seconds;
        place();
      }),
    ];
    // Both subscriptions end together when the timeline or the playback is exchanged; one left
    // over would go on moving the head by the old source.
    return () => {
      for (const stop of stops) stop();
    };
  }, [timeline, playback]);

  return (
    <div className="pointer-events-none absolute inset-0 overflow-clip [overflow-clip-margin:6px]">
      <div ref={fill} className="absolute inset-0 origin-left bg-foreground/5 will-change-transform" />
      <div ref={head} className="absolute inset-0 will-change-transform">
        <div className={cx('-translate-x-1/2 absolute inset-y-0 left-0 w-0.5', colour)} />
        <div
          onPointerEnter={({ currentTarget }) => {
            // Written on entry because the component does not render as the video runs. The text
            // keeps the time of that moment until the pointer enters again.
            currentTarget.title = `${pickNow('Playing', 'تشغيل')} · ${formatClock(playback.position())}`;
          }}
          className={cx(
            '-translate-x-1/2 pointer-events-auto absolute top-0 left-0 h-2 w-3 [clip-path:polygon(0_0,100%_0,50%_100%)]',
            colour,
          )}
        />
      </div>
    </div>
  );
}

interface HoveredMarkerProps {
  placed: PlacedMarker;
  /** Of the track: the name stays within it. */
  width: number;
  label: string;
  dir: string;
}

/** The only marker that is an element: the one under the pointer. */
function HoveredMarker({ placed: { marker, x, y }, width, label, dir }: HoveredMarkerProps) {
  // The label is shifted left by the same share of its own width as the marker has of the track's.
  // On 1000 pixels, a marker at 250 with a label 80 wide shifts it by 20, so it spans 230 to 310;
  // at either end it stops flush with the track. The 10 taken from y is half the height of the
  // enlarged marker, which centres it on its row.
  return (
    <div
      data-event-marker={marker.event.id}
      style={{ left: x, top: y - 10 }}
      className="pointer-events-none absolute z-10"
    >
      <span
        style={{ backgroundColor: marker.color }}
        className="-translate-x-1/2 absolute h-5 w-2.5 rounded-sm ring-1 ring-foreground"
      />
      <span
        dir={dir}
        style={{ translate: `-${(x / width) * 100}%` }}
        className="absolute bottom-1 left-0 whitespace-nowrap rounded-sm border bg-popover px-1.5 py-0.5 text-2xs text-popover-foreground shadow-lg"
      >
        {label}
      </span>
    </div>
  );
}
