/*
 * Checks which group a position falls into, whether it is written as a code, a number or words.
 */
import { expect, test } from 'vitest';
import { positionGroupOf } from './positionGroups';

// Some rows hold because of rule order: "Defensive Midfielder" meets "DEF" before "MID". "16" and
// "18" count through their last digit, and "Keeper" fits no pattern.
test.each([
  ['GK', ['Goalkeeper', 'G.K.', 'gk', 'حارس', 'حارس مرمى']],
  ['DEF', ['Centre Back', 'CB', 'Defensive Midfielder', 'قلب دفاع']],
  ['FB', ['LWB', 'Left Back', 'right-back', 'RB', 'Full Back', 'ظهير يسار']],
  [
    'MID',
    ['LM', 'rm', 'CDM', 'Centre Midfielder', 'Central Midfielder', 'Left Midfielder', '16', '18', 'وسط'],
  ],
  ['AM', ['CAM', '10', 'Trequartista', 'Attacking Midfielder']],
  ['WIN', ['RW', 'Left Wing Forward', 'Left Wing Back', 'Winger', 'جناح يمين']],
  ['FWD', ['p', 'Forward', 'Center Forward', 'Centre Forward', 'Striker', 'دائرة', 'مهاجم']],
  ['GEN', ['', ' ', undefined, 'Keeper', '11', 'مدرب']],
])('%s holds %j', (group, positions) => {
  expect(positions.map(positionGroupOf)).toEqual(positions.map(() => group));
});
