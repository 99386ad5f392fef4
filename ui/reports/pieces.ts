import { BRAND } from '../core/controls/brand';
import type { Language, Match } from '../core/data/records';
import { escapeHtml } from '../core/texts/escapeHtml';
import { resultSides } from '../model/matchResult';
import type { OutcomeStats } from '../model/stats/outcomes';
import type { StatCell } from '../model/stats/statCells';
import { countedVideoText } from '../session/videos/videoLabels';

/** Text of the user, which keeps its own direction among other words. */
export const bdi = (text: unknown) => `<bdi>${escapeHtml(text)}</bdi>`;
/** Clock times, scores and counts with rates would change places in Arabic. */
export const ltr = (text: unknown) => `<bdi dir="ltr">${escapeHtml(text)}</bdi>`;
/** Each number for itself: in Arabic the one of the home team stands on the right. */
export const sides = (home: number, away: number, sign = '/') => `${bdi(home)}${sign}${bdi(away)}`;

/** "2–1"; nothing where nobody knows. */
export function resultHtml(match: Match): string {
  const [home, sign, away] = resultSides(match);
  return home && bdi(home) + sign + bdi(away);
}

export const scoreLine = (match: Match) =>
  `${bdi(match.homeTeam.name)} <b>${resultHtml(match) || '–'}</b> ${bdi(match.awayTeam.name)}`;

/** Between the names of two teams. */
export const versus = (lang: Language) => (lang === 'ar' ? 'ضد' : 'vs');

/** Which of a match's videos a report counts; nothing where the match has but one. */
export const videoLine = (label: string | undefined, lang: Language) =>
  label && countedVideoText(label, lang, bdi);

/** In which competition the match was, and when. */
export const occasionHtml = ({ competition, date }: Match, lang: Language, videoLabel?: string) =>
  [competition && bdi(competition), date && ltr(date), videoLine(videoLabel, lang)]
    .filter(Boolean)
    .join(' · ');

/** The same after how the match ended. */
export const matchFacts = (match: Match, lang: Language, videoLabel?: string) =>
  [scoreLine(match), occasionHtml(match, lang, videoLabel)].filter(Boolean).join(' · ');

const attributes = (look = '', style = '') =>
  `${look && ` class="${look}"`}${style && ` style="${escapeHtml(style)}"`}`;

export interface Cell {
  html: string;
  /** Classes of the column: "num", "strong", "time", "total". */
  look?: string;
  style?: string;
}

export const cell = (html: string | number, look?: string, style?: string): Cell => ({
  html: String(html),
  look,
  style,
});

/** A row with a look of its own, or its cells alone. */
export type Row = Cell[] | { look: string; cells: Cell[] };

function tableRow(tag: 'td' | 'th', row: Row): string {
  const { look, cells } = Array.isArray(row) ? { look: '', cells: row } : row;
  const written = cells.map((one) => `<${tag}${attributes(one.look, one.style)}>${one.html}</${tag}>`);
  return `<tr${attributes(look)}>${written.join('')}</tr>`;
}

/**
 * `emptyText` stands in place of the rows that are missing. The style sets "--row", the height of a row, and
 * "--digits", those of the largest count.
 */
export function table(head: Cell[], rows: Row[], emptyText: string, look = '', style = ''): string {
  const body =
    rows.length > 0
      ? rows.map((row) => tableRow('td', row)).join('')
      : `<tr class="none"><td colspan="${head.length}">${emptyText}</td></tr>`;
  return `<table${attributes(look, style)}><thead>${tableRow('th', head)}</thead><tbody>${body}</tbody></table>`;
}

/** A part of a page with its title. */
export const card = (title: string, html: string, look = '') =>
  `<section class="card${look && ` ${look}`}"><h2>${title}</h2>${html}</section>`;

/** The height of a row in pixels: what the page has to spare, dense only when there are many. */
export const rowHeight = (spacePx: number, rows: number, leastPx: number, mostPx: number) =>
  Math.max(leastPx, Math.min(mostPx, Math.floor(spacePx / Math.max(1, rows))));

