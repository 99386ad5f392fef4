import type { Language } from '../../core/data/records';
import { textFor } from '../../core/texts/lang';
import { hbZoneText } from '../../model/handballLive/liveEvents';

/* What the sections of the live report share. */

export const pickIn = (ar: boolean) => (english: string, arabic: string) =>
  textFor(ar ? 'ar' : 'en', english, arabic);
export const isArabic = (lang: Language) => lang === 'ar';

/** The grade of a rate in percent, as a class. */
export const hbPctClass = (percent: number): string => (percent >= 70 ? 'ok' : percent >= 45 ? 'mid' : 'bad');

export const hbZoneLabel = (zone: string, ar: boolean): string => hbZoneText(zone)[ar ? 'ar' : 'en'];

export const card = (title: string, html: string, look = '') =>
  `<section class="card${look && ` ${look}`}"><h2>${title}</h2>${html}</section>`;

/** `rows` are the cells of each; one dash where there are none. */
export function cardTable(heads: readonly string[], rows: readonly string[], look = ''): string {
  const body = rows.length > 0 ? rows : [`<td colspan="${heads.length}">—</td>`];
  return `<table${look && ` class="${look}"`}><thead><tr>${heads.map((head) => `<th>${head}</th>`).join('')}</tr></thead><tbody>${body.map((row) => `<tr>${row}</tr>`).join('')}</tbody></table>`;
}

export const td = (html: string | number, look = '') => `<td${look && ` class="${look}"`}>${html}</td>`;
