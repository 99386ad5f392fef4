/*
 * Lays out the common sheet of the report: brand bar, heading, content and a foot with both teams.
 */
import { brandBar, foot, scoreLine, sheet } from '../pieces';
import type { MatchPages } from './matchReportInput';

interface MatchSheet {
  chip: string;
  title: string;
  meta?: string;
  /**
   * Goes in as markup, as do the title and meta, so callers escape names beforehand.
   */
  html: string;
}

/** A page with the logo and its subject on top. */
export const matchSheet = (
  { logos, match, matchLine }: MatchPages,
  { chip, title, meta, html }: MatchSheet,
): string =>
  sheet(`${brandBar({ logo: logos.header, about: scoreLine(match) }, chip)}
<div class="sheet-head"><h2>${title}</h2>${meta ? `<span class="meta">${meta}</span>` : ''}</div>
${html}
${foot(matchLine)}`);
