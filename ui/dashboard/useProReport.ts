import { useCallback, useState } from 'react';
import type { MatchEvent } from '../core/data/records';
import { useLang } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { exportProPanelReportPdf } from '../reports/exportReport';
import { useMatchPart } from '../session/MatchContext';
import { useOneOfSeveralVideos } from '../session/videos/useOneOfSeveralVideos';
import type { DashboardButton } from './dashboardPanels';

export type PanelReportKind = 'phases' | 'standard' | 'custom';

interface ReportedPanel {
  kind: PanelReportKind;
  panelLabel: string;
  events: MatchEvent[];
  buttons: readonly DashboardButton[];
}

/** Exports the printed report of a board, one at a time. Failures are told by the export itself. */
export function useProReport({ kind, panelLabel, events, buttons }: ReportedPanel) {
  const { lang } = useLang();
  const match = useMatchPart('match');
  const allMatchEvents = useMatchPart('events');
  const videoLabel = useOneOfSeveralVideos()?.label;
  const [isExporting, setExporting] = useState(false);
  const exportProReport = useCallback(() => {
    setExporting(true);
    const report = { kind, panelLabel, match, events, allMatchEvents, videoLabel, buttons, lang };
    exportProPanelReportPdf(report, (result) => {
      setExporting(false);
      if (result === 'cancelled' || result === 'failed') return;
      showNotice({ kind: 'success', en: 'Pro report ready', ar: 'تقرير احترافي جاهز' });
    });
  }, [kind, panelLabel, match, events, allMatchEvents, videoLabel, buttons, lang]);
  return { isExporting, exportProReport };
}
