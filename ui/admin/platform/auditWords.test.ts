/*
 * Checks the wording of audit entries against fixed examples, and the list of known actions
 * against the SQL migrations. The migrations are read from disk by a relative path, so the tests
 * have to run from the folder that contains "supabase".
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import type { JsonRecord } from '../../core/isRecord';
import { AUDIT_ACTIONS, auditWords } from './auditWords';

/**
 * Joins both parts into one line to compare. The cast is needed because these entries carry only
 * the two fields that auditWords reads.
 */
const told = (action: string, detail: JsonRecord, lang: 'en' | 'ar' = 'en') => {
  const words = auditWords({ action, detail } as Parameters<typeof auditWords>[0], lang);
  return `${words.action}: ${words.detail}`;
};

test('every action that the backend notes has words', () => {
  const folder = 'supabase/migrations';
  const sql = readdirSync(folder).map((name) => readFileSync(`${folder}/${name}`, 'utf8'));
  // Files without this function add nothing; the others give the inside of their array.
  const lists = sql.flatMap(
    (text) => text.match(/recorded_actions\(\) returns text\[\][^;]*?select array\[([^\]]+)/)?.[1] ?? [],
  );
  // The last definition in the order of the folder counts, as a later one replaces those before.
  // If none is found, the line throws, so the test cannot pass on an empty list.
  const noted = lists.at(-1)!.match(/\w+/g)!;
  expect(noted.filter((action) => !AUDIT_ACTIONS[action])).toEqual([]);
});

test.each([
  ['set_app_config', { key: 'maintenance', enabled: true }, 'Platform changed: Maintenance: on'],
  ['set_app_config', { key: 'maintenance' }, 'Platform changed: Maintenance'],
  [
    'set_app_defaults',
    { changed: { theme: 'light', auto_save: false, tagPanels: true } },
    'App defaults changed: Theme: Light · Auto-save: off · Football boards',
  ],
  ['set_app_defaults', { changed: ['theme', 'extra'] }, 'App defaults changed: Theme · Tag boards'],
  ['set_staff_level', { level: 'sales' }, 'Staff level changed: Sales'],
  ['something_new', { accounts: 0 }, 'something_new: accounts: 0'],
])('%s with %o reads "%s"', (action, detail, text) => expect(told(action, detail)).toContain(text));
