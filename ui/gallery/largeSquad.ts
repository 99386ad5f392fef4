import { buildAllReportsDemo } from '../app/demo/allReportsDemo';
import type { MatchEvent, Player } from '../core/data/records';

const SUBSTITUTES: readonly (readonly [number, string, string])[] = [
  [12, 'Wanjiru Kamau', 'GK'],
  [13, 'Pavel Hrubý', 'CB'],
  [14, 'ياسر عبد الله', 'CM'],
  [15, 'Enzo Bianchetti', 'RB'],
  [16, 'Sam O’Dowd <sub>', 'CM'],
  [17, 'Luca van der Westhuizen', 'RW'],
  [18, 'ناصر القحطاني', 'LW'],
  [19, 'Mateusz Zieliński', 'ST'],
  [20, 'Chidi Eze', 'CDM'],
  [21, 'Rui Tanaka', 'CAM'],
  [22, 'Gabriel Souza', 'LB'],
  [23, 'عمر الشريف', 'CB'],
];
const OTHER_NAMES: Readonly<Record<number, string>> = {
  1: 'Alexandros Papadopoulos-Konstantinidis',
  4: 'عبد الرحمن السيد عبد العزيز',
  6: 'Jean-Philippe Mbarga-Nkoulou',
  11: 'فهد بن سلطان الحربي',
};

/**
 * The demo match as the hard case of a page: 23 players who all took part, long names in both directions, and shots
 * that say where they went in the goal.
 */
export function largeSquadDemo() {
  const demo = buildAllReportsDemo();
  const homePlayers: Player[] = [
    ...demo.homePlayers.map((player) => ({ ...player, name: OTHER_NAMES[player.number] ?? player.name })),
    ...SUBSTITUTES.map(([number, name, position]) => ({
      id: `hp-${number}`,
      ...{ number, name, position, teamId: 'home' },
    })),
  ];
  // Every third event of a player is that of a substitute.
  const playerOf = (id: string, index: number) =>
    id.startsWith('hp-') && index % 3 === 0 ? homePlayers[11 + ((index / 3) % 12)]!.id : id;
  const events = demo.events.map(
    (event, index): MatchEvent => ({
      ...event,
      playerId: playerOf(event.playerId, index),
      subTags: [
        ...(event.subTags ?? []),
        ...(/shot/.test(event.type)
          ? [
              { category: 'Goal-X', value: String((index * 37) % 101) },
              { category: 'Goal-Y', value: String((index * 23) % 101) },
            ]
          : []),
      ],
    }),
  );
  const awayTeam = { ...demo.match.awayTeam, name: 'نادي الصقور الرياضي' };
  return { ...demo, match: { ...demo.match, awayTeam }, homePlayers, events };
}
