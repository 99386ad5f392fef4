/*
 * Resolves which playlist is meant, asks for a name if one has to be made, and then adds the
 * events as clips and makes that playlist the active one. The callback keeps its identity across
 * changes of players and playlists by reading them from a ref.
 */
import { type ReactNode, useCallback, useRef } from 'react';
import { useAskText } from '../../core/controls/useAskText';
import { useLang } from '../../core/texts/lang';
import { buildEventSequences } from '../../model/eventSequence';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { usePlaylist } from './PlaylistProvider';
import { eventsToPlaylistClips } from './playlists';

/** "new" asks for a name first; so does "active" when there is no playlist yet. */
export type PlaylistTarget = 'active' | 'new' | { id: string };

/** Puts events into a playlist; false when the user thought better of it. The screen draws the second value. */
export function useAddToPlaylist(): [
  add: (eventIds: readonly string[], target: PlaylistTarget) => Promise<boolean>,
  dialog: ReactNode,
] {
  const { t } = useLang();
  const [askText, dialog] = useAskText();
  const { getEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  const playlists = usePlaylist();
  const sources = useVideoStore();
  // Written anew on each render. The dialog can stay open for long, and values captured before it
  // would be out of date afterwards.
  const latest = useRef({ t, players, ...playlists });
  latest.current = { t, players, ...playlists };

  const add = useCallback(
    async (eventIds: readonly string[], target: PlaylistTarget) => {
      const { activePlaylistId, playlists: known } = latest.current;
      // Falls back to the first playlist when none is active or the active one is gone.
      const active = known.find(({ id }) => id === activePlaylistId) ?? known[0];
      // Stays undefined for "new", and for "active" when there are no playlists; both lead to the
      // question below.
      let id = typeof target === 'object' ? target.id : target === 'active' ? active?.id : undefined;
      if (id === undefined) {
        const text = latest.current.t('newPlaylist');
        const name = await askText({ title: latest.current.t('playlistName'), text });
        if (name === null) return false;
        // A blank name becomes the suggested text. The returned id is usable at once, before the
        // playlist has been saved.
        id = latest.current.createPlaylist(name.trim() || text);
      }
      // Read after the dialog, so the clips reflect events as they are when the user has answered.
      const events = getEvents();
      const sequences = buildEventSequences(events, sources.state.get().videos);
      latest.current.addClipsBulk(
        id,
        eventsToPlaylistClips(eventIds, events, latest.current.players, sequences),
      );
      latest.current.setActivePlaylistId(id);
      return true;
    },
    [askText, getEvents, sources],
  );
  return [add, dialog];
}
