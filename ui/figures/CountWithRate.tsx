import { percentText } from '../model/format';
import type { OutcomeStats } from '../model/stats/outcomes';
import { TONE_CLASSES, type Tone } from './Duel';

const GOOD_PERCENT = 60;
const POOR_PERCENT = 40;

/** How a success rate is judged in every report. */
export function rateTone(rate: number | null): Tone | undefined {
  if (rate === null) return undefined;
  if (rate >= GOOD_PERCENT) return 'good';
  return rate < POOR_PERCENT ? 'poor' : undefined;
}

interface CountWithRateProps {
  /** A `line` stands in place of a count that nobody judged: an average, for one. */
  stats: Pick<OutcomeStats, 'total' | 'success' | 'rate'> & { line?: string };
}

/** "12 / 9 75%": all, the successful ones, and their share of the judged ones. Left to right in both languages. */
export function CountWithRate({ stats: { total, success, rate, line } }: CountWithRateProps) {
  if (total === 0)
    return (
      <span data-blank className="text-muted-foreground">
        —
      </span>
    );
  const tone = rateTone(rate);
  return (
    <bdi
      dir="ltr"
      className="inline-grid grid-cols-[4ch_5.5ch_5.5ch] items-baseline whitespace-nowrap text-end tabular-nums"
    >
      <span className="font-semibold">{rate === null && line ? line : total}</span>
      <span className="text-muted-foreground text-xs">{rate !== null && `/ ${success}`}</span>
      <span className={tone && TONE_CLASSES[tone]}>{rate !== null && percentText(rate)}</span>
    </bdi>
  );
}
