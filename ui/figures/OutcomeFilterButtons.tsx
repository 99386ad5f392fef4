import { Segmented } from '../core/controls/Segmented';
import { usePick } from '../core/texts/lang';
import { OUTCOME_FILL_COLORS, OUTCOME_RING_COLORS } from '../model/images/outcomeColors';
import type { OutcomeFilter } from '../model/stats/outcomeFilter';
import type { OutcomeClass } from '../model/stats/outcomes';

interface OutcomeFilterButtonsProps {
  value: OutcomeFilter;
  onChange: (value: OutcomeFilter) => void;
}

export function OutcomeFilterButtons({ value, onChange }: OutcomeFilterButtonsProps) {
  const pick = usePick();
  return (
    <Segmented
      size="sm"
      label={pick('Outcome filter', 'فلتر النتيجة')}
      value={value}
      onChange={onChange}
      options={[
        { value: 'all', label: pick('All', 'الكل') },
        { value: 'success', label: pick('Success', 'ناجح') },
        { value: 'fail', label: pick('Fail', 'فاشل') },
        { value: 'on_target', label: pick('On target', 'على المرمى') },
        { value: 'neutral', label: pick('Neutral', 'محايد') },
      ]}
    />
  );
}

/** What the colours of markers on a dark pitch say. */
export function OutcomeLegend() {
  const pick = usePick();
  const entries: readonly (readonly [outcome: OutcomeClass, name: string])[] = [
    ['success', pick('Successful', 'ناجح')],
    ['fail', pick('Unsuccessful', 'فاشل')],
    ['neutral', pick('Neutral', 'محايد')],
  ];
  return (
    <ul className="flex flex-wrap items-center gap-x-4 gap-y-1 text-muted-foreground text-xs">
      {entries.map(([outcome, name]) => (
        <li key={outcome} className="flex items-center gap-1.5">
          <span
            className="grid size-4 place-items-center rounded-full border-2 font-bold text-[8px] text-white leading-none"
            style={{ background: OUTCOME_FILL_COLORS[outcome], borderColor: OUTCOME_RING_COLORS[outcome] }}
            aria-hidden
          >
            #
          </span>
          {name}
        </li>
      ))}
      <li>{pick('Number = shirt #', 'الرقم = قميص اللاعب')}</li>
    </ul>
  );
}
