import { Plus, X } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { Select } from '../../core/controls/Select';
import type { Player, SubTag } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { playerLabelIn } from '../../model/playerLabel';
import { subTagCategoryLabel } from '../../model/subTagStats';
import type { SubTagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { isSubstitute } from './substitutes';

interface SubTagRowsProps {
  subTags: readonly SubTag[];
  onChange: (subTags: SubTag[]) => void;
  /** What the event's type offers. */
  groups: readonly SubTagGroup[];
  /** Who can have gone off, or come on. */
  squad: readonly Player[];
}

/** What an event carries stays to choose, also where its type does not offer it any more. */
const withOwn = (offered: readonly string[], own: string) =>
  !own || offered.includes(own) ? offered : [own, ...offered];

const firstOf = (group: SubTagGroup): SubTag => ({
  category: group.category,
  value: group.values[0] ?? '',
});

export function SubTagRows({ subTags, onChange, groups, squad }: SubTagRowsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const groupOf = (category: string): SubTagGroup =>
    groups.find((group) => group.category === category) ?? { category, values: [] };
  const valuesOf = (category: string, value: string) =>
    isSubstitute(category)
      ? squad.map((player) => ({ value: player.id, label: <bdi>{playerLabelIn(player, lang)}</bdi> }))
      : withOwn(groupOf(category).values, value).map((text) => ({
          value: text,
          label: translateLabel(text, lang),
        }));
  return (
    <section>
      <header className="flex min-h-7 items-center justify-between font-medium text-muted-foreground text-xs">
        {pick('Sub-tags', 'التاجات الفرعية')}
        {groups[0] && (
          <Button
            size="sm"
            variant="ghost"
            icon={<Plus />}
            onClick={() => onChange([...subTags, firstOf(groups[0]!)])}
          >
            {pick('Add', 'إضافة')}
          </Button>
        )}
      </header>
      {subTags.length === 0 && (
        <p className="text-muted-foreground text-xs">{pick('No sub-tags', 'لا توجد تاجات فرعية')}</p>
      )}
      <ul className="space-y-1.5">
        {subTags.map((subTag, index) => {
          const { category, value } = subTag;
          const categories = withOwn(
            groups.map((group) => group.category),
            category,
          );
          return (
            <li key={index} className="flex items-center gap-1">
              <Select
                label={pick('Category', 'الفئة')}
                value={category}
                options={categories.map((text) => ({ value: text, label: subTagCategoryLabel(text, lang) }))}
                onChange={(next) => onChange(subTags.with(index, firstOf(groupOf(next))))}
              />
              <Select
                label={pick('Value', 'القيمة')}
                value={value}
                options={valuesOf(category, value)}
                placeholder="—"
                onChange={(next) => onChange(subTags.with(index, { category, value: next }))}
              />
              <IconButton
                size="sm"
                icon={<X />}
                label={pick('Remove', 'إزالة')}
                onClick={() => onChange(subTags.toSpliced(index, 1))}
              />
            </li>
          );
        })}
      </ul>
    </section>
  );
}
