/*
 * Builds the report's tables, one with a row for each player and one with a row for each system.
 * Both turn model rows into cells in the order of their heads and leave the drawing to
 * FigureTable. A plain "—" stands for a figure that is not known, and FigureTable also reads it to
 * find the columns a phone can do without. The dash is therefore a signal as well as a text.
 */
import type { ReactNode } from 'react';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import { TONE_CLASSES, type Tone } from '../../figures/Duel';
import { ReportSection } from '../../figures/reportBlocks';
import { type HbPlayerStats, type HbSystemTally, hbPercent } from '../../model/handballLive/figures';

/**
 * The limits belong to the better tone: 70 is still good and 45 still fair.
 */
const toneOfPercent = (percent: number): Tone => (percent >= 70 ? 'good' : percent >= 45 ? 'fair' : 'poor');

/**
 * At our own goal the tone is turned round but the number is not: 80 is written as 80 and coloured
 * like 20, which is poor, while 30 is coloured like 70, which is good.
 */
const Percent = ({ value, isOurGoal = false }: { value: number; isOurGoal?: boolean }) => (
  <span className={TONE_CLASSES[toneOfPercent(isOurGoal ? 100 - value : value)]}>{value}</span>
);

interface FigureTableProps {
  title: string;
  /** The first is that of the names. */
  heads: readonly string[];
  /**
   * Cells are matched to heads by position, so each row needs as many cells as there are heads, in
   * the same order. The first cell becomes the row's header.
   */
  rows: readonly { key: string; cells: readonly ReactNode[] }[];
}

/** A phone has no room for columns in which nothing is known, and shows names whole, on two lines if need be. */
function FigureTable({ title, heads, rows }: FigureTableProps) {
  // A column is hidden only if each row has exactly the string "—" in it; a zero, an empty text or
  // a dash inside an element keeps it. The column of names always stays. Head and cells both ask
  // here, so they disappear together.
  const ofColumn = (index: number) =>
    cx(index > 0 && rows.every(({ cells }) => cells[index] === '—') && 'max-sm:hidden');
  // The name is split off from the cells, so figures[0] belongs to heads[1]; that is why the index
  // is raised by one for the key and for ofColumn. From the sm width on, w-full with max-w-0 gives
  // the names the space that is left and lets them be cut off.
  return (
    <div className="overflow-x-auto">
      <table aria-label={title} className="w-full border-collapse tabular-nums">
        <thead>
          <tr className="text-muted-foreground text-xs *:h-6.5 *:whitespace-nowrap *:px-1.5 *:font-medium max-sm:*:px-1">
            {heads.map((head, index) => (
              <th
                key={head}
                scope="col"
                className={cx(index === 0 ? 'ps-0! text-start' : 'text-end sm:min-w-8.5', ofColumn(index))}
              >
                {head}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(({ key, cells: [name, ...figures] }) => (
            <tr key={key} className="*:h-6.5 *:border-border/70 *:border-t *:px-1.5 max-sm:*:px-1">
              <th scope="row" className="w-full ps-0! text-start font-medium sm:max-w-0 sm:truncate">
                {name}
              </th>
              {figures.map((figure, index) => (
                <td key={heads[index + 1]} className={cx('whitespace-nowrap text-end', ofColumn(index + 1))}>
                  {figure}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

const Goals = ({ value }: { value: number }) => <b className="font-bold text-[0.9375rem]">{value}</b>;
/**
 * 3 becomes +3, 0 stays 0, and -2 gets a real minus sign in place of the hyphen.
 */
const signed = (value: number) => (value > 0 ? `+${value}` : String(value).replace('-', '−'));

export function HbPlayersTable({ title, rows }: { title: string; rows: readonly HbPlayerStats[] }) {
  const pick = usePick();
  // The cells below follow this order; a new column needs an entry in both places.
  const heads = [
    pick('Player', 'اللاعب'),
    pick('Min', 'د'),
    '+/-',
    pick('G', 'هـ'),
    pick('Sh', 'تس'),
    '%',
    pick('7m', '7م'),
    pick('TO', 'فقدان'),
    pick('St', 'سرقة'),
    pick('2m', '2د'),
  ];
  // Minutes fall back to the dash only when there is no value, so 0 minutes are shown as 0.
  // Percentage and seven-metre throws test for zero attempts instead, as a share of nothing says
  // nothing. Turnovers, steals and two-minute penalties are printed as they are, zeros included.
  return (
    <ReportSection title={title} className="h-full">
      <FigureTable
        title={title}
        heads={heads}
        rows={rows.map((row) => ({
          key: row.playerId,
          cells: [
            <PlayerName key="name" row={row} />,
            row.minutes ?? '—',
            row.plusMinus === null ? (
              '—'
            ) : (
              <bdi key="difference" dir="ltr">
                {signed(row.plusMinus)}
              </bdi>
            ),
            <Goals key="goals" value={row.goals} />,
            row.shots,
            row.shots ? <Percent key="percent" value={row.pct} /> : '—',
            row.sevenMAtt ? (
              <bdi key="seven" dir="ltr">
                {row.sevenMMade}/{row.sevenMAtt}
              </bdi>
            ) : (
              '—'
            ),
            row.turnovers,
            row.steals,
            row.twoMin,
          ],
        }))}
      />
    </ReportSection>
  );
}

/** A player without a name is his number, written once. */
const PlayerName = ({ row: { number, name } }: { row: HbPlayerStats }) => (
  <span className="flex gap-1">
    <bdi dir="ltr" className="min-w-7 font-normal text-muted-foreground">
      #{number || '?'}
    </bdi>
    {!name.startsWith('#') && (
      <Name className="min-w-0 max-sm:overflow-visible max-sm:whitespace-normal">{name}</Name>
    )}
  </span>
);

interface SystemsTableProps {
  title: string;
  /**
   * The key serves as both the row's label and its React key, and the rows keep the order of the
   * map.
   */
  rows: ReadonlyMap<string, HbSystemTally>;
  /** The shots came at our goal: what went in is bad. */
  isOurGoal?: boolean;
}

export function HbSystemsTable({ title, rows, isOurGoal = false }: SystemsTableProps) {
  const pick = usePick();
  const entries = [...rows].map(([system, { goals, shots }]) => ({
    key: system,
    cells: [
      <bdi key="system" dir="ltr">
        {system}
      </bdi>,
      <Goals key="goals" value={goals} />,
      shots,
      shots ? <Percent key="percent" value={hbPercent(goals, shots)} isOurGoal={isOurGoal} /> : '—',
    ],
  }));
  return (
    <ReportSection title={title} compact>
      <FigureTable
        title={title}
        heads={[pick('System', 'النظام'), pick('G', 'هـ'), pick('Sh', 'تس'), '%']}
        rows={entries.length > 0 ? entries : [{ key: 'none', cells: ['—', '', '', ''] }]}
      />
    </ReportSection>
  );
}
