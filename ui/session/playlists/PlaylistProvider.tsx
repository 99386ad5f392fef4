import { createContext, useContext } from 'react';
import type { NewPlaylistClip, Playlist } from './playlistClips';

export interface PlaylistContextValue {
  playlists: Playlist[];
  activePlaylistId: string | null;
  setActivePlaylistId: (id: string | null) => void;
  /** Gives a temporary id at once; every operation keeps accepting it after the backend has given its own. */
  createPlaylist: (name?: string) => string;
  renamePlaylist: (id: string, name: string) => void;
  deletePlaylist: (id: string) => void;
  addClip: (playlistId: string, clip: NewPlaylistClip) => void;
  addClipsBulk: (playlistId: string, clips: NewPlaylistClip[]) => void;
  removeClip: (playlistId: string, clipId: string) => void;
  playingPlaylistId: string | null;
  playingIndex: number;
  startPlayback: (playlistId: string, index?: number) => void;
  stopPlayback: () => void;
  advanceClip: () => void;
  previousClip: () => void;
  hasNext: boolean;
  hasPrev: boolean;
}

export const PlaylistContext = createContext<PlaylistContextValue | null>(null);

export function usePlaylist(): PlaylistContextValue {
  const value = useContext(PlaylistContext);
  if (!value) throw new Error('usePlaylist must be used within PlaylistProvider');
  return value;
}
