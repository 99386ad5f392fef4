/** So few lines join the page before them. */
const FEWEST_LINES = 2;

/** Cuts rows into as many pages as they need: each page takes so many lines. */
export function rowsOfPages<Row>(
  rows: readonly Row[],
  linesOfPage: number,
  linesOf: (row: Row) => number = () => 1,
): Row[][] {
  const pages: Row[][] = [];
  let free = 0;
  for (const row of rows) {
    const lines = linesOf(row);
    if (lines > free) {
      pages.push([]);
      free = linesOfPage;
    }
    pages.at(-1)!.push(row);
    free -= lines;
  }
  if (pages.length > 1 && linesOfPage - free <= FEWEST_LINES) {
    const last = pages.pop()!;
    pages.at(-1)!.push(...last);
  }
  return pages;
}
