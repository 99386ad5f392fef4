/*
 * Checks that pagesCss writes quotes, angle brackets, backslashes and line breaks in a name as hex
 * escapes within one CSS string.
 */
import { expect, test } from 'vitest';
import { pagesCss } from './printedPages';

test('a name in the heads of pages ends neither its text nor the style sheet', () => {
  const css = pagesCss({ about: 'A "x"; } </style><img src=x>\\\n"B"' });
  expect(css).not.toMatch(/[<>]/);
  expect(css.match(/content: "[^"]*";/g)).toHaveLength(1);
  expect(css).toContain('A \\22 x\\22 ; } \\3c /style\\3e \\3c img src=x\\3e \\5c \\a \\22 B\\22 ";');
});
