/*
 * Builds the HTML of a combined report: a cover with sums for the squads, then one sheet for each
 * row of the squad matrix. The rows set the order, the page numbers and the tiles, while the map
 * and the lists of a sheet are filtered from the events of the board by player. Tiles and lists
 * thus come from the same events by two paths. As in the other reports, a generator yields the
 * sheets and joinSheets gathers them into the document.
 */
import type { MatchEvent } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import {
  CLASS_COLORS,
  isIndividual2AttackType,
  isIndividual2DefenceType,
  isIndividual2GoalkeeperType,
  squadMatrixRows,
} from '../../model/stats/individual2';
import { eventTimeText } from '../../model/stats/matchTime';
import { bdi, ltr, scoreLine } from '../pieces';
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

/**
 * Applies to each list separately, so a sheet can show up to 24 attack events and 24 defence
 * events.
 */
const MOST_LISTED = 24;

/**
 * Filters before cutting, because the heading needs the full count beside the number shown. The
 * events keep the order in which they were given. When nothing matches, the list holds a single
 * dash.
 */
function eventList(
  title: string,
  events: readonly MatchEvent[],
  isListed: (type: string) => boolean,
  texts: ReportTexts,
) {
  const all = events.filter(({ type }) => isListed(type));
  const items = all
    .slice(0, MOST_LISTED)
    .map(
      (event) =>
        `<li><span class="accent">${ltr(eventTimeText(event))}</span> ${bdi(eventName(texts, event))}</li>`,
    );
  const heading = [title, texts.shownOf(items.length, all.length)].filter(Boolean).join(' · ');
  return `<div><h3>${heading}</h3><ol class="seq one">${items.join('') || '<li>—</li>'}</ol></div>`;
}

function* playersSheets(report: Individual2Report, title: string, logos: ReportLogos): Generator<string> {
  const { match, homePlayers, awayPlayers, lang } = report;
  const texts = reportTexts(lang);
  const { pick, nameOf, positionOf } = texts;
  const events = boardEvents(report);
  const head = { logo: logos.header, about: scoreLine(match) };
  const rows = squadMatrixRows(events, [...homePlayers, ...awayPlayers]);
  // Adds up the rows and not the events, so the cover equals the sum of the sheets that follow. An
  // event of a player without a row is not counted here.
  const sumOf = (key: 'atk' | 'def' | 'gk') => rows.reduce((sum, row) => sum + row[key], 0);
  const chip = pick('Individual · Players', 'Individual · اللاعبون');
  const foot = bdi(nameOf(report.panelName));
  yield darkSheet(head, {
    look: 'opening',
    chip,
    html: `${openingHtml(match, lang, [
      bdi(title),
      bdi(pick(counted(rows.length, 'player'), `اللاعبون: ${rows.length}`)),
    ])}
${tiles([
  [pick('Players', 'لاعبون'), rows.length, CLASS_COLORS.all],
  [pick('ATK', 'هجوم'), sumOf('atk'), CLASS_COLORS.attack],
  [pick('DEF', 'دفاع'), sumOf('def'), CLASS_COLORS.defence],
  [pick('GK', 'حارس مرمى'), sumOf('gk'), CLASS_COLORS.keeping],
])}`,
    foot,
  });
  // The position of a row is also its page number, counted without the cover: the third of 22 rows
  // is page 3/22 but the fourth sheet.
  for (const [index, { player, total, atk, def, gk, success, fail, located }] of rows.entries()) {
    // Must select by the id of the player in the row, so that the map and lists match the counts
    // in his tiles.
    const own = events.filter(({ playerId }) => playerId === player.id);
    // A type that counts as both attack and goalkeeping is kept out of the attack list.
    // Goalkeeping has a tile but no list of its own, so the two lists together can hold fewer
    // events than the total.
    const isAttack = (type: string) => isIndividual2AttackType(type) && !isIndividual2GoalkeeperType(type);
    const page = bdi(`${pick('Page', 'صفحة')} ${index + 1}/${rows.length}`);
    // A player without located events gets no map at all here, not even the dash that heatmapOf
    // would return.
    yield darkSheet(head, {
      chip: `${chip} · ${page}`,
      html: `<h1>${shirtAndName(player)}</h1>
<p class="meta">${bdi(positionOf(player))} · ${teamNameOf(player.teamId, match)}</p>
${tiles([
  [pick('ALL', 'الكل'), total, CLASS_COLORS.all],
  [pick('ATK', 'هجوم'), atk, CLASS_COLORS.attack],
  [pick('DEF', 'دفاع'), def, CLASS_COLORS.defence],
  [pick('GK', 'حارس مرمى'), gk, CLASS_COLORS.keeping],
  [pick('OK', 'ناجح'), success],
  [pick('Fail', 'غير ناجح'), fail],
])}
<div class="one-player">
  ${located > 0 ? heatmapOf(own, match, player.teamId !== 'away', [640, 410]) : ''}
  ${eventList(pick('Attack events', 'أحداث هجومية'), own, isAttack, texts)}
  ${eventList(pick('Defence events', 'أحداث دفاعية'), own, isIndividual2DefenceType, texts)}
</div>`,
      foot,
    });
  }
}

/** A page for each player who did anything, the busiest first. */
export async function buildIndividual2PlayersHtml(
  report: Individual2Report,
  logos: ReportLogos,
): Promise<string> {
  // The title goes both into the document and onto the cover, in the language of the report.
  const { lang } = report;
  const title = reportTexts(lang).pick('Combined players · Individual', 'تقرير اللاعبين المجمع · Individual');
  return individual2Document({ title, lang, html: await joinSheets(playersSheets(report, title, logos)) });
}
