/*
 * Holds the playlists of one match in a single state, remembers them on this device while the
 * match is open, and sends them to the account. Most changes pass through edit, which marks the
 * playlist unsaved and starts a timer; save then sends the newest version, and saveOnce puts the
 * answer back into the state. A new playlist begins with a temporary id that is later swapped for
 * the saved one, so lookups translate old ids first. load merges in what the account has, and
 * start listens for imports until the function it returns is called, which also sends the edits
 * still waiting.
 */
import { createSendQueue } from '../../core/data/sendQueue';
import { onAnnounced } from '../../core/page/windowEvents';
import { createStore } from '../../core/store';
import { counted } from '../../core/texts/counted';
import { isolated } from '../../core/texts/direction';
import { type Notice, showNotice } from '../../core/texts/notice';
import { uniqueMs } from '../../core/uniqueMs';
import { newUuid } from '../../core/uuid';
import { type ClipStage, createPlaylistPlayback, type PlaylistState } from './playlistPlayback';
import {
  type KeptPlaylist,
  keepPlaylists,
  loadPlaylists,
  mergePlaylists,
  readKeptPlaylists,
  removeSavedPlaylist,
  savePlaylist,
} from './playlistSaving';
import type { NewPlaylistClip, PlaylistClip } from './playlists';

/**
 * Counted from the last edit, since each further edit of the same playlist restarts the timer.
 * Typing a name letter by letter so leads to one save once the typing pauses.
 */
const SAVE_DELAY_MS = 500;

const NOT_FOUND: Notice = { kind: 'error', en: 'Playlist not found', ar: 'قائمة التشغيل غير موجودة' };

/**
 * Base 36 digits after the "0." of a random number. The padding matters because some numbers have
 * few digits: 0.5 is "0.i", which gives "i000" for a length of 4.
 */
const randomText = (length: number) =>
  Math.random()
    .toString(36)
    .slice(2, 2 + length)
    .padEnd(length, '0');

