import type { BulkSaver } from '../../core/files/saveToDevice';
import type { InBothLanguages } from '../../core/texts/lang';
import type { ClipDrawings } from './clipOptions';
import type { PlayableVideo } from './clipSource';
import { createOpenVideos } from './cutClip';
import { exportClip } from './exportClip';
import { batchExportEta, monotonicPercent } from './exportProgress';

export interface ClipToExport {
  /** The slot that the clip is cut from; without one, the video that is shown. */
  videoId?: string | null;
  /** Seconds of that video. */
  start: number;
  end: number;
  /** For people. */
  label: string;
  /** Without its ending. What file systems refuse is replaced. */
  fileName: string;
  drawings?: ClipDrawings;
  /** On unless `false`. */
  includeAudio?: boolean;
  /** Looks up what is missing when its turn comes: hundreds may wait. Null leaves the clip out. */
  complete?: () => Promise<ClipToExport | null>;
}

export interface ClipsProgress {
  /** Of the clip being made, from 0. */
  index: number;
  total: number;
  /** Of all clips; it never falls. */
  percent: number;
  etaMs?: number;
}

export interface ClipsReport {
  saved: number;
  /** Clips that `complete` has left out. */
  skipped: number;
  /** Clips whose video has no sound that the browser can convert. */
  silenced: number;
  /** Why nothing more can be written: the clips after that were not tried. */
  unwritable?: InBothLanguages;
  isCancelled?: boolean;
}

interface ClipsExport {
  clips: readonly ClipToExport[];
  /** Asked anew for each clip: the user may show another video, or link a lost one, meanwhile. */
  findVideo: (videoId: string | null | undefined) => Promise<PlayableVideo | null>;
  saver: BulkSaver;
  signal: AbortSignal;
  onProgress: (progress: ClipsProgress) => void;
  /** Without an error the clip's video is not on this computer. */
  onFailure: (clip: ClipToExport, index: number, error?: Error) => void;
}

/** Makes one file after the other. A clip that fails does not hold up the others. */
export async function exportClips({
  clips,
  findVideo,
  saver,
  signal,
  onProgress,
  onFailure,
}: ClipsExport): Promise<ClipsReport> {
  const total = clips.length;
  const openVideos = createOpenVideos();
  const report: ClipsReport = { saved: 0, skipped: 0, silenced: 0 };
  let percent = 0;
  try {
    for (const [index, given] of clips.entries()) {
      const tell = (clipPercent: number, etaMs?: number) => {
        percent = monotonicPercent(percent, ((index + clipPercent / 100) / total) * 100);
        onProgress({ index, total, percent, etaMs: batchExportEta(etaMs, clipPercent, index, total) });
      };
      if (signal.aborted) return { ...report, isCancelled: true };
      tell(0);
      let clip = given;
      let isWriting = false;
      try {
        const complete = given.complete ? await given.complete() : given;
        if (!complete) {
          report.skipped += 1;
          continue;
        }
        clip = complete;
        const video = await findVideo(clip.videoId);
        if (!video) {
          onFailure(clip, index);
          continue;
        }
        const { blob, isSilenced } = await exportClip({
          videoFile: video.file,
          videoSrc: video.src,
          startSeconds: clip.start,
          endSeconds: clip.end,
          drawings: clip.drawings,
          includeAudio: clip.includeAudio,
          openVideos,
          onProgress: tell,
          signal,
        });
        isWriting = true;
        const result = await saver.save(
          blob,
          `${clip.fileName}.${blob.type.includes('webm') ? 'webm' : 'mp4'}`,
          signal,
        );
        if (result === 'cancelled') continue;
        report.saved += 1;
        if (isSilenced) report.silenced += 1;
      } catch (error) {
        if (signal.aborted) return { ...report, isCancelled: true };
        console.warn('Clip export failed', clip.label, error);
        const unwritable = isWriting && folderFailure(error);
        if (unwritable) return { ...report, unwritable };
        onFailure(clip, index, error as Error);
      }
    }
    return report;
  } finally {
    openVideos.close();
  }
}

const FOLDER_FAILURES: (InBothLanguages & { signs: string[] })[] = [
  {
    signs: ['ENOSPC', 'EDQUOT', 'QuotaExceededError'],
    en: 'There is no room left on the disk',
    ar: 'لا مساحة متبقية على القرص',
  },
  {
    signs: ['ENOENT', 'NotFoundError'],
    en: 'The chosen folder is not there any more',
    ar: 'المجلد المختار لم يعد موجوداً',
  },
  {
    signs: ['EACCES', 'EPERM', 'EROFS', 'NotAllowedError'],
    en: 'Nothing can be written into the chosen folder',
    ar: 'لا يمكن الكتابة في المجلد المختار',
  },
];

/** Each clip gets a file of its own, so what keeps one from being written keeps all. */
function folderFailure(error: unknown): InBothLanguages | undefined {
  const { code, name } = Object(error) as { code?: unknown; name?: unknown };
  return FOLDER_FAILURES.find(({ signs }) => signs.includes(String(code)) || signs.includes(String(name)));
}

/** The place in the list, as it leads the names of the files: 01, 02 ... */
export const clipNumber = (index: number) => String(index + 1).padStart(2, '0');
