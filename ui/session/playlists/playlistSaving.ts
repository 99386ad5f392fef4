import { backendClient } from '../../core/data/backendClient';
import { readJson } from '../../core/page/storage';
import { removeStoredSafely, writeStoredSafely } from '../../core/page/storedCopies';
import { announce } from '../../core/page/windowEvents';
import { errorMessage } from '../../core/texts/errors';
import { showNotice } from '../../core/texts/notice';
import { newUuid } from '../../core/uuid';
import type { Playlist } from './playlists';

export interface KeptPlaylist extends Playlist {
  userId?: string | null;
  /** The match it belongs to; null for all matches. */
  matchId?: string | null;
  /** Not written to the account as it is here. */
  unsaved?: boolean;
  /** The id under which a new playlist is stored. Chosen here, so that storing it twice makes one. */
  rowId?: string;
}

interface PlaylistScope {
  userId: string | null;
  matchId: string | null;
}

const STORAGE_KEY = 'zv_playlists_v1';
/** By user, those that the account may still have: it was out of reach. */
const deletedKey = (userId: string) => `zv_deleted_playlists_v1:${userId}`;

function readDeleted(userId: string): string[] {
  const stored = readJson(deletedKey(userId));
  return Array.isArray(stored) ? stored : [];
}

const writeDeleted = (userId: string, ids: string[]) =>
  ids.length > 0
    ? writeStoredSafely(deletedKey(userId), JSON.stringify(ids))
    : removeStoredSafely(deletedKey(userId));

const inScope = (playlist: KeptPlaylist, { userId, matchId }: PlaylistScope) =>
  (!playlist.userId || playlist.userId === userId) && (!playlist.matchId || playlist.matchId === matchId);

const isStoredId = (id: string) => !id.startsWith('pl-');

function readMirror(): KeptPlaylist[] {
  const stored = readJson(STORAGE_KEY);
  const playlists: KeptPlaylist[] = Array.isArray(stored)
    ? stored.filter((entry) => entry?.id && Array.isArray(entry.clips))
    : [];
  return playlists.map((playlist) =>
    playlist.rowId || isStoredId(playlist.id) ? playlist : { ...playlist, rowId: newUuid() },
  );
}

/** What the device remembers of the user's playlists for the match. */
export const readKeptPlaylists = (scope: PlaylistScope): KeptPlaylist[] =>
  readMirror().filter((playlist) => inScope(playlist, scope));

/** Unsaved playlists of other users and matches stay: this device may be the only one that has them. */
export function keepPlaylists(playlists: KeptPlaylist[], scope: PlaylistScope) {
  const others = readMirror().filter((playlist) => playlist.unsaved && !inScope(playlist, scope));
  writeStoredSafely(STORAGE_KEY, JSON.stringify([...others, ...playlists]));
}

/** For an import: its playlists come to those of the match. */
export function addImportedPlaylists(playlists: Playlist[], scope: PlaylistScope) {
  const now = Date.now();
  const imported = playlists.map(({ name, clips }, index) => ({
    ...scope,
    id: `pl-${now}-${index}`,
    rowId: newUuid(),
    name,
    clips,
    unsaved: true,
  }));
  writeStoredSafely(STORAGE_KEY, JSON.stringify([...readMirror(), ...imported]));
  announce('playlists-imported');
}

/**
 * The account's playlists, with what this device has changed. `touched` are those saved or deleted here since
 * the load began, which may have read before that.
 */
export function mergePlaylists(
  saved: KeptPlaylist[],
  local: KeptPlaylist[],
  touched: ReadonlySet<string>,
): KeptPlaylist[] {
  const newer = new Map(
    local.filter(({ id, unsaved }) => unsaved || touched.has(id)).map((playlist) => [playlist.id, playlist]),
  );
  const merged = saved.flatMap((playlist) => {
    const own = newer.get(playlist.id);
    newer.delete(playlist.id);
    if (own) return [own];
    return touched.has(playlist.id) ? [] : [playlist];
  });
  return [...merged, ...newer.values()];
}

export async function loadPlaylists(userId: string, matchId: string | null): Promise<KeptPlaylist[]> {
  let request = backendClient
    .from('user_playlists')
    .select('id, name, clips, match_id')
    .eq('user_id', userId);
  if (matchId) request = request.or(`match_id.eq.${matchId},match_id.is.null`);
  const { data, error } = await request.order('created_at', { ascending: true });
  if (error) throw error;
  const deleted = readDeleted(userId);
  for (const id of deleted) void removeSavedPlaylist(id, userId);
  const kept = (data ?? []).filter(({ id }) => !deleted.includes(id));
  return kept.map((row) => ({
    id: row.id,
    name: row.name,
    clips: Array.isArray(row.clips) ? row.clips : [],
    userId,
    matchId: row.match_id,
  }));
}

/** Gives the id under which the account now holds the playlist. */
export async function savePlaylist(playlist: KeptPlaylist, userId: string): Promise<string> {
  const { id, rowId, name, clips, matchId } = playlist;
  const table = () => backendClient.from('user_playlists');
  if (!rowId) {
    const { data, error } = await table()
      .update({ name, clips })
      .eq('id', id)
      .eq('user_id', userId)
      .select('id');
    if (error) throw error;
    if (data.length > 0) return id;
    // Deleted on another device while it was changed here: the change is kept.
  }
  const newId = rowId ?? id;
  const row = { id: newId, user_id: userId, name, clips, match_id: matchId ?? null };
  const { error } = await table().upsert(row);
  if (error) throw error;
  return newId;
}

export async function removeSavedPlaylist(id: string, userId: string) {
  const others = () => readDeleted(userId).filter((other) => other !== id);
  writeDeleted(userId, [...others(), id]);
  const { error, status } = await backendClient
    .from('user_playlists')
    .delete()
    .eq('id', id)
    .eq('user_id', userId);
  if (error) console.warn('delete playlist failed', error);
  // No answer of the account itself: the next opening tries again.
  if (error && (status === 0 || status >= 500)) return;
  writeDeleted(userId, others());
  if (!error) return;
  // It will be in the list again at the next opening.
  showNotice({
    kind: 'error',
    en: 'Failed to delete playlist',
    ar: 'تعذّر حذف قائمة التشغيل',
    quote: errorMessage(error),
  });
}
