import type { Language, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import { asUuidOrNull } from '../../core/uuid';
import { eventDisplayLabel } from '../../model/eventListFilters';
import { isHandballLiveEvent, shirtOfPlayerId, sideOf } from '../../model/handballLive/liveEvents';
import { setReceiverSubTag } from '../../model/matchEventRows';
import { isFastTag } from '../../model/panelScope';
import { shirtNumberOf } from '../../model/playerLabel';
import { displaySubTag, isReceiverCategory } from '../../model/subTagStats';
import { translateLabel, translateSequenceLabel } from '../../model/uiLabels';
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

/** As its button was, also where that ends in a number: "Zone 14". */
export const liveEventLabel = (event: MatchEvent, lang: Language): string =>
  translateSequenceLabel(eventDisplayLabel(event), lang);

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

/** Who did it: a number and a name, one of them, or nobody. */
export function eventPlayer({ playerId }: MatchEvent, players: readonly Player[]) {
  const player = players.find(({ id }) => id === playerId);
  return { shirt: player ? shirtNumberOf(player, '') : shirtOfPlayerId(playerId), name: player?.name };
}

/** Board and sub-tags, as quiet text behind the event. */
export function eventDetails(event: MatchEvent, players: readonly Player[], lang: Language): string[] {
  const details = new Set<string>();
  for (const { category, value } of setReceiverSubTag(event.subTags, event.receiverId)) {
    const shown = displaySubTag(category, value, players, lang);
    // The minute was typed: the one in front of the row knows better.
    if (!shown || category === 'Minute') continue;
    // Most words tell by themselves what they answer. Numbers and players don't.
    const isWord = /\p{L}/u.test(shown.value) && !isReceiverCategory(category) && !asUuidOrNull(value);
    details.add(isWord ? shown.value : `${shown.category}: ${isolated(shown.value)}`);
  }
  const subTags = [...details].slice(0, SHOWN_SUB_TAGS);
  // All events of a match that is tagged live are of one board.
  const board = isHandballLiveEvent(event) ? '' : translateLabel(event.panelName, lang);
  return board ? [board, ...subTags] : subTags;
}

/** What a search of the viewer finds an event by: all that its row shows. */
export const liveSearchTexts = (
  events: readonly MatchEvent[],
  players: readonly Player[],
  lang: Language,
): SearchTexts =>
  new Map(
    events.map((event) => {
      const { shirt, name } = eventPlayer(event, players);
      const details = eventDetails(event, players, lang);
      const { panelName, notes } = event;
      const texts = [liveEventLabel(event, lang), shirt && `#${shirt}`, name, ...details, panelName, notes];
      return [event.id, texts.filter(Boolean).join('\n').toLowerCase()];
    }),
  );

export const newestFirst = (events: readonly MatchEvent[]) => [...events].reverse();
