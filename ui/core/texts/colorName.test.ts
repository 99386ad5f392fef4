/*
 * Checks the Arabic names of sample colours, with hex digits in both cases: the three greys, plain
 * hues, and hues with a dark or light shade.
 */
import { expect, test } from 'vitest';
import { colorName } from './colorName';

test.each([
  ['#FFFFFF', 'أبيض'],
  ['#0F172A', 'أسود'],
  ['#64748b', 'رمادي'],
  ['#EF4444', 'أحمر'],
  ['#9F1239', 'أحمر داكن'],
  ['#E06666', 'أحمر فاتح'],
  ['#F59E0B', 'برتقالي'],
  ['#eab308', 'أصفر'],
  ['#AEE51A', 'ليموني'],
  ['#166534', 'أخضر داكن'],
  ['#14b8a6', 'تركوازي'],
  ['#0ea5e9', 'سماوي'],
  ['#1D4ED8', 'أزرق'],
  ['#1E3A5F', 'أزرق داكن'],
  ['#7C3AED', 'بنفسجي'],
  ['#ec4899', 'وردي'],
])('%s is called %s', (hex, name) => expect(colorName(hex).ar).toBe(name));
