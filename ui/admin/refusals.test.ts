// @vitest-environment happy-dom
import { readFileSync } from 'node:fs';
import { afterEach, expect, test } from 'vitest';
import { inInterfaceLanguage, REFUSALS_IN_ARABIC } from './refusals';

// The language set in a test would otherwise carry over to the next one.
afterEach(() => localStorage.clear());

test('every refusal of the console’s functions has Arabic words', () => {
  // The path is relative, so the tests have to start in the folder that holds `supabase`.
  const sql = readFileSync('supabase/migrations/20261121200000_admin_console_pro.sql', 'utf8');
  const codes = new Set([...sql.matchAll(/hint = '(\w+)'/g)].map(([, code]) => code!));
  // Compared as whole lists: a code without Arabic words fails, and so do words whose code the SQL
  // does not raise.
  expect([...codes].sort()).toEqual(Object.keys(REFUSALS_IN_ARABIC).sort());
});

test('a refusal is said in the language of the interface, anything else as it came', () => {
  const refusal = { message: 'The owner account is protected', code: 'P0001', hint: 'owner_protected' };
  expect(inInterfaceLanguage(refusal).message).toBe('The owner account is protected');
  localStorage.setItem('zv_lang', 'ar');
  expect(inInterfaceLanguage(refusal)).toMatchObject({
    code: 'owner_protected',
    message: 'حساب المالك محمي',
  });
  // The interface is still Arabic here: without a known hint, code and message stay.
  const unknown = { message: 'canceling statement', code: '57014', hint: null };
  expect(inInterfaceLanguage(unknown)).toMatchObject({ code: '57014', message: 'canceling statement' });
});
