import type { DrawingElement } from '../drawingElement';

/** The players to whom a line is tied. */
export const tiesOf = ({ tactical }: DrawingElement): string[] =>
  [tactical?.startId, tactical?.endId, ...(tactical?.nodeIds ?? [])].filter((id) => typeof id === 'string');

/**
 * A copy tied to the copies of the players to whom the original is tied. Ties to others end: they would pull the copy
 * exactly over its original.
 */
export function withCopiedLinks(
  element: DrawingElement,
  copyIds: ReadonlyMap<string, string>,
): DrawingElement {
  if (!element.tactical) return element;
  const { startId, endId, nodeIds, ...tactical } = element.tactical;
  const copyOf = (id: string | null | undefined) => (id ? copyIds.get(id) : undefined);
  const start = copyOf(startId);
  const end = copyOf(endId);
  return {
    ...element,
    tactical: {
      ...tactical,
      ...(start && { startId: start }),
      ...(end && { endId: end }),
      ...(Array.isArray(nodeIds) && { nodeIds: nodeIds.map((id) => copyOf(id) ?? null) }),
    },
  };
}
