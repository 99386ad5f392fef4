import { useEffect, useRef } from 'react';
import { Button } from '../../core/controls/Button';
import { useLang, usePick } from '../../core/lang';
import { translateLabel } from '../../model/uiLabels';
import type { PendingSubTagCardProps } from '../boardWidgets';
import { clipSeconds } from '../press/buttonEvent';
import { SubTagChips } from './SubTagChips';
import { pendingSubTagCategoryHue } from './subTagColors';

/** Asks for the sub-tags of a recording that has just ended. */
export function PendingSubTagCard({ pending, onToggle, onConfirm, onCancel }: PendingSubTagCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  const card = useRef<HTMLElement>(null);
  const { btnId, label, color, textColor, timestamp, subTags, staticSubTagGroups } = pending;

  // biome-ignore lint/correctness/useExhaustiveDependencies: each new question comes into sight
  useEffect(() => {
    card.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
  }, [btnId, timestamp]);

  const groups = staticSubTagGroups
    .filter(({ values }) => values.length > 0)
    .map(({ category, values }) => ({
      category,
      chips: values.map((value) => ({ id: value, label: value })),
    }));
  return (
    <section
      ref={card}
      aria-label={translateLabel(label, lang)}
      className="col-span-full space-y-2 rounded-lg border border-primary/60 bg-card p-2 shadow-lg"
    >
      <header className="flex items-center gap-2 text-xs">
        <span
          className="truncate rounded-sm px-1.5 py-0.5 font-semibold"
          style={{ backgroundColor: color, color: textColor || '#fff' }}
        >
          {translateLabel(label, lang)}
        </span>
        <span className="text-muted-foreground tabular-nums">{clipSeconds(pending)}s</span>
        <h3 className="ms-auto font-semibold">
          {pick('Sub Tag', 'التاج الفرعي')}
          {subTags.length > 0 && ` · ${subTags.length}`}
        </h3>
      </header>
      {groups.length === 0 && (
        <p className="text-muted-foreground text-xs">
          {pick('No sub-tags for this event', 'لا يوجد تاج فرعي لهذا الحدث')}
        </p>
      )}
      <SubTagChips
        groups={groups}
        hueOf={pendingSubTagCategoryHue}
        color={color}
        textColor={textColor}
        isChosen={(chip, category) =>
          subTags.some((tag) => tag.category === category && tag.value === chip.label)
        }
        onPress={(chip, category) => onToggle(category, chip.label)}
      />
      <footer className="grid grid-cols-2 gap-2">
        <Button onClick={onCancel}>{pick('Cancel', 'إلغاء')}</Button>
        <Button variant="primary" onClick={onConfirm}>
          {pick('Confirm tag', 'تأكيد التاج')}
        </Button>
      </footer>
    </section>
  );
}
