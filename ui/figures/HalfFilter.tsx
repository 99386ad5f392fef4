/*
 * Shows how events spread over the halves: `HalfFilter` is a choice of half with a count on each
 * option, `HalfRateRow` a table row with count and rate for each half. They share no state; both
 * take what the caller has already split, and both show extra time only where it has events.
 */
import { Segmented } from '../core/controls/Segmented';
import type { MatchEvent } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { outcomeStats } from '../model/stats/outcomes';
import { CountWithRate } from './CountWithRate';

export type HalfFilterValue = 'all' | '1st' | '2nd' | 'extra';

interface HalfFilterProps {
  value: HalfFilterValue;
  onChange: (value: HalfFilterValue) => void;
  /**
   * Numbers to show, which do not limit the choice: a half with 0 can still be picked. Only `et`
   * decides something, as the extra-time option is missing when it is 0 or left out.
   */
  counts: { all: number; h1: number; h2: number; et?: number };
}

/** Which half of the match is shown, with how much each has. */
export function HalfFilter({ value, onChange, counts: { all, h1, h2, et = 0 } }: HalfFilterProps) {
  const pick = usePick();
  const option = (half: HalfFilterValue, name: string, count: number) => ({
    value: half,
    label: (
      <>
        {name} <span className="tabular-nums">{count}</span>
      </>
    ),
  });
  return (
    <Segmented
      size="sm"
      label={pick('Half', 'الشوط')}
      value={value}
      onChange={onChange}
      options={[
        option('all', pick('All', 'الكل'), all),
        option('1st', '1H', h1),
        option('2nd', '2H', h2),
        ...(et > 0 ? [option('extra', 'ET', et)] : []),
      ]}
    />
  );
}

interface HalfRateRowProps {
  label: string;
  all: readonly MatchEvent[];
  h1: readonly MatchEvent[];
  h2: readonly MatchEvent[];
  et?: readonly MatchEvent[];
}

/** A table row: how often and how well, in the match and in each half. */
export function HalfRateRow({ label, all, h1, h2, et = [] }: HalfRateRowProps) {
  // The row has four cells, or five when `et` has events. `all` is judged as given and not summed
  // from the halves, so events that lie in none of them can still count.
  return (
    <tr className="*:border-b *:py-1 *:text-end *:first:text-start">
      <th scope="row" className="max-w-35 truncate font-normal" title={label}>
        <bdi>{label}</bdi>
      </th>
      <td>
        <CountWithRate stats={outcomeStats(all)} />
      </td>
      <td className="text-muted-foreground">
        <CountWithRate stats={outcomeStats(h1)} />
      </td>
      <td className="text-muted-foreground">
        <CountWithRate stats={outcomeStats(h2)} />
      </td>
      {et.length > 0 && (
        <td className="text-warning">
          <CountWithRate stats={outcomeStats(et)} />
        </td>
      )}
    </tr>
  );
}
