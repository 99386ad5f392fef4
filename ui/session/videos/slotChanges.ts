import type { Filter } from '../../core/data/dataAdapter';
import { editRecord } from '../../core/data/editRecord';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchVideoRow } from '../../core/data/records';
import { type Notice, showNotice } from '../../core/texts/notice';
import { wait } from '../../core/wait';
import { liveTagEngine } from '../live/liveTagEngine';
import { deletedVideoOfFile, forgetDeletedVideo, rememberDeletedVideo } from './deletedVideos';
import { desktopFilePath } from './desktopVideoPath';
import { bindingOfFile } from './fileBinding';
import {
  LIVE_CAMERA_SIGNATURE,
  type MatchVideo,
  MOST_VIDEOS,
  matchVideoFromRow,
  ordinaryVideos,
  rowFromMatchVideo,
  withVideo,
} from './matchVideos';
import { probeVideoDuration } from './probeVideoDuration';
import {
  ADDING_NEEDS_ACCOUNT,
  linkedToLiveTag,
  newVideoAdded,
  notAdded,
  notDeleted,
  notRegistered,
  notRenamed,
  playsNewFile,
  SECOND_NEEDS_ACCOUNT,
  STILL_RECORDING,
  switchedTo,
  TOO_MANY_VIDEOS,
  videoAdded,
  videoRelinked,
} from './slotNotices';
import { findOwnPlace } from './slotSource';
import type { SourceStore } from './sourceStore';
import { freeRecordingLabel, freeVideoLabel, LIVE_CAMERA_LABEL } from './videoLabels';
import { computeVideoSignature, videoMatchesEntry } from './videoSignature';

const READ_AGAIN_MS = 5000;
/** The backend's code for a row of another user. */
const FOREIGN_ROW = '42501';

