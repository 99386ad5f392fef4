/** Stands behind a figure that has a limit, and cries out when it is exceeded. */
export const atMost = (value: number, limit: number): string =>
  value > limit ? `TOO MUCH: at most ${limit}` : `at most ${limit}`;