/** A count without a rate, or a dash, in the column of the totals. */
const loneCount = (text: string | number) =>
  `<bdi dir="ltr" class="trio"><span class="all">${escapeHtml(text)}</span></bdi>`;

/** "12 / 9 75%" in three columns of their own. */
export function countWithRate(
  { total, success, rate }: Pick<OutcomeStats, 'total' | 'success' | 'rate'>,
  unit = '%',
): string {
  if (rate === null) return loneCount(total || '—');
  return `<bdi dir="ltr" class="trio"><span class="all">${total}</span> <span class="of">/ ${success}</span> <span class="rate">${rate}${unit}</span></bdi>`;
}

export const statCellHtml = (stat: StatCell) =>
  stat.rate === null ? loneCount(stat.line) : countWithRate(stat);

/** What "--digits" has to be for these counts. */
export const digitsOf = (totals: readonly number[]) => String(Math.max(0, ...totals)).length;

interface Named {
  name: string;
  number?: number | null;
}

/** "10.Idris Belhadj" in one line of text. */
export const numberedName = ({ number, name }: Named, between = '.') =>
  `${number ? `${escapeHtml(number)}${between}` : ''}${bdi(name)}`;

/** The same in a table: numbers end, names begin on one line. */
export const who = ({ number, name }: Named, after = '.') =>
  `<span class="who"><span class="no">${number ? `${escapeHtml(number)}${after}` : '—'}</span>${bdi(name)}</span>`;

export const kpis = (tiles: { value: string | number; label: string; isBad?: boolean }[]) =>
  `<div class="kpis" style="--tiles:${tiles.length}">${tiles
    .map(
      ({ value, label, isBad }) =>
        `<div class="kpi"><div class="n${isBad ? ' bad' : ''}">${value}</div><div class="l">${label}</div></div>`,
    )
    .join('')}</div>`;

/** A picture, or in its place why there is none. */
export const picture = (src: string | null | undefined, emptyText = '', look = '') => {
  if (src) return `<img${attributes(look)} src="${escapeHtml(src)}" alt="">`;
  return emptyText && `<div class="empty">${emptyText}</div>`;
};

/** A player's photo before what is said of him; `src` is an address that `acceptedPhoto` let through, or empty. */
export const withPhoto = (src: string, html: string) =>
  src ? `<div class="with-photo">${picture(src, '', 'photo')}<div>${html}</div></div>` : html;

export function legendSwatch(color: string, text: string, hollow = false): string {
  const style = hollow ? `box-shadow:inset 0 0 0 1px ${color}` : `background:${color}`;
  return `<span><i class="sw" style="${style}"></i>${escapeHtml(text)}</span>`;
}

/** The brand's logo on its dark plate; without it the brand's name. */
export const logoHtml = (logo: string | null, look = 'logo') =>
  logo
    ? `<img class="${look}" src="${escapeHtml(logo)}" alt="${BRAND.name}">`
    : `<span class="${look}">${BRAND.name}</span>`;

/** What the sheets of a document have in their heads, so that each can be handed out alone. */
export interface PageHead {
  logo: string | null;
  /** Whom the document is about. */
  about: string;
}

export const playerHead = (player: Named, match: Match, logos: { header: string | null }): PageHead => ({
  logo: logos.header,
  about: `<b>${numberedName(player, ' ')}</b> · ${scoreLine(match)}`,
});

export const brandBar = ({ logo, about }: PageHead, chip = '') =>
  `<div class="brand-bar">${logoHtml(logo)}<span class="about">${about}</span>${chip && `<span class="chip">${chip}</span>`}</div>`;

export const foot = (text: string) =>
  `<div class="foot"><span>${BRAND.name}</span><span>${text}</span></div>`;

/** One page. Sheets of class "squad-one" have the exact size of the paper. */
export const sheet = (html: string, look = '') =>
  `<section class="sheet${look && ` ${look}`}">${html}</section>\n`;
