/*
 * Draws a main tag with a switch for its sub-tags and, as a second component, the chips behind
 * that switch. Both get their chips from the same function, which merges linked sub-tag buttons
 * with fixed values by category. Neither keeps state of its own: presses, expanding, confirming
 * and cancelling go out through callbacks, and what is recording, active or pending comes back as
 * props. While something is pending, the chips turn into a question that ends with Cancel or
 * Confirm.
 */
import { ChevronDown } from 'lucide-react';
import { memo, type ReactNode, useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang, usePick } from '../../core/texts/lang';
import type { SubTagGroup, TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { MainTagChipsProps, MainTagWithSubTagsProps } from '../boardWidgets';
import { descriptorCategory } from '../press/subTagOffers';
import { hasSubTag } from '../press/toggleSubTag';
import { focusBackTo } from './focusBackTo';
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
  // A Map keeps the order of insertion, so categories appear in the order in which they were first
  // met, and those of linked buttons lead.
  const groups = new Map<string, MainTagChip[]>();
  // The first chip of a category creates its entry, so no category ends up here without chips.
  const add = (category: string, chip: MainTagChip) =>
    groups.set(category, [...(groups.get(category) ?? []), chip]);
  for (const linkedId of linkedCompanions) {
    const linked = allButtons.find((button) => button.id === linkedId);
    // A link whose button is no longer on the board, or is no descriptor, is skipped without an
    // error.
    if (linked?.type !== 'descriptor') continue;
    add(descriptorCategory(linked), { id: linked.id, label: linked.label, isButton: true });
  }
  for (const { category, values } of staticGroups) {
    values.forEach((label, index) => {
      // Values of a button's own mostly have a sub-tag button each.
      if (groups.get(category)?.some((chip) => chip.label === label)) return;
      // The index counts skipped values too: if the first of two values in category Foot is
      // already there, the second still gets a-static-Foot-1 on button a. The id therefore does
      // not depend on which sub-tag buttons are linked.
      add(category, { id: `${id}-static-${category}-${index}`, label, isButton: false });
    });
  }
  return Array.from(groups, ([category, chips]) => ({ category, chips }));
}

/**
 * One shared array as the default: a new [] on each render would change the dependencies of
 * useMemo and build the chips again every time.
 */
const NO_GROUPS: readonly SubTagGroup[] = [];

function ModeSign({ mode, postDuration }: Pick<TagButtonConfig, 'mode' | 'postDuration'>): ReactNode {
  // Called before the early returns, since a hook has to run on every render.
  const pick = usePick();
  if (mode === 'label') return '🏷';
  if (mode === 'auto') return '⚡';
  // A postDuration of 8 shows as ⏱8s; zero means there is no fixed time to show, and the plain
  // record sign stands instead.
  return postDuration > 0 ? `⏱${postDuration}${pick('s', 'ث')}` : '⏺';
}

