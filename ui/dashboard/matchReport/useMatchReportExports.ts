/*
 * Prepares two PDF exports for one team, its match report and the reports of its players, and
 * returns a function and a saving flag for each. Both share a base of match, events and team
 * fields, and add the language and their own parts when called. Each then hands its saver a
 * refusal, a promise of the save and the words for success.
 */
import type { ReportButton } from '../../boards/reportButtons';
import type { Language, MatchEvent } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import { useKeptMatch } from '../../figures/useKeptMatch';
import { useReportSaving } from '../../figures/useReportSaving';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { exportMatchReportPdf, exportPlayersActionsReportPdf } from '../../reports/exportReport';
import { useCountedVideoLabel } from '../../session/videos/countedVideo';
import type { ReportedTeam } from './reportedTeam';

export interface MatchReportExport {
  team: ReportedTeam;
  /** All of the board. */
  panelEvents: readonly MatchEvent[];
  buttons: readonly ReportButton[];
}

const LANGUAGE_NAMES: Record<Language, { en: string; ar: string }> = {
  en: { en: 'EN', ar: 'EN' },
  ar: { en: 'AR', ar: 'عربي' },
};

/** Saves the printed reports of a team, and of its players. */
export function useMatchReportExports({ team, panelEvents, buttons }: MatchReportExport) {
  const { match, allEvents, countedEvents } = useKeptMatch();
  const videoLabel = useCountedVideoLabel();
  // One saver for each export, because the two saving flags are returned apart.
  const ofMatch = useReportSaving();
  const ofPlayers = useReportSaving();
  const name = isolated(team.name);
  const reported = {
    match,
    allEvents,
    countedEvents,
    videoLabel,
    teamKey: team.side,
    teamLabel: match[`${team.side}Team`].name,
    teamEvents: team.events,
  };

  function exportMatchReport(lang: Language) {
    const report = {
      ...reported,
      lang,
      teamPlayers: team.players,
      indEvents: panelEvents,
      buttons,
    };
    const named = LANGUAGE_NAMES[lang];
    // The refusal is false while the team has events; with none it becomes the pair of texts.
    void ofMatch.saveReport({
      lang,
      refusal: team.events.length === 0 && {
        en: `No individual events for ${name}`,
        ar: `لا أحداث فردية لـ ${name}`,
      },
      // The exporter works with a callback, so the promise settles when onEnd is called, with what
      // it is given.
      save: () => new Promise((onEnd) => exportMatchReportPdf(report, onEnd)),
      saved: {
        en: `Match Report — ${name} (${named.en}) — ready`,
        ar: `تقرير المباراة — ${name} (${named.ar}) — جاهز`,
      },
    });
  }

  function exportPlayerReports(lang: Language) {
    const report = { ...reported, lang, players: team.players };
    const groups = eventsByPlayer(team.events);
    // Counted from the players and not from the groups: the team's events can name its side and
    // yet a player who is not on its list.
    const count = team.players.filter(({ id }) => groups.has(id)).length;
    void ofPlayers.saveReport({
      lang,
      refusal: count === 0 && {
        en: `No player reports for ${name}`,
        ar: `لا توجد تقارير لاعبين لـ ${name}`,
      },
      save: () => new Promise((onEnd) => exportPlayersActionsReportPdf(report, onEnd)),
      saved: { en: `Player reports for ${name}: ${count}`, ar: `تقارير لاعبي ${name}: ${count}` },
    });
  }

  return {
    savingMatch: ofMatch.saving,
    exportMatchReport,
    savingPlayers: ofPlayers.saving,
    exportPlayerReports,
  };
}
