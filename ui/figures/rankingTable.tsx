import type { Column } from '../core/controls/Table';
import type { Player } from '../core/data/records';
import type { usePick } from '../core/texts/lang';
import { NumberedName } from './NumberedName';

/** Two rankings stand side by side, each with many narrow columns. */
export const RANKING_CLASSES =
  '-mx-2 mt-3 rounded-none border-0 [&_td]:h-7 [&_td]:px-1.5 [&_td]:py-0 [&_th]:px-1.5 [&_thead]:bg-transparent';

/** Place and name, with which each ranking of players begins. */
export const rankingColumns = <Row extends { player: Player }>(
  ranking: readonly Row[],
  pick: ReturnType<typeof usePick>,
): Column<Row>[] => [
  {
    key: 'place',
    title: '#',
    isHead: true,
    align: 'end',
    cell: (row) => <span className="text-muted-foreground text-xs">{ranking.indexOf(row) + 1}</span>,
  },
  {
    key: 'player',
    title: pick('Player', 'لاعب'),
    isHead: true,
    width: '99%',
    // Takes what the figures leave, and is cut there.
    cell: (row) => (
      <span className="relative block h-5 min-w-24">
        <NumberedName player={row.player} className="absolute inset-0" />
      </span>
    ),
  },
];
