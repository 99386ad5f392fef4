/*
 * Draws a player's events on a pitch picture with markers, under a caption that counts those with
 * a place and those with a direction. The markers and the drawing function are both derived from
 * the same events, so they match.
 */
import { useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { MarkedPicture } from '../../figures/pictures/MarkedPicture';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import type { PictureOptions } from '../../model/images/canvas';
import { renderTouchMap, TOUCH_MAP_SIZE, touchMapMarkers } from '../../model/images/touchMap';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';

interface PlayerTouchMapProps {
  events: readonly MatchEvent[];
  /** Of the player. */
  side: string;
  isFiltered: boolean;
}

/** Where the player had the ball, and where he took it or sent it. Nothing when no event has a place. */
export function PlayerTouchMap({ events, side, isFiltered }: PlayerTouchMapProps) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const markers = useMemo(() => touchMapMarkers(events), [events]);
  // Keeps its identity until the events, side or sport change; the scale is supplied by whoever
  // calls it.
  const draw = useCallback(
    (scale: PictureOptions) => renderTouchMap(events, { side, sport, ...scale }),
    [events, side, sport],
  );
  // Comes after the hooks, which must run on every render. Without a figure the surrounding grid
  // in PlayerTouches also stays at one column.
  if (markers.length === 0) return null;
  const located = events.filter(isLocated).length;
  // An endX of 0 counts as a direction; just null and undefined are left out.
  const directed = events.filter(({ endX }) => endX != null).length;
  const title = pick('Heatmap / Touch Map · Direction Arrows', 'خريطة حرارية / اللمسات · أسهم الاتجاه');
  return (
    <figure className="min-w-0">
      <figcaption className={REPORT_CARD_CLASSES.frameHead}>
        <span className="truncate">{title}</span>
        <span className="shrink-0 font-normal text-muted-foreground">
          {pick(`${located} located · ${directed} directed`, `${located} بموقع · ${directed} باتجاه`)}
          {isFiltered && <span className="text-primary-text"> · {pick('filtered', 'مصفّى')}</span>}
        </span>
      </figcaption>
      <MarkedPicture size={TOUCH_MAP_SIZE} draw={draw} markers={markers} label={title} />
    </figure>
  );
}
