/*
 * Joins a board and its events with the match, language and video label from the hooks, and hands
 * them to the PDF exporter by way of `useReportSaving`, whose `saving` also tells whether an
 * export runs.
 */
import type { MatchEvent } from '../core/data/records';
import { useLang } from '../core/texts/lang';
import { useReportSaving } from '../figures/useReportSaving';
import { exportProPanelReportPdf } from '../reports/exportReport';
import { useMatchPart } from '../session/MatchContext';
import { useCountedVideoLabel } from '../session/videos/countedVideo';
import type { DashboardButton } from './dashboardPanels';

export type PanelReportKind = 'phases' | 'standard' | 'custom';

interface ReportedPanel {
  kind: PanelReportKind;
  panelLabel: string;
  events: MatchEvent[];
  buttons: readonly DashboardButton[];
}

/** Saves the printed report of a board. */
export function useProReport({ kind, panelLabel, events, buttons }: ReportedPanel) {
  const { lang } = useLang();
  const match = useMatchPart('match');
  const allEvents = useMatchPart('events');
  const videoLabel = useCountedVideoLabel();
  const { saving, saveReport } = useReportSaving();
  // Both lists go along: `events` as the caller gave them, `allEvents` from the match context.
  const report = { kind, panelLabel, match, events, allEvents, videoLabel, buttons, lang };
  return {
    isExporting: saving !== null,
    exportProReport: () =>
      saveReport({
        lang,
        // The exporter tells its end through a callback, so the promise stays open until `onEnd`
        // is called.
        save: () => new Promise((onEnd) => exportProPanelReportPdf(report, onEnd)),
        saved: { en: 'Pro report ready', ar: 'تقرير احترافي جاهز' },
      }),
  };
}
