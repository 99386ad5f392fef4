import type { Language } from '../../core/data/records';
import type { BulkSaver } from '../../core/files/saveToDevice';
import { createStore } from '../../core/store';
import { isolated, leftToRight } from '../../core/texts/direction';
import { type InBothLanguages, inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { VideoStore } from '../videos/VideoSourceProvider';
import { isExportCancelled } from './cancelling';
import { resolvePlayableVideo } from './clipSource';
import { type ClipsProgress, type ClipsReport, type ClipToExport, exportClips } from './exportClips';

export interface RunningExport extends ClipsProgress {
  startedAt: number;
  title: InBothLanguages;
}

interface ClipsJob {
  title: InBothLanguages;
  /** Said when the disk is full. */
  failure: InBothLanguages;
  clips: readonly ClipToExport[];
  saver: BulkSaver;
}

/** The one export of the open match: a new one ends the one before. */
export function createClipExports(sources: VideoStore) {
  const state = createStore<RunningExport | null>(null);
  let running: AbortController | null = null;

  function cancel() {
    running?.abort();
    running = null;
    state.update(() => null);
  }

  function tellFailure(clip: ClipToExport, index: number, error?: Error) {
    const { videos, activeVideoId } = sources.state.get();
    const videoId = clip.videoId || activeVideoId;
    const video = videos.find(({ id }) => id === videoId);
    if (!error) {
      const missing = inBothLanguages('playlistClipVideoMissing', { label: video?.label ?? clip.label });
      showNotice({ kind: 'error', ...missing, id: `clip-video-missing-${videoId}` });
      return;
    }
    showNotice({
      kind: 'error',
      en: `Failed to export clip ${index + 1}`,
      ar: `فشل تصدير المقطع ${index + 1}`,
      quote: error.message,
      id: 'clip-export-failed',
    });
  }

  return {
    state,
    cancel,

    /** Completes when all is written, or stopped. The user is told of the outcome. */
    async run({ title, failure, clips, saver }: ClipsJob): Promise<void> {
      cancel();
      const own = new AbortController();
      running = own;
      const startedAt = performance.now();
      const show = (progress: ClipsProgress) => {
        if (running === own) state.update(() => ({ title, startedAt, ...progress }));
      };
      show({ index: 0, total: clips.length, percent: 0 });
      try {
        const report = await exportClips({
          clips,
          findVideo: (videoId) => resolvePlayableVideo(sources, videoId),
          saver,
          signal: own.signal,
          onProgress: show,
          onFailure: tellFailure,
        });
        tellOutcome(report, clips.length, failure);
      } catch (error) {
        if (!isExportCancelled(error)) throw error;
        showNotice({ kind: 'info', en: 'Export cancelled', ar: 'تم إلغاء التصدير' });
      } finally {
        if (running === own) cancel();
      }
    },
  };
}

export type ClipExports = ReturnType<typeof createClipExports>;

/** All in one notice: where there is room for one only, the next would hide it. */
function tellOutcome(
  { saved, silenced, failed, diskFull }: ClipsReport,
  total: number,
  failure: InBothLanguages,
) {
  const names = failed.map(({ label }) => isolated(label));
  const details: InBothLanguages[] = [];
  if (diskFull) details.push({ en: diskFull.message, ar: isolated(diskFull.message) });
  if (names.length > 0) details.push({ en: `Failed: ${names.join(', ')}`, ar: `فشل: ${names.join('، ')}` });
  if (silenced > 0) {
    details.push({
      en: `Without sound, which could not be converted: ${silenced}`,
      ar: `بلا صوت لتعذّر تحويله: ${silenced}`,
    });
  }
  const outcome = {
    en: `Exported ${saved}/${total} ${total === 1 ? 'clip' : 'clips'}`,
    ar: `تم تصدير ${leftToRight(`${saved}/${total}`)} مقطع`,
  };
  const inBoth = (text: (language: Language) => string) => ({ en: text('en'), ar: text('ar') });
  showNotice({
    kind: diskFull || names.length > 0 ? 'error' : saved < total || silenced > 0 ? 'warning' : 'success',
    ...inBoth((language) => (diskFull ? `${failure[language]} · ${outcome[language]}` : outcome[language])),
    detail:
      details.length > 0
        ? inBoth((language) => details.map((part) => part[language]).join(' · '))
        : undefined,
  });
}