/** A button of a grid board, with the switch for its sub-tags. */
export const MainTagWithSubTags = memo(function MainTagWithSubTags({
  btn,
  allButtons,
  isRecording,
  isExpanded,
  activeDescriptors,
  pending,
  staticSubTagGroups = NO_GROUPS,
  hideSubs = false,
  variant = 'default',
  onPress,
  onToggleExpand,
}: MainTagWithSubTagsProps) {
  const pick = usePick();
  // With hideSubs the list is empty, which also removes the switch below, as that is drawn only
  // when there are groups.
  const groups = useMemo(
    () => (hideSubs ? [] : mainTagChipGroups(btn, allButtons, staticSubTagGroups)),
    [hideSubs, btn, allButtons, staticSubTagGroups],
  );
  // Counts linked buttons only, for the tooltip. Fixed values are left out, though they are enough
  // to make the switch appear.
  const linkedCount = groups.flatMap(({ chips }) => chips).filter(({ isButton }) => isButton).length;
  // A button whose sub-tags are still being asked for keeps the look of a recording. The test is
  // against null, so callers must pass null when nothing is pending.
  const isRecordingShown = isRecording || pending !== null;
  return (
    <div className={cx('flex min-w-0 gap-0.5 rounded-lg', pending && 'ring-2 ring-primary')}>
      <TagButton
        config={btn}
        isRecording={isRecordingShown}
        isActive={isRecordingShown || activeDescriptors.has(btn.id)}
        onPress={onPress}
        sign={
          variant === 'default' && (
            <>
              {btn.pointsValue > 0 && `+${btn.pointsValue}pt `}
              <ModeSign {...btn} />
            </>
          )
        }
      />
      {groups.length > 0 && btn.type === 'category' && (
        <button
          type="button"
          title={`${linkedCount} Sub Tag(s)`}
          aria-label={pick('Sub Tag', 'التاج الفرعي')}
          aria-expanded={isExpanded}
          {...pressHandlers(() => onToggleExpand(btn.id))}
          className="flex w-5 shrink-0 items-center justify-center rounded-md text-muted-foreground hover:bg-foreground/10 hover:text-foreground"
        >
          <ChevronDown className={cx('size-3.5', isExpanded && 'rotate-180')} aria-hidden />
        </button>
      )}
    </div>
  );
});

/** The sub-tags of the button whose switch is on. */
export function MainTagChips({
  btn,
  allButtons,
  activeDescriptors,
  pending,
  staticSubTagGroups = NO_GROUPS,
  onPress,
  onConfirmPending,
  onCancelPending,
}: MainTagChipsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const groups = useMemo(
    () => mainTagChipGroups(btn, allButtons, staticSubTagGroups),
    [btn, allButtons, staticSubTagGroups],
  );
  const pickedCount = pending?.subTags.length ?? 0;

  // While a question is open, the choice is looked up in its own list by category and label,
  // because nothing is stored yet. Otherwise the chip's id must be among the active descriptors,
  // and for a fixed value that is the id built in mainTagChipGroups.
  const isChosen = (chip: MainTagChip, category: string) =>
    pending ? hasSubTag(pending.subTags, category, chip.label) : activeDescriptors.has(chip.id);

  // A linked chip is pressed like the button it stands for, so its id is enough. The id of a fixed
  // value belongs to no button, so category, value and parent button are sent along to tell what
  // was meant.
  const pressChip = (chip: MainTagChip, category: string) => {
    if (chip.isButton) onPress(chip.id);
    else onPress(chip.id, { category, value: chip.label, parentButtonId: btn.id });
  };
  // Stands after the hooks, whose number and order must not change between renders, even when
  // there is nothing to draw.
  if (groups.length === 0) return null;
  return (
    <section
      ref={focusBackTo(btn.id)}
      aria-label={translateLabel(btn.label, lang)}
      className={cx(
        'flex min-h-0 flex-col gap-2 rounded-lg border bg-card p-2 shadow-lg',
        pending && 'border-transparent ring-2 ring-primary',
      )}
    >
      {pending && (
        <h3 className="shrink-0 font-semibold text-xs">
          {pick('Sub Tag', 'التاج الفرعي')}
          {pickedCount > 0 && ` · ${pickedCount}`}
        </h3>
      )}
      <div className="-m-1 min-h-0 overflow-y-auto p-1">
        <SubTagChips
          groups={groups}
          hueOf={mainTagCategoryHue}
          color={btn.color}
          textColor={btn.textColor}
          isChosen={isChosen}
          onPress={pressChip}
        />
      </div>
      {pending && (
        <footer className="grid shrink-0 grid-cols-2 gap-2">
          <Button data-cancels onClick={onCancelPending}>
            {pick('Cancel', 'إلغاء')}
          </Button>
          <Button variant="primary" onClick={onConfirmPending}>
            {pick(`Confirm tag (${pickedCount})`, `تأكيد التاج (${pickedCount})`)}
          </Button>
        </footer>
      )}
    </section>
  );
}
