import type { ElementPoint } from '../../drawing/drawingElement';
import { distance } from '../../drawing/geometry/plane';

const SAME_CORNER_PX = 3;

/**
 * The corners of a chain, each once: a double-click that ends it has pressed twice at one spot. Of two that are one, a tie to
 * a player of the tactics layer stays.
 */
export function withoutDoublePoints(
  points: readonly ElementPoint[],
  nodeIds: readonly (string | null)[] = [],
): { points: ElementPoint[]; nodeIds: (string | null)[] } {
  const kept: { point: ElementPoint; id: string | null }[] = [];
  points.forEach((point, i) => {
    const id = nodeIds[i] ?? null;
    const last = kept.at(-1);
    if (last && distance(last.point, point) <= SAME_CORNER_PX) last.id ??= id;
    else kept.push({ point, id });
  });
  return { points: kept.map(({ point }) => point), nodeIds: kept.map(({ id }) => id) };
}
