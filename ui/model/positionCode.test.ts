/*
 * Checks that free-text positions in several languages and spellings end as one short code, which
 * depends on the sport.
 */
import { expect, test } from 'vitest';
import { normalizePositionCode } from './positionCode';

// Several rows depend on the order of the rules or on the fallback: "Left Wing Back" has a word
// between "Left" and "Back", so it reaches the winger rule, and "Sweeper / CB" fits none and keeps
// its first word.
test.each([
  ['G.K.', 'football', 'GK'],
  ['gk ', 'football', 'GK'],
  ['Goalkeeper', 'football', 'GK'],
  ['حارس', 'football', 'GK'],
  ['حارس مرمى', 'football', 'GK'],
  ['ظهير أيمن', 'football', 'RB'],
  ['الظهير الأيسر', 'football', 'LB'],
  ['جناح ايسر', 'football', 'LW'],
  ['Left Back', 'football', 'LB'],
  ['LEFT-BACK', 'football', 'LB'],
  ['LWB', 'football', 'LWB'],
  ['Left Wing Back', 'football', 'LW'],
  ['Center  Back', 'football', 'CB'],
  ['DM', 'football', 'CDM'],
  ['AM', 'football', 'CAM'],
  ['ST/CF', 'football', 'ST'],
  ['Winger', 'football', 'WINGER'],
  ['Sweeper / CB', 'football', 'SWEEPER'],
  ['', 'football', ''],
  ['Gardien', 'handball', 'GK'],
  ['CB', 'handball', 'CB'],
  ['Centre Back', 'handball', 'CENTRE'],
  ['جناح يمين', 'handball', 'RW'],
  ['أيمن', 'handball', 'RB'],
  ['Pivot', 'handball', 'P'],
])('position "%s" in %s is %s', (position, sport, code) =>
  expect(normalizePositionCode(position, sport)).toBe(code),
);
