import { useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { CountWithRate } from '../../figures/CountWithRate';
import { NumberedName } from '../../figures/NumberedName';
import { ReportSection } from '../../figures/reportBlocks';
import { lastNameOf } from '../../model/lastName';
import { translateCleanLabel } from '../../model/uiLabels';
import { playerTypeRows } from './actions/playerTypeRows';
import { MatrixTable } from './MatrixTable';
import type { ReportedTeam } from './reportedTeam';

interface PlayerEventTypeTableProps {
  title: string;
  /** In the order of the columns. */
  eventTypes: readonly string[];
  /** What the board calls the types. */
  labels: ReadonlyMap<string, string>;
  team: ReportedTeam;
}

/** Who did what how often, and how well. Nothing where nobody did any of it. */
export function PlayerEventTypeTable({ title, eventTypes, labels, team }: PlayerEventTypeTableProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { events, players } = team;
  const rows = useMemo(() => playerTypeRows(eventTypes, events, players), [eventTypes, events, players]);
  if (rows.length === 0) return null;
  return (
    <ReportSection
      title={title}
      extra={pick('total / ok · % of tagged outcomes', 'إجمالي / ناجح · % من النتائج المسجّلة')}
    >
      <MatrixTable
        label={title}
        corner={<span className="ms-6.5">{pick('Player', 'لاعب')}</span>}
        columns={eventTypes.map((type) => {
          const label = labels.get(type) ?? type;
          return { key: type, title: <bdi>{translateCleanLabel(label, lang)}</bdi>, hint: label };
        })}
        rows={rows.map(({ player, cells, total }) => ({
          key: player.id,
          head: <NumberedName player={player} short={lastNameOf(player.name)} />,
          cells: cells.map((stats) => ({ content: <CountWithRate stats={stats} /> })),
          sum: total,
        }))}
        // All that he did, also what has no column: more than the sum of the row.
        sumTitle={pick('All', 'الكل')}
      />
    </ReportSection>
  );
}
