import type { Language, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../../model/cleanLabel';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { RECEIVER_CATEGORY } from '../../model/matchEventRows';
import { isFastTag } from '../../model/panelScope';
import { translateCleanLabel, translateEventLabel, translateLabel } from '../../model/uiLabels';
import type { SearchTexts } from '../../session/eventList/useEventList';

export type SideFilter = 'all' | TeamSide;

interface LabelCount {
  label: string;
  count: number;
}

const TOP_LABELS = 6;
const SHOWN_SUB_TAGS = 5;

/** Clips cut with one key mean something to the analyst alone. */
export const listedEvents = (events: readonly MatchEvent[]) => events.filter((event) => !isFastTag(event));

export const sideOf = ({ teamId }: MatchEvent): TeamSide => (teamId === 'away' ? 'away' : 'home');

export const liveEventLabel = ({ eventLabel, type }: MatchEvent, lang: Language): string =>
  translateLabel(eventLabel, lang) ||
  translateEventLabel(type, lang, cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type));

export const eventsOfSide = (events: readonly MatchEvent[], side: SideFilter) =>
  side === 'all' ? events : events.filter((event) => sideOf(event) === side);

/** What one side did most, and how much it did. `events` are in the order of the match. */
export function sideSummary(events: readonly MatchEvent[], side: TeamSide, lang: Language) {
  const ofSide = eventsOfSide(events, side);
  const counts = new Map<string, number>();
  for (const event of ofSide) {
    const label = liveEventLabel(event, lang);
    counts.set(label, (counts.get(label) ?? 0) + 1);
  }
  const top = [...counts]
    .map(([label, count]): LabelCount => ({ label, count }))
    .sort((a, b) => b.count - a.count)
    .slice(0, TOP_LABELS);
  return { count: ofSide.length, top };
}

/** Board and sub-tags, as quiet text behind the event. */
export const eventDetails = ({ panelName, subTags }: MatchEvent, lang: Language): string[] => [
  ...(panelName ? [translateLabel(panelName, lang)] : []),
  ...(subTags ?? [])
    .filter(({ category, value }) => category !== RECEIVER_CATEGORY && value)
    .slice(0, SHOWN_SUB_TAGS)
    .map(({ value }) => translateCleanLabel(String(value), lang)),
];

/** What a search of the viewer finds an event by. */
export const liveSearchTexts = (
  events: readonly MatchEvent[],
  players: ReadonlyMap<string, Player>,
  lang: Language,
): SearchTexts =>
  new Map(
    events.map((event) => {
      const name = players.get(event.playerId)?.name;
      const texts = [liveEventLabel(event, lang), name, event.panelName, event.notes];
      return [event.id, texts.filter(Boolean).join('\n').toLowerCase()];
    }),
  );

export const newestFirst = (events: readonly MatchEvent[]) => [...events].reverse();
