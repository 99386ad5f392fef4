interface Placed {
  id: string;
}

/**
 * Whoever reads a line must find it where it was: what is known keeps its place, and the new takes those that have
 * become free.
 */
export function withSteadyPlaces<Item extends Placed>(
  shown: readonly string[],
  items: readonly Item[],
): Item[] {
  const byId = new Map(items.map((item) => [item.id, item]));
  const fresh = items.filter(({ id }) => !shown.includes(id));
  const placed = shown.flatMap((id) => byId.get(id) ?? fresh.shift() ?? []);
  return [...placed, ...fresh];
}
