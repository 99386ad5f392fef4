/*
 * Shows the share of a player's passes that were accurate, next to the passes grouped by
 * direction. passStats picks the passes out of the events, and the figures and rows below are
 * derived from that one list. Each row receives the matching events themselves, not just a number.
 */
import { useMemo } from 'react';
import type { Match, MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { KpiTile, ReportSection } from '../../figures/reportBlocks';
import { percentText, tenthText } from '../../model/format';
import { normalizeSport } from '../../model/matchSport';
import { outcomeStats } from '../../model/stats/outcomes';
import { passDirection, passStats } from '../../model/stats/passes';
import { ActionRows } from './ActionRows';

interface PassBreakdownProps {
  events: readonly MatchEvent[];
  attackRight: boolean;
  sport: Match['sport'];
}

/** How many passes arrived, and where they went. */
export function PassBreakdown({ events, attackRight, sport }: PassBreakdownProps) {
  const pick = usePick();
  const { passes, avgLen } = useMemo(() => passStats(events, attackRight), [events, attackRight]);
  // Tags each pass with its direction once, so the rows only filter. The memo holds because passes
  // keeps its identity until events or attackRight change.
  const directions = useMemo(
    () => passes.map((pass) => ({ pass, direction: passDirection(pass, attackRight) })),
    [passes, attackRight],
  );
  // Must stay below the hooks, since React needs the same hooks to run on each render.
  if (passes.length === 0) return null;
  // The flags are tested one by one, so a pass with both forward and left set is listed in both
  // rows. The row counts therefore need not add up to the number of passes.
  const going = (way: 'forward' | 'back' | 'left' | 'right' | 'intoBox') =>
    directions.filter(({ direction }) => direction[way]).map(({ pass }) => pass);
  // When rate is null the tile falls back to the plain total and drops the fraction. Otherwise it
  // shows the percentage, with success over judged beside the label.
  const { total, success, judged, rate } = outcomeStats(passes);
  const accurate = pick('Accurate', 'صحيحة');
  return (
    <ReportSection title={pick('Pass Breakdown', 'تفصيل التمريرات')}>
      <div className="grid grid-cols-[7.5rem_minmax(0,1fr)] gap-4">
        <div className="grid content-start gap-3">
          <ClipFigure events={passes} name={accurate} className="text-start">
            <KpiTile
              size="lead"
              value={rate === null ? total : percentText(rate)}
              label={
                <>
                  {accurate} {rate !== null && <bdi dir="ltr">{`${success}/${judged}`}</bdi>}
                </>
              }
            />
          </ClipFigure>
          {avgLen !== null && (
            <KpiTile size="sm" value={tenthText(avgLen)} label={pick('Avg length %', 'طول متوسط %')} />
          )}
        </div>
        <ActionRows
          rows={[
            { key: 'forward', label: pick('Forward', 'أمامية'), events: going('forward') },
            { key: 'back', label: pick('Back', 'خلفية'), events: going('back') },
            { key: 'left', label: pick('Left', 'يسار'), events: going('left') },
            { key: 'right', label: pick('Right', 'يمين'), events: going('right') },
            ...(normalizeSport(sport) === 'handball'
              ? []
              : [{ key: 'box', label: pick('Into box', 'داخل المنطقة'), events: going('intoBox') }]),
          ]}
        />
      </div>
    </ReportSection>
  );
}
