import { useState } from 'react';
import type { ReportButton } from '../../boards/reportButtons';
import type { Language, MatchEvent } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import { showNotice } from '../../core/texts/notice';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import {
  type ExportResult,
  exportMatchReportPdf,
  exportPlayersActionsReportPdf,
} from '../../reports/exportReport';
import { useMatchPart } from '../../session/MatchContext';
import { useOneOfSeveralVideos } from '../../session/videos/useOneOfSeveralVideos';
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

/** Exports the printed reports of a team, one at a time. Failures are told by the export itself. */
export function useMatchReportExports({ team, panelEvents, buttons }: MatchReportExport) {
  const match = useMatchPart('match');
  const allEvents = useMatchPart('events');
  const videoLabel = useOneOfSeveralVideos()?.label;
  const [running, setRunning] = useState<'match' | 'players'>();
  const name = isolated(team.name);

  const onEnd = (en: string, ar: string) => (result: ExportResult) => {
    setRunning(undefined);
    if (result !== 'cancelled' && result !== 'failed') showNotice({ kind: 'success', en, ar });
  };

  function exportMatchReport(lang: Language) {
    if (team.events.length === 0) {
      showNotice({
        kind: 'error',
        en: `No individual events for ${name}`,
        ar: `لا أحداث فردية لـ ${name}`,
      });
      return;
    }
    setRunning('match');
    const named = LANGUAGE_NAMES[lang];
    const report = {
      lang,
      match,
      videoLabel,
      teamKey: team.side,
      teamLabel: match[`${team.side}Team`].name,
      teamPlayers: team.players,
      teamEvents: team.events,
      indEvents: panelEvents,
      halfScopeEvents: allEvents,
      buttons,
    };
    exportMatchReportPdf(
      report,
      onEnd(`Match Report — ${name} (${named.en}) — ready`, `تقرير المباراة — ${name} (${named.ar}) — جاهز`),
    );
  }

  function exportPlayerReports(lang: Language) {
    const groups = eventsByPlayer(team.events);
    const count = team.players.filter(({ id }) => groups.has(id)).length;
    const report = {
      lang,
      match,
      videoLabel,
      teamKey: team.side,
      teamLabel: match[`${team.side}Team`].name,
      players: team.players,
      teamEvents: team.events,
      allScope: allEvents,
    };
    const isStarted = exportPlayersActionsReportPdf(
      report,
      onEnd(`Player reports for ${name}: ${count}`, `تقارير لاعبي ${name}: ${count}`),
    );
    if (isStarted) setRunning('players');
    else {
      showNotice({
        kind: 'error',
        en: `No player reports for ${name}`,
        ar: `لا توجد تقارير لاعبين لـ ${name}`,
      });
    }
  }

  return { running, exportMatchReport, exportPlayerReports };
}
