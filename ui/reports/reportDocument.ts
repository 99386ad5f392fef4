import { nextTurn } from '../../bridge/turns';
import { BRAND } from '../core/controls/brand';
import type { Language } from '../core/data/records';
import { pagesCss } from '../core/files/printedPages';
import { escapeHtml } from '../core/texts/escapeHtml';
import css from './pieces.css?raw';

interface PrintedDocument {
  lang: Language;
  title: string;
  /** All of it. */
  css: string;
  html: string;
}

export const printedDocument = ({ lang, title, css: style, html }: PrintedDocument) => `<!doctype html>
<html lang="${lang}" dir="${lang === 'ar' ? 'rtl' : 'ltr'}">
<head>
<meta charset="utf-8">
<title>${escapeHtml(title)}</title>
<style>${style}</style>
</head>
<body>
${html}</body>
</html>`;

interface ReportDocument extends PrintedDocument {
  /** Of this kind of report, after the style that all share. */
  css: string;
  /** Its sheets, one after the other. */
  html: string;
  /** The colour of dark pages. */
  ground?: string;
  /** Opened by itself it prints, this long after it has loaded; where it becomes a PDF no script runs. */
  printsAfterMs?: number;
}

export const reportDocument = ({ lang, title, css: own, html, ground, printsAfterMs }: ReportDocument) =>
  printedDocument({
    lang,
    title: `${BRAND.name} — ${title}`,
    css: `${pagesCss({ ground })}${css}${own}`,
    html: printsAfterMs
      ? `${html}<script>addEventListener('load', () => setTimeout(() => print(), ${printsAfterMs}))</script>\n`
      : html,
  });

/**
 * Joins the sheets of a generator, which makes each when it is asked for. Between them the application answers: the
 * pictures of a whole squad take a second.
 */
export async function joinSheets(sheets: Iterable<string>): Promise<string> {
  let html = '';
  for (const sheet of sheets) {
    html += sheet;
    await nextTurn();
  }
  return html;
}
