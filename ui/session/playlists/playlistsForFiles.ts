import { wait } from '../../core/wait';
import { type KeptPlaylist, loadPlaylists, mergePlaylists, readKeptPlaylists } from './playlistSaving';
import type { Playlist } from './playlists';

/** Files are written on a dead line, too. */
const LONGEST_WAIT_MS = 8000;

/**
 * The playlists of each of the user's matches, for a file. This device remembers those of the match opened last, and
 * what the account lacks: when that doesn't answer, `isWhole` is false.
 */
export async function collectPlaylists(userId: string) {
  const asked = loadPlaylists(userId, null).catch((error) => console.warn('playlists not exported', error));
  const saved = (await Promise.race([asked, wait(LONGEST_WAIT_MS)])) ?? null;
  return {
    isWhole: saved !== null,
    ofMatch(matchId: string): Playlist[] {
      const isOfMatch = (playlist: KeptPlaylist) => playlist.matchId === matchId;
      const kept = readKeptPlaylists({ userId, matchId }).filter(isOfMatch);
      const all = saved ? mergePlaylists(saved.filter(isOfMatch), kept, new Set()) : kept;
      return all.map(({ id, name, clips }) => ({ id, name, clips }));
    },
  };
}
