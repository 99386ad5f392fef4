/*
 * Shows how events spread over the zones of the pitch as a small tinted grid. zoneGridCounts turns
 * the events and the direction of attack into one count per zone, and the cells are filled from
 * that list row by row, four to a row. The fullest zone sets the strongest tint.
 */
import { Grid3x3 } from 'lucide-react';
import type { MatchEvent } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { isLocated, zoneGridCounts } from '../model/stats/zones';
import { shareTint } from './charts/chartStyle';

interface ZoneGrid12Props {
  events: readonly MatchEvent[];
  attackRight?: boolean;
}

/** How often something happened in each zone. The first column is the one in front of the own goal, in Arabic too. */
export function ZoneGrid12({ events, attackRight = true }: ZoneGrid12Props) {
  const pick = usePick();
  // Without a single located event the whole block is left out, rather than a grid of blank cells.
  if (!events.some(isLocated)) return null;
  const counts = zoneGridCounts(events, attackRight);
  // A zone's tint follows its share of the fullest one: with 4 as the highest count, a zone with 2
  // gets 0.5. Zones with 0 stay untinted and show no number, but their title still tells the
  // count.
  const most = Math.max(1, ...counts);
  return (
    <div className="mt-2">
      <p className="flex items-center gap-1 text-2xs text-muted-foreground">
        <Grid3x3 className="size-3" aria-hidden />
        {pick('Zone distribution (12)', 'توزيع المناطق (12)')}
      </p>
      <div dir="ltr" className="mt-1 grid grid-cols-4 gap-px">
        {counts.map((count, index) => (
          <span
            key={index}
            title={`Z${index + 1}: ${count}`}
            className="grid h-6 place-items-center rounded-xs font-semibold text-2xs tabular-nums ring-1 ring-border ring-inset"
            style={count > 0 ? { background: shareTint('#22D3EE', count / most) } : undefined}
          >
            {count > 0 && count}
          </span>
        ))}
      </div>
      <p dir="ltr" className="mt-0.5 flex justify-between text-2xs text-muted-foreground">
        <span>{pick('Def', 'دفاع')} ←</span>
        <span>→ {pick('Att', 'هجوم')}</span>
      </p>
    </div>
  );
}
