/*
 * Turns a player's events on a board into a scouting report and has it saved as a PDF. The rating
 * is asked of the board that the caller passes in, while the match, all players and the video
 * label come from the session. Saving runs through useReportSaving, so a call during a running
 * export does nothing.
 */
import type { Language, MatchEvent, Player } from '../core/data/records';
import type { RatedBoard } from '../model/ratings/playerRating';
import { exportScoutingPlayerReportPdf, type ScoutingReport } from '../reports/exportReport';
import { useMatchPart } from '../session/MatchContext';
import { useCountedVideoLabel } from '../session/videos/countedVideo';
import { useReportSaving } from './useReportSaving';

export interface ScoutedPlayer {
  /** Who has events on the board. */
  player: Player;
  /** Those of the board. */
  events: readonly MatchEvent[];
  board: RatedBoard;
  /** By which the report is ordered. */
  buttons?: ScoutingReport['buttons'];
}

/** Saves the scouting report of a player. */
export function useScoutingExport({ player, events, board, buttons }: ScoutedPlayer) {
  const match = useMatchPart('match');
  const allPlayers = useMatchPart('allPlayers');
  const videoLabel = useCountedVideoLabel();
  const { saving, saveReport } = useReportSaving();
  const exportPlayer = (lang: Language) => {
    const own = events.filter(({ playerId }) => playerId === player.id);
    const rating = board.ratingOf(player);
    const report = { player, events: own, rating, match, videoLabel, lang, buttons, allPlayers };
    void saveReport({
      lang,
      // The exporter tells its end through a callback, so the promise settles when onEnd is
      // called. An exception thrown while it starts rejects the promise instead.
      save: () => new Promise((onEnd) => exportScoutingPlayerReportPdf(report, onEnd)),
      saved: { en: 'Player report ready', ar: 'تقرير اللاعب جاهز' },
    });
  };
  return { saving, exportPlayer };
}
