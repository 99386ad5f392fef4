export const median = (values: readonly number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!;

const ROUNDS = 25;

/** How long some work takes that answers at once. */
export const medianMs = (work: () => unknown): number =>
  median(
    Array.from({ length: ROUNDS }, () => {
      const startedAt = performance.now();
      work();
      return performance.now() - startedAt;
    }),
  );
