import { LIVE_CAMERA_FILE_NAME } from '../../../bridge/deletedVideo';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchVideoRow } from '../../core/data/records';
import { registerBusyCheck } from '../../core/page/busyCheck';
import { errorMessage } from '../../core/texts/errors';
import { showNotice } from '../../core/texts/notice';
import { liveTagEngine } from '../live/liveTagEngine';
import { cutOffRecordings, deleteRecording, hasRecording, loadRecording } from '../live/recordingParts';
import { saveRecording } from '../live/saveRecording';
import { awaitsRecording, LIVE_CAMERA_SIGNATURE, matchVideoFromRow } from './matchVideos';
import type { SlotChanges } from './slotChanges';
import type { SourceStore } from './sourceStore';
import { LIVE_CAMERA_LABEL, shownVideoLabel } from './videoLabels';

/** Looking back does not take a snapshot at every step. */
const LIVE_REVIEW_MIN_INTERVAL_MS = 2000;

// A page that reloads by itself would cut the recording off.
registerBusyCheck(() => liveTagEngine.isActive());

/** The Live Camera slot, its recording, and looking back while the camera goes on. */
export function createLiveSlot(
  source: SourceStore,
  describeRecording: SlotChanges['describeRecording'],
  getUserId: () => string | null,
) {
  const { matchId, state, set } = source;
  let reviewedAt = 0;
  /** The look back under way: whoever else asks for one gets the same. */
  let preparing: Promise<boolean> | null = null;
  let turnsAway = 0;
  let isOpen = true;
  /** What the user looked at before the camera. */
  let before: string | null = null;

  const reviewing = () => state.get().isLiveReviewMode && Boolean(state.get().videoSrc);

  /** The slot of the running session, else one that still waits for its recording. */
  async function liveSlotToUse(): Promise<string | undefined> {
    const { videos, isLiveSource, activeVideoId } = state.get();
    const running = liveTagEngine.getVideoId() ?? (isLiveSource ? activeVideoId : null);
    if (videos.some(({ id }) => id === running)) return running ?? undefined;
    for (const { id } of videos.filter(awaitsRecording)) {
      if (!(await hasRecording({ matchId: matchId ?? '', videoId: id }))) return id;
    }
    return undefined;
  }

  /** The slot gets its recording; the user who has gone on to another video in the meantime stays there. */
  async function bind(videoId: string, file: File) {
    await source.files.keepRecording(videoId, file);
    const { isLiveSource, activeVideoId, videos } = state.get();
    if (isLiveSource || activeVideoId === videoId) {
      leaveLive();
      set({ activeVideoId: videoId });
      void source.findSource();
    }
    const video = videos.find(({ id }) => id === videoId);
    if (video) await describeRecording(video, file);
  }

  function goLive(videoId: string) {
    if (!isOpen) return null;
    const { isLiveSource, activeVideoId } = state.get();
    if (!isLiveSource) before = activeVideoId;
    set({ isLiveSource: true, activeVideoId: videoId });
    void source.findSource();
    return videoId;
  }

  /** A look back that is not ready yet may not come any more. */
  function turnAway() {
    turnsAway += 1;
    preparing = null;
  }

  function leaveLive() {
    turnAway();
    reviewedAt = 0;
    set({ isLiveSource: false, isLiveReviewMode: false });
  }

  async function enterLiveReviewMode({ force = false } = {}): Promise<boolean> {
    if (!liveTagEngine.isActive()) return false;
    if (!force && reviewing() && Date.now() - reviewedAt < LIVE_REVIEW_MIN_INTERVAL_MS) return true;
    if (preparing) return preparing;
    const look = lookBack().finally(() => {
      if (preparing === look) preparing = null;
    });
    preparing = look;
    return look;
  }

  async function lookBack(): Promise<boolean> {
    const { activeVideoId } = state.get();
    const turnsBefore = turnsAway;
    try {
      const file = await liveTagEngine.snapshotPartialFile(`live-review-${Date.now()}.webm`);
      const videoId = liveTagEngine.getVideoId();
      const isStillThere = [activeVideoId, videoId].includes(state.get().activeVideoId);
      if (!file || !videoId || !isStillThere || turnsAway !== turnsBefore) return false;
      reviewedAt = Date.now();
      set({ isLiveSource: true, isLiveReviewMode: true, activeVideoId: videoId });
      source.showFile(file);
      return true;
    } catch (error) {
      console.warn('[LiveTag] review snapshot failed', error);
      return false;
    }
  }

  return {
    enterLiveReviewMode,

    /** With its match a session ends, however late it began: nobody would see the camera. Its recording is recovered. */
    isOpen: () => isOpen,
    setIsOpen(now: boolean) {
      isOpen = now;
      const recorded = liveTagEngine.getVideoId();
      if (!now && state.get().videos.some(({ id }) => id === recorded)) void liveTagEngine.leave();
    },

    exitLiveReviewMode() {
      turnAway();
      if (!state.get().isLiveReviewMode) return;
      set({ isLiveReviewMode: false });
      source.showFile(null);
      set({ sourceVideoId: state.get().activeVideoId });
    },

    async refreshLiveReviewSnapshot() {
      return state.get().isLiveReviewMode && enterLiveReviewMode({ force: true });
    },

    async ensureLiveVideoSession(): Promise<string | null> {
      // The user has left the match while its camera opened.
      if (!isOpen) return null;
      const userId = getUserId();
      if (!matchId || !userId) {
        showNotice({
          kind: 'error',
          en: 'Cannot start Live Tag video slot',
          ar: 'تعذّر بدء فيديو التاج المباشر',
          detail: { en: 'Sign in and open a match first.', ar: 'سجّل الدخول وافتح مباراة أولاً.' },
        });
        return null;
      }
      const existing = await liveSlotToUse();
      if (existing) return goLive(existing);
      try {
        const row = await getDataAdapter().insert<MatchVideoRow>('match_videos', {
          match_id: matchId,
          user_id: userId,
          label: LIVE_CAMERA_LABEL,
          file_name: LIVE_CAMERA_FILE_NAME,
          file_size: 0,
          duration: null,
          signature: LIVE_CAMERA_SIGNATURE,
        });
        const video = matchVideoFromRow(row);
        const { videos } = state.get();
        if (!videos.some(({ id }) => id === video.id)) set({ videos: [...videos, video] });
        return goLive(video.id);
      } catch (error) {
        showNotice({
          kind: 'error',
          en: 'Failed to create Live Camera slot',
          ar: 'تعذّر تجهيز فيديو الكاميرا المباشرة',
          quote: errorMessage(error),
        });
        return null;
      }
    },

    clearLiveSource() {
      if (!state.get().isLiveSource && !state.get().isLiveReviewMode) return;
      leaveLive();
      void source.findSource();
    },

    async bindRecordedFileToVideo(videoId: string, file: File): Promise<boolean> {
      if (!matchId || !videoId || !file) return false;
      try {
        await bind(videoId, file);
        return true;
      } catch (error) {
        console.warn('[video] bind recorded live file failed', error);
        showNotice({
          kind: 'error',
          en: 'Could not save live recording',
          ar: 'تعذّر حفظ التسجيل المباشر',
          quote: errorMessage(error),
        });
        return false;
      }
    },

    /** A session that has recorded and tagged nothing leaves no trace. */
    async dropLiveSlot(videoId: string): Promise<void> {
      leaveLive();
      const videos = state.get().videos.filter(({ id }) => id !== videoId);
      const next = videos.find(({ id }) => id === before) ?? videos[0];
      set({ videos, activeVideoId: next?.id ?? null });
      void source.findSource();
      try {
        await getDataAdapter().remove('match_videos', { id: videoId });
      } catch (error) {
        console.warn('[LiveTag] empty slot stays', error);
      }
    },

    /** After a crash the match opens with what had been recorded until then. */
    async recoverRecordings(): Promise<void> {
      if (!matchId) return;
      const recovered: File[] = [];
      try {
        for (const videoId of await cutOffRecordings(matchId)) {
          const isRunning = liveTagEngine.getVideoId() === videoId;
          if (isRunning || !state.get().videos.some(({ id }) => id === videoId)) continue;
          const file = await loadRecording({ matchId, videoId }, `live-tag-${videoId}-${Date.now()}.webm`);
          if (!file) {
            await deleteRecording({ matchId, videoId });
            continue;
          }
          await bind(videoId, file);
          // The match may open with another video: the user has to know where to look.
          const label = state.get().videos.find(({ id }) => id === videoId)?.label ?? '';
          showNotice({
            kind: 'success',
            en: 'Live recording recovered',
            ar: 'تمت استعادة التسجيل المباشر',
            detail: { en: label, ar: shownVideoLabel(label, 'ar') },
          });
          recovered.push(file);
        }
        // Whoever ends a session is offered its file, too. All are in their slots before the first question.
        for (const file of recovered) await saveRecording(file);
      } catch (error) {
        console.warn('[LiveTag] recordings not recovered', error);
      }
    },
  };
}
