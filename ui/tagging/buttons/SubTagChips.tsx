/*
 * Lays out sub-tags as rows of pressable chips, four to a row, grouped by category. It is shared
 * by the chips of a main tag and by the card of a pending recording, so it knows nothing of where
 * a choice is stored: the caller tells through `isChosen` what is picked and learns of presses
 * through `onPress`. Colours come from the category, the value or the owning button, in that order
 * of precedence.
 */
import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '../../core/cx';
import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang } from '../../core/texts/lang';
import type { SubTagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { namedTone } from './buttonTone';
import { categoryHeadingStyle, QUALITY_CATEGORIES, qualityChipStyle } from './subTagColors';

/**
 * The id serves as the React key and so must be unique within its category; the label is
 * translated only for display, while callers compare and store it as it stands.
 */
export interface SubTagChip {
  id: string;
  label: string;
}

/**
 * Generic over the chip, so that a caller with extra fields on its chips gets them back in
 * `isChosen` and `onPress` without a cast.
 */
export interface SubTagChipGroup<Chip extends SubTagChip> {
  category: string;
  chips: readonly Chip[];
}

/** Chips for values that are no buttons. */
export const chipsOfGroups = (groups: readonly SubTagGroup[]): SubTagChipGroup<SubTagChip>[] =>
  groups
    .filter(({ values }) => values.length > 0)
    .map(({ category, values }) => ({
      category,
      chips: values.map((value) => ({ id: value, label: value })),
    }));

interface SubTagChipsProps<Chip extends SubTagChip> {
  groups: readonly SubTagChipGroup<Chip>[];
  /**
   * Only headings use the hue, so it has no effect when they are switched off or the category is a
   * quality one.
   */
  hueOf: (category: string) => number;
  /** Without them the rows have the whole width. */
  hasHeadings?: boolean;
  /** The colours of the button that the sub-tags belong to. */
  color: string;
  textColor: string;
  /**
   * The category is passed too, because the same label may occur in more than one.
   */
  isChosen: (chip: Chip, category: string) => boolean;
  onPress: (chip: Chip, category: string) => void;
}

/**
 * Gives card values the colour of the card. The category is compared without case or outer spaces,
 * so " Card" matches. Yellow is tested first: a value that names both colours becomes yellow, and
 * one that names neither falls back to the usual look.
 */
function cardStyle(category: string, value: string): CSSProperties | undefined {
  if (category.trim().toLowerCase() !== 'card') return undefined;
  if (/yellow/i.test(value)) return { backgroundColor: '#facc15', color: '#1c1917' };
  return /red/i.test(value) ? { backgroundColor: '#dc2626', color: '#fff' } : undefined;
}

/** Longer ones take smaller letters: a word must not be cut. */
const LONG_LABEL = 11;

function Heading({ category, hue }: { category: string; hue: number }) {
  const { lang } = useLang();
  // Quality categories get a star and the warning colour in place of their hue.
  const isQuality = QUALITY_CATEGORIES.has(category);
  return (
    <h4
      style={isQuality ? undefined : categoryHeadingStyle(hue)}
      className={cx(
        'wrap-anywhere self-center font-semibold text-2xs leading-[13px]',
        isQuality && 'text-warning',
      )}
    >
      {isQuality && '★ '}
      {translateLabel(category, lang)}
    </h4>
  );
}

/** Sub-tags by category, one press each. Nothing moves when one is chosen. */
export function SubTagChips<Chip extends SubTagChip>({
  groups,
  hueOf,
  hasHeadings = true,
  color,
  textColor,
  isChosen,
  onPress,
}: SubTagChipsProps<Chip>) {
  const { lang } = useLang();
  const { fill, text } = namedTone({ color, textColor });

  // Quality and card chips keep their colours when chosen, so there only the tick and the bolder
  // letters tell the choice. The button's own colours mark a choice in the remaining categories,
  // and an unchosen chip there has no inline style.
  const lookOf = (chip: Chip, category: string, chosen: boolean): CSSProperties | undefined => {
    if (QUALITY_CATEGORIES.has(category)) return qualityChipStyle(chip.label);
    const chosenLook = { backgroundColor: fill, color: text, borderColor: 'transparent' };
    return cardStyle(category, chip.label) ?? (chosen ? chosenLook : undefined);
  };

  // With headings the grid has five columns, the first for the heading. Chips 0, 4 and 8 are
  // therefore sent to the second column: of six chips, four share the heading's row and the other
  // two start below the first chip, not below the heading.
  return (
    <div className="@container space-y-1.5">
      {groups.map(({ category, chips }) => (
        <section
          key={category}
          aria-label={translateLabel(category, lang)}
          className={cx(
            'grid gap-1',
            hasHeadings
              ? 'grid-cols-[3.75rem_repeat(4,minmax(0,1fr))] @min-[23rem]:grid-cols-[4rem_repeat(4,minmax(0,1fr))] @min-[28rem]:grid-cols-[5.5rem_repeat(4,minmax(0,1fr))]'
              : 'grid-cols-4',
          )}
        >
          {hasHeadings && <Heading category={category} hue={hueOf(category)} />}
          {chips.map((chip, index) => {
            const chosen = isChosen(chip, category);
            // The length is measured on the translated text, so the letter size can differ by
            // language: 11 characters still take the normal size, 12 the smaller one.
            const label = translateLabel(chip.label, lang);
            // The tick is positioned absolutely and takes no room in the chip, so choosing one
            // does not push its label aside.
            return (
              <button
                key={chip.id}
                type="button"
                title={label}
                aria-pressed={chosen}
                {...pressHandlers(() => onPress(chip, category))}
                style={lookOf(chip, category, chosen)}
                className={cx(
                  'relative flex min-h-7 min-w-0 touch-manipulation select-none items-center justify-center rounded-md border bg-secondary px-px text-center font-medium leading-3.25 hover:border-muted-foreground active:brightness-90 short:min-h-6.5',
                  hasHeadings && index % 4 === 0 && 'col-start-2',
                  QUALITY_CATEGORIES.has(category) && 'in-[.light]:text-foreground!',
                  label.length > LONG_LABEL ? 'text-2xs leading-3.25' : '@min-[23rem]:text-xs text-2xs',
                  chosen && 'font-semibold',
                )}
              >
                <span className="min-w-0">{label}</span>
                {chosen && (
                  <Check
                    aria-hidden
                    strokeWidth={4}
                    className="-end-1 -top-1 absolute size-3.5 rounded-full bg-primary p-0.5 text-primary-foreground"
                  />
                )}
              </button>
            );
          })}
        </section>
      ))}
    </div>
  );
}
