import { clamp } from '../../core/clamp';
import type { Match, MatchEvent, Player, Sport, SubTag, TeamSide } from '../../core/data/records';
import { seededRandom } from './seededRandom';

/**
 * What documents find hard: 23 players a side with names in both directions, without a number or a position, and
 * players who have every row that a table can hold.
 */
const SQUAD: [number: number, name: string, position: string, x: number, y: number, share: number][] = [
  [1, 'Alexandros Papadopoulos-Konstantinidis', 'GK', 6, 50, 5],
  [2, 'Yusuf Okafor', 'RB', 42, 84, 8],
  [4, 'عبد الرحمن السيد عبد العزيز', 'CB', 28, 64, 8],
  [5, 'Marten Lindqvist', 'CB', 28, 36, 9],
  [3, 'خالد المنصوري', 'LB', 44, 15, 8],
  [6, 'Jean-Philippe Mbarga-Nkoulou', 'CDM', 44, 50, 11],
  [8, 'Tomás Ferreira da Costa', 'CM', 55, 64, 11],
  [10, 'Idris Belhadj', 'CAM', 66, 46, 18],
  [7, 'Oliver "Olly" Whitcombe <RW>', 'RW', 70, 82, 8],
  [11, 'فهد بن سلطان الحربي', 'LW', 70, 18, 8],
  [9, 'Kristoffer Aasgaard', 'ST', 80, 50, 7],
  [12, 'Wanjiru Kamau', 'GK', 7, 50, 1],
  [13, 'Pavel Hrubý', 'CB', 30, 50, 2],
  [14, 'ياسر عبد الله', 'CM', 54, 40, 3],
  [15, 'Enzo Bianchetti', 'RB', 45, 82, 2],
  [16, 'Sam O’Dowd', 'CM', 52, 55, 3],
  [17, 'Luca van der Westhuizen', 'RW', 72, 80, 3],
  [18, 'ناصر القحطاني', 'LW', 70, 20, 2],
  [19, 'Mateusz Zieliński', 'ST', 82, 52, 3],
  [20, 'Chidi Eze', 'CDM', 42, 48, 2],
  [21, 'Rui Tanaka', 'CAM', 64, 50, 2],
  [22, 'Gabriel Souza', 'LB', 44, 17, 2],
  [0, 'عمر الشريف', '', 27, 40, 1],
];

const FOOTBALL = [
  ...Array<string>(20).fill('pass'),
  ...['cross', 'carry', 'pressure', 'pressure', 'ball-recovery', 'ball-recovery', 'tackle', 'aerial-duel'],
  ...[
    'interception',
    'dribble',
    'dribble',
    'ball-loss',
    'shot',
    'won-foul',
    'clearance',
    'foul-committed',
    'block',
  ],
];
const HANDBALL = [
  ...Array<string>(12).fill('hb-pass'),
  ...[
    'hb-shot',
    'hb-goal',
    'hb-7m',
    'hb-assist',
    'hb-breakthrough',
    'hb-fast-break',
    'hb-turnover',
    'hb-steal',
  ],
  ...['hb-block', 'hb-tackle', 'hb-foul', 'hb-2min'],
];
const KEEPER: Record<Sport, string[]> = {
  football: [
    'gk-saved-shot',
    'gk-saved-shot',
    'gk-cross-saved',
    'gk-sweeper',
    'gk-smother',
    'gk-conceded-goal',
  ],
  handball: ['hb-save', 'hb-save', 'hb-gk-7m-save', 'hb-gk-conceded'],
};

const onPitch = (value: number) => Math.round(clamp(value, 1, 99) * 10) / 10;

