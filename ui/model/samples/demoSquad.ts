import type { Match, Player, SubTag, TeamSide } from '../../core/data/records';

/** Where a player of each position acts, in percent of the pitch; the home team attacks towards 100. */
interface PositionRange {
  x: readonly [from: number, to: number];
  y: readonly [from: number, to: number];
}

export const DEMO_POSITION_RANGES: Readonly<Record<string, PositionRange>> = {
  GK: { x: [4, 16], y: [36, 64] },
  RB: { x: [22, 72], y: [74, 94] },
  CB: { x: [16, 52], y: [32, 68] },
  LB: { x: [22, 72], y: [6, 26] },
  CDM: { x: [30, 64], y: [34, 66] },
  CM: { x: [38, 76], y: [26, 74] },
  CAM: { x: [52, 84], y: [28, 72] },
  RW: { x: [54, 92], y: [70, 94] },
  LW: { x: [54, 92], y: [6, 30] },
  ST: { x: [66, 95], y: [30, 70] },
};

export const rangeOfPosition = (position: string): PositionRange =>
  DEMO_POSITION_RANGES[position] ?? DEMO_POSITION_RANGES.CM!;

export type DemoRole = 'goalkeeper' | 'defender' | 'midfielder' | 'forward';

export function roleOfPosition(position: string): DemoRole {
  if (position === 'GK') return 'goalkeeper';
  if (['CB', 'RB', 'LB'].includes(position)) return 'defender';
  return ['RW', 'LW', 'ST'].includes(position) ? 'forward' : 'midfielder';
}

/** How often a player of the home team does it in the match. */
export const DEFENSIVE_ACTIONS: Record<DemoRole, number> = {
  goalkeeper: 0,
  defender: 10,
  midfielder: 7,
  forward: 3,
};
export const DRIBBLES: Record<DemoRole, number> = { goalkeeper: 0, defender: 2, midfielder: 4, forward: 6 };
export const SHOTS: Partial<Record<string, number>> = { ST: 5, RW: 3, LW: 3, CAM: 2, CM: 2 };

export const DEMO_MATCH: Match = {
  id: 'demo-full-reports-01',
  homeTeam: { id: 'home', name: 'England', shortName: 'ENG', color: '#AEE51A' },
  awayTeam: { id: 'away', name: 'Metro Athletic', shortName: 'MAT', color: '#E06666' },
  homeScore: 2,
  awayScore: 1,
  date: '2026-12-12',
  competition: 'Brellik Demo — Full Board Tagging (Game Phases · Individual · Scouting)',
  status: 'finished',
  half: 2,
  currentTime: 5400,
  sport: 'football',
};

const SHIRTS: [number: number, position: string, homeName: string, awayName: string][] = [
  [1, 'GK', 'T. Ashford', 'M. Keller'],
  [2, 'RB', 'J. Whitlock', 'R. Santos'],
  [4, 'CB', 'H. Marlowe', 'D. Novak'],
  [5, 'CB', 'C. Thornbury', 'K. Osei'],
  [3, 'LB', 'B. Fenwick', 'L. Moreau'],
  [6, 'CDM', 'D. Harcourt', 'P. Lindqvist'],
  [8, 'CM', 'O. Radley', 'Y. Haddad'],
  [10, 'CAM', 'E. Winslow', 'A. Ferreira'],
  [7, 'RW', 'K. Ellison', 'S. Okoro'],
  [11, 'LW', 'N. Prescott', 'V. Petrov'],
  [9, 'ST', 'G. Holloway', 'I. Demir'],
];

export const demoSquad = (teamId: TeamSide): Player[] =>
  SHIRTS.map(([number, position, homeName, awayName]) => ({
    id: `${teamId === 'home' ? 'hp' : 'ap'}-${number}`,
    name: teamId === 'home' ? homeName : awayName,
    number,
    position,
    teamId,
  }));

export type Span = readonly [from: number, to: number];

export const INDIVIDUAL_BOARD = { panelName: 'Individual', panelId: 'panel-individual-2' };

export const outcome = (value: string): SubTag => ({ category: 'outcome', value });
