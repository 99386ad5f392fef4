import type { TableName } from '../core/data/dataAdapter';
import { editRecord } from '../core/data/editRecord';

/**
 * Only what was edited is written: the rest may have changed on another computer since the form was `opened`.
 * Without edits nothing is, not even the row's time, which would send this copy of the row over theirs. `whole` is
 * what to store if the row was deleted there.
 */
export async function saveEdits<Fields extends object>(
  table: TableName,
  id: string,
  opened: Partial<Fields>,
  edited: Fields,
  whole: object | null = null,
): Promise<void> {
  const changes = Object.entries(edited).filter(([name, value]) => value !== opened[name as keyof Fields]);
  if (changes.length > 0) await editRecord(table, id, Object.fromEntries(changes), whole);
}
