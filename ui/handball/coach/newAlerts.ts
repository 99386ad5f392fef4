import type { HbLiveAlert } from '../../model/handballLive/alerts';

/** A count that grows: not the number of a player, of a zone or of a system. */
const COUNT = /(?<![#\w-])\d+(?=[ .])/g;

/** What it is about: an insight stays the same one while its counts grow and others come before it. */
export const topicOf = ({ id, textEn }: HbLiveAlert): string =>
  id.startsWith('ins-') ? textEn.replace(COUNT, '') : id;

export interface SeenAlerts {
  topics: readonly string[];
  /** Those that came last. */
  newest: readonly string[];
}

/** What was there when the screen opened is not new. */
export function seeAlerts(before: SeenAlerts | null, alerts: readonly HbLiveAlert[]): SeenAlerts {
  const topics = alerts.map(topicOf);
  if (!before) return { topics, newest: [] };
  const added = topics.filter((topic) => !before.topics.includes(topic));
  return { topics, newest: added.length > 0 ? added : before.newest };
}
