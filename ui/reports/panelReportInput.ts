import type { Language, Match, MatchEvent } from '../core/data/records';
import { cleanLabel } from '../model/cleanLabel';
import type { TagButtonConfig } from '../model/tagPanel';
import { translateEventLabel, translateLabel } from '../model/uiLabels';
import { bdi, sides } from './pieces';

export interface PanelReport {
  /** "standard" is the board of team statistics; any unknown kind reads as advanced analysis. */
  kind: string;
  panelLabel: string;
  match: Match;
  /** Those of the board. */
  events: MatchEvent[];
  buttons: readonly Pick<TagButtonConfig, 'label' | 'eventType'>[];
  lang: Language;
}

/** A report with the way to write its texts. */
export interface WrittenReport extends PanelReport {
  pick: (en: string, ar: string) => string;
  /** The label of a board, a button or a sub-tag as the reader knows it; for unknown ones the event type helps. */
  nameOf: (label: string, eventType?: string) => string;
}

export const inItsLanguage = (report: PanelReport): WrittenReport => ({
  ...report,
  pick: (en, ar) => (report.lang === 'ar' ? ar : en),
  nameOf(label, eventType) {
    const name = translateLabel(label, report.lang);
    if (name !== label.trim()) return name;
    return (eventType && translateEventLabel(eventType, report.lang, '')) || cleanLabel(name);
  },
});

export const scoreLine = ({ homeTeam, awayTeam, homeScore, awayScore }: Match) =>
  `${bdi(homeTeam.name)} <b>${sides(homeScore, awayScore, '–')}</b> ${bdi(awayTeam.name)}`;
