/*
 * Makes one clip by the first way that works. The open video is cut directly, or rendered anew
 * when there are drawings or the sound is to be left out. If the browser could only produce WebM,
 * that is converted to MP4 afterwards. When cutting fails and no drawings are wanted, FFmpeg works
 * on the whole source instead. Cancelling ends each of these ways with the same kind of error.
 */
import { pickNow } from '../../core/texts/lang';
import { exportCancelled, throwIfCancelled } from './cancelling';
import type { ClipExportOptions, ClipExportResult } from './clipOptions';
import {
  type ClipRange,
  type Cut,
  createOpenVideos,
  cutClip,
  isKnownToPlayers,
  type Recording,
} from './cutClip';
import { createExportEtaEstimator } from './exportProgress';
import { convertWithFfmpeg } from './ffmpegEngine';
import { exportClipWithDrawings } from './film/exportClipWithDrawings';
import { transcodeWebmToMp4 } from './webmToMp4';

const SHORTEST_CLIP_SECONDS = 0.5;
/** The engine holds the whole file in memory. */
const LARGEST_FFMPEG_BYTES = 80 * 1024 * 1024;
/**
 * Fractions are counted in thousandths for the estimator: 0.25 is 250 of 1000.
 */
const STEPS = 1000;
/** Each copied picture is progress, and a match has thousands. */
const BETWEEN_REPORTS_MS = 100;

const emptyClip = () =>
  new Error(
    pickNow(
      'Exported clip is empty. Check the start/end times.',
      'المقطع المصدَّر فارغ. تحقق من وقتي البداية والنهاية.',
    ),
  );

const unreadable = () =>
  new Error(
    pickNow(
      'The clip could not be exported from the open video. Link the video file again, then retry.',
      'تعذر تصدير المقطع من الفيديو المفتوح. أعد ربط ملف الفيديو ثم حاول مرة أخرى.',
    ),
  );

/** Turns a part of a video into a file of its own. With drawings, or without sound, its pictures carry the brand mark. */
export async function exportClip(options: ClipExportOptions): Promise<ClipExportResult> {
  const { videoFile, videoSrc, startSeconds, endSeconds, drawings, signal } = options;
  const hasSound = options.includeAudio !== false;
  throwIfCancelled(signal);
  // An empty file only holds the place of a video that is read from its address.
  const source = videoFile.size > 0 ? videoFile : videoSrc;
  if (!source) throw unreadable();
  const start = Math.max(0, startSeconds);
  // The end gives way, not the start: 10 to 10.2 becomes 10 to 10.5. It also mends an end that
  // lies before the start.
  const end = Math.max(endSeconds, start + SHORTEST_CLIP_SECONDS);
  /** Each way of making the clip has a speed of its own. */
  const range = (): ClipRange => {
    const estimator = createExportEtaEstimator(STEPS);
    let reportedAt = 0;
    return {
      start,
      end,
      signal,
      onProgress(fraction) {
        if (performance.now() - reportedAt < BETWEEN_REPORTS_MS) return;
        reportedAt = performance.now();
        const { pct, etaMs } = estimator.update(fraction * STEPS);
        options.onProgress?.(pct, etaMs);
      },
    };
  };
  const openVideos = options.openVideos ?? createOpenVideos();
  try {
    const video = await openVideos.open(source);
    const cut =
      drawings || !hasSound
        ? await exportClipWithDrawings(video, range(), { drawings, hasSound })
        : await cutClip(video, range());
    // Awaited here so that the video stays open, and errors are still caught below, until the
    // conversion is done. A null cut means no picture at the start; it leaves the `try` and ends
    // as an empty clip, without FFmpeg being tried.
    if (cut) return cut.recording ? await recordingAsMp4(cut, cut.recording, range()) : cut;
  } catch (error) {
    // An abort can surface as many kinds of error, so the signal decides and not the error.
    if (signal?.aborted) throw exportCancelled();
    // The FFmpeg way knows nothing of drawings and would deliver the clip without them.
    if (drawings) throw error;
    console.warn('[export] the clip could not be cut, trying FFmpeg', error);
    return await cutWithFfmpeg(source, range(), hasSound);
  } finally {
    // Videos handed in belong to the caller, who may need them for the next clip.
    if (!options.openVideos) openVideos.close();
  }
  throw emptyClip();
}

