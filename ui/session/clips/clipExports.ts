import type { BulkSaver } from '../../core/files/saveToDevice';
import { createStore } from '../../core/store';
import type { InBothLanguages } from '../../core/texts/lang';
import type { VideoStore } from '../videos/VideoSourceProvider';
import { type ClipFailure, type ClipsOutcome, missingVideo, tellFailure, tellOutcome } from './clipNotices';
import { resolvePlayableVideo } from './clipSource';
import { type ClipsProgress, type ClipToExport, exportClips } from './exportClips';

export interface RunningExport extends ClipsProgress {
  startedAt: number;
  title: InBothLanguages;
}

interface ClipsJob {
  title: InBothLanguages;
  clips: readonly ClipToExport[];
  saver: BulkSaver;
  /** What is said when the disk is full; or a function that tells all there is to say, once it has ended. */
  ending: InBothLanguages | ((outcome: ClipsOutcome) => void);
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

  return {
    state,
    cancel,

    /** Completes when all is written, or stopped. The user is told of the outcome. */
    async run({ title, clips, saver, ending }: ClipsJob): Promise<void> {
      cancel();
      const own = new AbortController();
      running = own;
      const startedAt = performance.now();
      const show = (progress: ClipsProgress) => {
        if (running === own) state.update(() => ({ title, startedAt, ...progress }));
      };
      const failures: ClipFailure[] = [];
      show({ index: 0, total: clips.length, percent: 0 });
      try {
        const report = await exportClips({
          clips,
          findVideo: (videoId) => resolvePlayableVideo(sources, videoId),
          saver,
          signal: own.signal,
          onProgress: show,
          onFailure(clip, index, error) {
            const reason = error ? { en: error.message, ar: error.message } : missingVideo(clip, sources);
            failures.push({ label: clip.label, reason });
            if (typeof ending !== 'function') tellFailure(index, reason, error);
          },
        });
        const outcome = { ...report, failures, total: clips.length };
        if (typeof ending === 'function') ending(outcome);
        else tellOutcome(outcome, ending);
      } finally {
        if (running === own) cancel();
      }
    },
  };
}

export type ClipExports = ReturnType<typeof createClipExports>;
