/*
 * Lays out the whole timeline: header, clip bar, panel filter, a scrolling strip of lanes, and the
 * legend. The shown events become one list of markers, which is grouped by panel and by player, so
 * each lane paints a part of the same list. Lanes report back here: a press goes to the event, and
 * a hover opens its card. Lanes, time labels and playhead share one length in seconds, so a second
 * stands at the same place in all of them. While a clip is being marked, presses beside the
 * markers go to the clips instead.
 */
import { type MouseEvent, type ReactNode, useMemo, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { formatClock } from '../../model/format';
import { lastNameOf } from '../../model/lastName';
import { playerLabel } from '../../model/playerLabel';
import { translateLabel } from '../../model/uiLabels';
import { useMatchClock, useMatchOperations, useMatchPart } from '../MatchContext';
import { type Marker, markersOf } from '../player/timeline/markers';
import { WITHOUT_PICTURE } from '../player/timeline/TimelineBands';
import { lastEventSecond, MATCH_SECONDS, matchLength } from '../player/timeline/timelineView';
import { useEventSequences } from '../useEventSequences';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { ClipBar } from './ClipBar';
import { ClipLane, MarkedRange } from './ClipLane';
import { EventCard } from './EventCard';
import { Legend } from './Legend';
import { TimelineHeader, type TimelineLayer } from './TimelineHeader';
import { type HoveredEvent, LaneName, TimelineLane } from './TimelineLane';
import { TimelinePlayhead } from './TimelinePlayhead';
import { LABEL_SECONDS, percent, secondAt } from './timelineScale';
import { BESIDE_LANES_PX, useStripScroll } from './useStripScroll';
import { useTimelineClips } from './useTimelineClips';

/**
 * Counts players that are known, not ids found in events: unknown ids are dropped before the cut.
 */
const MOST_PLAYERS = 8;

/**
 * Gives a new set and leaves the old one as it is, because React skips the render when the state
 * is still the same object. delete answers false for an item that was not there, and that item is
 * then added.
 */
const toggled = <Item,>(set: ReadonlySet<Item>, item: Item): ReadonlySet<Item> => {
  const next = new Set(set);
  if (!next.delete(item)) next.add(item);
  return next;
};

/**
 * Groups stand in the order of their first marker, and each keeps the order of the list it came
 * from. That order matters: markerNear stops at the first marker beyond its reach, and
 * apartMarkers compares neighbours, so both need markers sorted by time.
 */
function grouped(markers: readonly Marker[], keyOf: (event: MatchEvent) => string): Map<string, Marker[]> {
  const groups = new Map<string, Marker[]>();
  for (const marker of markers) {
    const key = keyOf(marker.event);
    const group = groups.get(key);
    if (group) group.push(marker);
    else groups.set(key, [marker]);
  }
  return groups;
}

/**
 * A missing name and one of spaces alone both end up under the dash. It takes || for that, since
 * trimming spaces gives an empty string, which ?? would keep as a name.
 */
const panelOf = (event: MatchEvent) => event.panelName?.trim() || '—';

interface TimelineProps {
  /** In place of all events that the views show. */
  eventsOverride?: MatchEvent[];
}

/** The match over its 90 minutes, 60 in handball: all events, those of each board and of each player, one lane below the other. */
export function Timeline({ eventsOverride }: TimelineProps) {
  const { lang, dir } = useLang();
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const filteredEvents = useMatchPart('filteredEvents');
  const players = useMatchPart('allPlayers');
  const { goToEvent } = useMatchOperations();
  const { videos, videoSrc, videoDuration } = useVideoSource();
  // An empty override still counts and shows no events; only a missing one falls back on the
  // filtered events.
  const shownEvents = eventsOverride ?? filteredEvents;
  // At 1 a match of regular length fills the visible width. A longer one is wider from the start:
  // 7200 seconds of football, against 5400, take 133% of the room for the lanes.
  const [zoom, setZoom] = useState(1);
  const [layers, setLayers] = useState<ReadonlySet<TimelineLayer>>(new Set(['events', 'panels']));
  // Names of panels. A name stays in here when its panel has no events for a while, so the panel
  // is still hidden once they return.
  const [hidden, setHidden] = useState<ReadonlySet<string>>(new Set());
  // Null closes the card. The position in it was measured at the time of the hover and does not
  // follow the strip.
  const [hovered, setHovered] = useState<HoveredEvent | null>(null);

  const sequences = useEventSequences();
  const markers = useMemo(() => markersOf(shownEvents), [shownEvents]);
  // Sorted by name, so a panel keeps its place among the others when the filter changes which
  // event comes first.
  const panels = useMemo(
    () => [...grouped(markers, panelOf)].sort(([one], [other]) => one.localeCompare(other)),
    [markers],
  );
  // One lane for each of the first eight known players that have an event among those shown.
  const playerLanes = useMemo(() => {
    const known = new Map(players.map((player) => [player.id, player]));
    // In the order of the events, not of their times.
    const order = new Set(shownEvents.map(({ playerId }) => playerId));
    // Grouped from the markers and not from the events, so the lanes of the players have the same
    // colours and times as the lane of all events.
    const byPlayer = grouped(markers, ({ playerId }) => playerId);
    // An id without a known player gives an empty list, which flatMap removes. This happens before
    // the slice, so such ids take none of the eight places.
    return [...order]
      .flatMap((id) => known.get(id) ?? [])
      .slice(0, MOST_PLAYERS)
      .map((player) => ({ player, markers: byPlayer.get(player.id) ?? [] }));
  }, [markers, shownEvents, players]);

  const clips = useTimelineClips(shownEvents, sequences);
  // Whatever may reach furthest to the right: the loaded video, the other videos, with 0 where a
  // duration is not known, and the last event.
  const lasts = [videoDuration, ...videos.map(({ duration }) => duration ?? 0), lastEventSecond(shownEvents)];
  // A recording that runs, or a clock without a video, goes on.
  const length = useMatchClock(({ currentTime }) => matchLength([...lasts, currentTime], sport));
  const { strip, noteScroll, holdPlace } = useStripScroll(zoom, length);
  // Given to every lane alike. With a length of its own, a lane would no longer agree with the
  // labels, the playhead and the marked range.
  const lane = {
    length,
    onHover: setHovered,
    onPress: ({ event }: Marker) => goToEvent(event.id),
  };
  // A label every ten minutes, both ends included: 5400 / 600 + 1 gives ten labels, from 0 to
  // 5400. Without the + 1 the label at the right end would be missing.
  const labels = Array.from({ length: length / LABEL_SECONDS + 1 }, (_, index) => index * LABEL_SECONDS);

  return (
    <section dir={dir} className="flex h-full flex-col bg-card text-xs">
      <TimelineHeader
        isMarking={clips.range !== null}
        onToggleMarking={clips.toggleMarking}
        layers={layers}
        onToggleLayer={(layer) => setLayers(toggled(layers, layer))}
        zoom={zoom}
        onZoom={(next) => {
          // Has to come before the new zoom is rendered: it measures the strip at its present
          // width, and the layout effect in useStripScroll uses that to put the same spot back in
          // place.
          holdPlace();
          setZoom(next);
        }}
      />
      <ClipBar clips={clips} />
      {layers.has('panels') && (panels.length > 1 || panels.some(([name]) => hidden.has(name))) && (
        <div className="flex shrink-0 flex-wrap items-center gap-1 px-2 pb-1">
          <span className="text-muted-foreground">{pick('Panels:', 'اللوحات:')}</span>
          {panels.map(([name, { length: count }]) => (
            <Button
              key={name}
              size="sm"
              variant="ghost"
              aria-pressed={!hidden.has(name)}
              title={`${translateLabel(name, lang)} (${count})`}
              onClick={() => setHidden(toggled(hidden, name))}
              className={cx('h-5.5 max-w-40 px-1.5', hidden.has(name) && 'line-through opacity-60')}
            >
              <span className="truncate">
                <bdi>{translateLabel(name, lang)}</bdi> ({count})
              </span>
            </Button>
          ))}
        </div>
      )}
      <div
        ref={strip}
        dir="ltr"
        className="min-h-0 flex-1 overflow-auto"
        onScroll={() => {
          // The card was placed in window pixels and would stay behind while its marker moves
          // away. The scroll is also noted, which decides whether the strip goes on following the
          // playhead.
          setHovered(null);
          noteScroll();
        }}
      >
        <div
          className="relative flex min-h-full flex-col"
          style={{
            width: `calc(${BESIDE_LANES_PX}px + (100% - ${BESIDE_LANES_PX}px) * ${(zoom * length) / MATCH_SECONDS[sport]})`,
          }}
        >
          {videoSrc && videoDuration > 0 && (
            <div className="pointer-events-none absolute inset-y-0 right-2 left-34.5">
              <div
                style={{ left: percent(videoDuration, length) }}
                className={cx('absolute inset-y-0 right-0 opacity-60', WITHOUT_PICTURE)}
              />
            </div>
          )}
          {layers.has('panels') &&
            panels
              .filter(([name]) => !hidden.has(name))
              .map(([name, ofPanel]) => (
                <TimelineLane
                  key={name}
                  {...lane}
                  isBrief
                  name={`${translateLabel(name, lang)} (${ofPanel.length})`}
                  title={translateLabel(name, lang)}
                  markers={ofPanel}
                />
              ))}
          {layers.has('events') && (
            <MarkingArea isOn={clips.range !== null} length={length} onMark={clips.mark}>
              <TimelineLane
                {...lane}
                name={pick('Events', 'الأحداث')}
                markers={markers}
                className="border-0"
              />
              <div className="flex h-5 border-b">
                <LaneName />
                <div className="relative mx-2 flex-1 text-muted-foreground tabular-nums">
                  {labels.map((seconds) => (
                    <span
                      key={seconds}
                      style={{ left: percent(seconds, length) }}
                      className={cx(
                        'absolute top-0.5',
                        seconds === length ? '-translate-x-full' : seconds > 0 && '-translate-x-1/2',
                      )}
                    >
                      {formatClock(seconds)}
                    </span>
                  ))}
                </div>
              </div>
              {clips.range && <MarkedRange range={clips.range} length={length} />}
            </MarkingArea>
          )}
          {layers.has('events') && clips.clips.length > 0 && <ClipLane clips={clips} length={length} />}
          {layers.has('players') &&
            playerLanes.map(({ player, markers: ofPlayer }) => (
              <TimelineLane
                key={player.id}
                {...lane}
                isBrief
                name={playerLabel({ ...player, name: lastNameOf(player.name) })}
                title={player.name}
                markers={ofPlayer}
              />
            ))}
          <TimelinePlayhead length={length} sport={sport} />
        </div>
      </div>
      <Legend markers={markers} clipCount={clips.clips.length} />
      {hovered && <EventCard hovered={hovered} sequences={sequences} />}
    </section>
  );
}

/**
 * The children must hold a canvas whose width stands for the whole length, because presses are
 * measured against it.
 */
interface MarkingAreaProps {
  /**
   * While this is false no click handler is attached, and the cursor stays as it is.
   */
  isOn: boolean;
  /**
   * Seconds from the left end of the canvas to its right end.
   */
  length: number;
  /**
   * Gets a whole second from 0 to length, both included.
   */
  onMark: (second: number) => void;
  children: ReactNode;
}

/** The lane of all events with its times: a press beside the markers sets an end of the clip. */
function MarkingArea({ isOn, length, onMark, children }: MarkingAreaProps) {
  // Hears clicks from the lane and from the row of times below it. A click on a marker does not
  // get here, since TimelineLane stops it.
  function mark({ clientX, currentTarget }: MouseEvent<HTMLElement>) {
    // Measured on the canvas and not on this element, which also holds the lane name and the
    // margins; those would shift each second to the right. The rectangle already takes the scroll
    // into account, as clientX is in window pixels too.
    const { left, width } = currentTarget.querySelector('canvas')!.getBoundingClientRect();
    // Left of the canvas are the names, and a press there sets nothing. To the right secondAt
    // clamps to the length. With the canvas at 140, 1300 wide and 5400 seconds long, a press at
    // 790 is 650 pixels in and marks 2700.
    if (clientX >= left) onMark(secondAt(clientX - left, width, length));
  }
  // Spreading false adds no props, so the handler is there only while marking is on.
  return (
    <div className={cx('relative', isOn && 'cursor-crosshair')} {...(isOn && { onClick: mark })}>
      {children}
    </div>
  );
}
