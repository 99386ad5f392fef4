import type { Language, MatchEvent, SubTag } from '../core/data/records';
import { asUuidOrNull } from '../core/uuid';
import { buttonLabelOf } from './eventName';
import { isLiveSubTag, shownLiveSubTag } from './handballLive/liveEvents';
import { getReceiverId } from './matchEventRows';
import { type PlayerFields, type Players, playerById, playerLabel, playerLabelById } from './playerLabel';
import { asText } from './stats/subTagText';
import { translateLabel } from './uiLabels';

/**
 * Button label, category, value, count, each level in the order in which its keys were first met. Maps and not
 * records: records move keys such as "1" and "2" to the front.
 */
export type SubTagCountTree = Map<string, Map<string, Map<string, number>>>;

export interface SubTagCountRow {
  button: string;
  category: string;
  value: string;
  count: number;
}

/** Categories that hold positions and halves, which are shown as maps and columns instead. */
const HIDDEN_CATEGORIES: ReadonlySet<string> = new Set([
  'goal-x',
  'goal-y',
  'goalx',
  'goaly',
  'goalmouth',
  'half',
]);

/** Lists that come from files and other devices can hold anything. */
const recordsOf = (subTags: readonly SubTag[] | null | undefined): SubTag[] =>
  (subTags ?? []).filter((tag) => tag !== null && typeof tag === 'object');

const withoutUnderscores = (category: string) => category.replace(/^_+/, '');

export function receiverPlayerOf<P extends PlayerFields>(
  event: Pick<MatchEvent, 'receiverId' | 'subTags'>,
  players: Players<P>,
): P | null {
  return playerById(getReceiverId(recordsOf(event.subTags), event.receiverId), players);
}

export const isReceiverCategory = (category: string): boolean =>
  withoutUnderscores(asText(category).trim().toLowerCase()) === 'receiver';

/** Without a language the category keeps the words it is stored with. */
export function subTagCategoryLabel(category: string, language?: Language): string {
  if (isReceiverCategory(category)) return language === 'ar' ? 'المستلم' : 'Receiver';
  const name = withoutUnderscores(asText(category));
  // "PlayerOff" is how it is stored.
  return language ? translateLabel(name.replace(/(?<=[a-z])(?=[A-Z])/g, ' '), language) : name;
}

/** Whether a sub-tag says something to a reader: positions in the goal, for one, are only numbers. */
export function isDisplayableSubTag(category: string, value: string): boolean {
  const key = asText(category).trim().toLowerCase().replace(/\s+/g, '-');
  const text = asText(value).trim();
  if (!key || !text || HIDDEN_CATEGORIES.has(key) || isLiveSubTag(category)) return false;
  const isPercent = /^-?\d+(?:\.\d+)?$/.test(text) && Number(text) >= 0 && Number(text) <= 100;
  return !(isPercent && key.includes('goal'));
}

/** Whether anything was said about the event itself: who received the ball is told elsewhere. */
export const isSubTagged = ({ subTags }: Pick<MatchEvent, 'subTags'>): boolean =>
  recordsOf(subTags).some(
    ({ category, value }) => !isReceiverCategory(category) && isDisplayableSubTag(category, value),
  );

/** How often each sub-tag value was given, by button. Players stand under their labels. */
export function subTagCountTree(
  events: readonly Pick<MatchEvent, 'type' | 'eventLabel' | 'receiverId' | 'subTags'>[],
  players?: Players,
): SubTagCountTree {
  const labels = new Map((players ?? []).map((player) => [player.id, playerLabel(player, '')]));
  const tree: SubTagCountTree = new Map();
  const add = (button: string, category: string, value: string) => {
    const categories = entryOf(tree, button, () => new Map<string, Map<string, number>>());
    const values = entryOf(categories, category, () => new Map<string, number>());
    values.set(value, (values.get(value) ?? 0) + 1);
  };

  for (const event of events) {
    const button = buttonLabelOf(event);
    const subTags = recordsOf(event.subTags);
    const receivers = new Set([asText(event.receiverId).trim(), getReceiverId(subTags)?.trim()]);
    for (const id of receivers) {
      const label = id && labels.get(id);
      if (label) add(button, 'Receiver', label);
    }
    for (const tag of subTags) {
      const category = asText(tag.category) || 'Other';
      const value = asText(tag.value);
      if (isReceiverCategory(category) || !isDisplayableSubTag(category, value)) continue;
      const playerId = asUuidOrNull(value);
      const player = playerId && labels.get(playerId);
      if (!playerId) add(button, category, value);
      else if (player) add(button, withoutUnderscores(category), player);
    }
  }
  return tree;
}

function entryOf<K, V>(map: Map<K, V>, key: K, create: () => V): V {
  const known = map.get(key);
  if (known !== undefined) return known;
  const created = create();
  map.set(key, created);
  return created;
}

/** The most frequent first; equal counts by button. */
export function subTagCountRows(tree: SubTagCountTree): SubTagCountRow[] {
  const rows: SubTagCountRow[] = [];
  for (const [button, categories] of tree) {
    for (const [category, values] of categories) {
      for (const [value, count] of values) rows.push({ button, category, value, count });
    }
  }
  return rows.sort((a, b) => b.count - a.count || (a.button < b.button ? -1 : a.button > b.button ? 1 : 0));
}

/** A sub-tag as it is shown, players by their labels; null for one that is not shown. */
export function displaySubTag(
  category: string,
  value: string,
  players: Players,
  language?: Language,
): SubTag | null {
  const text = asText(value).trim();
  if (!text) return null;
  if (isLiveSubTag(category)) return shownLiveSubTag({ category, value: text }, language ?? 'en');
  if (isReceiverCategory(category) || asUuidOrNull(text)) {
    const label = playerLabelById(text, players);
    return label ? { category: subTagCategoryLabel(category, language), value: label } : null;
  }
  if (!isDisplayableSubTag(category, text)) return null;
  return {
    category: subTagCategoryLabel(category, language),
    value: language ? translateLabel(text, language) : text,
  };
}

/** The sub-tags to show, each once: a receiver is often stored in two ways. */
export function displaySubTags(
  subTags: readonly SubTag[] | null | undefined,
  players: Players,
  language: Language = 'en',
  { includeReceiver = true }: { includeReceiver?: boolean } = {},
): SubTag[] {
  const shown = new Map<string, SubTag>();
  for (const tag of recordsOf(subTags)) {
    if (!includeReceiver && isReceiverCategory(tag.category)) continue;
    const display = displaySubTag(tag.category, tag.value, players, language);
    const key = display && `${display.category}::${display.value}`;
    if (key && !shown.has(key)) shown.set(key, display);
  }
  return [...shown.values()];
}
