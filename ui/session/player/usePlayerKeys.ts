import { useEffect, useRef } from 'react';
import { listenForShortcuts } from '../../core/page/shortcutKeys';
import { useMatchPlaying } from '../MatchContext';
import { usePlaylist } from '../playlists/PlaylistProvider';
import type { Playback } from './playback';
import type { TrimActions } from './trim/useTrimActions';

interface PlayerKeysInput {
  playback: Playback;
  trim: TrimActions;
  hasSource: boolean;
  presentationView: boolean;
  goToAdjacent: (direction: -1 | 1) => void;
  toggleFullscreen: () => void;
}

/** The keys of the player, wherever the focus is. */
export function usePlayerKeys({
  playback,
  trim,
  hasSource,
  presentationView,
  goToAdjacent,
  toggleFullscreen,
}: PlayerKeysInput) {
  const { togglePlaying } = useMatchPlaying();
  const { playingPlaylistId, hasPrev, hasNext, previousClip, advanceClip } = usePlaylist();
  const keys: Record<string, (() => void) | false | null | ''> = {
    ' ': !presentationView && togglePlaying,
    k: togglePlaying,
    j: () => playback.skipBy(-10),
    l: () => playback.skipBy(10),
    ArrowLeft: () => playback.skipBy(-5),
    ArrowRight: () => playback.skipBy(5),
    'Shift+ArrowLeft': () => goToAdjacent(-1),
    'Shift+ArrowRight': () => goToAdjacent(1),
    'Shift+f': toggleFullscreen,
    i: hasSource && trim.setInPoint,
    o: hasSource && trim.setOutPoint,
    ',': () => playback.stepFrame(-1),
    '.': () => playback.stepFrame(1),
    '[': playingPlaylistId && hasPrev && previousClip,
    ']': playingPlaylistId && hasNext && advanceClip,
  };
  const latest = useRef(keys);
  latest.current = keys;

  useEffect(
    () =>
      listenForShortcuts((event, key) => {
        if (event.ctrlKey || event.metaKey || event.altKey) return;
        const { [`Shift+${key}`]: shifted, [key]: plain } = latest.current;
        const action = (event.shiftKey && shifted) || plain;
        if (!action) return;
        event.preventDefault();
        action();
      }),
    [],
  );
}
