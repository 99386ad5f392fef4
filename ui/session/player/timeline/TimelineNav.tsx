/*
 * Renders the row of buttons that step between events and pan, zoom or fit the timeline. Step
 * buttons go through the event navigation, the others change the timeline's state. That state and
 * the match clock come back through selectors that decide which buttons are enabled, so a click
 * shows its effect by way of the stores and nothing is kept here.
 */
import { ChevronLeft, ChevronRight, ChevronsLeft, ChevronsRight, ZoomIn, ZoomOut } from 'lucide-react';
import { Button } from '../../../core/controls/Button';
import { IconButton } from '../../../core/controls/IconButton';
import { useKeyHint } from '../../../core/controls/keyCommands';
import { NoticeLine } from '../../../core/controls/NoticeLine';
import { useStore } from '../../../core/store';
import { useLang } from '../../../core/texts/lang';
import { useMatchClock } from '../../MatchContext';
import type { Playback } from '../playback';
import { PLAYER_COMMANDS } from '../playerCommands';
import type { EventNavigation } from '../useEventNavigation';
import type { Marker } from './markers';
import type { Timeline } from './timelineState';
import { ADJACENT_GAP_SECONDS, PAN_STEP, SHORTEST_VIEW_SECONDS, ZOOM_STEP } from './timelineView';

interface TimelineNavProps {
  markers: readonly Marker[];
  timeline: Timeline;
  playback: Playback;
  navigation: EventNavigation;
}

/** From event to event, and through the zoomed timeline; between the two the notices of the screen. */
export function TimelineNav({ markers, timeline, playback, navigation }: TimelineNavProps) {
  const { t } = useLang();
  const previousHint = useKeyHint(PLAYER_COMMANDS.previousEvent);
  const nextHint = useKeyHint(PLAYER_COMMANDS.nextEvent);
  // The infinite defaults make both comparisons below false when there are no markers, so both
  // step buttons are disabled. Taking the two ends of the list relies on its order by time.
  const first = markers[0]?.time ?? Number.POSITIVE_INFINITY;
  const last = markers.at(-1)?.time ?? Number.NEGATIVE_INFINITY;
  const { placeAmongEvents, goToAdjacent } = navigation;
  // The outermost marker is enough to tell whether any lies on that side. The gap keeps a marker
  // that the playhead practically stands on from counting as a previous or next one.
  const hasPrevious = useMatchClock(
    (now) => first < placeAmongEvents(now.currentTime) - ADJACENT_GAP_SECONDS,
  );
  const hasNext = useMatchClock((now) => last > placeAmongEvents(now.currentTime) + ADJACENT_GAP_SECONDS);
  const isZoomed = useStore(timeline.state, (now) => now.isZoomed);
  // A range shorter than SHORTEST_VIEW_SECONDS is its own limit, so a short video that is wholly
  // in view cannot be zoomed. The 0.05 seconds absorb rounding, which could otherwise leave the
  // button enabled at the limit.
  const canZoomIn = useStore(
    timeline.state,
    ({ range, view }) => view.length > Math.min(SHORTEST_VIEW_SECONDS, range.length) + 0.05,
  );
  // The playhead's time is read at the click, not at the render. Zooming in passes the reciprocal
  // of the step for zooming out, so one click of each cancels out in scale.
  const zoom = (step: number) => timeline.zoom(step, playback.position());
  // A share of the visible length, so a click moves the picture equally far at any zoom: with half
  // the seconds in view it pans half the seconds. Reading the state at the click avoids a
  // subscription to the view.
  const pan = (direction: -1 | 1) => timeline.panBy(direction * PAN_STEP * timeline.state.get().view.length);
  const button = 'size-6';
  return (
    <div className="flex h-7 shrink-0 items-center gap-0.5 px-2 text-xs">
      <IconButton
        size="sm"
        className={button}
        label={t('prevEvent') + previousHint}
        icon={<ChevronLeft />}
        disabled={!hasPrevious}
        onClick={() => goToAdjacent(-1)}
      />
      <IconButton
        size="sm"
        className={button}
        label={t('nextEvent') + nextHint}
        icon={<ChevronRight />}
        disabled={!hasNext}
        onClick={() => goToAdjacent(1)}
      />
      <span className="text-muted-foreground">{t('eventWord')}</span>
      <NoticeLine className="mx-3 h-full flex-1" />
      <IconButton
        size="sm"
        className={button}
        label={t('panTimelineLeft')}
        icon={<ChevronsLeft />}
        disabled={!isZoomed}
        onClick={() => pan(-1)}
      />
      <IconButton
        size="sm"
        className={button}
        label={t('timelineZoomOut')}
        icon={<ZoomOut />}
        disabled={!isZoomed}
        onClick={() => zoom(ZOOM_STEP)}
      />
      <FitButton timeline={timeline} isZoomed={isZoomed} />
      <IconButton
        size="sm"
        className={button}
        label={t('timelineZoomIn')}
        icon={<ZoomIn />}
        disabled={!canZoomIn}
        onClick={() => zoom(1 / ZOOM_STEP)}
      />
      <IconButton
        size="sm"
        className={button}
        label={t('panTimelineRight')}
        icon={<ChevronsRight />}
        disabled={!isZoomed}
        onClick={() => pan(1)}
      />
    </div>
  );
}

/** Apart, because its text changes while the timeline zooms. */
function FitButton({ timeline, isZoomed }: { timeline: Timeline; isZoomed: boolean }) {
  const { t } = useLang();
  // Rounded inside the selector, so the selected text stays the same until the tenth changes. A
  // range of 5400 seconds with 1200 in view gives 4.5.
  const factor = useStore(timeline.readout, ({ range, view }) => (range.length / view.length).toFixed(1));
  return (
    <Button
      variant="ghost"
      size="sm"
      title={t('timelineFit')}
      disabled={!isZoomed}
      onClick={timeline.fit}
      className="h-6 min-w-10 px-1 tabular-nums"
    >
      {isZoomed ? `${factor}×` : t('timelineFit')}
    </Button>
  );
}