export function buildCrowdedMatch(sport: Sport = 'football', count = 1500) {
  const next = seededRandom(7);
  const oneOf = <T>(list: readonly T[]) => list[Math.floor(next() * list.length)]!;
  const around = (mean: number, spread: number) => onPitch(mean + (next() + next() + next() - 1.5) * spread);
  const squad = (teamId: TeamSide): Player[] =>
    SQUAD.map(([number, name, position], index) => ({
      id: `${teamId}-${index}`,
      number,
      name,
      position,
      teamId,
    }));
  const players = { home: squad('home'), away: squad('away') };
  const roster = SQUAD.flatMap(([, , , , , share], index) => Array<number>(share).fill(index));

  const tagsOf = (type: string): SubTag[] => {
    if (type === 'shot' || type === 'hb-shot' || type === 'hb-7m') {
      return [
        { category: 'Outcome', value: oneOf(['Goal', 'On Target', 'Off Target', 'Saved']) },
        { category: 'Goal-X', value: String(Math.round(next() * 100)) },
        { category: 'Goal-Y', value: String(Math.round(next() * 100)) },
      ];
    }
    const tags = [{ category: 'Outcome', value: next() < 0.7 ? 'Successful' : 'Unsuccessful' }];
    if (!/pass|cross$/.test(type) || type.startsWith('gk')) {
      return type.includes('gk') || type === 'hb-save'
        ? [
            { category: 'Situation', value: oneOf(['Open Play', 'Free Kick', 'Corner', 'Penalty']) },
            { category: 'Goal-X', value: String(Math.round(next() * 100)) },
            { category: 'Goal-Y', value: String(Math.round(next() * 100)) },
          ]
        : tags;
    }
    return [
      ...tags,
      { category: 'Height', value: oneOf(['Ground', 'Low', 'High']) },
      { category: 'Body Part', value: oneOf(['Right Foot', 'Right Foot', 'Left Foot', 'Header', 'Other']) },
      {
        category: 'Quality',
        value: oneOf(['Assist', 'Key Pass', 'Progressive', 'Line-Breaking', 'Through Ball']),
      },
      { category: 'Pressure', value: oneOf(['High', 'Low']) },
      { category: 'Execution', value: String(Math.ceil(next() * 10)) },
    ];
  };

  const events = Array.from({ length: count }, (_, index): MatchEvent => {
    const teamId = next() < 0.65 ? 'home' : 'away';
    const at = oneOf(roster);
    const [, , position, x, y] = SQUAD[at]!;
    const type = oneOf(
      position === 'GK' && next() < 0.7 ? KEEPER[sport] : sport === 'football' ? FOOTBALL : HANDBALL,
    );
    const isShot = /shot$|7m$/.test(type) && !type.startsWith('gk');
    const side = (value: number) => (teamId === 'home' ? value : onPitch(100 - value));
    const from = { x: around(isShot ? 86 : x, isShot ? 20 : 44), y: around(isShot ? 50 : y, 46) };
    const isPass = /pass$|^cross$/.test(type);
    const receiver = isPass && next() < 0.85 ? oneOf(roster) : at;
    return {
      id: `crowded-${index}`,
      type,
      teamId,
      playerId: `${teamId}-${at}`,
      timestamp: Math.round(next() * 5400),
      x: side(from.x),
      y: side(from.y),
      ...(isPass && { endX: side(around(from.x + 8, 50)), endY: side(around(from.y, 50)) }),
      ...(receiver !== at && { receiverId: `${teamId}-${receiver}` }),
      subTags: tagsOf(type),
    };
  }).sort((a, b) => a.timestamp - b.timestamp);

  const match: Match = {
    id: 'crowded',
    homeTeam: { id: 'home', name: 'Northbridge Athletic', shortName: 'NBA', color: '#AEE51A' },
    awayTeam: { id: 'away', name: 'نادي الصقور الرياضي', shortName: 'صقور', color: '#E06666' },
    homeScore: 2,
    awayScore: 1,
    date: '2026-11-21',
    competition: 'Continental Cup · ربع النهائي',
    status: 'finished',
    half: 2,
    currentTime: 5400,
    sport,
  };
  return { match, homePlayers: players.home, awayPlayers: players.away, events };
}
