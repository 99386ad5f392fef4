/*
 * Draws a keeper's events as a picture of discs and turns presses on it into playback. The events
 * become markers once, and that one list feeds both the drawing and the search for what lies under
 * the mouse, so a press finds just what is drawn. The mouse handlers, the title and the hint in
 * the caption are there only when usePlayEvent gives a function; without it the map is a still
 * picture.
 */
import { type MouseEvent, useCallback, useMemo, useState } from 'react';
import { BRAND } from '../../core/controls/brand';
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import type { PictureOptions } from '../../model/images/canvas';
import { KEEPER_MAP_SIZE, keeperEventAt, keeperMarkers, renderKeeperMap } from '../../model/images/keeperMap';
import { useMatchPart } from '../../session/MatchContext';
import { PaperHeading } from '../Paper';
import { ReportPicture } from '../pictures/ReportPicture';
import { usePlayEvent } from '../playEvent';

interface GoalkeeperActionMapProps {
  events: readonly MatchEvent[];
  attackRight?: boolean;
}

/**
 * Presses are scaled to these units before they are compared with the markers, so the picture may
 * have any size on the page.
 */
const [WIDTH, HEIGHT] = KEEPER_MAP_SIZE;
const COLORS = {
  grass: BRAND.pitch.grass,
  line: BRAND.pitch.line,
  action: BRAND.success,
  goal: BRAND.failStrong,
};

/** Where a keeper acted. A press on a disc plays its event. */
export function GoalkeeperActionMap({ events, attackRight = true }: GoalkeeperActionMapProps) {
  const pick = usePick();
  const play = usePlayEvent();
  const { sport } = useMatchPart('match');
  const [isOverMarker, setOverMarker] = useState(false);
  // Kept between renders because draw depends on it: a new list each time would hand ReportPicture
  // a new draw function even when only the cursor changed.
  const markers = useMemo(() => keeperMarkers(events, attackRight), [events, attackRight]);
  const draw = useCallback(
    (scale: PictureOptions) => renderKeeperMap(markers, { colors: COLORS, sport, ...scale }),
    [markers, sport],
  );
  // Stands below the hooks, since React needs them to run in the same order on each render.
  if (markers.length === 0) return null;

  // Turns a place on the screen into one on the map. On a picture shown 300 pixels wide, a press
  // 150 pixels from its left edge becomes 0.5 * WIDTH.
  const eventAt = ({ currentTarget, clientX, clientY }: MouseEvent) => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    return keeperEventAt(markers, {
      x: ((clientX - left) / width) * WIDTH,
      y: ((clientY - top) / height) * HEIGHT,
    });
  };
  const playAt = (event: MouseEvent) => {
    const hit = eventAt(event);
    // A press beside the markers finds nothing and is ignored.
    if (hit) play?.(hit);
  };
  const name = pick('Goalkeeper action map', 'خريطة أفعال الحارس');
  return (
    <figure className="min-w-0">
      <PaperHeading count={markers.length}>{name}</PaperHeading>
      <ReportPicture
        size={KEEPER_MAP_SIZE}
        draw={draw}
        label={name}
        className="rounded-none"
        {...(play && {
          title: pick('Click to play', 'اضغط لتشغيل الحدث'),
          onClick: playAt,
          onMouseMove: (event) => setOverMarker(eventAt(event) !== undefined),
          // Outside the picture no more moves are reported, so the flag has to be cleared here.
          onMouseLeave: () => setOverMarker(false),
          style: { cursor: isOverMarker ? 'pointer' : undefined },
        })}
      />
      <figcaption className="mt-1 flex flex-wrap gap-x-2 text-2xs text-muted-foreground">
        <span>
          <span style={{ color: COLORS.action }}>●</span> {pick('Save / action', 'تصدي / تدخل')}
        </span>
        ·
        <span>
          <span style={{ color: COLORS.goal }}>✕</span> {pick('Goal conceded', 'هدف مستقبَل')}
        </span>
        {play && <span>— {pick('click marker to play', 'اضغط العلامة للتشغيل')}</span>}
      </figcaption>
    </figure>
  );
}
