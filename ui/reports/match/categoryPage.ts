import { renderZoneGrid } from '../../model/images/zoneGrid';
import type { CategoryStats } from '../../model/stats/categoryStats';
import { percentOrNull } from '../../model/stats/outcomes';
import { actionMapHtml } from '../mapPictures';
import {
  bdi,
  cell,
  countWithRate,
  digitsOf,
  logoHtml,
  picture,
  rowHeight,
  sheet,
  table,
  who,
} from '../pieces';
import { categoryMarks, categoryPageCaptions } from './categoryCaptions';
import type { MatchPages } from './matchReportInput';

interface CategoryHeader {
  title: string;
  /** Of the blue and the grey markers; null where they tell nothing. */
  legend: readonly [ok: string, fail: string] | null;
  pageNo: number;
}

const matchReportPageHeader = (
  { logos, matchLine }: MatchPages,
  { title, legend, pageNo }: CategoryHeader,
) => `<div class="bk-head">
  <div class="bk-brand">${logoHtml(logos.header)}</div>
  <div class="bk-center"><div class="bk-match">${matchLine}</div><div class="bk-title">${title}</div></div>
  <div class="bk-legend">${legend ? `<span><i class="dot ok"></i>${legend[0]}</span><span><i class="dot fail"></i>${legend[1]}</span>` : ''}</div>
  <div class="bk-page">${pageNo}</div>
</div>`;

/** First the table fills the height of the pitches beside it, then that of the page. */
const categoryRowHeight = (rows: number) =>
  Math.max(rowHeight(252, rows, 15, 26), rowHeight(386, rows, 15, 20));

/** Characters of a name that stand on one line, and lines for which the page has room above the zones. */
const NAME_LINE = 27;
const MOST_LINES = 32;

const areLong = (names: readonly string[]) =>
  names.reduce((lines, name) => lines + Math.ceil(name.length / NAME_LINE), 0) > MOST_LINES;

/** The share of the leader's count, as a bar behind the number. */
export const shareOf = (count: number, most: number) => `--share:${percentOrNull(count, most) ?? 0}%`;

/** Who did it, from where, and how it ended in each half. */
export function categoryPage(pages: MatchPages, stats: CategoryStats, pageNo: number): string {
  const { lang, match, teamPlayers, teamLabel, team, attackRight, pick, nameOf } = pages;
  const name = nameOf(stats.spec.label[lang], stats.spec.key);
  const { ok, fail, col, zoneCount, zoneRate } = categoryPageCaptions(stats.spec, name, lang);
  const label = bdi(name);

  const marks = categoryMarks(stats.spec, attackRight);
  const isOnTarget = stats.spec.secondary === 'on_target';
  // Of saves and clearances nobody says how they ended: that is no rate of 0 %.
  const isJudged = stats.stats.judged > 0;

  const lines = [
    ...stats.players.map((row) => ({ ...row, name: who(row.player) })),
    ...(stats.nobody ? [{ ...stats.nobody, name: pick('No player', 'بدون لاعب') }] : []),
  ];
  const most = Math.max(...lines.map(({ total }) => total));
  const rows = lines.map(({ name, total, counts }) => [
    cell(name, 'player'),
    cell(countWithRate(counts, ' %'), 'num share', shareOf(total, most)),
  ]);
  const head = [cell(pick('Player', 'اللاعب'), 'player'), cell(bdi(col), 'stat-h')];
  const digits = digitsOf(lines.map(({ total }) => total));
  const look = areLong(stats.players.map(({ player }) => player.name)) ? 'bk-table tight' : 'bk-table';
  const style = `--row:${categoryRowHeight(rows.length)}px;--digits:${digits}`;

  const zones = (mode: 'count' | 'rate', title: string) =>
    picture(
      renderZoneGrid(stats.events, {
        width: 200,
        height: 290,
        pixelRatio: 2,
        attackRight,
        mode,
        title,
        sport: match.sport,
        outcomeOf: isOnTarget ? marks : undefined,
      }),
    );
  // The head of the page names the two others; where all markers have one colour, it says nothing.
  const explained = ['success', 'fail', ...(isJudged ? [] : ['neutral' as const])] as const;
  const spots = (events: CategoryStats['events'], halfLabel: string) => {
    const map = {
      width: 420,
      height: 580,
      pixelRatio: 2,
      portrait: true,
      reportLight: true,
      attackRight,
      teamLabel,
      halfLabel,
      drawHalfLabel: true,
      outcomeOf: marks,
      sport: match.sport,
      lang,
      explained,
    };
    return `<div class="bk-pitch">${actionMapHtml(events, teamPlayers, map, pick('No spots', 'لا مواقع'))}</div>`;
  };

  return sheet(
    `${matchReportPageHeader(pages, {
      title: `${label} - ${team}`,
      legend: marks || isJudged ? [bdi(ok), bdi(fail)] : null,
      pageNo,
    })}
<div class="bk-cat">
  <div class="bk-side">
    ${table(head, rows, pick('No data', 'لا بيانات'), look, style)}
    <div class="bk-zones">${zones('count', zoneCount)}${isOnTarget || isJudged ? zones('rate', zoneRate) : ''}</div>
  </div>
  <div class="bk-right">
    <div class="bk-spots-title">${label} ${pick('- Actions Spots', '— مواقع الأفعال')}</div>
    <div class="bk-pitches">
      ${spots(stats.split.h1, pick('1st Half', 'الشوط الأول'))}
      ${spots(stats.split.h2, pick('2nd Half', 'الشوط الثاني'))}
    </div>
  </div>
</div>`,
    'bk-sheet',
  );
}
