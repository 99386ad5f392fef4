/*
 * Checks the team figures on short match texts, and the comparison that names a winner. The cases
 * centre on missing data, which has to give null and not a flattering number.
 */
import { expect, test } from 'vitest';
import { readMatch } from '../../model/samples/matchText';
import { hasPpdaData, lowerSide, ppdaOfTeams } from './ppdaOfTeams';

const teamsOf = (text: string, isIndividual = true, buttons: { eventType: string }[] = []) =>
  ppdaOfTeams({ events: readMatch(text).events, sport: 'football', isIndividual, buttons });

test('a team is not called strong because nobody tagged its opponent', () => {
  // Two defensive actions against no passes would be 0, the best figure possible; it has to be
  // null instead.
  const onlyHome = teamsOf('1 home pass 7, 5 home tackle 4 @80,50, 9 home ball-recovery 4 @20,50');
  expect(onlyHome.home).toMatchObject({
    ppda: null,
    totals: { defActions: 2 },
    byHeight: { high: { ppda: null } },
  });
  // Home faces 1 pass with 2 actions: 1 / 2 = 0.5. Away has no action to divide by, so null.
  const both = teamsOf('5 home tackle 4, 9 home ball-recovery 4, 12 away pass 3');
  expect([both.home.ppda, both.away.ppda]).toEqual([0.5, null]);
});

test('buttons limit what counts on boards of single players only', () => {
  const text = '1 away pass 3, 2 away cross 3, 3 home tackle 4, 0-10 home phase-high-press';
  const buttons = [{ eventType: 'cross' }, { eventType: 'tackle' }];
  // The pass is no button, so 1 cross against 1 tackle gives 1.
  expect(teamsOf(text, true, buttons).home.ppda).toBe(1);
  // Here the buttons are ignored: pass and cross against 1 tackle give 2.
  expect(teamsOf(text, false, buttons).home.ppda).toBe(2);
  expect(teamsOf('1 away pass 3, 3 home tackle 4', true, buttons).home.ppda).toBeNull();
});

test('recoveries alone are something to show', () => {
  expect(hasPpdaData(teamsOf('9 home ball-recovery 4', false))).toBe(true);
  expect(hasPpdaData(teamsOf('9 home pass 4', false))).toBe(false);
});

test.each([
  [4, 5, 'home'],
  [5, 4.99, 'away'],
  [5, 5, null],
  [null, 5, null],
] as const)('%s against %s is won by %s', (home, away, side) => expect(lowerSide(home, away)).toBe(side));
