/** The tables that live in the local database and in the backend, in the order in which they are synchronised. */
export const SYNCED_TABLES = [
  'projects',
  'teams',
  'team_players',
  'matches',
  'players',
  'match_events',
  'event_drawings',
  'player_tracks',
  'user_playlists',
  'user_preferences',
  'user_tag_panels',
  'match_videos',
] as const;

export type SyncedTable = (typeof SYNCED_TABLES)[number];

/** What hangs on a match and is deleted with it. */
export const MATCH_CONTENTS = [
  'players',
  'match_events',
  'event_drawings',
  'player_tracks',
  'match_videos',
  'user_playlists',
] as const satisfies SyncedTable[];

/** Tables whose rows are told apart by more than their id: the backend's conflict target of an upsert. */
export const UPSERT_CONFLICT_KEYS: Partial<Record<SyncedTable, string>> = {
  user_tag_panels: 'user_id,sport',
  user_preferences: 'user_id',
  event_drawings: 'event_id,user_id',
};

export const conflictTarget = (table: SyncedTable) => UPSERT_CONFLICT_KEYS[table] ?? 'id';

/** JSON in the backend, JSON text in the local database. */
export const JSON_COLUMNS: Partial<Record<SyncedTable, string>> = {
  user_tag_panels: 'panels',
  match_events: 'sub_tags',
  event_drawings: 'elements',
  player_tracks: 'frames',
  user_playlists: 'clips',
  user_preferences: 'extra',
};
