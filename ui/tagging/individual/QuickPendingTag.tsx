import { X } from 'lucide-react';
import { IconButton } from '../../core/controls/IconButton';
import { useLang, usePick } from '../../core/texts/lang';
import type { SubTagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { ButtonName } from '../buttons/ButtonName';
import { chipsOfGroups, SubTagChips } from '../buttons/SubTagChips';
import { individualSubTagCategoryHue } from '../buttons/subTagColors';
import type { IndividualAnswers, QuickIndividualPending } from '../press/pressState';
import { hasSubTag } from '../press/toggleSubTag';

interface QuickPendingTagProps {
  pending: QuickIndividualPending;
  answers: IndividualAnswers;
  onToggle: (category: string, value: string) => void;
  subTagGroups: readonly SubTagGroup[];
  receiverNumber: number | undefined;
  onCancel: () => void;
}

/** The action just pressed, and how it went. */
export function QuickPendingTag({
  pending,
  answers: { receiverId, subTags },
  onToggle,
  subTagGroups,
  receiverNumber,
  onCancel,
}: QuickPendingTagProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { label, color, textColor, needsReceiver } = pending;
  return (
    <section aria-label={translateLabel(label, lang)} className="flex flex-1 flex-col gap-2">
      <header className="flex items-center gap-2 text-xs">
        <ButtonName button={pending} />
        <span className="min-w-0 flex-1 truncate text-muted-foreground">
          {pick('Mark location then confirm', 'سجّل الموقع ثم أكّد')}
        </span>
        {needsReceiver && receiverId && (
          <span className="whitespace-nowrap rounded-sm bg-orange-500 px-1.5 py-0.5 font-bold text-black">
            {pick('To', 'المستلم')} {receiverNumber ?? '—'}
          </span>
        )}
        <IconButton data-cancels size="sm" icon={<X />} label={pick('Cancel', 'إلغاء')} onClick={onCancel} />
      </header>
      <h4 className="font-semibold text-xs">
        {pick('Sub Tag', 'التاج الفرعي')}
        {subTags.length > 0 && ` · ${subTags.length}`}
      </h4>
      {subTagGroups.length === 0 && (
        <p className="text-muted-foreground text-xs">
          {pick('No sub-tags for this event', 'لا يوجد تاج فرعي لهذا الحدث')}
        </p>
      )}
      <SubTagChips
        groups={chipsOfGroups(subTagGroups)}
        hueOf={individualSubTagCategoryHue}
        color={color}
        textColor={textColor}
        isChosen={(chip, category) => hasSubTag(subTags, category, chip.label)}
        onPress={(chip, category) => onToggle(category, chip.label)}
      />
    </section>
  );
}
