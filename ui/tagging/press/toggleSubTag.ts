import type { SubTag } from '../../core/data/records';

export const hasSubTag = (subTags: readonly SubTag[], category: string, value: string): boolean =>
  subTags.some((tag) => tag.category === category && tag.value === value);

/** One value a category: the same value goes, another takes its place, a new category comes last. */
export function toggleSubTag(subTags: readonly SubTag[], category: string, value: string): SubTag[] {
  const at = subTags.findIndex((tag) => tag.category === category);
  if (at < 0) return [...subTags, { category, value }];
  return subTags[at]!.value === value
    ? subTags.filter((_, index) => index !== at)
    : subTags.map((tag, index) => (index === at ? { category, value } : tag));
}
