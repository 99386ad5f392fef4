import { createStore } from '../../core/store';
import { showNotice } from '../../core/texts/notice';
import type { DrawingElement } from '../../drawing/drawingElement';
import type { MatchVideo } from './matchVideos';
import { createSlotFiles, fileAddress, type MissingVideo } from './slotSource';

/** A source is lost when its file went away with its disk, and unplayable when it is of a kind that does not play. */
export type SourceStatus = 'loading' | 'plays' | 'lost' | 'unplayable';

export interface VideoSourceState {
  /** True until it is known what the match shows first: nobody has to pick a video yet. */
  isOpening: boolean;
  /** The file being shown; null for a path of this machine, the camera, or nothing. */
  videoFile: File | null;
  videoSrc: string | null;
  /** Seconds; the player sets it once the video has loaded. */
  videoDuration: number;
  /** Why the active slot has no playable source: the user must pick the expected file. */
  missing: MissingVideo | null;
  /** What the player has found out about the shown source. */
  sourceStatus: SourceStatus;
  /** The slot that the shown source belongs to, null while the source is being found. */
  sourceVideoId: string | null;
  /** A picked file is shown before its slot is known. The time on it belongs to no video of the match yet. */
  awaitsSlot: boolean;
  videos: MatchVideo[];
  activeVideoId: string | null;
  isLiveSource: boolean;
  isLiveReviewMode: boolean;
  /** Drawings of the open clip, in pixels of the canvas beside them. */
  drawings: DrawingElement[];
  canvasWidth: number;
  canvasHeight: number;
  timelineDrawings: DrawingElement[];
}

const EMPTY: VideoSourceState = {
  isOpening: false,
  videoFile: null,
  videoSrc: null,
  videoDuration: 0,
  missing: null,
  sourceStatus: 'loading',
  sourceVideoId: null,
  awaitsSlot: false,
  videos: [],
  activeVideoId: null,
  isLiveSource: false,
  isLiveReviewMode: false,
  drawings: [],
  canvasWidth: 1920,
  canvasHeight: 1080,
  timelineDrawings: [],
};

/** What the active slot shows. The operations on slots and on the live camera stand beside, over this. */
export function createSourceStore(matchId: string | null) {
  const state = createStore({ ...EMPTY, isOpening: Boolean(matchId) });
  const files = createSlotFiles(matchId);
  // Only the newest search may show what it finds.
  let search = 0;

  const set = (change: Partial<VideoSourceState>) => state.update((now) => ({ ...now, ...change }));

  function show(videoSrc: string | null, videoFile: File | null, change: Partial<VideoSourceState>) {
    const { videoFile: oldFile, videoSrc: oldSrc, sourceStatus } = state.get();
    const isSame = videoSrc === oldSrc && videoFile === oldFile;
    set({
      videoSrc,
      videoFile,
      missing: null,
      sourceStatus: isSame ? sourceStatus : 'loading',
      awaitsSlot: false,
      isOpening: false,
      ...change,
    });
    if (oldFile && oldSrc && oldSrc !== videoSrc) URL.revokeObjectURL(oldSrc);
  }

  /** The length of the video before would hold the playhead back until the new one has loaded. */
  const activate = (id: string | null) =>
    set({
      activeVideoId: id,
      videoDuration: state.get().videos.find((video) => video.id === id)?.duration ?? 0,
    });

  function showFile(file: File | null, { awaitsSlot = false } = {}) {
    search += 1;
    const { videoFile, videoSrc, activeVideoId } = state.get();
    // The same file under a new address would make the player load it again.
    const address = file && (file === videoFile ? videoSrc : fileAddress(file));
    const sourceVideoId = file && !awaitsSlot ? activeVideoId : null;
    show(address, file, { sourceVideoId, awaitsSlot });
  }

  async function findSource() {
    const { activeVideoId, isLiveSource, isLiveReviewMode } = state.get();
    if (!matchId || !activeVideoId) return showFile(null);
    if (isLiveSource) return isLiveReviewMode ? set({ missing: null }) : showFile(null);

    const picked = files.picked(activeVideoId);
    if (picked) return showFile(picked);

    set({ sourceVideoId: null });
    search += 1;
    const thisSearch = search;
    const source = await files.find(activeVideoId);
    if (thisSearch !== search) return;
    if ('file' in source) return showFile(source.file);
    const missing = 'missing' in source ? source.missing : null;
    const url = 'url' in source ? source.url : null;
    show(url, null, { sourceVideoId: activeVideoId, missing });
  }

  /** True once the player has found out that the file plays; false also when another one is shown by then. */
  function whenPlays(file: File): Promise<boolean> {
    return new Promise((resolve) => {
      const check = () => {
        const { videoFile, sourceStatus } = state.get();
        if (videoFile === file && sourceStatus === 'loading') return;
        stop();
        resolve(videoFile === file && sourceStatus === 'plays');
      };
      const stop = state.subscribe(check);
      check();
    });
  }

  return {
    matchId,
    state,
    set,
    files,
    showFile,
    findSource,
    whenPlays,

    selectVideo(id: string | null) {
      if (id === state.get().activeVideoId) return;
      // The camera goes on recording; new tags belong to the video that is looked at.
      set({ isLiveSource: false, isLiveReviewMode: false });
      activate(id);
      void findSource();
    },

    /** Makes the slot active and plays the file in it, from now on and after a restart. */
    async playInSlot(videoId: string, file: File): Promise<void> {
      const kept = files.keep(videoId, file);
      // As when a video is chosen: the camera goes on recording behind it.
      set({ isLiveSource: false, isLiveReviewMode: false });
      const { videoFile, activeVideoId } = state.get();
      // A picked file is in sight already, and has told its length.
      if (file === videoFile) set({ activeVideoId: videoId });
      else if (videoId !== activeVideoId) activate(videoId);
      void findSource();
      try {
        await kept;
      } catch (error) {
        console.warn('[video] file is kept for this session only', error);
        showNotice({
          kind: 'warning',
          en: 'No room on this device to keep the video: choose it again next time',
          ar: 'لا مساحة على هذا الجهاز لحفظ الفيديو: اختره من جديد في المرة القادمة',
          quote: file.name,
        });
      }
    },
  };
}

export type SourceStore = ReturnType<typeof createSourceStore>;
