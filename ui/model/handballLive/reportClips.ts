/*
 * Turns decoded live handball events into clips of the match video. Each event that decodes and
 * passes the filter is joined with its player, labelled in English and Arabic, and given a start
 * and an end in the video. Match seconds decide the order of the list, video seconds only where a
 * clip plays.
 */
import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import {
  decodeHbLiveEvent,
  HB_LIVE_PHASE_LABELS,
  HB_LIVE_RESULT_LABELS,
  HB_LOSS_RESULTS,
  HB_SHOT_RESULTS,
  type HbLiveResult,
  shirtOfPlayerId,
  sideOf,
} from './liveEvents';

/**
 * Added before and after an event wherever it has no stored clip bounds.
 */
export const HB_CLIP_PAD_SEC = 4;

export type HbClipFilter = 'all' | 'goals' | 'saves' | 'turnovers';

export interface HbReportClip {
  eventId: string;
  /** Seconds of the match. */
  clockSec: number;
  labelAr: string;
  labelEn: string;
  result: HbLiveResult;
  playerNumber: string;
  playerName: string;
  teamId: TeamSide;
  /** Seconds of the video. */
  startClip: number;
  endClip: number;
  videoId: string | null | undefined;
}

/**
 * 'all' is a list as well: a result missing from it gives no clip even when no narrower filter is
 * chosen.
 */
const RESULTS_OF_FILTER: Record<HbClipFilter, readonly HbLiveResult[]> = {
  all: [...HB_SHOT_RESULTS, 'turnover', 'steal', 'two_min'],
  goals: ['goal'],
  saves: ['save'],
  turnovers: HB_LOSS_RESULTS,
};

const OWN_LABELS: Record<string, { en: string; ar: string }> = {
  'home goal': { en: 'Goal for us', ar: 'هدف لنا' },
  'away goal': { en: 'Goal against', ar: 'هدف علينا' },
  // The shooter stands beside it: as on the board, the words tell which goalkeeper it was.
  'home save': HB_LIVE_PHASE_LABELS.attack.save!,
  'away save': HB_LIVE_PHASE_LABELS.defense.save!,
  turnover: { en: 'Turnover', ar: 'فقدان الكرة' },
};

/** The scenes behind the figures, in the order of the match: the first `limit` of them. */
export function buildHbReportClips({
  events,
  homePlayers,
  awayPlayers,
  filter = 'all',
  limit = 40,
}: {
  events: readonly MatchEvent[];
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  filter?: HbClipFilter;
  limit?: number;
}): HbReportClip[] {
  // Away players come last, so one of them would win if both squads held the same id.
  const players = new Map([...homePlayers, ...awayPlayers].map((player) => [player.id, player]));
  return events
    .flatMap((event): HbReportClip[] => {
      const meta = decodeHbLiveEvent(event);
      if (!meta || !RESULTS_OF_FILTER[filter].includes(meta.result)) return [];
      const player = players.get(event.playerId);
      // From the most specific to the general: an away goal finds 'away goal', while a home
      // turnover misses 'home turnover' and falls back to 'turnover'.
      const label =
        OWN_LABELS[`${sideOf(event)} ${meta.result}`] ??
        OWN_LABELS[meta.result] ??
        HB_LIVE_RESULT_LABELS[meta.result];
      // With no stored bounds, an event at second 100 runs from 96 to 104, and one at second 2
      // from 0 to 6. A stored start of 50 without an end gives 54.
      return [
        {
          eventId: event.id,
          clockSec: meta.clockSec,
          labelEn: label.en,
          labelAr: label.ar,
          result: meta.result,
          playerNumber: player?.number ? String(player.number) : shirtOfPlayerId(event.playerId),
          playerName: player?.name ?? '',
          teamId: sideOf(event),
          startClip: Math.max(0, event.startClip ?? event.timestamp - HB_CLIP_PAD_SEC),
          endClip: event.endClip ?? (event.startClip ?? event.timestamp) + HB_CLIP_PAD_SEC,
          videoId: event.videoId,
        },
      ];
    })
    .sort((a, b) => a.clockSec - b.clockSec)
    .slice(0, limit);
}
