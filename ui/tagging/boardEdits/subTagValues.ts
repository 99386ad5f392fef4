import type { SubTagGroup, TagButtonConfig } from '../../model/tagPanel';
import { addCategory, addValue, deleteValue, renameValue, sameWord } from '../subTagEditor/subTagGroupEdits';

type Groups = readonly SubTagGroup[];

/** Under which category the caption of a sub-tag button counts. */
export const categoryOf = ({ subCategory }: Pick<TagButtonConfig, 'subCategory'>): string =>
  subCategory?.trim() || 'Type';

const placeOf = (groups: Groups, category: string) =>
  groups.findIndex((group) => sameWord(group.category, category));

export function withValue(groups: Groups, category: string, value: string): Groups {
  const known = addCategory(groups, category);
  return addValue(known, placeOf(known, category), value);
}

/** A category goes with its last value. */
export function withoutValue(groups: Groups, category: string, value: string): Groups {
  const at = placeOf(groups, category);
  const stored = groups[at]?.values.find((known) => sameWord(known, value));
  if (stored === undefined) return groups;
  return deleteValue(groups, at, stored).filter(({ values }, index) => index !== at || values.length > 0);
}

interface Value {
  category: string;
  value: string;
}

/** Other values stay, and so does the place of this one within its category. */
export function withChangedValue(groups: Groups, from: Value, to: Value): Groups {
  const at = placeOf(groups, from.category);
  const stored = groups[at]?.values.find((known) => sameWord(known, from.value));
  if (stored !== undefined && sameWord(from.category, to.category)) {
    return renameValue(groups, at, stored, to.value);
  }
  return withValue(withoutValue(groups, from.category, from.value), to.category, to.value);
}
