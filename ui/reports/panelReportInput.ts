import type { Language, Match, MatchEvent } from '../core/data/records';
import type { TagButtonConfig } from '../model/tagPanel';
import { type ReportTexts, reportTexts } from './reportTexts';

export interface PanelReport {
  /** "standard" is the board of team statistics; any unknown kind reads as advanced analysis. */
  kind: string;
  panelLabel: string;
  match: Match;
  /** Those of the board. */
  events: MatchEvent[];
  /** Bring the markers that tell where a half begins. */
  allEvents?: readonly MatchEvent[];
  /** The stored label of the video that the events are of, when the match has several. */
  videoLabel?: string;
  buttons: readonly Pick<TagButtonConfig, 'label' | 'eventType'>[];
  lang: Language;
}

/** A report with the way to write its texts. */
export interface WrittenReport extends PanelReport, ReportTexts {}

export const inItsLanguage = (report: PanelReport): WrittenReport => ({
  ...report,
  ...reportTexts(report.lang),
});
