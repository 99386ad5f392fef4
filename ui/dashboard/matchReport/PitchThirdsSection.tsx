/*
 * Shows how a team's located events spread over the defensive, middle and attacking third, as
 * three tinted tiles. countThirds gives the figures, and the clips behind a figure are found again
 * by filtering the same events with thirdOfPitch.
 */
import { usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { shareTint } from '../../figures/charts/chartStyle';
import { ReportSection } from '../../figures/reportBlocks';
import { percentOrNull } from '../../model/stats/outcomes';
import { countThirds, thirdOfPitch } from '../../model/stats/thirds';
import type { ReportedTeam } from './reportedTeam';

/** Where a team played, from its own goal to the other. The thirds keep that order in Arabic. */
export function PitchThirdsSection({ team: { events, attackRight } }: { team: ReportedTeam }) {
  const pick = usePick();
  // The direction of play decides which end of the pitch is the team's own. The filter further
  // down must use the same flag, or the clips would belong to another third than the count.
  const counts = countThirds(events, attackRight);
  // Tint and percentage have different bases: the tint is relative to the busiest third, the
  // percentage to the total. Counts of 10, 20 and 10 out of 40 give tints of 0.5, 1 and 0.5, but
  // 25%, 50% and 25%.
  const most = Math.max(1, counts.def, counts.mid, counts.att);
  // `as const` keeps the keys as literals, which lets them index `counts` and be compared with the
  // result of thirdOfPitch.
  const thirds = [
    ['def', pick('DEF', 'دفاع')],
    ['mid', pick('MID', 'وسط')],
    ['att', pick('ATT', 'هجوم')],
  ] as const;
  return (
    <ReportSection title={pick('Pitch Thirds', 'ثلثات الملعب')}>
      <div dir="ltr" className="grid grid-cols-3 gap-1 text-center tabular-nums">
        {thirds.map(([third, name]) => {
          // There may be no percentage to work out, and the tile then reads 0%.
          const share = percentOrNull(counts[third], counts.total) ?? 0;
          return (
            <div
              key={third}
              className="grid min-h-32 content-center rounded-sm"
              style={{ background: shareTint('hsl(var(--primary))', counts[third] / most) }}
            >
              <p className="text-2xs">{name}</p>
              <p className="font-semibold text-[1.375rem] leading-7">
                <ClipFigure
                  name={name}
                  events={events.filter(({ x }) => x != null && thirdOfPitch(x, attackRight) === third)}
                >
                  {counts[third]}
                </ClipFigure>
              </p>
              <p className="text-xs">{share}%</p>
            </div>
          );
        })}
      </div>
      <p className="mt-2 text-2xs text-muted-foreground">
        {pick(
          'Distribution of located events across defensive / middle / attacking thirds',
          'توزيع الأحداث المسجّلة بموقع عبر الثلث الدفاعي / الأوسط / الهجومي',
        )}
      </p>
    </ReportSection>
  );
}
