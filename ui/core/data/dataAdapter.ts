import type { SyncReport } from '../../../bridge/channels';
import type { SyncedTable } from '../../../bridge/syncedTables';

export type TableName = SyncedTable;

export type Filter = Record<string, string | number | boolean | null>;

export const columnList = (columns?: readonly string[]) =>
  columns ? [...new Set(['id', 'created_at', ...columns])].join(',') : '*';

export interface SyncOptions {
  /** Ends a pass that is under way, perhaps on a dead line, and begins anew. */
  restart?: boolean;
}

/**
 * The one way to stored match data: local SQLite inside the shell, the backend's tables elsewhere.
 * A filter's entries are joined by AND. Failures are thrown.
 */
export interface DataAdapter {
  mode: 'web' | 'desktop';
  /**
   * Oldest first. A list that shows few columns names them: rows of matches and teams carry their logos, and
   * those of a season weigh many megabytes. `id` and `created_at` always come along.
   */
  select<Row = Record<string, unknown>>(
    table: TableName,
    filter?: Filter,
    columns?: readonly (keyof Row & string)[],
  ): Promise<Row[]>;
  /** In no order. Those that are not stored are left out. */
  selectByIds<Row = Record<string, unknown>>(table: TableName, ids: string[]): Promise<Row[]>;
  insert<Row extends object>(table: TableName, row: Partial<Row>): Promise<Row>;
  insertMany<Row extends object>(table: TableName, rows: Partial<Row>[]): Promise<void>;
  upsert<Row extends object>(table: TableName, row: Partial<Row>): Promise<Row>;
  upsertMany<Row extends object>(table: TableName, rows: Partial<Row>[]): Promise<void>;
  /** Answers whether there was anything to change. */
  update(table: TableName, filter: Filter, patch: object): Promise<boolean>;
  remove(table: TableName, filter: Filter): Promise<void>;
  removeByIds(table: TableName, ids: string[]): Promise<void>;
  syncNow(options?: SyncOptions): Promise<SyncReport | null>;
  flush(): Promise<void>;
}
