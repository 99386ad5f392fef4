/*
 * Gathers a player's data, rating, photo and video label into one report and has it saved as a PDF
 * in the language asked for, with a flag that tells whether saving is under way.
 */
import type { Language } from '../core/data/records';
import { useReportSaving } from '../figures/useReportSaving';
import type { PlayerRating } from '../model/ratings/playerRating';
import { exportPlayerReportPdf } from '../reports/exportReport';
import { useCountedVideoLabel } from '../session/videos/countedVideo';
import type { PlayerReportData } from './playerReportData';

interface ExportedPlayer {
  data: PlayerReportData;
  rating: PlayerRating;
  photoUrl: string;
}

/** Saves the printed report of a player. */
export function usePlayerReportExport({ data, rating, photoUrl }: ExportedPlayer) {
  const videoLabel = useCountedVideoLabel();
  const { saving, saveReport } = useReportSaving();
  const exportPdf = (lang: Language) => {
    const { player, events, allPlayers, match, buttons, allEvents, countedEvents, sideEvents } = data;
    const report = {
      player,
      events,
      allPlayers,
      match,
      videoLabel,
      lang,
      buttons,
      rating,
      photoUrl,
      allEvents,
      countedEvents,
      teamEvents: sideEvents,
    };
    // Not awaited: callers follow progress through saving.
    void saveReport({
      lang,
      // Turns the exporter's callback into a promise, which stays pending until onEnd is called.
      save: () => new Promise((onEnd) => exportPlayerReportPdf(report, onEnd)),
      saved: { en: 'Full individual player report ready', ar: 'تم تجهيز التقرير الكامل للاعب' },
    });
  };
  return { saving, exportPdf };
}
