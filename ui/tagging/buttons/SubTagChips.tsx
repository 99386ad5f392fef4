import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { SubTagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { pressHandlers } from './pressHandlers';
import {
  categoryHeadingStyle,
  QUALITY_CATEGORIES,
  QUALITY_HEADING_STYLE,
  qualityChipStyle,
} from './subTagColors';

export interface SubTagChip {
  id: string;
  label: string;
}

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

// Few values share the whole row: the larger a chip, the surer the press.
const COLUMNS: Readonly<Record<number, string>> = { 1: 'grid-cols-2', 2: 'grid-cols-2', 3: 'grid-cols-3' };

interface SubTagChipsProps<Chip extends SubTagChip> {
  groups: readonly SubTagChipGroup<Chip>[];
  hueOf: (category: string) => number;
  /** The colours of the button that the sub-tags belong to. */
  color: string;
  textColor: string;
  isChosen: (chip: Chip, category: string) => boolean;
  onPress: (chip: Chip, category: string) => void;
}

function cardStyle(category: string, value: string): CSSProperties | undefined {
  if (category.trim().toLowerCase() !== 'card') return undefined;
  if (/yellow/i.test(value)) return { backgroundColor: '#facc15', color: '#1c1917' };
  return /red/i.test(value) ? { backgroundColor: '#dc2626', color: '#fff' } : undefined;
}

function Heading({ category, hue }: { category: string; hue: number }) {
  const { lang } = useLang();
  const isQuality = QUALITY_CATEGORIES.has(category);
  return (
    <h4
      style={isQuality ? QUALITY_HEADING_STYLE : categoryHeadingStyle(hue)}
      className={cx(
        'w-fit max-w-full truncate rounded-sm border px-1.5 font-semibold text-2xs',
        isQuality && 'in-[.light]:text-foreground!',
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
  color,
  textColor,
  isChosen,
  onPress,
}: SubTagChipsProps<Chip>) {
  const { lang } = useLang();

  const lookOf = (chip: Chip, category: string, chosen: boolean): CSSProperties | undefined => {
    if (QUALITY_CATEGORIES.has(category)) return qualityChipStyle(chip.label);
    const chosenLook = { backgroundColor: color, color: textColor || '#fff' };
    return cardStyle(category, chip.label) ?? (chosen ? chosenLook : undefined);
  };

  return (
    <div className="@container space-y-1">
      {groups.map(({ category, chips }) => (
        <section
          key={category}
          className={cx(
            'grid items-center gap-x-2 gap-y-1 rounded-md border border-transparent p-1',
            chips.length <= 2
              ? '@3xs:grid-cols-[4.5rem_1fr] @sm:grid-cols-[5.25rem_1fr]'
              : '@sm:grid-cols-[5.25rem_1fr]',
            QUALITY_CATEGORIES.has(category) && 'border-amber-500/40 bg-amber-500/5',
          )}
        >
          <Heading category={category} hue={hueOf(category)} />
          <div className={cx('grid gap-1', COLUMNS[chips.length] ?? 'grid-cols-4')}>
            {chips.map((chip) => {
              const chosen = isChosen(chip, category);
              const label = translateLabel(chip.label, lang);
              return (
                <button
                  key={chip.id}
                  type="button"
                  title={label}
                  aria-pressed={chosen}
                  {...pressHandlers(() => onPress(chip, category))}
                  style={lookOf(chip, category, chosen)}
                  className={cx(
                    'relative flex min-h-9 touch-manipulation items-center justify-center rounded-md border bg-surface-2 px-0.5 py-0.5 text-center font-medium text-2xs leading-tight hover:border-muted-foreground active:brightness-90',
                    QUALITY_CATEGORIES.has(category) && 'in-[.light]:text-foreground!',
                    chosen && 'font-bold ring-2 ring-primary ring-offset-1 ring-offset-card',
                  )}
                >
                  <span className="line-clamp-2 min-w-0">{label}</span>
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
          </div>
        </section>
      ))}
    </div>
  );
}
