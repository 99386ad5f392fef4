/*
 * Gives a component the PDF export of one player's report and the state of a running export. A
 * call marks the language as busy, passes the report data on to the exporter, and its callback
 * ends the busy state.
 */
import { useState } from 'react';
import type { Language } from '../core/data/records';
import { showNotice } from '../core/texts/notice';
import type { PlayerRating } from '../model/ratings/playerRating';
import { exportPlayerReportPdf } from '../reports/exportReport';
import { useOneOfSeveralVideos } from '../session/videos/useOneOfSeveralVideos';
import type { PlayerReportData } from './playerReportData';

interface ExportedPlayer {
  data: PlayerReportData;
  rating: PlayerRating;
  photoUrl: string;
}

/** Saves the printed report of a player, one at a time. Failures are told by the export itself. */
export function usePlayerReportExport({ data, rating, photoUrl }: ExportedPlayer) {
  const videoLabel = useOneOfSeveralVideos()?.label;
  // Holds the language being exported, so a caller can tell which one is running; undefined means
  // idle.
  const [exporting, setExporting] = useState<Language>();
  const exportPdf = (lang: Language) => {
    if (exporting) return;
    setExporting(lang);
    const { player, events, allPlayers, match, buttons, allEvents, sideEvents } = data;
    exportPlayerReportPdf(
      {
        player,
        events,
        allPlayers,
        match,
        videoLabel,
        lang,
        buttons,
        rating,
        photoUrl,
        allScope: allEvents,
        teamEvents: sideEvents,
      },
      (result) => {
        // Cleared before the result is looked at, so a cancelled or failed export also makes the
        // next one possible.
        setExporting(undefined);
        if (result === 'cancelled' || result === 'failed') return;
        showNotice({
          kind: 'success',
          en: 'Full individual player report ready',
          ar: 'تم تجهيز التقرير الكامل للاعب',
        });
      },
    );
  };
  return { exporting, exportPdf };
}
