/*
 * Gives the components below it the playlists of one user and match, from a store that is tied to
 * the match's player. Operations go straight to the store, and its state returns through a single
 * context value. Playback runs in a circle: the store puts a clip on the stage, an effect here
 * notices when the clip is gone, and the store then moves on or stops.
 */
import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef } from 'react';
import { registerPersistFlush } from '../../core/page/persistFlush';
import { useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import type { ClipPlayback } from '../match/matchState';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { createPlaylistStore } from './playlistStore';
import type { NewPlaylistClip, Playlist } from './playlists';

interface PlaylistContextValue {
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
  /**
   * Position in the playing playlist's clips, or -1 once playback has stopped.
   */
  playingIndex: number;
  startPlayback: (playlistId: string, index?: number) => void;
  stopPlayback: () => void;
  advanceClip: () => void;
  previousClip: () => void;
  hasNext: boolean;
  hasPrev: boolean;
}

const PlaylistContext = createContext<PlaylistContextValue | null>(null);

/** The user's playlists for the open match, and playing one clip after the other. */
export function PlaylistProvider({
  userId,
  matchId,
  children,
}: {
  userId: string | null;
  matchId: string | null;
  children: ReactNode;
}) {
  const stage = useMatchOperations();
  const store = useOwnStore(matchId, (id) => createPlaylistStore(id, userId, stage));

  useEffect(() => {
    // Starting and registering the flush are undone together, so a store that has been replaced is
    // no longer flushed.
    const stops = [store.start(), registerPersistFlush(store.flush)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [store]);

  // Effects run in the order they are written, so the store has been started before it loads. A
  // new user loads again without a restart.
  useEffect(() => void store.load(userId), [store, userId]);

  const sources = useVideoStore();
  // A ref, because remembering the previous clip must not cause a render.
  const lastClip = useRef<ClipPlayback | null>(null);
  const clipPlayback = useMatchPart('clipPlayback');
  useEffect(() => {
    // Only the change from a clip to none counts as an end. Going straight from one clip to
    // another gives null here and leaves the playlist alone.
    const ended = clipPlayback ? null : lastClip.current;
    lastClip.current = clipPlayback;
    if (!ended) return;
    // Whoever chooses another video by hand has left the playlist.
    if (ended.videoId && ended.videoId !== sources.state.get().activeVideoId) store.operations.stopPlayback();
    else store.clipEnded();
  }, [clipPlayback, sources, store]);

  const state = useStore(store.state, (now) => now);
  const value = useMemo<PlaylistContextValue>(() => {
    // When nothing plays, no playlist is found and both flags below are false. With two clips,
    // index 0 has a next one and index 1 a previous one.
    const playing = state.playlists.find(({ id }) => id === state.playingPlaylistId);
    return {
      ...state,
      ...store.operations,
      hasNext: Boolean(playing) && state.playingIndex < playing!.clips.length - 1,
      hasPrev: Boolean(playing) && state.playingIndex > 0,
    };
  }, [state, store]);
  return <PlaylistContext value={value}>{children}</PlaylistContext>;
}

export function usePlaylist(): PlaylistContextValue {
  const value = useContext(PlaylistContext);
  if (!value) throw new Error('usePlaylist must be used within PlaylistProvider');
  return value;
}
