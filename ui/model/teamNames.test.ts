import { expect, test } from 'vitest';
import { shortTeamNames } from './teamNames';

const team = (name: string) =>
  ({ id: 'home', name, shortName: name.slice(0, 3).toUpperCase(), color: '' }) as const;

test.each([
  ['Al-Hilal', 'Al-Nassr', 'Al-Hilal', 'Al-Nassr'],
  ['النادي الأهلي', 'النادي الإفريقي', 'النادي الأهلي', 'النادي الإفريقي'],
  ['Reds', 'Blues', 'RED', 'BLU'],
  ['', 'Blues', '', 'Blues'],
])('%s against %s', (homeName, awayName, home, away) => {
  expect(shortTeamNames({ homeTeam: team(homeName), awayTeam: team(awayName) })).toEqual({ home, away });
});
