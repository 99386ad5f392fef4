/*
 * Checks which variable, if any, must be added to make the locale UTF-8.
 */
import { expect, test } from 'vitest';
import { utf8Locale } from './locale';

// LC_ALL outranks the others, so where it is set, only replacing it helps.
test.each([
  { name: 'nothing set', env: {}, added: { LC_CTYPE: 'C.UTF-8' } },
  { name: 'a locale of its own', env: { LANG: 'ar_EG.UTF-8' }, added: {} },
  { name: 'an older spelling', env: { LANG: 'C', LC_CTYPE: 'en_US.utf8' }, added: {} },
  { name: 'only letters differ', env: { LANG: 'en_US.ISO-8859-1' }, added: { LC_CTYPE: 'C.UTF-8' } },
  { name: 'one that overrules all', env: { LANG: 'C.UTF-8', LC_ALL: 'C' }, added: { LC_ALL: 'C.UTF-8' } },
])('file names of all languages: $name', ({ env, added }) => expect(utf8Locale(env)).toEqual(added));
