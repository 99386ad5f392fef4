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
  /** True while some change has not reached the match's stored events: "Saved" would be a lie. */
  hasUnsavedEvents: boolean;
  /** The account can't be reached: what is unsaved is kept on this device and sent later. */
  isCutOff: boolean;
  selectedPlayerId: string;
  selectedTeamId: TeamSide;
  /** "all" or one event type. */
  eventFilter: string;
  teamFilter: 'all' | TeamSide;
  loadingMatch: boolean;
  clipPlayback: ClipPlayback | null;
}
