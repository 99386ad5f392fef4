/**
 * Yields consecutive slices lazily: five items by 2 give 2, 2 and 1.
 */
export function* batches<Item>(items: readonly Item[], size: number) {
  for (let start = 0; start < items.length; start += size) yield items.slice(start, start + size);
}
