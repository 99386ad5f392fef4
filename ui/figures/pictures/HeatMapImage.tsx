import { useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { renderHeatmap } from '../../model/images/heatmap';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import { VisualFrame } from '../reportBlocks';
import { ZoneGrid12 } from '../ZoneGrid12';
import { ReportPicture } from './ReportPicture';

interface HeatMapImageProps {
  events: readonly MatchEvent[];
  label: string;
  /** Of the team whose events they are. Those of both teams point right. */
  attackRight?: boolean;
}

const WIDTH = 480;
const HEIGHT = 308;

/** Where events crowded, and how many each zone had. */
export function HeatMapImage({ events, label, attackRight = true }: HeatMapImageProps) {
  const { sport } = useMatchPart('match');
  const located = useMemo(() => events.filter(isLocated), [events]);
  const draw = useCallback(
    (pixelRatio: number) =>
      renderHeatmap(located, { width: WIDTH, height: HEIGHT, attackRight, sport, pixelRatio }),
    [located, attackRight, sport],
  );
  return (
    <div className="min-w-0">
      <VisualFrame label={label} count={located.length}>
        <ReportPicture
          size={[WIDTH, HEIGHT]}
          box={[480, 280]}
          draw={draw}
          label={label}
          empty={located.length === 0 && label}
          className="bg-[#1a2e22]"
        />
      </VisualFrame>
      <ZoneGrid12 events={events} attackRight={attackRight} />
    </div>
  );
}
