/*
 * Turns key presses into actions of the player. Each render builds a table of what every command
 * does at that moment, and a single listener, registered on mount, reads the newest table through
 * a ref. A press goes from key to command to action; where no action results, the event is left
 * alone.
 */
import { useEffect, useRef } from 'react';
import { commandsByKey } from '../../core/controls/keyCommands';
import { listenForShortcuts } from '../../core/page/shortcutKeys';
import { useMatchPlaying } from '../MatchContext';
import { usePlaylist } from '../playlists/PlaylistProvider';
import type { Playback } from './playback';
import { PLAYER_COMMANDS, type PlayerCommand } from './playerCommands';
import type { TrimActions } from './trim/useTrimActions';

interface PlayerKeysInput {
  playback: Playback;
  trim: TrimActions;
  hasSource: boolean;
  presentationView: boolean;
  goToAdjacent: (direction: -1 | 1) => void;
  toggleFullscreen: () => void;
}

const COMMAND_OF_KEY = commandsByKey(PLAYER_COMMANDS);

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
  // A falsy entry marks a command that is not possible now: without a playing playlist or a next
  // clip, nextClip holds no function.
  const actions: Record<PlayerCommand, (() => void) | false | null | ''> = {
    playPause: togglePlaying,
    previousEvent: () => goToAdjacent(-1),
    nextEvent: () => goToAdjacent(1),
    back: () => playback.skipBy(-5),
    forward: () => playback.skipBy(5),
    farBack: () => playback.skipBy(-10),
    farForward: () => playback.skipBy(10),
    previousFrame: () => playback.stepFrame(-1),
    nextFrame: () => playback.stepFrame(1),
    previousClip: playingPlaylistId && hasPrev && previousClip,
    nextClip: playingPlaylistId && hasNext && advanceClip,
    setIn: hasSource && trim.setInPoint,
    setOut: hasSource && trim.setOutPoint,
    fullscreen: toggleFullscreen,
  };
  // The listener is registered only once, so it would keep the actions of the first render without
  // this ref.
  const latest = useRef({ actions, presentationView });
  latest.current = { actions, presentationView };

  useEffect(
    () =>
      listenForShortcuts((event, key) => {
        if (event.ctrlKey || event.metaKey || event.altKey) return;
        const { actions, presentationView } = latest.current;
        // There it leads to the next drawing.
        if (presentationView && key === ' ') return;
        // A key without a command looks up undefined in the table, which gives undefined and ends
        // at the check below.
        const actionOf = (pressed: string) => actions[COMMAND_OF_KEY.get(pressed)!];
        // With Shift the combined key goes first. If it has no action, or one that is not possible
        // now, the plain key's action runs.
        const action = (event.shiftKey && actionOf(`Shift+${key}`)) || actionOf(key);
        if (!action) return;
        event.preventDefault();
        action();
      }),
    [],
  );
}