/**
 * The recording may begin before the clip, at a key frame, so `leadSeconds` is skipped here. If
 * the conversion fails, the WebM itself is returned; callers have to take the file ending from the
 * blob's type.
 */
async function recordingAsMp4(
  cut: Cut,
  { leadSeconds, ...picture }: Recording,
  { signal, onProgress }: ClipRange,
): Promise<ClipExportResult> {
  try {
    const blob = await transcodeWebmToMp4(cut.blob, {
      ...picture,
      skipSeconds: leadSeconds,
      rebuildCfrPts: false,
      includeAudio: true,
      onProgress,
      signal,
    });
    return { blob, isSilenced: cut.isSilenced };
  } catch (error) {
    throwIfCancelled(signal);
    console.warn('[export] plain WebM→MP4 failed; returning WebM', error);
    return cut;
  }
}

/**
 * The question mark makes the sound optional, so a video without any does not fail.
 */
const SOUND = ['-map', '0:a?', '-c:a', 'aac', '-b:a', '160k'];
/**
 * Both sides are rounded down to even numbers, as yuv420p with H.264 needs: 853 becomes 852.
 */
const PICTURES = [
  ...['-vf', 'scale=trunc(iw/2)*2:trunc(ih/2)*2', '-c:v', 'libx264', '-profile:v', 'high'],
  ...['-preset', 'fast', '-crf', '18', '-pix_fmt', 'yuv420p'],
];
/** Copying keeps all and takes no time, but what it gives may be nothing that players know. */
const PASSES = [
  { isCopy: true, args: ['-map', '0:a?', '-c', 'copy'] },
  { args: [...SOUND, ...PICTURES] },
  { isSilent: true, args: ['-an', ...PICTURES] },
];

/** For kinds of files that the page itself cannot read. */
async function cutWithFfmpeg(
  source: File | string,
  range: ClipRange,
  hasSound: boolean,
): Promise<ClipExportResult> {
  const { start, end, onProgress, signal } = range;
  const input = await wholeFile(source, signal);
  // With sound wanted all passes stay, the silent one last; without it only the silent one is
  // left.
  const passes = PASSES.filter(({ isSilent }) => hasSound || isSilent);
  const { output, pass } = await convertWithFfmpeg({
    input,
    inputExtension: videoFileExtension(source),
    passes: passes.map(({ args, isCopy }) => ({
      args: (name) => [
        ...['-ss', start.toFixed(2), '-t', (end - start).toFixed(2), '-i', name, '-map', '0:v:0'],
        ...args,
      ],
      accepts: isCopy ? isKnownToPlayers : undefined,
    })),
    onProgress,
    signal,
  });
  // `pass` counts within the filtered list. Sound is reported as lost only if it was wanted and
  // the silent pass delivered the file.
  return { blob: output, isSilenced: hasSound && passes[pass]!.isSilent === true };
}

async function wholeFile(source: File | string, signal?: AbortSignal): Promise<Blob> {
  if (typeof source !== 'string') {
    if (source.size > LARGEST_FFMPEG_BYTES) throw unreadable();
    return source;
  }
  const response = await fetch(source, { signal }).catch(() => null);
  throwIfCancelled(signal);
  // A response that does not state its length counts as too large, so nothing of unknown size is
  // loaded into memory.
  const size = Number(response?.headers.get('Content-Length') ?? Number.POSITIVE_INFINITY);
  if (!response?.ok || size > LARGEST_FFMPEG_BYTES) {
    // Stops the download, whose body would otherwise stay unread.
    void response?.body?.cancel();
    throw unreadable();
  }
  return response.blob();
}

/** FFmpeg takes it as a hint. */
function videoFileExtension(source: File | string): string {
  const name = typeof source === 'string' ? decodeURIComponent(source) : source.name;
  return /\.([a-z\d]+)$/i.exec(name)?.[1]?.toLowerCase() ?? 'mp4';
}
