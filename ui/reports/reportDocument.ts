import { BRAND } from '../core/controls/brand';
import type { Language } from '../core/data/records';
import { escapeHtml } from '../core/texts/escapeHtml';
import type { OutcomeStats } from '../model/stats/outcomes';
import css from './document.css?raw';
import type { ReportLogos } from './reportLogos';

/** Text of the user, which keeps its own direction among other words. */
export const bdi = (text: unknown) => `<bdi>${escapeHtml(text)}</bdi>`;
/** Clock times, scores and counts with rates would change places in Arabic. */
export const ltr = (text: unknown) => `<bdi dir="ltr">${escapeHtml(text)}</bdi>`;
/** Each number for itself: in Arabic the one of the home team stands on the right. */
export const sides = (home: number, away: number, sign = '/') => `${bdi(home)}${sign}${bdi(away)}`;

export interface Cell {
  html: string;
  /** Classes of the column: "num", "strong", "time", "total". */
  look?: string;
}

export const cell = (html: string | number, look?: string): Cell => ({ html: String(html), look });

const tableRow = (tag: 'td' | 'th', cells: Cell[]) =>
  `<tr>${cells.map(({ html, look }) => `<${tag}${look ? ` class="${look}"` : ''}>${html}</${tag}>`).join('')}</tr>`;

/** `emptyText` stands in place of the rows that are missing. */
export function table(head: Cell[], rows: Cell[][], emptyText: string, look = ''): string {
  const body =
    rows.length > 0
      ? rows.map((cells) => tableRow('td', cells)).join('')
      : `<tr class="none"><td colspan="${head.length}">${emptyText}</td></tr>`;
  return `<table class="${look}"><thead>${tableRow('th', head)}</thead><tbody>${body}</tbody></table>`;
}

/** "12 / 9 75%" in three columns of their own. */
export function countWithRate({
  total,
  success,
  rate,
}: Pick<OutcomeStats, 'total' | 'success' | 'rate'>): string {
  const judged = rate === null ? '' : `<span class="of">/ ${success}</span> <span>${rate}%</span>`;
  return `<bdi dir="ltr" class="trio"><span>${total}</span> ${judged}</bdi>`;
}

export const kpis = (tiles: { value: string | number; label: string; isBad?: boolean }[]) =>
  `<div class="kpis" style="--tiles:${tiles.length}">${tiles
    .map(
      ({ value, label, isBad }) =>
        `<div class="kpi"><div class="n${isBad ? ' bad' : ''}">${value}</div><div class="l">${label}</div></div>`,
    )
    .join('')}</div>`;

export interface Sheet {
  chip: string;
  html: string;
  foot: string;
  /** Its rows may take several pages. */
  isLong?: boolean;
}

const sheetHtml = ({ chip, html, foot, isLong }: Sheet, logo: string | null) => `
<section class="sheet${isLong ? ' long' : ''}">
  <div class="brand-bar">${
    logo
      ? `<img class="logo" src="${escapeHtml(logo)}" alt="${BRAND.name}">`
      : `<span class="logo">${BRAND.name}</span>`
  }<span class="chip">${chip}</span></div>
  ${html}
  <div class="foot"><span>${BRAND.name}</span><span>${foot}</span></div>
</section>`;

interface ReportDocument {
  lang: Language;
  title: string;
  /** Of this report alone. */
  css?: string;
  sheets: Sheet[];
}

/** A whole document. Opened by itself it prints when it has loaded; where it becomes a PDF no script runs. */
export const reportDocument = (
  { lang, title, css: own = '', sheets }: ReportDocument,
  logos: ReportLogos,
) => `<!doctype html>
<html lang="${lang}" dir="${lang === 'ar' ? 'rtl' : 'ltr'}">
<head>
<meta charset="utf-8">
<title>${escapeHtml(`${BRAND.name} — ${title}`)}</title>
<style>${css}${own}</style>
</head>
<body>${sheets.map((sheet) => sheetHtml(sheet, logos.header)).join('')}
<script>addEventListener('load', () => setTimeout(() => print(), 500))</script>
</body>
</html>`;
