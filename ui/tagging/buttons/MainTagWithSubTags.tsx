import { ChevronDown } from 'lucide-react';
import { memo, useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { SubTagGroup, TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { MainTagWithSubTagsProps } from '../boardWidgets';
import { descriptorCategory } from '../press/subTagOffers';
import { hasSubTag } from '../press/toggleSubTag';
import { pressHandlers } from './pressHandlers';
import { type SubTagChip, type SubTagChipGroup, SubTagChips } from './SubTagChips';
import { mainTagCategoryHue } from './subTagColors';
import { TagButton } from './TagButton';

interface MainTagChip extends SubTagChip {
  /** A button of its own; the others stand for one value of a fixed group. */
  isButton: boolean;
}

/** The linked sub-tag buttons come first, the fixed values join them under the same category. */
export function mainTagChipGroups(
  { id, linkedCompanions }: Pick<TagButtonConfig, 'id' | 'linkedCompanions'>,
  allButtons: readonly TagButtonConfig[],
  staticGroups: readonly SubTagGroup[],
): SubTagChipGroup<MainTagChip>[] {
  const groups = new Map<string, MainTagChip[]>();
  const add = (category: string, chip: MainTagChip) =>
    groups.set(category, [...(groups.get(category) ?? []), chip]);
  for (const linkedId of linkedCompanions) {
    const linked = allButtons.find((button) => button.id === linkedId);
    if (linked?.type !== 'descriptor') continue;
    add(descriptorCategory(linked), { id: linked.id, label: linked.label, isButton: true });
  }
  for (const { category, values } of staticGroups) {
    values.forEach((label, index) => {
      add(category, { id: `${id}-static-${category}-${index}`, label, isButton: false });
    });
  }
  return Array.from(groups, ([category, chips]) => ({ category, chips }));
}

const NO_GROUPS: readonly SubTagGroup[] = [];

/**
 * A main button with the chips of its sub-tags. Both are cells of the board's grid: the chips take a whole row,
 * and the buttons after this one close up behind it.
 */
export const MainTagWithSubTags = memo(function MainTagWithSubTags({
  btn,
  allButtons,
  isRecording,
  isExpanded,
  activeDescriptors,
  pending,
  staticSubTagGroups = NO_GROUPS,
  hideSubs = false,
  variant,
  onPress,
  onToggleExpand,
  onConfirmPending,
  onCancelPending,
}: MainTagWithSubTagsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const groups = useMemo(
    () => (hideSubs ? [] : mainTagChipGroups(btn, allButtons, staticSubTagGroups)),
    [hideSubs, btn, allButtons, staticSubTagGroups],
  );
  const hasChips = groups.length > 0;
  const isOpen = isExpanded && hasChips;
  const linkedCount = groups.flatMap(({ chips }) => chips).filter(({ isButton }) => isButton).length;
  const pickedCount = pending?.subTags.length ?? 0;

  const isChosen = (chip: MainTagChip, category: string) =>
    pending ? hasSubTag(pending.subTags, category, chip.label) : activeDescriptors.has(chip.id);

  const pressChip = (chip: MainTagChip, category: string) => {
    if (chip.isButton) onPress(chip.id);
    else onPress(chip.id, { category, value: chip.label, parentButtonId: btn.id });
  };

  return (
    <>
      <div className={cx('flex min-w-0 gap-0.5 rounded-lg', pending && 'ring-2 ring-primary')}>
        <TagButton
          config={btn}
          isRecording={isRecording || pending !== null}
          isDescriptorActive={activeDescriptors.has(btn.id)}
          onPress={onPress}
          variant={variant}
        />
        {hasChips && btn.type === 'category' && (
          <button
            type="button"
            title={`${linkedCount} Sub Tag(s)`}
            aria-label={pick('Sub Tag', 'التاج الفرعي')}
            aria-expanded={isOpen}
            {...pressHandlers(() => onToggleExpand(btn.id))}
            className="flex w-5 shrink-0 items-center justify-center rounded-md text-muted-foreground hover:bg-foreground/10 hover:text-foreground"
          >
            <ChevronDown className={cx('size-3.5', isOpen && 'rotate-180')} aria-hidden />
          </button>
        )}
      </div>
      {isOpen && (
        <section
          aria-label={translateLabel(btn.label, lang)}
          className={cx(
            'col-span-full space-y-2 rounded-lg border bg-card p-2',
            pending && 'border-transparent ring-2 ring-primary',
          )}
        >
          {pending && (
            <h3 className="font-semibold text-xs">
              {pick('Sub Tag', 'التاج الفرعي')}
              {pickedCount > 0 && ` · ${pickedCount}`}
            </h3>
          )}
          <SubTagChips
            groups={groups}
            hueOf={mainTagCategoryHue}
            color={btn.color}
            textColor={btn.textColor}
            isChosen={isChosen}
            onPress={pressChip}
          />
          {pending && (
            <footer className="grid grid-cols-2 gap-2">
              <Button onClick={onCancelPending}>{pick('Cancel', 'إلغاء')}</Button>
              <Button variant="primary" onClick={onConfirmPending}>
                {pick(`Confirm tag (${pickedCount})`, `تأكيد التاج (${pickedCount})`)}
              </Button>
            </footer>
          )}
        </section>
      )}
    </>
  );
});
