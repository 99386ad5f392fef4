import type { ReportButton } from '../../boards/reportButtons';
import type { Language, Match, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { bdi, versus } from '../pieces';
import type { ReportLogos } from '../reportLogos';
import { type ReportTexts, reportTexts } from '../reportTexts';

export interface MatchReport {
  lang: Language;
  match: Match;
  /** Of the video that the events are of, where the match has others. */
  videoLabel?: string;
  /** The team that the report is about. */
  teamKey: TeamSide;
  teamLabel: string;
  teamPlayers: readonly Player[];
  /** Of the team, on the board in view. */
  teamEvents: readonly MatchEvent[];
  /** All events of the board in view. */
  indEvents: readonly MatchEvent[];
  /** Bring the match's half markers; without them the halves are told from `indEvents`. */
  allEvents?: readonly MatchEvent[];
  /** All that the figures count, of both teams and every board. */
  countedEvents: readonly MatchEvent[];
  buttons: readonly ReportButton[];
}

/** What every page of the report is made from. */
export interface MatchPages extends MatchReport, ReportTexts {
  allEvents: readonly MatchEvent[];
  attackRight: boolean;
  /** Both teams, and the one of the report, ready for the page. */
  matchLine: string;
  team: string;
  logos: ReportLogos;
}

export const matchPages = (report: MatchReport, logos: ReportLogos): MatchPages => ({
  ...report,
  ...reportTexts(report.lang),
  allEvents: report.allEvents ?? report.indEvents,
  attackRight: report.teamKey === 'home',
  matchLine: `${bdi(report.match.homeTeam.name)} ${versus(report.lang)} ${bdi(report.match.awayTeam.name)}`,
  team: bdi(report.teamLabel),
  logos,
});
