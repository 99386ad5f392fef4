/*
 * Splits a player's passes and challenges into two heat maps and lets the reader narrow both to
 * one half. The chosen half belongs to the parent: it arrives as a prop and changes go back
 * through onHalfChange. Events are cut to that half first and then split by type, while the counts
 * on the filter come from the whole list.
 */
import { useMemo } from 'react';
import { usePick } from '../../core/texts/lang';
import { HalfFilter, type HalfFilterValue } from '../../figures/HalfFilter';
import { HeatMapImage } from '../../figures/pictures/HeatMapImage';
import { ReportSection } from '../../figures/reportBlocks';
import { isChallengeType, isPassType } from '../../model/eventTypes';
import type { PlayerReportData } from '../playerReportData';
import { eventsOfHalf, halfCounts } from './halfEvents';

interface MapsByHalfProps extends Pick<PlayerReportData, 'events' | 'halves' | 'attackRight'> {
  half: HalfFilterValue;
  onHalfChange: (half: HalfFilterValue) => void;
}

const isOnMaps = (type: string) => isPassType(type) || isChallengeType(type);

/** Where the player passed and where he fought for the ball. */
export function MapsByHalf({ events, halves, attackRight, half, onHalfChange }: MapsByHalfProps) {
  const pick = usePick();
  const { passes, challenges } = useMemo(() => {
    const played = eventsOfHalf(events, halves, half);
    return {
      passes: played.filter(({ type }) => isPassType(type)),
      challenges: played.filter(({ type }) => isChallengeType(type)),
    };
  }, [events, halves, half]);
  // Tests the whole match, not the chosen half. A player with passes in one half alone keeps the
  // section, and with it the filter, when the other half is picked and both maps are empty.
  if (!events.some(({ type }) => isOnMaps(type))) return null;
  return (
    <ReportSection
      title={pick('Pass / Challenge maps by half', 'خرائط تمرير / تحديات حسب الشوط')}
      extra={<HalfFilter value={half} onChange={onHalfChange} counts={halfCounts(events, halves)} />}
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <HeatMapImage events={passes} attackRight={attackRight} label={pick('Passes', 'تمريرات')} />
        <HeatMapImage
          events={challenges}
          attackRight={attackRight}
          label={pick('Challenges / Tackles', 'تحديات / تدخلات')}
        />
      </div>
    </ReportSection>
  );
}
