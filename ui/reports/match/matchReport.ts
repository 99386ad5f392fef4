/*
 * Puts the match report of one team together, from the input to a finished document.
 * matchReportHtml turns the report into the shared MatchPages, and matchReportSheets yields the
 * pages in their printed order, beginning with the cover. joinSheets draws them from the
 * generator, so a page is built only when it is asked for. Pages with nothing to tell come as
 * empty strings and add no sheet.
 */
import { matrixTypeLabels, matrixTypesOfButtons } from '../../model/stats/actionMatrix';
import { collectCategoryStats } from '../../model/stats/categoryStats';
import { coverHtml } from '../cover';
import { sheet, versus } from '../pieces';
import { joinSheets, reportDocument } from '../reportDocument';
import type { ReportLogos } from '../reportLogos';
import { reportTexts } from '../reportTexts';
import { actionMatrixPage } from './actionMatrixPage';
import { categoryPage } from './categoryPage';
import { goalkeepingPage } from './goalkeepingPage';
import css from './matchReport.css?raw';
import { type MatchPages, type MatchReport, matchPages } from './matchReportInput';
import { passingPages } from './passingPages';
import { pressurePages } from './pressurePages';
import { sequencesPage } from './sequencesPage';

/** These have pages of their own. */
const TOLD_ELSEWHERE = ['pressure', 'pass', 'hb-pass'];

const coverPage = ({ match, videoLabel, team, lang, logos, pick }: MatchPages) =>
  sheet(
    coverHtml(
      {
        match,
        lang,
        videoLabel,
        title: pick('Match Report', 'تقرير المباراة'),
        lines: [team],
      },
      logos,
    ),
    'cover',
  );

/**
 * The page number follows from the place among these pages, so they have to come straight after
 * the cover.
 */
function* categoryPages(pages: MatchPages): Generator<string> {
  const { teamEvents, teamPlayers, allEvents, attackRight, buttons } = pages;
  const categories = collectCategoryStats(teamEvents, teamPlayers, allEvents, attackRight, buttons);
  // Filtered before numbering; numbers taken from the full list would leave gaps where a category
  // is dropped.
  const shown = categories.filter(({ spec }) => !TOLD_ELSEWHERE.includes(spec.key));
  // The cover is the first page.
  for (const [index, stats] of shown.entries()) yield categoryPage(pages, stats, index + 2);
}

function* matchReportSheets(pages: MatchPages): Generator<string> {
  const { teamEvents, buttons, pick } = pages;
  yield coverPage(pages);
  yield* categoryPages(pages);
  // One call sorts the types into defence and attack, and both matrices share the labels of the
  // buttons.
  const types = matrixTypesOfButtons(teamEvents, buttons);
  const labels = matrixTypeLabels(buttons);
  const defence = pick('Defence Actions Matrix', 'مصفوفة الأفعال الدفاعية');
  // Empty if the team has no such types or no rows for them.
  yield actionMatrixPage(pages, defence, types.defence, labels);
  const attack = pick('Attack Actions Matrix', 'مصفوفة الأفعال الهجومية');
  yield actionMatrixPage(pages, attack, types.attack, labels);
  yield* pressurePages(pages);
  yield* passingPages(pages);
  yield sequencesPage(pages);
  yield goalkeepingPage(pages);
}

/** Everything about one team in a match, for paper. */
export async function matchReportHtml(report: MatchReport, logos: ReportLogos): Promise<string> {
  const { lang, match } = report;
  // Joined anew from the plain names, since matchLine holds markup and a document title shows text
  // only.
  const teams = `${match.homeTeam.name} ${versus(lang)} ${match.awayTeam.name}`;
  return reportDocument({
    lang,
    title: `${teams} — ${reportTexts(lang).pick('Match Report', 'تقرير المباراة')}`,
    css,
    html: await joinSheets(matchReportSheets(matchPages(report, logos))),
  });
}
