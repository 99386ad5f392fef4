/*
 * Holds the rules of the player's event filter: how its parts reset each other, which events pass,
 * and which choices the selects offer. Matching and offering read categories and values from the
 * tags in the same way, so a choice found in the events also finds them again.
 */
import type { Language, MatchEvent, Player, SubTag } from '../../core/data/records';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { asText } from '../../model/stats/subTagText';
import { displaySubTag, isReceiverCategory, subTagCategoryLabel } from '../../model/subTagStats';

/** Which of a player's events are looked at; each part is "all" or one choice. */
export interface PlayerEventFilter {
  type: string;
  category: string;
  /** As it is stored. */
  value: string;
}

export interface FilterChoice {
  value: string;
  label: string;
}

export const ALL = 'all';
export const NO_FILTER: PlayerEventFilter = { type: ALL, category: ALL, value: ALL };

export const isFilterActive = ({ type, category, value }: PlayerEventFilter): boolean =>
  type !== ALL || category !== ALL || value !== ALL;

/** What was asked of the events of one type says nothing about another. */
export const withType = (type: string): PlayerEventFilter => ({ ...NO_FILTER, type });
/**
 * Drops the value, because it belonged to the category before.
 */
export const withCategory = ({ type }: PlayerEventFilter, category: string): PlayerEventFilter => ({
  type,
  category,
  value: ALL,
});

/**
 * Tags without a category are gathered under Other, for matching as well as for the choices.
 */
const categoryOf = (tag: SubTag) => asText(tag?.category) || 'Other';

/**
 * Category and value must be met by the same tag: an event with Outcome "Goal" and Type "Header"
 * doesn't pass for Outcome "Header". Without a category the value is ignored.
 */
function passes({ type, subTags }: MatchEvent, filter: PlayerEventFilter): boolean {
  if (filter.type !== ALL && type !== filter.type) return false;
  if (filter.category === ALL) return true;
  return (subTags ?? []).some(
    (tag) =>
      categoryOf(tag) === filter.category && (filter.value === ALL || asText(tag?.value) === filter.value),
  );
}

export const filterPlayerEvents = (events: readonly MatchEvent[], filter: PlayerEventFilter): MatchEvent[] =>
  events.filter((event) => passes(event, filter));

const byText = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

/** A filter outlives the player it was set for: what is chosen can always be seen. */
const withChosen = (found: ReadonlySet<string>, chosen: string) =>
  chosen === ALL ? found : new Set(found).add(chosen);

/** What each part of the filter can be set to. */
export function filterChoices(
  events: readonly MatchEvent[],
  filter: PlayerEventFilter,
  players: readonly Player[],
  lang: Language,
): Record<keyof PlayerEventFilter, FilterChoice[]> {
  // Types come from all events, while categories and values come from events of the chosen type.
  const types = new Set(events.map(({ type }) => type));
  const subTags = events
    .filter(({ type }) => filter.type === ALL || type === filter.type)
    .flatMap((event) => event.subTags ?? []);
  const categories = new Set(subTags.map(categoryOf).filter((category) => !isReceiverCategory(category)));
  // Values without a text to show are not offered. One that is already chosen stays in the list
  // under its stored text.
  const shownValue = (value: string) => displaySubTag(filter.category, value, players, lang)?.value;
  const values = new Set(
    subTags
      .filter((tag) => categoryOf(tag) === filter.category)
      .map((tag) => asText(tag?.value))
      .filter(shownValue),
  );
  // Sorts by stored value; the value list is then sorted again by label, as its labels can differ
  // from what is stored.
  const choices = (found: ReadonlySet<string>, chosen: string, labelOf: (value: string) => string) =>
    [...withChosen(found, chosen)].sort(byText).map((value) => ({ value, label: labelOf(value) }));
  return {
    type: choices(types, filter.type, (type) => eventTypeDisplayLabel(type, lang)),
    category: choices(categories, filter.category, (category) => subTagCategoryLabel(category, lang)),
    value: choices(values, filter.value, (value) => shownValue(value) ?? value).sort((a, b) =>
      byText(a.label, b.label),
    ),
  };
}
