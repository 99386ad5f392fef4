/*
 * Shows match events as a picture of counts or success rates by pitch zone, with a title above
 * and, if a team is named, its name and an arrow below. The events pass the isLocated filter
 * first; the drawing, the text for an empty picture and the team line all go by what remains.
 */
import { useCallback, useMemo } from 'react';
import { Name } from '../../core/controls/Name';
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import type { PictureOptions } from '../../model/images/canvas';
import { renderZoneGrid } from '../../model/images/zoneGrid';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import { ReportPicture } from './ReportPicture';

interface ZoneMapImageProps {
  events: readonly MatchEvent[];
  attackRight?: boolean;
  /** How often, or how much of it succeeded. */
  mode: 'count' | 'rate';
  title: string;
  teamLabel?: string;
}

const WIDTH = 340;
const HEIGHT = 520;

/** A standing pitch in zones, with the attacked goal at the top. */
export function ZoneMapImage({ events, attackRight = true, mode, title, teamLabel }: ZoneMapImageProps) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const located = useMemo(() => events.filter(isLocated), [events]);
  // Stays the same function until the events, direction, mode or sport change, so a new render
  // alone hands ReportPicture no new drawing. The scale options are spread last and win over any
  // option of the same name.
  const draw = useCallback(
    (scale: PictureOptions) =>
      renderZoneGrid(located, {
        width: WIDTH,
        height: HEIGHT,
        attackRight,
        mode,
        theme: 'dark',
        sport,
        ...scale,
      }),
    [located, attackRight, mode, sport],
  );
  return (
    <figure className="min-w-0">
      <figcaption className="mb-1 text-balance text-center font-semibold text-2xs">{title}</figcaption>
      <ReportPicture
        size={[WIDTH, HEIGHT]}
        draw={draw}
        label={title}
        empty={located.length === 0 && pick('No zones', 'لا مناطق')}
      />
      {teamLabel && located.length > 0 && (
        <p className="mt-1 flex justify-center gap-1 text-2xs text-muted-foreground">
          <Name>{teamLabel}</Name> ↑
        </p>
      )}
    </figure>
  );
}
