/*
 * Plays a playlist by writing the position into the store's state and putting each clip on the
 * match's stage. It does not watch the player: its owner has to report through clipEnded that a
 * clip is gone, and a timer then leads to the next one. There is a single timer, and playing or
 * stopping cancels it, so a late step cannot override a newer choice.
 */
import type { MatchEvent } from '../../core/data/records';
import type { Store } from '../../core/store';
import { showNotice } from '../../core/texts/notice';
import { eventClipWindow } from '../../model/clipWindow';
import type { KeptPlaylist } from './playlistSaving';
import { clipVideoId, type Playlist } from './playlists';

/**
 * Clips that cannot play are passed over at this pace too: three in a row take 600 ms.
 */
const NEXT_CLIP_DELAY_MS = 200;

export interface PlaylistState {
  playlists: KeptPlaylist[];
  activePlaylistId: string | null;
  playingPlaylistId: string | null;
  playingIndex: number;
}

/** What playing a clip needs of the open match. */
export interface ClipStage {
  getEvents: () => MatchEvent[];
  /**
   * False means that the clip did not get onto the stage; playback then treats it as ended.
   */
  playClip: (start: number, end: number, eventId?: string, videoId?: string) => boolean;
}

/** Plays a playlist clip after clip in the match's player. */
export function createPlaylistPlayback(
  state: Store<PlaylistState>,
  find: (id: string | null) => Playlist | undefined,
  stage: ClipStage,
) {
  let nextClipTimer: ReturnType<typeof setTimeout> | undefined;
  const cancelNext = () => clearTimeout(nextClipTimer);

  function play(playlist: Playlist, playingIndex: number) {
    cancelNext();
    // Must come before playClip. If that fails, clipEnded looks for a playing playlist and would
    // do nothing without one.
    state.update((now) => ({ ...now, playingPlaylistId: playlist.id, playingIndex }));
    const clip = playlist.clips[playingIndex];
    if (!clip) return;
    const events = stage.getEvents();
    const event = events.find(({ id }) => id === clip.eventId);
    // An event that is still there sets the times, so a clip follows its event. Without one the
    // times stored in the clip are used.
    const { start, end } = event ? eventClipWindow(event) : clip;
    if (!stage.playClip(start, end, clip.eventId, clipVideoId(clip, events))) clipEnded();
  }

  function stopPlayback() {
    cancelNext();
    state.update((now) => ({ ...now, playingPlaylistId: null, playingIndex: -1 }));
  }

  function advanceClip() {
    const { playingPlaylistId, playingIndex } = state.get();
    if (!playingPlaylistId) return;
    const playlist = find(playingPlaylistId);
    // The playlist may have been deleted while it was playing.
    if (!playlist) return stopPlayback();
    // With three clips, index 1 goes on to 2, and index 2 finishes the playlist. An index of -1
    // goes on to the first clip.
    if (playingIndex + 1 < playlist.clips.length) return play(playlist, playingIndex + 1);
    showNotice({ kind: 'info', en: 'Playlist finished', ar: 'انتهت قائمة التشغيل' });
    stopPlayback();
  }

  /** The clip on the stage has ended, was cleared, or could not come there. */
  function clipEnded() {
    // Clips played outside a playlist end here too and must not start anything.
    if (!state.get().playingPlaylistId) return;
    // Two reports of the same end still lead to one step.
    cancelNext();
    nextClipTimer = setTimeout(advanceClip, NEXT_CLIP_DELAY_MS);
  }

  return {
    cancelNext,
    clipEnded,

    operations: {
      startPlayback(playlistId: string, index = 0) {
        const playlist = find(playlistId);
        if (playlist?.clips.length) play(playlist, index);
        else showNotice({ kind: 'error', en: 'Playlist is empty', ar: 'قائمة التشغيل فارغة' });
      },
      stopPlayback,
      advanceClip,
      previousClip() {
        const { playingPlaylistId, playingIndex } = state.get();
        const playlist = find(playingPlaylistId);
        // On the first clip this does nothing, so the clip simply goes on.
        if (playlist && playingIndex > 0) play(playlist, playingIndex - 1);
      },
    },
  };
}
