/**
 * The local database: the backend's tables of the same names, with the same columns. Beside them every
 * synchronised row carries `_dirty` (changed here and not yet pushed) and `_deleted` (a tombstone, pushed as a
 * deletion); upgrade.ts adds `_edited` to all of them. Times are Unix milliseconds. It runs at every start, so each
 * statement may meet its own result. Statements are split at semicolons, and columns stand one to a line: older files
 * are given those that they lack.
 */
export const SCHEMA = `
CREATE TABLE IF NOT EXISTS profiles (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  display_name TEXT,
  avatar_url TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS projects (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  name TEXT NOT NULL,
  description TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS teams (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  name TEXT NOT NULL,
  country TEXT,
  primary_color TEXT,
  logo_url TEXT,
  notes TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS team_players (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  team_id TEXT NOT NULL,
  name TEXT NOT NULL,
  number INTEGER,
  position TEXT,
  birth_date TEXT,
  nationality TEXT,
  photo_url TEXT,
  notes TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS matches (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  project_id TEXT NOT NULL,
  home_team_name TEXT NOT NULL,
  away_team_name TEXT NOT NULL,
  home_team_logo TEXT,
  away_team_logo TEXT,
  home_score INTEGER NOT NULL DEFAULT 0,
  away_score INTEGER NOT NULL DEFAULT 0,
  status TEXT NOT NULL DEFAULT 'setup',
  match_date TEXT,
  competition TEXT,
  venue TEXT,
  sport TEXT NOT NULL DEFAULT 'football',
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS match_videos (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  match_id TEXT NOT NULL,
  label TEXT NOT NULL DEFAULT 'Video',
  file_name TEXT,
  file_size INTEGER,
  duration REAL,
  signature TEXT,
  -- The file's place on this machine, never sent to the backend
  local_path TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS players (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  match_id TEXT NOT NULL,
  team TEXT NOT NULL,
  name TEXT NOT NULL,
  number INTEGER,
  position TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS match_events (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  match_id TEXT NOT NULL,
  video_id TEXT,
  event_type TEXT NOT NULL,
  event_label TEXT,
  team TEXT NOT NULL,
  player_id TEXT,
  timestamp_seconds REAL NOT NULL DEFAULT 0,
  start_clip_seconds REAL,
  end_clip_seconds REAL,
  start_x REAL,
  start_y REAL,
  end_x REAL,
  end_y REAL,
  half INTEGER DEFAULT 1,
  panel_id TEXT,
  panel_name TEXT,
  panel_kind TEXT,
  sub_tags TEXT NOT NULL DEFAULT '[]',
  notes TEXT,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS event_drawings (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  match_id TEXT NOT NULL,
  event_id TEXT NOT NULL,
  video_id TEXT,
  elements TEXT NOT NULL DEFAULT '[]',
  canvas_width INTEGER NOT NULL DEFAULT 1920,
  canvas_height INTEGER NOT NULL DEFAULT 1080,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0,
  UNIQUE(event_id, user_id)
);

CREATE TABLE IF NOT EXISTS player_tracks (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  match_id TEXT NOT NULL,
  video_id TEXT,
  label TEXT NOT NULL,
  color TEXT NOT NULL DEFAULT '#22d3ee',
  frames TEXT NOT NULL DEFAULT '[]',
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS user_playlists (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  match_id TEXT,
  name TEXT NOT NULL DEFAULT 'New Playlist',
  clips TEXT NOT NULL DEFAULT '[]',
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS user_preferences (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL UNIQUE,
  theme TEXT NOT NULL DEFAULT 'dark',
  language TEXT NOT NULL DEFAULT 'en',
  playback_speed REAL NOT NULL DEFAULT 1,
  auto_save INTEGER NOT NULL DEFAULT 1,
  show_notifications INTEGER NOT NULL DEFAULT 1,
  extra TEXT NOT NULL DEFAULT '{}',
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE IF NOT EXISTS user_tag_panels (
  id TEXT PRIMARY KEY,
  user_id TEXT NOT NULL,
  sport TEXT NOT NULL DEFAULT 'football',
  panels TEXT NOT NULL,
  created_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  updated_at INTEGER NOT NULL DEFAULT (strftime('%s','now')*1000),
  _dirty INTEGER NOT NULL DEFAULT 0,
  _deleted INTEGER NOT NULL DEFAULT 0
);

-- Settings of this machine, such as how far each table has been pulled
CREATE TABLE IF NOT EXISTS app_settings (
  key TEXT PRIMARY KEY,
  value TEXT
);

CREATE INDEX IF NOT EXISTS idx_matches_user ON matches(user_id);
CREATE INDEX IF NOT EXISTS idx_match_events_mid ON match_events(match_id);
CREATE INDEX IF NOT EXISTS idx_match_videos_mid ON match_videos(match_id);
CREATE INDEX IF NOT EXISTS idx_players_mid ON players(match_id);
CREATE INDEX IF NOT EXISTS idx_dirty_events ON match_events(_dirty) WHERE _dirty = 1;
CREATE INDEX IF NOT EXISTS idx_dirty_matches ON matches(_dirty) WHERE _dirty = 1;
`;