/** The slots of the match: reading, adding, renaming, deleting them, and finding the slot of a picked file. */
export function createSlotChanges(source: SourceStore, getUserId: () => string | null) {
  const { matchId, state, set } = source;
  let listed: Promise<unknown> = Promise.resolve();
  const slot = (id: string | null) => state.get().videos.find((video) => video.id === id);

  /** Empty where they can't be read. */
  const storedSlots = (filter: Filter) =>
    getDataAdapter()
      .select<MatchVideoRow>('match_videos', filter)
      .catch(() => []);

  async function slotsOfFile(file: File, videos: MatchVideo[]): Promise<MatchVideo[]> {
    const matching = await Promise.all(videos.map((video) => videoMatchesEntry(file, video)));
    return videos.filter((_, index) => matching[index]);
  }

  /** Changes the slot in sight at once, then in the store. */
  function edit(id: string, fields: Partial<MatchVideo>) {
    set({ videos: withVideo(state.get().videos, id, fields) });
    const video = slot(id);
    const userId = getUserId();
    const whole =
      video && matchId && userId ? { ...rowFromMatchVideo(video), match_id: matchId, user_id: userId } : null;
    return editRecord<MatchVideoRow>('match_videos', id, rowFromMatchVideo(fields), whole);
  }

  /** A row that can't be written leaves the slot as the user sees it, for this session. */
  async function editQuietly(id: string, fields: Partial<MatchVideo>) {
    try {
      await edit(id, fields);
    } catch (error) {
      console.warn('[video] slot not described', error);
    }
  }

  /** The same file, picked again by an impatient hand, waits and finds this slot. */
  function insertSlot(file: File, label: string | undefined, userId: string): Promise<MatchVideo> {
    const inserted = storeSlot(file, label, userId);
    listed = inserted.then(
      () => {},
      () => {},
    );
    return inserted;
  }

  /** Without signature and length: reading them takes seconds, in which the page may be loaded anew. */
  async function storeSlot(file: File, label: string | undefined, userId: string): Promise<MatchVideo> {
    const [localPath, deleted] = await Promise.all([
      desktopFilePath(file),
      deletedVideoOfFile(matchId ?? '', file, state.get().videos),
    ]);
    const described: Partial<MatchVideoRow> = {
      match_id: matchId ?? '',
      user_id: userId,
      label: label || freeVideoLabel(state.get().videos, deleted?.label),
      file_name: file.name,
      file_size: file.size,
      ...(localPath && { local_path: localPath }),
    };
    const adapter = getDataAdapter();
    // The old id may still stand in the local store as a deleted row, which only an upsert revives.
    const row = deleted
      ? await adapter
          .upsert<MatchVideoRow>('match_videos', {
            ...described,
            id: deleted.id,
            ...(deleted.createdAt && { created_at: deleted.createdAt }),
          })
          .catch((error) => {
            if (error?.code !== FOREIGN_ROW) throw error;
            // Events that once came in a file may name a slot of somebody else's.
            return adapter.insert<MatchVideoRow>('match_videos', described);
          })
      : await adapter.insert<MatchVideoRow>('match_videos', described);
    if (deleted && matchId) forgetDeletedVideo(matchId, deleted.id);

    const video = matchVideoFromRow({ ...described, ...row } as MatchVideoRow);
    // One that comes back has its old place: the halves follow the order of the videos.
    const stored = deleted ? await storedSlots({ match_id: matchId ?? '' }) : [];
    const place = stored.findIndex(({ id }) => id === video.id);
    const others = state.get().videos.filter(({ id }) => id !== video.id);
    set({ videos: others.toSpliced(place < 0 ? others.length : place, 0, video) });
    return video;
  }

  /** Nothing has been added for the user until the file plays. */
  async function noticeOnceItPlays(file: File, notice: Notice) {
    if (await source.whenPlays(file)) showNotice(notice);
  }

  async function playAndDescribe(video: MatchVideo, file: File) {
    void source.playInSlot(video.id, file);
    if (!video.signature || !video.fileName) await describe(video, file);
  }

  async function describe(video: MatchVideo, file: File) {
    const [signature, probed] = await Promise.all([computeVideoSignature(file), probeVideoDuration(file)]);
    const duration = probed || video.duration;
    await editQuietly(video.id, { fileName: file.name, fileSize: file.size, duration, signature });
  }

  /** The file becomes the recording of a live slot, whose tags then play on it. */
  async function describeRecording(video: MatchVideo, file: File) {
    const probed = await probeVideoDuration(file);
    if (probed && state.get().activeVideoId === video.id) set({ videoDuration: probed });
    const isUnnamed = !video.label || video.label === LIVE_CAMERA_LABEL;
    const others = state.get().videos.filter(({ id }) => id !== video.id);
    await editQuietly(video.id, {
      fileName: file.name,
      fileSize: file.size,
      duration: probed || video.duration,
      signature: LIVE_CAMERA_SIGNATURE,
      label: isUnnamed ? freeRecordingLabel(others) : video.label,
    });
  }

  async function bindPickedFile(file: File) {
    const { sourceStatus, missing } = state.get();
    const [isUnplayable, isMissing] = [sourceStatus === 'unplayable', missing !== null];
    await findOwnPlace(file);
    source.showFile(file, { awaitsSlot: true });
    await listed;
    const { videos, activeVideoId } = state.get();
    const userId = getUserId();
    const active = slot(activeVideoId);
    const matching = await slotsOfFile(file, videos);
    // The user has gone on to another file or slot in the meantime.
    if (state.get().videoFile !== file) return;
    const binding = bindingOfFile({
      size: file.size,
      matching,
      active,
      isUnplayable,
      isMissing,
      signedIn: Boolean(userId),
    });
    switch (binding.to) {
      case 'active':
        return playAndDescribe(binding.slot, file);
      case 'other':
        showNotice(switchedTo(binding.slot));
        return source.playInSlot(binding.slot.id, file);
      case 'recording': {
        showNotice(linkedToLiveTag(file.name));
        void source.playInSlot(binding.slot.id, file);
        return describeRecording(binding.slot, file);
      }
      case 'inPlaceOf':
        void source.playInSlot(binding.slot.id, file);
        void noticeOnceItPlays(file, playsNewFile(binding.slot.label, file.name));
        return describe(binding.slot, file);
      case 'refused':
        showNotice(SECOND_NEEDS_ACCOUNT);
        return activeVideoId ? source.findSource() : undefined;
      case 'newSlot':
        try {
          const video = await insertSlot(file, undefined, userId ?? '');
          const described = playAndDescribe(video, file);
          void noticeOnceItPlays(file, newVideoAdded(video.label));
          await described;
        } catch (error) {
          showNotice(notRegistered(error));
          // Tags taken on the new file would go to the old video.
          if (activeVideoId) await source.findSource();
        }
    }
  }

  /** False when the slots could not be read. */
  async function readVideos(): Promise<boolean> {
    if (!matchId) return true;
    try {
      const rows = await getDataAdapter().select<MatchVideoRow>('match_videos', { match_id: matchId });
      const videos = rows.map(matchVideoFromRow);
      set({ videos });
      if (slot(state.get().activeVideoId)) return true;
      const first = videos[0]?.id ?? null;
      // A file that was picked in the meantime stays in sight while it finds its slot.
      if (state.get().awaitsSlot) set({ activeVideoId: first });
      else source.selectVideo(first);
      return true;
    } catch (error) {
      console.warn('[video] list failed', error);
      return false;
    } finally {
      // With slots it ends when the file of the first has been looked for.
      if (state.get().videos.length === 0) set({ isOpening: false });
    }
  }

  return {
    describeRecording,

    async reloadVideos() {
      const reading = readVideos();
      listed = reading;
      await reading;
    },

    /** A file that is picked before the slots are known waits for them: it would get a second one. */
    async openVideos(isOpen: () => boolean) {
      async function read() {
        while (!(await readVideos()) && isOpen()) await wait(READ_AGAIN_MS);
      }
      listed = read();
      await listed;
    },

    setVideoFile(file: File | null) {
      if (!file || !matchId) return source.showFile(file);
      set({ awaitsSlot: true, sourceVideoId: null });
      void bindPickedFile(file);
    },

    async addVideo(file: File, label?: string) {
      const userId = getUserId();
      if (!matchId || !userId) {
        showNotice(ADDING_NEEDS_ACCOUNT);
        return;
      }
      await Promise.all([listed, findOwnPlace(file)]);
      const [known] = await slotsOfFile(file, state.get().videos);
      if (known) {
        showNotice(videoRelinked(known.label));
        return source.playInSlot(known.id, file);
      }
      const ordinary = ordinaryVideos(state.get().videos).length;
      if (ordinary >= MOST_VIDEOS) {
        showNotice(TOO_MANY_VIDEOS);
        return;
      }
      try {
        const video = await insertSlot(file, label?.trim(), userId);
        const described = playAndDescribe(video, file);
        void noticeOnceItPlays(file, videoAdded(video.label, ordinary + 1));
        await described;
      } catch (error) {
        showNotice(notAdded(error));
      }
    },

    async renameVideo(id: string, label: string) {
      if (!matchId) return true;
      try {
        await edit(id, { label });
        return true;
      } catch (error) {
        showNotice(notRenamed(error));
        return false;
      }
    },

    async deleteVideoEntry(id: string) {
      if (!matchId) return false;
      if (id === liveTagEngine.getVideoId()) {
        showNotice(STILL_RECORDING);
        return false;
      }
      const deleted = slot(id);
      const [row] = await storedSlots({ id });
      try {
        await getDataAdapter().remove('match_videos', { id });
      } catch (error) {
        showNotice(notDeleted(error));
        return false;
      }
      if (deleted) rememberDeletedVideo(matchId, deleted, row?.created_at);
      const videos = state.get().videos.filter((video) => video.id !== id);
      set({ videos });
      if (state.get().activeVideoId === id) source.selectVideo(videos[0]?.id ?? null);
      showNotice({ kind: 'success', en: 'Video removed', ar: 'تم حذف الفيديو' });
      // Only now: the file of a live recording may be its only copy.
      await source.files.drop(id);
      return true;
    },
  };
}

export type SlotChanges = ReturnType<typeof createSlotChanges>;
