import type { DrawingElement, FollowMap } from '../drawingElement';
import { tiesOf } from './links';

const PREFIX = 'player:';

/**
 * The line with the players to whom it is tied among its own anchors: whoever lets it follow means them. To be asked and
 * changed, but not to be stored: `withoutTiedPlayers` gives each player his part.
 */
export function withTiedPlayers(line: DrawingElement, elements: readonly DrawingElement[]): DrawingElement {
  const ties = new Set(tiesOf(line));
  const players = elements.filter(({ id, follow }) => ties.has(id) && follow?.center);
  if (players.length === 0) return line;
  const anchors = players.map(({ id, follow }) => [PREFIX + id, follow!.center!] as const);
  return { ...line, follow: { ...line.follow, ...Object.fromEntries(anchors) } };
}

/** The drawings after such a line was changed. */
export function withoutTiedPlayers(
  elements: readonly DrawingElement[],
  line: DrawingElement,
): readonly DrawingElement[] {
  const { follow = {} } = line;
  const own: FollowMap = Object.fromEntries(
    Object.entries(follow).filter(([key]) => !key.startsWith(PREFIX)),
  );
  return elements.map((element) => {
    if (element.id === line.id) return line.follow ? { ...line, follow: own } : line;
    const center = follow[PREFIX + element.id];
    if (!center || center === element.follow?.center) return element;
    return {
      ...element,
      follow: { ...element.follow, center },
      // Who is lost earlier than the others shows no longer than that.
      endTime: Math.max(element.endTime ?? 0, center.track?.endT ?? 0),
    };
  });
}
