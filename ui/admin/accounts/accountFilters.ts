/*
 * Defines the filters of the account list and turns account rows into a CSV file. Both parts are
 * driven by tables: a filter carries its own label and test, and a column pairs its title with a
 * field. The download builds its text from exactly the rows that it is handed, so any filtering
 * happens before the call.
 */
import { asPlainText, csvCell } from '../../core/files/csv';
import { saveFileToDevice } from '../../core/files/saveToDevice';
import type { InBothLanguages } from '../../core/texts/lang';
import type { AdminAccountRow } from '../adminApi';

export type AccountFilter = 'all' | 'suspended' | 'admins';

/**
 * Adding a filter takes an id in `AccountFilter` and an entry here; the lookup below needs no
 * change.
 */
export const ACCOUNT_FILTERS: readonly {
  id: AccountFilter;
  label: InBothLanguages;
  matches: (row: AdminAccountRow) => boolean;
}[] = [
  { id: 'all', label: { en: 'All', ar: 'الكل' }, matches: () => true },
  { id: 'suspended', label: { en: 'Suspended', ar: 'الموقوفة' }, matches: (row) => row.suspended },
  { id: 'admins', label: { en: 'Admins', ar: 'الأدمن' }, matches: (row) => row.is_admin },
];

/**
 * An id without an entry lets every row pass. `??` replaces just undefined, so a test that answers
 * false still excludes the row.
 */
export const accountMatchesFilter = (row: AdminAccountRow, filter: AccountFilter) =>
  ACCOUNT_FILTERS.find(({ id }) => id === filter)?.matches(row) ?? true;

/** Each column's name, and the field that it shows. */
const CSV_COLUMNS: readonly (readonly [title: string, field: keyof AdminAccountRow])[] = [
  ['user_id', 'user_id'],
  ['email', 'email'],
  ['display_name', 'display_name'],
  ['is_admin', 'is_admin'],
  ['suspended', 'suspended'],
  ['projects', 'project_count'],
  ['matches', 'match_count'],
  ['events', 'event_count'],
  ['created_at', 'created_at'],
  ['last_sign_in_at', 'last_sign_in_at'],
];

/**
 * The order of the cell steps matters: `asPlainText` works on the bare text and `csvCell` quotes
 * its result, so the apostrophe ends up inside the quotes. `?? ''` empties null but keeps 0 and
 * false, which `String` writes as "0" and "false".
 */
export const accountsCsv = (rows: readonly AdminAccountRow[]): string =>
  [
    CSV_COLUMNS.map(([title]) => title).join(','),
    ...rows.map((row) =>
      CSV_COLUMNS.map(([, field]) => csvCell(asPlainText(String(row[field] ?? '')))).join(','),
    ),
  ].join('\n');

export const downloadAccountsCsv = (rows: readonly AdminAccountRow[], fileName = 'brellik-accounts.csv') =>
  saveFileToDevice(new Blob([accountsCsv(rows)], { type: 'text/csv;charset=utf-8' }), fileName, {
    mimeType: 'text/csv',
    extensions: ['.csv'],
  });
