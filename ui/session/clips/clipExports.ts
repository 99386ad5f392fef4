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

interface Failure {
  label: string;
  reason: InBothLanguages;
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

  /** Tells the user at once, and gives the reason for the summary. */
  function tellFailure(clip: ClipToExport, index: number, error?: Error): InBothLanguages {
    const { videos, activeVideoId } = sources.state.get();
    const videoId = clip.videoId || activeVideoId;
    const video = videos.find(({ id }) => id === videoId);
    if (!error) {
      const missing = inBothLanguages('playlistClipVideoMissing', { label: video?.label ?? clip.label });
      showNotice({ kind: 'error', ...missing, id: `clip-video-missing-${videoId}` });
      return missing;
    }
    showNotice({
      kind: 'error',
      en: `Failed to export clip ${index + 1}`,
      ar: `فشل تصدير المقطع ${index + 1}`,
      quote: error.message,
      id: 'clip-export-failed',
    });
    return { en: error.message, ar: error.message };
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
      const failures: Failure[] = [];
      show({ index: 0, total: clips.length, percent: 0 });
      try {
        const report = await exportClips({
          clips,
          findVideo: (videoId) => resolvePlayableVideo(sources, videoId),
          saver,
          signal: own.signal,
          onProgress: show,
          onFailure: (clip, index, error) =>
            failures.push({ label: clip.label, reason: tellFailure(clip, index, error) }),
        });
        tellOutcome(report, failures, clips.length, failure);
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
  { saved, silenced, diskFull }: ClipsReport,
  failures: readonly Failure[],
  total: number,
  failure: InBothLanguages,
) {
  const details: InBothLanguages[] = [];
  if (diskFull) details.push({ en: diskFull.message, ar: isolated(diskFull.message) });
  for (const [reason, labels] of labelsByReason(failures)) {
    details.push({
      en: `Failed: ${labels.join(', ')} (${reason.en})`,
      ar: `فشل: ${labels.join('، ')} (${reason.ar})`,
    });
  }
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
    kind: diskFull || failures.length > 0 ? 'error' : saved < total || silenced > 0 ? 'warning' : 'success',
    ...inBoth((language) => (diskFull ? `${failure[language]} · ${outcome[language]}` : outcome[language])),
    detail:
      details.length > 0
        ? inBoth((language) => details.map((part) => part[language]).join(' · '))
        : undefined,
  });
}

function labelsByReason(failures: readonly Failure[]) {
  const groups = new Map<string, [reason: InBothLanguages, labels: string[]]>();
  for (const { label, reason } of failures) {
    const group = groups.get(reason.en) ?? [reason, []];
    groups.set(reason.en, group);
    group[1].push(isolated(label));
  }
  return groups.values();
}
