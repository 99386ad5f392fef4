/*
 * Groups a list of events into report pages and counts what was tagged on each. A page is built
 * per button first and then per remaining event type, and both go through one helper that drops
 * empty pages and repeated keys. The counting of tags, receivers and actors shares one small
 * tally, which adds up by key and sorts by frequency. Nothing is kept between calls.
 */
import type { ReportButton } from '../../boards/reportButtons';
import type { Language, MatchEvent, Player } from '../../core/data/records';
import { eventDisplayName } from '../../model/eventName';
import { buttonMatcher } from '../../model/panelScope';
import { type OutcomeClass, outcomeClassOf } from '../../model/stats/outcomes';
import { displaySubTag, isReceiverCategory, receiverPlayerOf } from '../../model/subTagStats';
import { translateCleanLabel } from '../../model/uiLabels';

/** How often something was recorded, and how often with a successful or an unsuccessful event. */
export interface Tally {
  /**
   * Counts every outcome, so it can exceed ok plus fail: three successes, one failure and one
   * neutral event give n 5, ok 3, fail 1.
   */
  n: number;
  ok: number;
  fail: number;
}

export interface SubTagTallyRow extends Tally {
  category: string;
  value: string;
}

export interface PlayerTallyRow extends Tally {
  player: Player;
}

/** One main button of the board with what was said about its events. */
export interface EventPageData {
  key: string;
  title: string;
  events: MatchEvent[];
  subs: SubTagTallyRow[];
  receivers: PlayerTallyRow[];
}

type Events = readonly MatchEvent[];
type Players = readonly Player[];

/**
 * Limits the actors only; receivers are listed in full.
 */
const MOST_ACTORS = 8;

/** Rows by key, in the order in which they were first met. */
function createTally<Row extends object>() {
  const rows = new Map<string, Row & Tally>();
  return {
    add(key: string, row: () => Row, outcome: OutcomeClass) {
      // The row function runs only when a key is new. Its result is copied into a fresh object,
      // which later calls then change in place.
      const tally = rows.get(key) ?? { ...row(), n: 0, ok: 0, fail: 0 };
      rows.set(key, tally);
      tally.n += 1;
      if (outcome === 'success') tally.ok += 1;
      if (outcome === 'fail') tally.fail += 1;
    },
    // Sorting is stable, so rows with equal counts stay in the order in which they were first met.
    mostFirst: () => [...rows.values()].sort((a, b) => b.n - a.n),
  };
}

/** What was said about the events; who received them stands apart. */
export function subTagTally(events: Events, players: Players, lang: Language): SubTagTallyRow[] {
  const tally = createTally<Pick<SubTagTallyRow, 'category' | 'value'>>();
  for (const event of events) {
    const outcome = outcomeClassOf(event);
    for (const tag of event.subTags ?? []) {
      // Receivers are skipped here because receiverTally counts them as players.
      if (!tag || isReceiverCategory(tag.category)) continue;
      const shown = displaySubTag(tag.category, tag.value, players, lang);
      // The key is made of the displayed texts, so different raw tags that read the same are
      // merged into one row. A tag that occurs twice on one event counts twice.
      if (shown) tally.add(`${shown.category}::${shown.value}`, () => shown, outcome);
    }
  }
  const inOrder = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);
  // The count is compared again so that the category decides only between ties.
  return tally.mostFirst().sort((a, b) => b.n - a.n || inOrder(a.category, b.category));
}

function playerTally(events: Events, playerOf: (event: MatchEvent) => Player | null | undefined) {
  const tally = createTally<{ player: Player }>();
  for (const event of events) {
    const player = playerOf(event);
    // Events whose player cannot be found are left out of the tally.
    if (player) tally.add(player.id, () => ({ player }), outcomeClassOf(event));
  }
  return tally.mostFirst();
}

export const receiverTally = (events: Events, players: Players): PlayerTallyRow[] =>
  playerTally(events, (event) => receiverPlayerOf(event, players));

/** Who made the events, the busiest first. */
export function actorTally(events: Events, players: Players): PlayerTallyRow[] {
  const byId = new Map(players.map((player) => [player.id, player]));
  // The cut comes after the sort, so the least active are the ones dropped.
  return playerTally(events, ({ playerId }) => byId.get(playerId)).slice(0, MOST_ACTORS);
}

/** A page for each main button with events, and for each type that has no button; the fullest first. */
export function buildEventPages(
  buttons: readonly ReportButton[],
  events: Events,
  lang: Language,
  players: Players,
): EventPageData[] {
  const pages = new Map<string, EventPageData>();
  const add = (type: string, title: string, own: MatchEvent[]) => {
    const key = `main:${type.toLowerCase()}`;
    // The first page for a key wins. Keys are in lower case, so types that differ only in case
    // share one.
    if (own.length === 0 || pages.has(key)) return;
    const subs = subTagTally(own, players, lang);
    pages.set(key, { key, title, events: own, subs, receivers: receiverTally(own, players) });
  };
  for (const button of buttons) {
    const { eventType, label, locationMode } = button;
    if (!eventType || !label?.trim() || locationMode === 'none') continue;
    add(eventType, translateCleanLabel(label, lang), events.filter(buttonMatcher(button)));
  }
  // Runs after the buttons, so a button's own label takes precedence over the general event name.
  for (const type of new Set(events.map((event) => event.type))) {
    const own = type ? events.filter((event) => event.type === type) : [];
    if (own[0]) add(type, eventDisplayName(own[0], lang), own);
  }
  return [...pages.values()].sort((a, b) => b.events.length - a.events.length);
}
