import { useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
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
  const draw = useCallback(
    (pixelRatio: number) =>
      renderZoneGrid(located, {
        width: WIDTH,
        height: HEIGHT,
        attackRight,
        mode,
        title,
        theme: 'dark',
        teamLabel,
        sport,
        pixelRatio,
      }),
    [located, attackRight, mode, title, teamLabel, sport],
  );
  return (
    <ReportPicture
      size={[WIDTH, HEIGHT]}
      draw={draw}
      label={title}
      empty={
        located.length === 0 && (
          <>
            <b className="font-semibold">{title}</b>
            {pick('No zones', 'لا مناطق')}
          </>
        )
      }
    />
  );
}
