/*
 * Builds the pressing pages of a match report as a lazy series of HTML sheets. The pressure events
 * are filtered once and ranked by player. That ranking feeds the team sheet, with its table, line
 * picture and a heat map for each half, and is then cut into slices for the sheets of player maps.
 * Both kinds of sheet draw their heat maps through the same panel function and are wrapped by
 * matchSheet.
 */
import type { MatchEvent } from '../../core/data/records';
import { isPressureType } from '../../model/eventTypes';
import { renderHeatmap } from '../../model/images/heatmap';
import { renderPressureLine } from '../../model/images/pressureLine';
import { splitByHalf } from '../../model/stats/halves';
import { type PressureRankRow, pressureByPlayer } from '../../model/stats/teamPasses';
import { bdi, cell, numberedName, picture, rowHeight, table } from '../pieces';
import { shareOf } from './categoryPage';
import type { MatchPages } from './matchReportInput';
import { matchSheet } from './matchSheet';

/**
 * Upper limit for one sheet. A full sheet of twelve gets four columns, so three rows.
 */
const MAPS_A_SHEET = 12;

/** Few maps are larger, so that they still fill the sheet. */
const columnsFor = (maps: number) => (maps <= 2 ? 2 : maps <= 6 ? 3 : 4);

/** A heat map under its caption and its count. */
function heatPanel(
  { attackRight, match }: MatchPages,
  events: readonly MatchEvent[],
  caption: string,
  [width, height]: readonly [number, number],
  pixelRatio = 1,
): string {
  // Events without an x cannot be drawn, but the number in the caption still counts them, so it
  // may be higher than what the map shows.
  const located = events.filter(({ x }) => x != null);
  // With nothing located this is false and no picture is rendered; the panel then shows a dash.
  const map =
    located.length > 0 &&
    renderHeatmap(located, {
      width,
      height,
      pixelRatio,
      reportLight: true,
      attackRight,
      sport: match.sport,
    });
  return `<div class="pitch">
  <div class="frame-head"><span>${caption}</span><span>${events.length}</span></div>
  ${picture(map || null, '-')}
</div>`;
}

function teamPressure(pages: MatchPages, events: readonly MatchEvent[], ranking: readonly PressureRankRow[]) {
  const { allEvents, attackRight, teamLabel, team, match, lang, pick } = pages;
  const { h1, h2 } = splitByHalf(events, allEvents);
  const head = [cell('#', 'num no'), cell(pick('Player', 'لاعب')), cell(pick('Pressure', 'ضغط'), 'num')];
  // The first row's count is the base of each share, so the leader has to come first. An empty
  // ranking does not reach the assertion, because the callback does not run.
  const rows = ranking.map(({ player, count }) => [
    cell(bdi(player.number || ''), 'num no'),
    cell(bdi(player.name)),
    cell(count, 'num share', shareOf(count, ranking[0]!.count)),
  ]);
  // The ratio is written so that 720 times it gives 1100, the pixel width wanted for the picture.
  const line = renderPressureLine(events, {
    width: 720,
    height: 366,
    pixelRatio: 1100 / 720,
    dark: false,
    attackRight,
    teamLabel,
    sport: match.sport,
    lang,
  });
  const half = (own: readonly MatchEvent[], name: string) => heatPanel(pages, own, name, [640, 360]);
  return matchSheet(pages, {
    chip: pick('Pressure', 'ضغط'),
    title: `${pick('Pressure Heatmap', 'خريطة الضغط')} — ${team}`,
    meta: pick(
      `${events.length} · 1H ${h1.length} · 2H ${h2.length}`,
      `${events.length} · الشوط الأول: ${h1.length} · الشوط الثاني: ${h2.length}`,
    ),
    html: `<div class="grid2">
  <div>
    <div class="sub">${pick('Player ranking', 'ترتيب اللاعبين')}</div>
    ${table(head, rows, pick('No data', 'لا بيانات'), 'plain', `--row:${rowHeight(540, rows.length, 17, 25)}px`)}
  </div>
  <div>
    ${picture(line, '-', 'viz')}
    <div class="half-grid">
      ${half(h1, pick('1st Half', 'الشوط الأول'))}
      ${half(h2, pick('2nd Half', 'الشوط الثاني'))}
    </div>
  </div>
</div>`,
  });
}

function playersPressure(pages: MatchPages, ranking: readonly PressureRankRow[]) {
  // Chosen for this slice, not for the whole ranking. The pixel ratio makes up for fewer and wider
  // columns: four columns give 1, three give 1.33 and two give 2.
  const columns = columnsFor(ranking.length);
  return matchSheet(pages, {
    chip: pages.pick('Player Press', 'ضغط اللاعبين'),
    title: `${pages.pick('Players Pressure Heat Map', 'خرائط ضغط اللاعبين')} — ${pages.team}`,
    html: `<div class="mini-grid" style="--columns:${columns}">${ranking
      .map(({ player, events }) =>
        heatPanel(pages, events, numberedName(player, ' '), [280, 180], 4 / columns),
      )
      .join('')}</div>`,
  });
}

/** How the team pressed, then each player. */
export function* pressurePages(pages: MatchPages): Generator<string> {
  const events = pages.teamEvents.filter(({ type }) => isPressureType(type));
  // Without pressure events the generator ends before its first sheet, so the caller gets nothing
  // to print.
  if (events.length === 0) return;
  const ranking = pressureByPlayer(events, pages.teamPlayers);
  yield teamPressure(pages, events, ranking);
  // Thirteen are seven and six: one alone would leave its sheet empty.
  const sheets = Math.ceil(ranking.length / MAPS_A_SHEET);
  // Spreads the maps evenly: 25 players need 3 sheets, and 25 / 3 rounded up puts 9, 9 and 7 on
  // them. With an empty ranking this is 0 / 0, but the loop ends before using it.
  const each = Math.ceil(ranking.length / sheets);
  for (let from = 0; from < ranking.length; from += each)
    yield playersPressure(pages, ranking.slice(from, from + each));
}
