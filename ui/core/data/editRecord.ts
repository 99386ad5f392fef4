import type { TableName } from './dataAdapter';
import { getDataAdapter } from './getDataAdapter';

/**
 * Writes some fields of a record that is on screen. Another computer may have deleted it meanwhile: the edit then
 * stores it again, `whole`.
 */
export async function editRecord<Row extends object>(
  table: TableName,
  id: string,
  fields: Partial<Row>,
  whole: Partial<Row> | null,
): Promise<void> {
  const adapter = getDataAdapter();
  const isStored = !whole || (await adapter.select(table, { id }, ['id'])).length > 0;
  if (isStored) await adapter.update(table, { id }, fields);
  else await adapter.upsert<Row>(table, { ...whole, ...fields, id });
}
