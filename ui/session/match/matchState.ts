import type { Match, MatchEvent, Player, TeamSide } from '../../core/data/records';
import type { EventHistory } from './eventHistory';

/** A request to the video player: play this window once. */
export interface ClipPlayback {
  start: number;
  end: number;
  eventId?: string;
  videoId?: string;
  /** Request time in ms, so that two equal requests differ. */
  token: number;
}

export interface MatchState {
  match: Match;
  homePlayers: Player[];
  awayPlayers: Player[];
  /** All events, by timestamp. */
  events: MatchEvent[];
  history: EventHistory;
  lastSavedAt: number | null;
  hasUnsavedEvents: boolean;
  selectedPlayerId: string;
  selectedTeamId: TeamSide;
  eventFilter: string;
  teamFilter: 'all' | TeamSide;
  loadingMatch: boolean;
  clipPlayback: ClipPlayback | null;
}
