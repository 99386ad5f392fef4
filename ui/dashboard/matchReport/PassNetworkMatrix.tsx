/*
 * Shows the passes between the players of a squad as a square matrix, passers down the side and
 * receivers across the top. squadPassMatrix does the counting; this component tints the cells by
 * their share of the highest count and appends a row with the column sums before handing it all to
 * MatrixTable.
 */
import { useMemo } from 'react';
import { usePick } from '../../core/texts/lang';
import { shareTint } from '../../figures/charts/chartStyle';
import { NumberedName } from '../../figures/NumberedName';
import { ReportSection } from '../../figures/reportBlocks';
import { lastNameOf } from '../../model/lastName';
import { shirtNumberOf } from '../../model/playerLabel';
import { squadPassMatrix } from '../../model/stats/teamPasses';
import { type MatrixRow, MatrixTable } from './MatrixTable';
import type { ReportedTeam } from './reportedTeam';

/** Who passed to whom how often. Nothing when no two players are linked. */
export function PassNetworkMatrix({ team: { events, players } }: { team: ReportedTeam }) {
  const pick = usePick();
  // Matrix, row sums and column sums all follow the order of passes.players, so rows and columns
  // must be built from that list and not from the `players` prop.
  const passes = useMemo(() => squadPassMatrix(events, players), [events, players]);
  if (!passes) return null;
  // Taken from single cells, never from the sums, which would make the tints too pale. With a peak
  // of 20, a count of 5 is tinted at 0.25. The 1 avoids a division by zero.
  const most = Math.max(1, ...passes.matrix.flat());
  const rows = passes.players.map(
    (player, place): MatrixRow => ({
      key: player.id,
      head: <NumberedName player={player} short={lastNameOf(player.name)} />,
      cells: passes.matrix[place]!.map((count) => ({
        content: count || '',
        className: 'font-semibold',
        style: count > 0 ? { background: shareTint('#10B981', count / most) } : undefined,
      })),
      sum: passes.rowSums[place] || '',
    }),
  );
  // Goes last and has no tint, as its sums are on another scale than the cells. The grand total
  // stands where the sum column meets this row.
  const sums: MatrixRow = {
    key: '=sum',
    head: <span className="ms-6.5">Σ</span>,
    cells: passes.colSums.map((sum) => ({ content: sum || '', className: 'font-semibold' })),
    sum: passes.total,
  };
  const title = pick('Pass Network Matrix', 'مصفوفة التمريرات');
  return (
    <ReportSection title={title}>
      <MatrixTable
        label={title}
        columns={passes.players.map((player) => ({
          key: player.id,
          title: shirtNumberOf(player),
          hint: player.name,
        }))}
        rows={[...rows, sums]}
      />
      <p className="mt-2 text-2xs text-muted-foreground">
        {pick('Row = passer · Column = receiver', 'صف = المرسل · عمود = المستلم')}
      </p>
    </ReportSection>
  );
}
