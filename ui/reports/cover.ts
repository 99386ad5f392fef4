import { BRAND } from '../core/controls/brand';
import type { Language, Match } from '../core/data/records';
import { bdi, logoHtml, ltr, resultHtml, versus, videoLine } from './pieces';
import type { ReportLogos } from './reportLogos';

interface Cover {
  match: Match;
  lang: Language;
  /** Of the video that the report counts, where the match has others. */
  videoLabel?: string;
  /** What the report is. */
  title: string;
  /** Whom it is about, line by line. */
  lines: string[];
}

const line = (html?: string, look = 'meta') => (html ? `<p class="${look}">${html}</p>` : '');

/** What stands on the first sheet of a report, which has the class "cover". */
export function coverHtml({ match, lang, videoLabel, title, lines }: Cover, logos: ReportLogos): string {
  return [
    line(match.competition && bdi(match.competition)),
    logoHtml(logos.cover, 'logo-cover'),
    line(BRAND.tagline[lang], 'cover-tag'),
    line(match.date && ltr(match.date)),
    line(videoLine(videoLabel, lang)),
    `<h1>${bdi(match.homeTeam.name)} ${versus(lang)} ${bdi(match.awayTeam.name)}</h1>`,
    line(resultHtml(match), 'cover-result'),
    line(title, 'cover-title'),
    ...lines.map((text) => line(text)),
  ].join('');
}
