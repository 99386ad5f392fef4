/*
 * Builds the HTML of the match report: an opening with totals, heatmaps, the squad matrix, the
 * breakdown by type and sub-tag, and the event log. The events are narrowed to the board once, and
 * every sheet is then drawn from that same list, so their figures agree with each other. A
 * generator yields the sheets in reading order, joinSheets gathers them, and the result is wrapped
 * in the document with its title and language. The tables are made by small functions that take
 * the events or rows and the texts of the language.
 */
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import {
  CLASS_COLORS,
  eventTypeDistribution,
  individual2Totals,
  type SquadMatrixRow,
  SUCCESS_OF_ALL,
  squadMatrixRows,
  successOfAllText,
} from '../../model/stats/individual2';
import { eventTimeText } from '../../model/stats/matchTime';
import { bdi, cell, ltr, rowHeight, scoreLine, table } from '../pieces';
import { joinSheets } from '../reportDocument';
import type { ReportLogos } from '../reportLogos';
import { type ReportTexts, reportTexts } from '../reportTexts';
import {
  darkSheet,
  eventName,
  heatmapOf,
  individual2Document,
  openingHtml,
  shirtAndName,
  teamNameOf,
  tiles,
} from './darkSheet';
import { boardEvents, type Individual2Report } from './individual2Input';
import { subTagValueTable } from './subTagValueTable';

const MOST_SUB_TAGS = 30;
/**
 * Limits the rows of the log and is also the number given to its footer, so the two stay in step.
 */
const MOST_LOGGED = 40;

/**
 * The order of the headings must match the order of the cells below: player, eight counts, then
 * the total. A count of zero is shown as a dot to keep the matrix easy to scan, while the total is
 * always written as a number.
 */
function squadMatrix(rows: readonly SquadMatrixRow[], { pick }: ReportTexts) {
  const heads = [
    pick('ATK', 'هجوم'),
    pick('DEF', 'دفاع'),
    pick('GK', 'حارس مرمى'),
    pick('All passes', 'كل التمريرات'),
    pick('All shots', 'كل التسديدات'),
    '1v1',
    pick('OK', 'ناجح'),
    pick('Fail', 'غير ناجح'),
    pick('All', 'الكل'),
  ];
  return table(
    [cell(pick('Player', 'لاعب')), ...heads.map((head) => cell(head, 'num'))],
    rows.map(({ player, atk, def, gk, pass, shot, drib, success, fail, total }) => [
      cell(shirtAndName(player)),
      ...[atk, def, gk, pass, shot, drib, success, fail].map((count) => cell(count || '·', 'num')),
      cell(`<b class="accent">${total}</b>`, 'num'),
    ]),
    pick('No data', 'لا بيانات'),
    '',
    `--row:${rowHeight(600, rows.length, 13, 24)}px`,
  );
}

/**
 * Events are grouped by type, and the name of a group is taken from an event handed to the
 * callback, so a label set on a button can replace the standard name. The row height depends on
 * the number of types and reaches the stylesheet as the custom property --row.
 */
function distribution(events: readonly MatchEvent[], texts: ReportTexts) {
  const { pick } = texts;
  const types = eventTypeDistribution(events, (_, first) => eventName(texts, first));
  return table(
    [
      cell(pick('Event', 'حدث')),
      cell(pick('H', 'مضيف'), 'num'),
      cell(pick('A', 'ضيف'), 'num'),
      cell('Σ', 'num'),
    ],
    types.map(({ label, home, away, total }) => [
      cell(bdi(label)),
      cell(home, 'num'),
      cell(away, 'num'),
      cell(`<b>${total}</b>`, 'num'),
    ]),
    '—',
    '',
    `--row:${rowHeight(580, types.length, 15, 26)}px`,
  );
}

function eventLog(
  { match, homePlayers, awayPlayers }: Individual2Report,
  events: MatchEvent[],
  texts: ReportTexts,
) {
  const { pick } = texts;
  // Looks players up by id across both teams. An event whose player is in neither list keeps its
  // row, with an empty player cell.
  const players = new Map([...homePlayers, ...awayPlayers].map((player) => [player.id, player]));
  // Sorted on a copy, because the caller goes on using the same array. A missing timestamp counts
  // as 0 and so falls to the end, where the limit cuts first. The sort has to come before the
  // slice, or the log would hold the first 40 events given and not the latest.
  const latest = events.toSorted((a, b) => (b.timestamp || 0) - (a.timestamp || 0)).slice(0, MOST_LOGGED);
  return table(
    [
      cell(pick('Time', 'وقت')),
      cell(pick('Event', 'حدث')),
      cell(pick('Player', 'لاعب')),
      cell(pick('Team', 'فريق')),
    ],
    latest.map((event) => {
      const player = players.get(event.playerId);
      return [
        cell(ltr(eventTimeText(event)), 'time'),
        cell(bdi(eventName(texts, event))),
        cell(player ? shirtAndName(player) : ''),
        cell(teamNameOf(event.teamId, match)),
      ];
    }),
    '—',
  );
}

