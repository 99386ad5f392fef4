/*
 * Offers the tables of a board as a PDF in English or Arabic. The match, its players and the full
 * event list come from the match context, the board's own events and buttons from the props.
 * Pressing a language button builds the export for that language, and useReportSaving runs it and
 * supplies the state that the buttons show.
 */
import type { Language, MatchEvent } from '../core/data/records';
import { LanguageButtons } from '../figures/LanguageButtons';
import { usePlayedMinutes } from '../figures/useRatedBoard';
import { useReportSaving } from '../figures/useReportSaving';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { exportScoutingPanelPdf } from '../reports/exportReport';
import { useMatchPart } from '../session/MatchContext';
import { useCountedVideoLabel } from '../session/videos/countedVideo';
import type { DashboardButton } from './dashboardPanels';

interface PanelPdfButtonsProps {
  panel: Pick<TagPanel, 'name'>;
  /** Those of the board. */
  events: readonly MatchEvent[];
  buttons: readonly DashboardButton[];
}

/**
 * The outer key is the language of the PDF, the inner one that of the reader: HINTS.ar.en tells an
 * English reader about the Arabic file.
 */
const HINTS = {
  en: { en: 'Tables as PDF, in English', ar: 'الجداول كملف PDF بالإنجليزية' },
  ar: { en: 'Tables as PDF, in Arabic', ar: 'الجداول كملف PDF بالعربية' },
};

/** Saves the tables of a board as a PDF. */
export function PanelPdfButtons({ panel, events, buttons }: PanelPdfButtonsProps) {
  const match = useMatchPart('match');
  const allEvents = useMatchPart('events');
  const players = useMatchPart('allPlayers');
  const videoLabel = useCountedVideoLabel();
  const { minutesOf } = usePlayedMinutes();
  const { saving, saveReport } = useReportSaving();

  // The language is that of the file, not of the page, so the panel name is translated here for
  // each export.
  const exportPanelPdf = (lang: Language) =>
    saveReport({
      lang,
      // Passed as a function, so that saveReport decides when the work starts. The panel counts as
      // having locations once a single button has a location mode other than none; a missing mode
      // counts as none.
      save: () =>
        exportScoutingPanelPdf({
          match,
          events,
          allEvents,
          videoLabel,
          players,
          minutesOf,
          lang,
          panelLabel: translateLabel(panel.name, lang),
          panelButtons: buttons,
          panelHasLocation: buttons.some(({ locationMode }) => locationMode && locationMode !== 'none'),
        }),
      saved: {
        en: `${translateLabel(panel.name, 'en')} PDF exported`,
        ar: `تم تصدير تقرير ${translateLabel(panel.name, 'ar')}`,
      },
    });

  return (
    <LanguageButtons variant="ghost" legend="PDF" hints={HINTS} saving={saving} onSave={exportPanelPdf} />
  );
}
