import { Button } from '../../core/controls/Button';
import { useLang, usePick } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';
import type { PendingSubTagCardProps } from '../boardWidgets';
import { clipSeconds } from '../press/buttonEvent';
import { hasSubTag } from '../press/toggleSubTag';
import { ButtonName } from './ButtonName';
import { chipsOfGroups, SubTagChips } from './SubTagChips';
import { pendingSubTagCategoryHue } from './subTagColors';

/** Asks for the sub-tags of a recording that has just ended. */
export function PendingSubTagCard({ pending, onToggle, onConfirm, onCancel }: PendingSubTagCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { label, color, textColor, subTags, staticSubTagGroups } = pending;

  const groups = chipsOfGroups(staticSubTagGroups);
  return (
    <section
      aria-label={translateLabel(label, lang)}
      className="relative space-y-2 short:space-y-0 rounded-lg border border-primary/60 bg-card p-2 shadow-lg"
    >
      <header className="flex items-center gap-2 text-xs short:min-h-7 short:pe-36">
        <ButtonName button={pending} />
        <span className="text-muted-foreground tabular-nums short:hidden">
          {clipSeconds(pending)}
          {pick('s', 'ث')}
        </span>
        <h3 className="ms-auto font-semibold short:hidden">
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
        isChosen={(chip, category) => hasSubTag(subTags, category, chip.label)}
        onPress={(chip, category) => onToggle(category, chip.label)}
      />
      {/* Where height is short, the answers stand beside the question. */}
      <footer className="grid grid-cols-2 gap-2 short:absolute short:end-2 short:top-2 short:flex short:gap-1 short:*:h-7 short:*:px-2 short:*:text-xs">
        <Button onClick={onCancel}>{pick('Cancel', 'إلغاء')}</Button>
        <Button variant="primary" onClick={onConfirm}>
          {pick('Confirm tag', 'تأكيد التاج')}
        </Button>
      </footer>
    </section>
  );
}
