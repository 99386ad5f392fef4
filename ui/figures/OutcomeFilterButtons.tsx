/*
 * Offers a choice of outcome and, apart from it, explains the marker colours. The chosen value
 * lives with the caller, which gets a new one through `onChange`; the legend takes no input and
 * reads fills, rings and names from the shared outcome tables, so a colour changed there changes
 * here too.
 */
import { Segmented } from '../core/controls/Segmented';
import { useLang, usePick } from '../core/texts/lang';
import { OUTCOME_FILL_COLORS, OUTCOME_NAMES, OUTCOME_RING_COLORS } from '../model/images/outcomeColors';
import { textOn } from '../model/readableText';
import type { OutcomeFilter } from '../model/stats/outcomeFilter';

interface OutcomeFilterButtonsProps {
  value: OutcomeFilter;
  onChange: (value: OutcomeFilter) => void;
}

export function OutcomeFilterButtons({ value, onChange }: OutcomeFilterButtonsProps) {
  const pick = usePick();
  // A new member of `OutcomeFilter` has to be added to these options by hand, as the type check
  // does not ask for a complete list.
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
  const { lang } = useLang();
  // `on_target` can be filtered by but has no entry here. The `#` takes the place of a shirt
  // number, in a text colour that `textOn` derives from the fill; it is hidden from screen readers
  // because the name follows.
  return (
    <ul className="flex flex-wrap items-center gap-x-4 gap-y-1 text-muted-foreground text-xs">
      {(['success', 'fail', 'neutral'] as const).map((outcome) => (
        <li key={outcome} className="flex items-center gap-1.5">
          <span
            className="grid size-4 place-items-center rounded-full border-2 font-bold text-[8px] leading-none"
            style={{
              background: OUTCOME_FILL_COLORS[outcome],
              borderColor: OUTCOME_RING_COLORS[outcome],
              color: textOn(OUTCOME_FILL_COLORS[outcome]),
            }}
            aria-hidden
          >
            #
          </span>
          {OUTCOME_NAMES[outcome][lang]}
        </li>
      ))}
      <li>{pick('Number = shirt #', 'الرقم = قميص اللاعب')}</li>
    </ul>
  );
}
