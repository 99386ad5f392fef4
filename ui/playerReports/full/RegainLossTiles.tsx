/*
 * Shows how often a player won or lost the ball, and how much of that happened in the half that
 * matters for each kind. regainLossStats counts the events using the attacking direction, and each
 * result becomes a tile with a total, a part and their percentage.
 */
import { useMemo } from 'react';
import { usePick } from '../../core/texts/lang';
import { KpiTile, ReportSection } from '../../figures/reportBlocks';
import { normalizeSport } from '../../model/matchSport';
import { percentOrNull } from '../../model/stats/outcomes';
import { regainLossStats } from '../../model/stats/regains';
import type { PlayerReportData } from '../playerReportData';

interface RegainLossTilesProps extends Pick<PlayerReportData, 'events' | 'attackRight'> {
  sport?: string | null;
}

/** Where the player won the ball, and where he lost it. */
export function RegainLossTiles({ events, attackRight, sport }: RegainLossTilesProps) {
  const pick = usePick();
  const { recovery, loss, interception } = useMemo(
    () => regainLossStats(events, attackRight),
    [events, attackRight],
  );
  // part is a subset of total: the opponent's half for recoveries and interceptions, the own half
  // for losses. With a total of 8 and a part of 2 the tile reads "8 / 2" followed by 25%. A total
  // of 0 leaves the percentage out, as there is nothing to divide by.
  const tiles = [
    { label: pick('Recovery / Opp half', 'استعادة / نصف الخصم'), total: recovery.total, part: recovery.opp },
    { label: pick('Loss / Own half', 'فقدان / نصف الملعب'), total: loss.total, part: loss.own },
    {
      label: pick('Interception / Opp half', 'قطع / نصف الخصم'),
      total: interception.total,
      part: interception.opp,
    },
  ];
  // Handball has other names for winning the ball: "0" would deny what its own buttons counted.
  const shown = normalizeSport(sport) === 'handball' ? tiles.filter(({ total }) => total > 0) : tiles;
  // Reached only for handball with all three totals at 0, since other sports keep their zero
  // tiles.
  if (shown.length === 0) return null;
  return (
    <ReportSection title={pick('Regains and losses', 'الاستعادة والفقدان')}>
      <div className="grid grid-cols-3 gap-x-4">
        {shown.map(({ label, total, part }) => (
          <KpiTile
            key={label}
            label={label}
            value={
              <bdi dir="ltr">
                {total} / {part}
                {total > 0 && (
                  <span className="ms-2 font-normal text-muted-foreground text-sm">
                    {percentOrNull(part, total)}%
                  </span>
                )}
              </bdi>
            }
          />
        ))}
      </div>
    </ReportSection>
  );
}
