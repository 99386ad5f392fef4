/*
 * Builds the goalkeeping sheet: key figures, a table of actions by half, a table of keepers and a
 * picture of the goal mouth. All figures come from one call to goalkeeperMetricsByKeeper, which
 * gives the team's metrics and those of each keeper. The parts are made first and then joined in
 * matchSheet, where the keepers' table and the picture drop out if they have nothing to show.
 */
import { percentText } from '../../model/format';
import { goalkeeperMetricsByKeeper, hasGoalkeeperEvents } from '../../model/stats/goalkeeping';
import { goalMouthHtml } from '../mapPictures';
import { cell, digitsOf, kpis, statCellHtml, table, who } from '../pieces';
import type { MatchPages } from './matchReportInput';
import { matchSheet } from './matchSheet';

/** How the team's goal was kept; empty when nothing of it was tagged. */
export function goalkeepingPage(pages: MatchPages): string {
  // Renamed because the metrics below bring their own `team`; this one is the name, ready for the
  // page.
  const { teamEvents, teamPlayers, team: teamName, lang, pick } = pages;
  const { team, byPlayer } = goalkeeperMetricsByKeeper({
    ...pages,
    allPlayers: teamPlayers,
    players: teamPlayers,
  });
  // Either condition alone is enough to leave the page out.
  if (!hasGoalkeeperEvents(teamEvents) || !team.hasData) return '';
  const actions = table(
    [
      cell(pick('Actions', 'المؤشر')),
      cell(pick('Match', 'المباراة'), 'ctr'),
      cell(pick('1H', 'ش1'), 'ctr'),
      cell(pick('2H', 'ش2'), 'ctr'),
    ],
    team.rows.map(({ label, match: whole, h1, h2, highlight }) => ({
      look: highlight ? 'hi' : '',
      cells: [cell(label[lang]), ...[whole, h1, h2].map((stat) => cell(statCellHtml(stat), 'ctr'))],
    })),
    pick('No data', 'لا بيانات'),
    'plain',
    `--digits:${digitsOf(team.rows.map((row) => row.match.total))}`,
  );
  // Decides on the column of crosses in the heads and again in the rows; both must use it, or the
  // figures slide under the wrong heads.
  const isFootball = team.sport === 'football';
  const heads = [
    pick('Saves', 'تصدي'),
    '%',
    pick('GA', 'أهداف'),
    ...(isFootball ? [pick('Cross', 'عرضيات')] : []),
    pick('Sweep', 'خروج'),
  ];
  // A missing count of conceded goals shows a dash, while a true 0 is printed, as `??` lets it
  // through.
  const keepers = table(
    [cell(pick('Keeper', 'الحارس')), ...heads.map((head) => cell(head, 'num'))],
    byPlayer.map(({ player, metrics: { totals } }) => [
      cell(who(player)),
      cell(totals.saves, 'num'),
      cell(percentText(totals.savePct), 'num'),
      cell(totals.conceded ?? '—', 'num'),
      ...(isFootball ? [cell(totals.crossClaims, 'num')] : []),
      cell(totals.sweeper, 'num'),
    ]),
    '',
    'plain',
  );
  const mouth = goalMouthHtml(team.mouthEvents, {
    width: 900,
    height: 370,
    lang,
    title: pick('Goal mouth', 'خريطة المرمى'),
  });
  // An empty picture also takes its frame away, since `mouth &&` then yields the empty string.
  return matchSheet(pages, {
    chip: pick('Goalkeeping', 'حراسة المرمى'),
    title: pick('Match Goalkeeping', 'حراسة المرمى — المباراة'),
    meta: teamName,
    html: `${kpis(team.kpis.map(({ value, label }) => ({ value, label: label[lang] })))}
<div class="grid2">${actions}${byPlayer.length > 0 ? keepers : ''}</div>
${mouth && `<div class="pitch mouth">${mouth}</div>`}`,
  });
}
