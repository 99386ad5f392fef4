import type { MatchEvent } from '../../core/data/records';

type Fields = Partial<Omit<MatchEvent, 'subTags'>>;

/** An event of one home player; `tags` are sub-tags by category. */
export function event(type: string, tags: Record<string, string> = {}, fields: Fields = {}): MatchEvent {
  const subTags = Object.entries(tags).map(([category, value]) => ({ category, value }));
  return { id: type, type, timestamp: 0, playerId: 'p1', teamId: 'home', subTags, ...fields };
}

export const times = (
  count: number,
  type: string,
  tags?: Record<string, string>,
  fields?: Fields,
): MatchEvent[] => Array.from({ length: count }, () => event(type, tags, fields));
