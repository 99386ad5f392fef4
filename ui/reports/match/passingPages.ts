/*
 * Makes the pages about passes: cards of the top passers over bars for the thirds, the team's
 * network, and a matrix of passer against receiver. passingPages is the way in and yields them in
 * that order. It skips the first and last where their figures are missing, while buildUpPage
 * checks for itself and gives an empty string. Each page goes through matchSheet.
 */
import type { Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { escapeHtml } from '../../core/texts/escapeHtml';
import { renderTeamPassNetwork } from '../../model/images/teamPassNetwork';
import { renderThirdsBars } from '../../model/images/thirdsBars';
import { lastNameOf } from '../../model/lastName';
import { normalizeSport } from '../../model/matchSport';
import {
  type TeamPassMatrix,
  type TopPasserRow,
  teamPassMatrix,
  topPassers,
} from '../../model/stats/teamPasses';
import { bdi, cell, numberedName, picture, statCellHtml, table, who } from '../pieces';
import type { MatchPages } from './matchReportInput';
import { matchSheet } from './matchSheet';

const MOST_PASSERS = 12;
/**
 * Also bounds the columns, since the same players stand on both sides of the matrix.
 */
const MOST_IN_MATRIX = 14;

function topPassPage(pages: MatchPages, passers: readonly TopPasserRow[]) {
  const { teamEvents, attackRight, match, team, pick } = pages;
  // What remains in `stat` after the player and receivers are taken out is the figure that
  // statCellHtml prints.
  const cards = passers.map(
    ({ player, receivers, ...stat }) => `<div class="pass-card">
  <div class="pass-name">${numberedName(player, '&nbsp;')}</div>
  <div class="pass-stat">${statCellHtml(stat)}</div>
  <div class="pass-meta">${pick(counted(receivers, 'receiver'), `المستلمون: ${receivers}`)}</div>
</div>`,
  );
  // Drawn from all the team's events, not just those of the passers on the cards.
  const thirds = renderThirdsBars(teamEvents, {
    width: 1100,
    height: 140,
    attackRight,
    labels: { def: pick('DEF', 'دفاع'), mid: pick('MID', 'وسط'), att: pick('ATT', 'هجوم') },
  });
  return matchSheet(pages, {
    chip: pick('Top Pass', 'أفضل الممررين'),
    title: `${pick('Top Player Pass', 'أفضل الممررين')} — ${team}`,
    // The matrices before this page have a column for crosses.
    meta:
      normalizeSport(match.sport) === 'handball'
        ? pick('All passes', 'كل التمريرات')
        : pick('All passes, with crosses', 'كل التمريرات مع العرضيات'),
    html: `<div class="pass-grid">${cards.join('')}</div>${picture(thirds, '', 'viz thirds')}`,
  });
}

function buildUpPage(pages: MatchPages) {
  const { teamEvents, teamPlayers, teamKey, match, team, lang, pick } = pages;
  const network = renderTeamPassNetwork(teamEvents, teamPlayers, {
    width: 1100,
    height: 640,
    teamId: teamKey,
    sport: match.sport,
    lang,
  });
  // No network, no page: the frame and title would stand over nothing.
  if (!network) return '';
  return matchSheet(pages, {
    chip: pick('Build Up', 'بناء اللعب'),
    title: `${pick('Build Up — Pass Network', 'شبكة التمريرات — بناء اللعب')} — ${team}`,
    html: picture(network, '', 'viz tall'),
  });
}

function passMatrixPage(
  pages: MatchPages,
  { players, matrix, rowSums, colSums, total }: TeamPassMatrix<Player>,
) {
  const { team, pick } = pages;
  // The darkest cell sets the scale for the others. The 1 keeps the maximum positive even for a
  // matrix without counts.
  const most = Math.max(1, ...matrix.flat());
  // Cells show only a number or last name, so the full name goes into the title, escaped for the
  // attribute.
  const named = (player: Player, html: string) => `<span title="${escapeHtml(player.name)}">${html}</span>`;
  // A dot stands in for a number that is missing or 0, so the column still has a head.
  const head = [
    cell(''),
    ...players.map((player) => cell(named(player, bdi(player.number || '·')))),
    cell('Σ', 'sum'),
  ];
  // Row and column i are the same player, so matrix, rowSums and colSums must keep the order of
  // `players`. The shade runs from just above 0.12 to 0.77: with a most of 10, a count of 4 gives
  // 0.12 + 0.4 × 0.65 = 0.38. Zeros stay blank and unshaded.
  const rows = players.map((player, index) => [
    cell(named(player, who({ ...player, name: lastNameOf(player.name) }, ''))),
    ...matrix[index]!.map((count) =>
      count === 0
        ? cell('')
        : cell(count, '', `background:rgba(174,229,26,${(0.12 + (count / most) * 0.65).toFixed(2)})`),
    ),
    cell(rowSums[index] || '', 'sum'),
  ]);
  // One cell for the label, one for each player and one for the total, to line up with the head.
  const sums = [cell('Σ'), ...colSums.map((sum) => cell(sum || '')), cell(total, 'sum')];
  return matchSheet(pages, {
    chip: pick('Pass Matrix', 'مصفوفة التمرير'),
    title: `${pick('Passes Network Matrix', 'مصفوفة شبكة التمريرات')} — ${team}`,
    meta: `${total} ${pick('linked passes', 'تمريرة مربوطة')}`,
    html: `${table(head, [...rows, { look: 'sum-row', cells: sums }], '', 'plain dense matrix', '--row:34px')}
<p class="hint">${pick('Row = passer · Column = receiver', 'صف = المرسل · عمود = المستلم')}</p>`,
  });
}

/** The busiest passers, the team's network, and who passed to whom. */
export function* passingPages(pages: MatchPages): Generator<string> {
  const { teamEvents, teamPlayers } = pages;
  const passers = topPassers(teamEvents, teamPlayers, MOST_PASSERS);
  if (passers.length > 0) yield topPassPage(pages, passers);
  yield buildUpPage(pages);
  // Built separately from the passers, so either page can appear without the other.
  const matrix = teamPassMatrix(teamEvents, teamPlayers, MOST_IN_MATRIX);
  if (matrix) yield passMatrixPage(pages, matrix);
}