/**
 * Each sheet is built only when the consumer asks for the next one, so the order of the yields is
 * the order of the pages.
 */
function* matchSheets(report: Individual2Report, title: string, logos: ReportLogos): Generator<string> {
  const { match, homePlayers, awayPlayers, panelName, lang } = report;
  const texts = reportTexts(lang);
  const { pick, nameOf, shownOf } = texts;
  // Taken once for the whole report. The sheets below must use this list and not report.events,
  // which holds the events of the whole match.
  const events = boardEvents(report);
  const head = { logo: logos.header, about: scoreLine(match) };
  const totals = individual2Totals(events);
  yield darkSheet(head, {
    look: 'opening',
    chip: pick('Individual · Match', 'Individual · مباراة'),
    html: `${openingHtml(match, lang, [
      bdi(title),
      pick('ATK / DEF / GK', 'هجوم / دفاع / حارس مرمى'),
      bdi(pick(counted(totals.total, 'event'), `الأحداث: ${totals.total}`)),
    ])}
${tiles([
  [pick('ALL', 'الكل'), totals.total, CLASS_COLORS.all],
  [pick('ATK', 'هجوم'), totals.atk, CLASS_COLORS.attack],
  [pick('DEF', 'دفاع'), totals.def, CLASS_COLORS.defence],
  [pick('GK', 'حارس مرمى'), totals.gk, CLASS_COLORS.keeping],
  [pick('OK', 'ناجح'), totals.success, CLASS_COLORS.success],
  [pick('Fail', 'غير ناجح'), totals.fail, CLASS_COLORS.fail],
  [pick(SUCCESS_OF_ALL.en, SUCCESS_OF_ALL.ar), successOfAllText(events), CLASS_COLORS.rate],
  [pick('Loc', 'موقع'), totals.located],
])}`,
    foot: bdi(nameOf(panelName)),
  });

  // The size is higher than wide, 600 by 900, which makes heatmapOf choose the standing pitch, so
  // the two teams fit side by side. The direction of attack is flipped for the away team. A team
  // without located events gets a dash in place of its map.
  const teamMap = (team: TeamSide) => {
    const own = events.filter(({ teamId }) => teamId === team);
    return `<div><h3>${teamNameOf(team, match)}</h3>${heatmapOf(own, match, team === 'home', [600, 900])}</div>`;
  };
  yield darkSheet(head, {
    html: `<h2>${pick('Team heatmaps', 'خرائط حرارية للفريقين')}</h2>
<div class="standing">${teamMap('home')}${teamMap('away')}</div>`,
    foot: pick('Location density', 'كثافة المواقع'),
  });

  // Only x is tested, and against null, so that an event at x = 0 still counts as located. Without
  // located events this sheet is left out entirely, whereas the sheet of the teams stays and shows
  // dashes.
  if (events.some(({ x }) => x != null)) {
    yield darkSheet(head, {
      html: `<h2>${pick('All-players heatmap', 'خريطة حرارية لجميع اللاعبين')}</h2>
${heatmapOf(events, match, true, [1000, 640])}`,
      foot: pick('Squad heat', 'الخريطة الحرارية للاعبين'),
    });
  }
  // Home players are passed before away players; the rows themselves come from squadMatrixRows.
  yield darkSheet(head, {
    html: `<h2>${pick('Squad matrix', 'مصفوفة اللاعبين')}</h2>
${squadMatrix(squadMatrixRows(events, [...homePlayers, ...awayPlayers]), texts)}`,
    foot: pick('Match sheet', 'تقرير المباراة'),
  });
  yield darkSheet(head, {
    html: `<div class="grid2">
  <div><h2>${pick('Event type distribution', 'توزيع أنواع الأحداث')}</h2>${distribution(events, texts)}</div>
  <div><h2>${pick('Sub-tags', 'التاج الفرعي')}</h2>${subTagValueTable(events, MOST_SUB_TAGS, texts)}</div>
</div>`,
    foot: pick('Breakdown', 'التفصيل'),
  });
  // The footer tells how many of the events are shown. An empty text from shownOf is filtered out,
  // so no separator is left hanging.
  yield darkSheet(head, {
    html: `<h2>${pick('Event log', 'سجل الأحداث')}</h2>${eventLog(report, events, texts)}`,
    foot: [nameOf('Individual'), shownOf(MOST_LOGGED, events.length)].filter(Boolean).join(' · '),
  });
}

/** What was tagged on the board, of both teams. */
export async function buildIndividual2MatchHtml(
  report: Individual2Report,
  logos: ReportLogos,
): Promise<string> {
  const { lang } = report;
  const title = reportTexts(lang).pick('Individual Match Report', 'تقرير مباراة Individual');
  // The same title names the document and appears among the facts of the opening sheet.
  return individual2Document({ title, lang, html: await joinSheets(matchSheets(report, title, logos)) });
}
