import type { MatchEvent, SubTag } from '../../core/data/records';

// Sub-tags are read back from stored JSON that many writers fill: a field can be missing or a number, and the whole
// sub-tag null.
export const asText = (value: unknown) => (value == null ? '' : String(value));

/** The category as it is compared: trimmed, in lower case. */
export const categoryKey = (tag: SubTag): string => asText(tag?.category).trim().toLowerCase();

export const valueText = (tag: SubTag): string => asText(tag?.value).trim();

type Tagged = Pick<MatchEvent, 'subTags'>;

const QUALITY_CATEGORIES: readonly string[] = ['quality', 'effect', 'progression', 'جودة'];

/** Each sub-tag as "category value". */
export const subTagTexts = ({ subTags }: Tagged): string[] =>
  (subTags ?? []).map((tag) => `${asText(tag?.category)} ${asText(tag?.value)}`);

export const hasSubTagText = (event: Tagged, pattern: RegExp): boolean =>
  subTagTexts(event).some((text) => pattern.test(text));

/** The value of the first sub-tag of such a category; an empty one hides those that follow. */
export function subTagValueOf({ subTags }: Tagged, category: RegExp): string | undefined {
  const tag = subTags?.find((one) => category.test(categoryKey(one)));
  return (tag && valueText(tag)) || undefined;
}

/** What boards of all ages say about how good an action was. */
export const qualityTagMatches = ({ subTags }: Tagged, pattern: RegExp): boolean =>
  (subTags ?? []).some(
    (tag) => pattern.test(valueText(tag)) && QUALITY_CATEGORIES.includes(categoryKey(tag)),
  );