export function createPlaylistStore(matchId: string | null, firstUserId: string | null, stage: ClipStage) {
  let userId = firstUserId;
  // A function rather than a value, because load can change userId while matchId stays the same
  // for the life of the store.
  const scope = () => ({ userId, matchId });
  const state = createStore<PlaylistState>({
    playlists: readKeptPlaylists(scope()),
    activePlaylistId: null,
    playingPlaylistId: null,
    playingIndex: -1,
  });
  /** Temporary ids that callers may still hold, and what became of them. */
  const finalIds = new Map<string, string>();
  const queue = createSendQueue();
  // Keyed by playlist id, with an entry only while a save waits out its delay. The keys therefore
  // tell which edits have to be sent early when the store is stopped.
  const timers = new Map<string, ReturnType<typeof setTimeout>>();
  /** Saved or deleted since the running load began. */
  const touched = new Set<string>();
  // Lets a save that was already on its way when its playlist was deleted find that out and remove
  // the row again. A load clears touched but not this, since such a save can outlast the load.
  const deleted = new Set<string>();
  let isOpen = true;

  const set = (change: Partial<PlaylistState>) => state.update((now) => ({ ...now, ...change }));
  const finalId = (id: string) => finalIds.get(id) ?? id;
  const find = (id: string | null) =>
    id === null ? undefined : state.get().playlists.find((playlist) => playlist.id === finalId(id));

  // List and accompanying change go into one update, so nobody sees a playlist under its new id
  // while activePlaylistId still holds the old one.
  function setPlaylists(playlists: KeptPlaylist[], change: Partial<PlaylistState> = {}) {
    set({ ...change, playlists });
    // After the match was left, what this device remembers belongs to the next one.
    if (isOpen) keepPlaylists(playlists, scope());
  }

  // Expects the id the playlist has in the state now, not an earlier temporary one; the other
  // playlists keep their identity.
  const replace = (id: string, next: KeptPlaylist, change?: Partial<PlaylistState>) =>
    setPlaylists(
      state.get().playlists.map((playlist) => (playlist.id === id ? next : playlist)),
      change,
    );

  /** False when the playlist does not exist. */
  function edit(id: string, change: (playlist: KeptPlaylist) => Partial<KeptPlaylist>): boolean {
    // Callers may pass a temporary id, so the steps below use playlist.id, which is the current
    // one.
    const playlist = find(id);
    if (!playlist) return false;
    // Always a new object, even when the change alters nothing. saveOnce relies on this to notice
    // edits made during a request.
    replace(playlist.id, { ...playlist, ...change(playlist), unsaved: true });
    clearTimeout(timers.get(playlist.id));
    timers.set(
      playlist.id,
      setTimeout(() => void save(playlist.id), SAVE_DELAY_MS),
    );
    return true;
  }

  // Sends one playlist without further delay. It does not reject when sending fails: the error is
  // logged and the playlist stays unsaved, so a later edit, load or flush tries again.
  async function save(id: string): Promise<void> {
    clearTimeout(timers.get(id));
    timers.delete(id);
    const playlist = find(id);
    if (!playlist) return;
    // The row's id stays the same when a new playlist takes it as its own.
    await queue(playlist.rowId ?? playlist.id, async () => {
      // Looked up again because the job may have waited in the queue. It takes along edits made
      // meanwhile, and does nothing if an earlier job has already saved them or nobody is signed
      // in.
      const newest = find(id);
      if (newest?.unsaved && userId) await saveOnce(newest, userId);
    }).catch((error) => console.warn('playlist save failed', error));
  }

  async function saveOnce(sent: KeptPlaylist, owner: string) {
    const savedId = await savePlaylist(sent, owner);
    // The state may have moved on during the request, so everything from here works with the
    // current version and uses the sent one only for comparison.
    const current = find(sent.id);
    touched.add(savedId);
    // Has to come before the check for a missing playlist: a deleted one is missing too, but its
    // freshly written row must go.
    if (deleted.has(sent.id)) return removeSavedPlaylist(savedId, owner);
    // Another user has signed in.
    if (!current) return;
    if (savedId !== sent.id) finalIds.set(sent.id, savedId);
    const { activePlaylistId, playingPlaylistId } = state.get();
    const renamed = (id: string | null) => (id === sent.id ? savedId : id);
    // The row id has served its purpose once the playlist carries the saved id, which also becomes
    // its key in the queue.
    const { rowId, ...rest } = current;
    // Still unsaved if it was edited during the request. A rename at that moment makes current
    // another object than sent, so the new name survives here and its own timer sends it.
    replace(
      sent.id,
      { ...rest, id: savedId, userId: owner, unsaved: current !== sent },
      { activePlaylistId: renamed(activePlaylistId), playingPlaylistId: renamed(playingPlaylistId) },
    );
  }

  // Skips the remaining delay of each unsaved playlist, as save clears its timer.
  const saveAll = () =>
    Promise.all(
      state
        .get()
        .playlists.filter(({ unsaved }) => unsaved)
        .map(({ id }) => save(id)),
    );

  const playback = createPlaylistPlayback(state, find, stage);

  return {
    state,

    async load(newUserId: string | null) {
      // Another user's playlists must not remain on screen or keep playing, so this happens before
      // the first wait.
      if (newUserId !== userId) {
        userId = newUserId;
        // Uses set instead of setPlaylists, as this list was just read from the device and needn't
        // be written back.
        set({ playlists: readKeptPlaylists(scope()), activePlaylistId: null });
        playback.operations.stopPlayback();
      }
      if (!newUserId) return;
      // Cleared before the request starts, so that it names exactly the playlists whose loaded
      // version may be out of date by the time of the merge.
      touched.clear();
      try {
        const saved = await loadPlaylists(newUserId, matchId);
        // The user changed again while the answer was under way; it belongs to the former one.
        if (userId !== newUserId) return;
        // Reads the state after the wait, so playlists created or edited during loading take part
        // in the merge.
        setPlaylists(mergePlaylists(saved, state.get().playlists, touched));
        await saveAll();
      } catch (error) {
        console.warn('load playlists failed', error);
      }
    },

    flush: async () => void (await saveAll()),

    clipEnded: playback.clipEnded,

    // Can be called again after stopping, which is why it sets isOpen back to true.
    start() {
      isOpen = true;
      const takeImported = () => {
        const { playlists } = state.get();
        const known = new Set(playlists.map(({ id }) => id));
        // Takes only unsaved playlists whose id is not in the state yet, so a repeated
        // announcement adds nothing twice.
        const imported = readKeptPlaylists(scope()).filter(({ id, unsaved }) => unsaved && !known.has(id));
        setPlaylists([...playlists, ...imported]);
        void saveAll();
      };
      const stop = onAnnounced('playlists-imported', takeImported);
      return () => {
        stop();
        playback.cancelNext();
        isOpen = false;
        // Runs after isOpen became false: the answers still update the state but no longer
        // overwrite what the device remembers.
        for (const id of [...timers.keys()]) void save(id);
      };
    },

    operations: {
      // Translates a temporary id, because the list holds only the final one after saving. Null
      // passes through and means that none is active.
      setActivePlaylistId: (id: string | null) => set({ activePlaylistId: id && finalId(id) }),

      // Returns the temporary id at once, without waiting for the account. Callers can go on using
      // it with the other operations after the save.
      createPlaylist(name?: string): string {
        const id = `pl-${uniqueMs()}`;
        const playlist: KeptPlaylist = {
          ...scope(),
          id,
          rowId: newUuid(),
          name: name || 'New Playlist',
          clips: [],
          unsaved: true,
        };
        setPlaylists([...state.get().playlists, playlist], { activePlaylistId: id });
        // Since save swallows its errors, failure is judged by the outcome: the playlist is still
        // listed but its temporary id got no final one. Without a user there is no account to
        // report on.
        void save(id).then(() => {
          if (userId && find(id) && !finalIds.has(id)) {
            showNotice({
              kind: 'error',
              en: 'Failed to save playlist to your account',
              ar: 'تعذّر حفظ قائمة التشغيل في حسابك',
            });
          }
        });
        return id;
      },

      renamePlaylist: (id: string, name: string) => void edit(id, () => ({ name })),

      deletePlaylist(id: string) {
        const playlist = find(id);
        if (!playlist) return;
        const { playlists, activePlaylistId, playingPlaylistId } = state.get();
        setPlaylists(
          playlists.filter((other) => other !== playlist),
          { activePlaylistId: activePlaylistId === playlist.id ? null : activePlaylistId },
        );
        if (playingPlaylistId === playlist.id) playback.operations.stopPlayback();
        // The id as it was at deletion, which is also the one a running save carries as sent.id.
        deleted.add(playlist.id);
        touched.add(playlist.id);
        // A new one may be there as well: the answer to its storing can be lost, or still on its way.
        if (userId) void removeSavedPlaylist(playlist.rowId ?? playlist.id, userId);
      },

      addClip(playlistId: string, clip: NewPlaylistClip) {
        // Made here, before edit looks for the playlist; the random part tells apart clips added
        // within the same millisecond.
        const added: PlaylistClip = { ...clip, id: `c-${Date.now()}-${randomText(4)}` };
        if (edit(playlistId, ({ clips }) => ({ clips: [...clips, added] }))) {
          showNotice({ kind: 'success', en: 'Added to playlist', ar: 'تمت الإضافة إلى قائمة التشغيل' });
        } else showNotice(NOT_FOUND);
      },

      addClipsBulk(playlistId: string, clips: NewPlaylistClip[]) {
        if (clips.length === 0) return;
        const playlist = find(playlistId);
        if (!playlist) {
          showNotice(NOT_FOUND);
          return;
        }
        const known = new Set(playlist.clips.map(({ eventId }) => eventId));
        const now = Date.now();
        const added = clips
          .filter(({ eventId }) => !eventId || !known.has(eventId))
          .map((clip, index) => ({ ...clip, id: `c-${now}-${index}-${randomText(3)}` }));
        const skipped = clips.length - added.length;
        const name = isolated(playlist.name);
        if (added.length === 0) {
          showNotice({
            kind: 'info',
            en: `Those events are already in “${name}”`,
            ar: `هذه الأحداث موجودة بالفعل في «${name}»`,
          });
          return;
        }
        edit(playlistId, (current) => ({ clips: [...current.clips, ...added] }));
        const addedAr = `المقاطع المضافة إلى «${name}»: ${added.length}`;
        showNotice({
          kind: 'success',
          ...(skipped > 0
            ? {
                en: `${added.length} added to “${name}” (${skipped} already there)`,
                ar: `${addedAr} (الموجودة من قبل: ${skipped})`,
              }
            : { en: `${counted(added.length, 'clip')} added to “${name}”`, ar: addedAr }),
        });
      },

      removeClip(playlistId: string, clipId: string) {
        const playlist = find(playlistId);
        // Gives -1 both for an unknown playlist and for an unknown clip, and either ends the call.
        const at = playlist?.clips.findIndex(({ id }) => id === clipId) ?? -1;
        if (!playlist || at < 0) return;
        const { playingPlaylistId, playingIndex } = state.get();
        // toSpliced copies the list, so a version that is just being sent is left as it was.
        edit(playlistId, ({ clips }) => ({ clips: clips.toSpliced(at, 1) }));
        // Playing goes on with the clip that would have been next.
        if (playingPlaylistId === playlist.id && at <= playingIndex) set({ playingIndex: playingIndex - 1 });
      },

      ...playback.operations,
    },
  };
}
