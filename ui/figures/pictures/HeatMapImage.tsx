import type { MatchEvent } from '../../core/data/records';
import { isLocated } from '../../model/stats/zones';
import { VisualFrame } from '../reportBlocks';
import { ZoneGrid12 } from '../ZoneGrid12';
import { HeatPicture } from './HeatPicture';

interface HeatMapImageProps {
  events: readonly MatchEvent[];
  label: string;
  /** Of the team whose events they are. Those of both teams point right. */
  attackRight?: boolean;
}

/** Where events crowded, and how many each zone had. */
export const HeatMapImage = ({ events, label, attackRight = true }: HeatMapImageProps) => (
  <div className="min-w-0">
    <VisualFrame label={label} count={events.filter(isLocated).length}>
      <HeatPicture events={events} size={[480, 308]} label={label} attackRight={attackRight} empty={label} />
    </VisualFrame>
    <ZoneGrid12 events={events} attackRight={attackRight} />
  </div>
);
