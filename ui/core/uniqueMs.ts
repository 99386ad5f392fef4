let last = 0;

/** The present time for ids: two made in the same millisecond differ. */
export function uniqueMs(): number {
  last = Math.max(Date.now(), last + 1);
  return last;
}
