/*
 * Turns a player's events and the buttons of a board into rows with outcomes, half counts and
 * sub-tags. Half markers are removed first; then the events are split by half, each usable button
 * claims its own, and the unclaimed are gathered by label, so that an event without a button still
 * gets a row. Both kinds of row go through one builder and are finally parted by whether they have
 * events.
 */
import type { ReportButton } from '../../boards/reportButtons';
import type { MatchEvent, Player } from '../../core/data/records';
import { cleanLabel } from '../../model/cleanLabel';
import { eventTypeEntry } from '../../model/eventTypes';
import { buttonMatcher } from '../../model/panelScope';
import { withoutHalfMarkers } from '../../model/stats/halfMarkers';
import { splitByHalf } from '../../model/stats/halves';
import { type OutcomeStats, outcomeStats } from '../../model/stats/outcomes';
import { isLocated } from '../../model/stats/zones';
import { isDisplayableSubTag, isSubTagged, subTagCountTree } from '../../model/subTagStats';

interface SubTagValues {
  category: string;
  /** The most frequent first; a value that the template offers and nobody logged counts 0. */
  values: { value: string; count: number }[];
}

export interface DossierTagRow {
  /**
   * Must be unique within a list, since the rows are drawn and opened by it.
   */
  key: string;
  label: string;
  eventType?: string;
  events: MatchEvent[];
  stats: OutcomeStats;
  /**
   * An event that the split puts in neither half counts in neither, so `h1` and `h2` need not add
   * up to `events.length`.
   */
  h1: number;
  h2: number;
  subTags: SubTagValues[];
}

export interface ScoutingDossierData {
  usedTags: DossierTagRow[];
  /** Buttons of the board that the player has no event of. */
  unusedTags: DossierTagRow[];
  /**
   * Counted over the events, not summed over the rows: an event claimed by two buttons is in two
   * rows but counts once here.
   */
  totals: OutcomeStats & { located: number; withSubTags: number };
}

const byText = (a: string, b: string) => a.localeCompare(b);

/** What was logged with one kind of event, with all that could have been. */
export function subTagValueRows(
  eventType: string | undefined,
  counts: ReadonlyMap<string, ReadonlyMap<string, number>>,
): SubTagValues[] {
  // Empty when the type is missing, unknown or has no sub-tags; then just the logged categories
  // remain.
  const template: Readonly<Record<string, readonly string[]>> =
    (eventType && eventTypeEntry(eventType)?.subTags) || {};
  // The union keeps logged categories that the template lacks and adds template categories that
  // nobody logged.
  const categories = new Set([...counts.keys(), ...Object.keys(template)]);
  return [...categories]
    .filter((category) => isDisplayableSubTag(category, 'x'))
    .sort(byText)
    .map((category) => {
      const counted = counts.get(category);
      // With A logged twice and a template of B and A, this gives A 2 and B 0. Equal counts are
      // then ordered by text.
      const values = new Set([...(counted?.keys() ?? []), ...(template[category] ?? [])]);
      return {
        category,
        values: [...values]
          .map((value) => ({ value, count: counted?.get(value) ?? 0 }))
          .sort((a, b) => b.count - a.count || byText(a.value, b.value)),
      };
    })
    .filter(({ values }) => values.length > 0);
}

/** Of one row: whatever its events are called, they count together. */
function subTagCounts(events: readonly MatchEvent[], players: readonly Player[]) {
  // The count tree is keyed by label, so one shared label merges all events into one branch.
  // Copies keep the real labels intact.
  const together = events.map((event) => ({ ...event, eventLabel: 'row' }));
  return subTagCountTree(together, players).get('row') ?? new Map<string, Map<string, number>>();
}

export interface DossierInput {
  events: readonly MatchEvent[];
  buttons: readonly Pick<ReportButton, 'id' | 'label' | 'eventType'>[];
  players: readonly Player[];
  /** Brings the markers that tell where a half begins. */
  allEvents?: readonly MatchEvent[];
}

export function buildScoutingDossier(input: DossierInput): ScoutingDossierData {
  const { buttons, players } = input;
  // Done before anything is counted, so that markers enter neither rows nor totals.
  const events = withoutHalfMarkers(input.events);
  // The markers were just taken out of `events`, so the split can see them only through
  // `allEvents`.
  const scope = input.allEvents ?? events;
  const halves = splitByHalf(events, scope);
  // Looked up by object identity: rows must hold the very objects that were split, not copies.
  const h1 = new Set(halves.h1);
  const h2 = new Set(halves.h2);

  const rowOf = (key: string, label: string, eventType: string | undefined, own: MatchEvent[]) => ({
    key,
    label: cleanLabel(label),
    eventType,
    events: own,
    stats: outcomeStats(own),
    h1: own.filter((event) => h1.has(event)).length,
    h2: own.filter((event) => h2.has(event)).length,
    subTags: subTagValueRows(eventType, subTagCounts(own, players)),
  });

  // Keeps claimed events out of the rows by label. It does not stop a second button from claiming
  // the same event.
  const matched = new Set<MatchEvent>();
  // Buttons labelled with nothing or only digits, such as "12", get no row; their events go on to
  // the rows by label unless another button claims them.
  const ofButtons = buttons
    .filter(({ label }) => !/^\d*$/.test(label.trim()))
    .map((button) => {
      const own = events.filter(buttonMatcher(button));
      for (const event of own) matched.add(event);
      return rowOf(button.id || button.eventType || button.label, button.label, button.eventType, own);
    });
  // A Map keeps the order of insertion, so these rows follow the first event of each label.
  const others = new Map<string, MatchEvent[]>();
  for (const event of events) {
    if (matched.has(event)) continue;
    const label = event.eventLabel || event.type;
    others.set(label, [...(others.get(label) ?? []), event]);
  }
  // The prefix keeps these keys apart from those of the buttons. The first event's type picks the
  // sub-tag template for the whole group.
  const rows: DossierTagRow[] = [
    ...ofButtons,
    ...Array.from(others, ([label, own]) => rowOf(`orphan-${label}`, label, own[0]?.type, own)),
  ];
  return {
    usedTags: rows.filter((row) => row.events.length > 0),
    unusedTags: rows.filter((row) => row.events.length === 0),
    totals: {
      ...outcomeStats(events),
      located: events.filter(isLocated).length,
      withSubTags: events.filter(isSubTagged).length,
    },
  };
}
