import { useCallback } from 'react';
import type { Language, MatchEvent, Player } from '../core/data/records';
import { showNotice } from '../core/texts/notice';
import type { RatedBoard } from '../model/ratings/playerRating';
import { exportScoutingPlayerReportPdf, type ScoutingReport } from '../reports/exportReport';
import { useMatchPart } from '../session/MatchContext';
import { useOneOfSeveralVideos } from '../session/videos/useOneOfSeveralVideos';

/** Saves the scouting report of a player in either language; `events` are those of the board. */
export function useScoutingExport(
  events: readonly MatchEvent[],
  board: RatedBoard,
  buttons?: ScoutingReport['buttons'],
) {
  const match = useMatchPart('match');
  const allPlayers = useMatchPart('allPlayers');
  const videoLabel = useOneOfSeveralVideos()?.label;
  return useCallback(
    (player: Player | undefined, lang: Language) => {
      if (!player) {
        showNotice({ kind: 'error', en: 'Select a player first', ar: 'اختر لاعباً أولاً' });
        return;
      }
      const own = events.filter(({ playerId }) => playerId === player.id);
      if (own.length === 0) {
        showNotice({
          kind: 'error',
          en: 'No Scouting events for this player',
          ar: 'لا أحداث سكوتينج لهذا اللاعب',
        });
        return;
      }
      exportScoutingPlayerReportPdf(
        { player, events: own, rating: board.ratingOf(player), match, videoLabel, lang, buttons, allPlayers },
        (result) => {
          if (result === 'cancelled' || result === 'failed') return;
          showNotice({ kind: 'success', en: 'Player report ready', ar: 'تقرير اللاعب جاهز' });
        },
      );
    },
    [events, board, buttons, match, videoLabel, allPlayers],
  );
}
