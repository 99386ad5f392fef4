export interface PlaylistClip {
  id: string;
  /** Absent for a clip made from a plain time range. */
  eventId?: string;
  videoId?: string | null;
  label: string;
  /** Seconds of the video. */
  start: number;
  end: number;
  type?: string;
  playerName?: string;
}

export type NewPlaylistClip = Omit<PlaylistClip, 'id'>;

export interface Playlist {
  id: string;
  name: string;
  /** In play order. */
  clips: PlaylistClip[];
}
