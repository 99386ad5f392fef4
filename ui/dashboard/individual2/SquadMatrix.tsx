/*
 * Lays out one table row per player, with counts by kind of action, a success rate and a total.
 * The rows arrive already counted, so only the rate is worked out here, from two of the row's own
 * fields. A click passes the player's id to the caller, which decides what to open.
 */
import { type Column, Table } from '../../core/controls/Table';
import { usePick } from '../../core/texts/lang';
import { NumberedName } from '../../figures/NumberedName';
import type { SquadMatrixRow } from '../../model/stats/individual2';
import { percentOrNull } from '../../model/stats/outcomes';

interface SquadMatrixProps {
  rows: readonly SquadMatrixRow[];
  /**
   * Without this callback the table gets no row handler at all.
   */
  onSelectPlayer?: (playerId: string) => void;
}

/** What each player did, in figures. A press on one opens his report. */
export function SquadMatrix({ rows, onSelectPlayer }: SquadMatrixProps) {
  const pick = usePick();
  // Builds a column whose cell reads the field of the same name. A zero is falsy and so shows as a
  // dot, which leaves the real counts easier to find.
  const count = (
    key: 'atk' | 'def' | 'gk' | 'pass' | 'shot' | 'drib' | 'success' | 'fail',
    title: string,
  ): Column<SquadMatrixRow> => ({ key, title, align: 'end', cell: (row) => row[key] || '·' });
  return (
    <Table
      label={pick('Full squad matrix', 'مصفوفة اللاعبين الشاملة')}
      className="-mx-2 mt-1 rounded-none border-0 bg-transparent [&_td]:h-7 [&_td]:py-0 [&_thead]:bg-transparent"
      rows={rows}
      rowKey={({ player }) => player.id}
      onRowClick={onSelectPlayer && (({ player }) => onSelectPlayer(player.id))}
      columns={[
        {
          key: 'player',
          title: pick('Player', 'اللاعب'),
          // Any team id other than 'away' is labelled as home.
          cell: ({ player }) => (
            <span className="flex items-baseline gap-2">
              <NumberedName player={player} className="max-w-64" />
              <span className="text-2xs text-muted-foreground uppercase">
                {player.teamId === 'away' ? pick('away', 'ضيف') : pick('home', 'مضيف')}
              </span>
            </span>
          ),
        },
        count('atk', pick('ATK', 'هجوم')),
        count('def', pick('DEF', 'دفاع')),
        count('gk', pick('GK', 'حارس')),
        count('pass', pick('All passes', 'كل التمريرات')),
        count('shot', pick('All shots', 'كل التسديدات')),
        count('drib', '1v1'),
        count('success', pick('OK', 'ناجح')),
        count('fail', pick('Fail', 'غير ناجح')),
        {
          key: 'rate',
          title: pick('%', 'نسبة'),
          align: 'end',
          // The base is success plus fail, not the total: 3 and 1 are rated out of 4, even when
          // total is 6. A null rate shows as a dot.
          cell: ({ success, fail }) => {
            const rate = percentOrNull(success, success + fail);
            return rate === null ? '·' : <bdi>{rate}%</bdi>;
          },
        },
        {
          key: 'total',
          title: pick('All', 'الكل'),
          align: 'end',
          // Unlike the counts, a total of zero is printed as 0.
          cell: ({ total }) => <b className="font-semibold text-[#AEE51A]">{total}</b>,
        },
      ]}
    />
  );
}
