export type Language = 'en' | 'ar';
export type Sport = 'football' | 'handball';
export type TeamSide = 'home' | 'away';

/** One chosen sub-tag of an event. The receiving player travels as the category "__receiver". */
export interface SubTag {
  category: string;
  value: string;
}

/** When something happened, as people say it: `53'`, `45+2'`. */
export interface MatchTime {
  /** 3 and 4 are extra time. */
  half: 1 | 2 | 3 | 4;
  /** Minutes begin with 1: 52:30 is in the 53rd. In added time it stays the last one of its half. */
  minute: number;
  /** The 2 of `45+2'`, else 0. */
  added: number;
  /** Seconds on the match clock, where the board that tagged it has one. */
  clock?: number;
}

/** A tagged event in memory. Times are seconds of its video, positions percent of the pitch (0 to 100). */
export interface MatchEvent {
  id: string;
  type: string;
  timestamp: number;
  /** Empty text when no player is named. */
  playerId: string;
  teamId: TeamSide;
  notes?: string;
  subTags?: SubTag[];
  x?: number;
  y?: number;
  endX?: number;
  endY?: number;
  receiverId?: string;
  startClip?: number;
  endClip?: number;
  panelId?: string;
  panelName?: string;
  panelKind?: string;
  eventLabel?: string;
  videoId?: string | null;
  /** Only on the copies that figures count, never stored: see `ui/model/stats/matchTime.ts`. */
  matchTime?: MatchTime;
  /** Only on those copies: the button for goals was pressed for a shot that has an event of its own. */
  repeatsShot?: boolean;
}

export interface MatchTeam {
  id: TeamSide;
  name: string;
  shortName: string;
  color: string;
}

export interface Match {
  id: string;
  competition: string;
  date: string;
  homeTeam: MatchTeam;
  awayTeam: MatchTeam;
  homeScore: number;
  awayScore: number;
  /** Only on copies for readers, never stored: see `ui/model/matchResult.ts`. */
  result?: Record<TeamSide, number> | null;
  status: string;
  half: number;
  currentTime: number;
  sport: Sport;
  projectId?: string | null;
}

export interface Player {
  id: string;
  name: string;
  number: number;
  position: string;
  teamId: string;
}

/** Times are Unix milliseconds in the local store and ISO text in the backend. */
export type RowTime = string | number;

interface RowTimes {
  created_at?: RowTime | null;
  updated_at?: RowTime | null;
}

export interface ProjectRow extends RowTimes {
  id: string;
  user_id: string;
  name: string;
  description: string | null;
}

export interface TeamRow extends RowTimes {
  id: string;
  user_id: string;
  name: string;
  country: string | null;
  primary_color: string | null;
  logo_url: string | null;
  notes: string | null;
}

export interface TeamPlayerRow extends RowTimes {
  id: string;
  user_id: string;
  team_id: string;
  name: string;
  number: number | null;
  position: string | null;
  birth_date: string | null;
  nationality: string | null;
  photo_url: string | null;
  notes: string | null;
}

export interface MatchRow extends RowTimes {
  id: string;
  user_id: string;
  project_id: string;
  home_team_name: string;
  away_team_name: string;
  home_team_logo: string | null;
  away_team_logo: string | null;
  home_score: number;
  away_score: number;
  status: string;
  match_date: string | null;
  competition: string | null;
  venue: string | null;
  sport?: string;
}

export interface PlayerRow extends RowTimes {
  id: string;
  user_id: string;
  match_id: string;
  team: string;
  name: string;
  number: number | null;
  position: string | null;
}

export interface MatchVideoRow extends RowTimes {
  id: string;
  user_id: string;
  match_id: string;
  label: string;
  file_name: string | null;
  file_size: number | null;
  duration: number | null;
  signature: string | null;
  /** The file's path on this machine; never leaves it. */
  local_path?: string | null;
}

export interface MatchEventRow extends RowTimes {
  id: string;
  match_id: string;
  user_id: string;
  event_type: string;
  team: TeamSide;
  player_id: string | null;
  timestamp_seconds: number;
  notes: string | null;
  sub_tags: SubTag[];
  start_x: number | null;
  start_y: number | null;
  end_x: number | null;
  end_y: number | null;
  start_clip_seconds: number | null;
  end_clip_seconds: number | null;
  panel_id: string | null;
  panel_name: string | null;
  panel_kind: string | null;
  event_label: string | null;
  video_id: string | null;
}
