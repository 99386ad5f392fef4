/*
 * Checks that short team names skip common beginnings and give way to whole names when they would
 * be equal or empty.
 */
import { expect, test } from 'vitest';
import { shortTeamNames } from './teamNames';

/**
 * The default short name is the first three letters, which `shortNameOf` treats as not chosen by
 * anyone; "HFC" below differs and therefore stays.
 */
const team = (name: string, shortName = name.slice(0, 3).toUpperCase()) =>
  ({ id: 'home', name, shortName, color: '' }) as const;

test.each([
  ['Al-Hilal', 'AL NASSR', 'HIL', 'NAS'],
  ['النادي الأهلي', 'نادي الزمالك', 'أهل', 'زما'],
  ['FC Barcelona', 'SC Freiburg', 'BAR', 'FRE'],
  ['Alavés', 'Scunthorpe', 'ALA', 'SCU'],
  ['Al-Ahli', 'FC Ahlen', 'Al-Ahli', 'FC Ahlen'],
  ['', 'Blues', '', 'Blues'],
])('%s against %s', (homeName, awayName, home, away) => {
  expect(shortTeamNames({ homeTeam: team(homeName), awayTeam: team(awayName) })).toEqual({ home, away });
});

test('a short name of its own stays, and the teams of a quick match have Arabic names', () => {
  const own = { homeTeam: team('Al-Hilal', 'HFC'), awayTeam: team('Al-Nassr') };
  expect(shortTeamNames(own)).toEqual({ home: 'HFC', away: 'NAS' });
  const quick = { homeTeam: team('Home'), awayTeam: team('Away') };
  expect(shortTeamNames(quick, 'ar')).toEqual({ home: 'المضيف', away: 'الضيف' });
});
