/*
 * Translates rows between the local SQLite form and the one the backend takes. Outgoing rows are
 * converted whole: local-only columns drop out, times become ISO text and JSON text becomes the
 * value it holds. Incoming values are converted one column at a time into something SQLite can
 * store. Text that cannot be read as a time or as JSON makes neither direction fail and goes
 * through unchanged.
 */
import type { Row, SqlValue } from '../../bridge/channels';
import { EDITED_COLUMNS } from '../../bridge/editedColumns';
import { JSON_COLUMNS, type SyncedTable } from '../../bridge/syncedTables';

/** What the backend has no column for. */
const STRIP_FIELDS = new Set(['_dirty', '_deleted', EDITED_COLUMNS, 'local_path']);
const TIME_COLUMNS = new Set(['created_at', 'updated_at']);

export function toCloudRow(table: SyncedTable, row: Row): Record<string, unknown> {
  const sent: Record<string, unknown> = {};
  for (const [column, value] of Object.entries(row)) {
    if (STRIP_FIELDS.has(column)) continue;
    sent[column] = TIME_COLUMNS.has(column) && value !== null ? toCloudTimestamp(value) : value;
  }
  // Replaces a sport that is null or empty, too, not only a missing one.
  if (table === 'user_tag_panels') sent.sport ||= 'football';
  const jsonColumn = JSON_COLUMNS[table];
  if (jsonColumn) sent[jsonColumn] = parsedJson(sent[jsonColumn]);
  return sent;
}

/** Unix milliseconds, as a number or as digits, become ISO text; anything else goes as it is. */
export function toCloudTimestamp(value: unknown): unknown {
  if (value === '') return new Date().toISOString();
  const isTime = typeof value === 'number' || (typeof value === 'string' && /^\d+$/.test(value));
  const date = new Date(Number(value));
  // A number outside the range of Date, such as 9e15, would make toISOString throw.
  return isTime && Number.isFinite(date.getTime()) ? date.toISOString() : value;
}

export function toLocalValue(column: string, value: unknown): SqlValue {
  if (value === null || value === undefined) return null;
  if (typeof value === 'boolean') return Number(value);
  if (typeof value === 'object') return JSON.stringify(value);
  if (TIME_COLUMNS.has(column) && typeof value === 'string' && value.includes('T')) {
    // Unreadable text gives NaN and stays text; so does the very start of 1970, whose 0 counts as
    // false.
    return Date.parse(value) || value;
  }
  return value as string | number;
}

/** The backend's time of a row in Unix milliseconds; 0 when it gives none. */
export const cloudTime = (value: unknown): number =>
  typeof value === 'number' ? value : Date.parse(String(value)) || 0;

function parsedJson(text: unknown): unknown {
  if (typeof text !== 'string') return text;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
