/** The name with one place to break: where both lines get about the same length. */
export function inTwoLines(name: string): string {
  const words = name.trim().split(/\s+/);
  const lines = (count: number) =>
    [words.slice(0, count), words.slice(count)].map((line) => line.join('\u00a0'));
  const longest = (count: number) => Math.max(...lines(count).map(({ length }) => length));
  const counts = words.map((_, index) => index + 1);
  const best = counts.reduce((one, other) => (longest(other) <= longest(one) ? other : one));
  return lines(best).filter(Boolean).join(' ');
}
