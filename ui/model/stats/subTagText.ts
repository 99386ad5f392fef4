import type { SubTag } from '../../core/data/records';

// Sub-tags are read back from stored JSON that many writers fill: a field can be missing or a number, and the whole
// sub-tag null.
export const asText = (value: unknown) => (value == null ? '' : String(value));

/** The category as it is compared: trimmed, in lower case. */
export const categoryKey = (tag: SubTag): string => asText(tag?.category).trim().toLowerCase();

export const valueText = (tag: SubTag): string => asText(tag?.value).trim();
