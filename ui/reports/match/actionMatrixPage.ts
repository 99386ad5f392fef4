/*
 * Builds the sheet that sets players against action types, with counts and rates in the cells.
 * actionMatrixRows supplies the rows, matrixCell turns each figure into a coloured cell, and
 * matchSheet puts the table on a page. An empty string stands for no page.
 */
import { escapeHtml } from '../../core/texts/escapeHtml';
import { type ActionMatrixCell, actionMatrixRows } from '../../model/stats/actionMatrix';
import { bdi, cell, rowHeight, statCellHtml, table, who } from '../pieces';
import type { MatchPages } from './matchReportInput';
import { matchSheet } from './matchSheet';

/** From this rate on a cell reads as good, and below the other as bad. */
const GOOD_RATE = 60;
/**
 * The bound itself still passes: 40 stays plain, 39 turns bad.
 */
const BAD_RATE = 40;

function matrixCell(stat: ActionMatrixCell) {
  // A dash keeps "did nothing" apart from a rate of 0.
  if (stat.total === 0) return cell('-', 'none');
  const { rate } = stat;
  // Actions can be counted without a rate; compared as numbers, null would act as 0 and read as
  // bad.
  const isJudged = rate !== null;
  return cell(
    statCellHtml(stat),
    isJudged && rate >= GOOD_RATE ? 'ok' : isJudged && rate < BAD_RATE ? 'bad' : undefined,
  );
}

/** What each player did, a column for each type. Empty without one. */
export function actionMatrixPage(
  pages: MatchPages,
  title: string,
  types: readonly string[],
  labels: ReadonlyMap<string, string>,
): string {
  const { teamEvents, teamPlayers, team, pick, nameOf } = pages;
  const rows = actionMatrixRows(teamEvents, teamPlayers, types);
  if (types.length === 0 || rows.length === 0) return '';
  const head = [
    cell(pick('Player', 'لاعب')),
    ...types.map((type) => {
      // The plain label goes into the title attribute, so it needs escaping here.
      const label = labels.get(type) ?? type;
      return cell(`<span title="${escapeHtml(label)}">${bdi(nameOf(label, type))}</span>`);
    }),
    cell(pick('All', 'الكل'), 'sum'),
  ];
  const lines = rows.map(({ player, cells, total }) => [
    cell(who(player, '')),
    ...cells.map(matrixCell),
    cell(total, 'sum'),
  ]);
  return matchSheet(pages, {
    chip: pick('Matrix', 'مصفوفة'),
    title: `${title} — ${team}`,
    meta: pick('total / ok · % of tagged outcomes', 'إجمالي / ناجح · % من النتائج المسجّلة'),
    html: table(head, lines, '', 'plain dense', `--row:${rowHeight(560, rows.length, 18, 26)}px`),
  });
}
