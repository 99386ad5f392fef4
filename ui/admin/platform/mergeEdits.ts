import { isRecord, type JsonRecord } from '../../core/isRecord';

const textOf = (value: unknown) => JSON.stringify(value);
export const isSame = (one: unknown, other: unknown) => textOf(one) === textOf(other);

/** What is in one list and not in the other. */
const only = (list: readonly unknown[], other: readonly unknown[]) => {
  const known = new Set(other.map(textOf));
  return list.filter((item) => !known.has(textOf(item)));
};

/**
 * Lays one's own edits over what is stored by now. Two who change different fields of a record, or different entries of
 * a list, both keep their work; of the same field the later one's counts.
 */
export function mergeEdits<Value>(before: Value, mine: Value, stored: Value): Value {
  if (isSame(before, mine)) return stored;
  if (isSame(before, stored)) return mine;
  if (Array.isArray(before) && Array.isArray(mine) && Array.isArray(stored))
    return [...only(stored, only(before, mine)), ...only(only(mine, before), stored)] as Value;
  if (!isRecord(before) || !isRecord(mine) || !isRecord(stored)) return mine;
  const merged: JsonRecord = {};
  for (const key of new Set([...Object.keys(stored), ...Object.keys(mine)])) {
    const value = mergeEdits<unknown>(before[key], (mine as JsonRecord)[key], (stored as JsonRecord)[key]);
    if (value !== undefined) merged[key] = value;
  }
  return merged as Value;
}
