/*
 * Pins the exact text of the CSV export, with one row that carries a formula as its name.
 */
import { expect, test } from 'vitest';
import type { AdminAccountRow } from '../adminApi';
import { accountsCsv } from './accountFilters';

test('the CSV of accounts quotes every cell, and runs nothing that a user has written', () => {
  const row: AdminAccountRow = {
    user_id: 'u1',
    email: 'a@example.org',
    display_name: '=HYPERLINK("x")',
    is_admin: false,
    suspended: true,
    project_count: 1,
    match_count: 2,
    event_count: 3,
    created_at: '2026-12-25',
    last_sign_in_at: null,
  };
  // Titles stand without quotes and differ from some field names: `project_count` appears as
  // `projects`.
  const head =
    'user_id,email,display_name,is_admin,suspended,projects,matches,events,created_at,last_sign_in_at';
  // No rows still give the header, without a line break at its end.
  expect(accountsCsv([])).toBe(head);
  // The name gains a leading apostrophe, which makes a spreadsheet take it as text, and its inner
  // quotes are doubled. Null becomes an empty quoted cell, while false is written out.
  expect(accountsCsv([row])).toBe(
    `${head}\n"u1","a@example.org","'=HYPERLINK(""x"")","false","true","1","2","3","2026-12-25",""`,
  );
});
