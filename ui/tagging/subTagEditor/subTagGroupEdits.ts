/*
 * Builds changed copies of a board's sub-tag groups while leaving the list it is given as it was.
 * An edit finds its group by index and a value by its exact text, and hands back a list to pass to
 * the next edit. Text is trimmed on the way in, and names that differ only in case count as the
 * same.
 */
import type { SubTagGroup } from '../../model/tagPanel';

type Groups = readonly SubTagGroup[];

export const cloneSubTagGroups = (groups: Groups): SubTagGroup[] =>
  groups.map(({ category, values }) => ({ category, values: [...values] }));

/** As groups are stored. One without values stays: they are still to come. */
export const normalizeSubTagGroups = (groups: Groups): SubTagGroup[] =>
  groups.map(({ category, values }) => ({
    category: category.trim() || 'Other',
    // Boards from other versions hold numbers too.
    values: values.map((value) => String(value).trim()).filter(Boolean),
  }));

/**
 * Compares what would be stored, so ' Side ' equals 'Side', while another order of groups or
 * values counts as a change.
 */
export const sameSubTagGroups = (a: Groups, b: Groups): boolean =>
  JSON.stringify(normalizeSubTagGroups(a)) === JSON.stringify(normalizeSubTagGroups(b));

export const sameWord = (a: string, b: string) => a.trim().toLowerCase() === b.trim().toLowerCase();

/**
 * An index outside the list changes no group. The array is new even then, so identity doesn't tell
 * whether something changed.
 */
const withGroup = (groups: Groups, at: number, change: (group: SubTagGroup) => SubTagGroup) =>
  groups.map((group, index) => (index === at ? change(group) : group));

/*
 * The edits below get the text as it was typed. One that leads to nothing, or to a name that is already there,
 * changes nothing.
 */

export function addCategory(groups: Groups, name: string): Groups {
  const category = name.trim();
  if (!category || groups.some((group) => sameWord(group.category, category))) return groups;
  return [...groups, { category, values: [] }];
}

export function renameCategory(groups: Groups, at: number, name: string): Groups {
  // The group itself is left out, so that 'side' can become 'Side'.
  const isTaken = groups.some((group, index) => index !== at && sameWord(group.category, name));
  if (!name.trim() || isTaken) return groups;
  return withGroup(groups, at, ({ values }) => ({ category: name.trim(), values }));
}

export const deleteCategory = (groups: Groups, at: number): Groups =>
  groups.filter((_, index) => index !== at);

export const addValue = (groups: Groups, at: number, text: string): Groups =>
  withGroup(groups, at, (group) => {
    const value = text.trim();
    const isKnown = group.values.some((known) => sameWord(known, value));
    return !value || isKnown ? group : { ...group, values: [...group.values, value] };
  });

export const renameValue = (groups: Groups, at: number, value: string, text: string): Groups =>
  withGroup(groups, at, (group) => {
    const renamed = text.trim();
    // Only the exact old text is exempt: 'left' may become 'Left', unless another entry already
    // reads so.
    const isTaken = group.values.some((known) => known !== value && sameWord(known, renamed));
    if (!renamed || isTaken) return group;
    return { ...group, values: group.values.map((known) => (known === value ? renamed : known)) };
  });

export const deleteValue = (groups: Groups, at: number, value: string): Groups =>
  withGroup(groups, at, (group) => ({ ...group, values: group.values.filter((known) => known !== value) }));
