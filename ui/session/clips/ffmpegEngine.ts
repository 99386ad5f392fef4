/*
 * Runs FFmpeg in the browser, one job at a time, on a single engine that is loaded on first use. A
 * conversion enters the queue, waits for the jobs before it, gets the engine and then tries its
 * argument lists until one gives a usable file. The engine, its pending load and the end of the
 * queue are module state shared by all callers. A failed or cancelled job throws the engine away,
 * and the next job loads another. A job must not wait for a second job that it puts in the queue
 * itself, because that one would wait for the first to end.
 */
import type { FFmpeg } from '@ffmpeg/ffmpeg';
import { clamp } from '../../core/clamp';
import { assetUrl } from '../../core/page/assetUrl';
import { importWithChunkReload } from '../../core/page/chunkReload';
import { pickNow } from '../../core/texts/lang';
import { exportCancelled, throwIfCancelled } from './cancelling';
import { cannotConvert } from './videoErrors';

/** The files of the build that ships, with their SHA-256: nothing else runs, wherever it comes from. */
const FFMPEG_FILES = {
  'ffmpeg-core.js': '67a48f11645f85439f3fde4f2119042c16b374b910206b7a7a24f342e28dcae3',
  'ffmpeg-core.wasm': '9f57947a5bd530d8f00c5b3f2cb2a3492faa7e5d823315342d6a8656d0a6b7b7',
};
/**
 * Browsers refuse a module script without a JavaScript type, and streaming compilation of
 * WebAssembly asks for application/wasm.
 */
const TYPES = { 'ffmpeg-core.js': 'text/javascript', 'ffmpeg-core.wasm': 'application/wasm' };
type FileName = keyof typeof FFMPEG_FILES;

/**
 * Read at each call, so a setting made after this module was loaded still counts. It goes before
 * the address given at build time.
 */
const fallbackPlace = () => window.zvSettings?.ffmpegUrl || import.meta.env?.VITE_FFMPEG_URL || '';

let engine: FFmpeg | null = null;
let loading: Promise<FFmpeg> | null = null;

/** Loaded with the first job that needs it, and kept. */
export function loadFfmpegEngine(): Promise<FFmpeg> {
  // Callers during a load share its promise. On failure the promise is dropped as well, otherwise
  // every later job would get the same old error.
  loading ??= load().catch((error) => {
    terminateFfmpegEngine();
    console.error('Failed to load FFmpeg engine', error);
    throw new Error(
      pickNow(
        'The export engine could not start. Check the internet connection or reinstall the application.',
        'تعذر تشغيل محرك التصدير. تحقق من اتصال الإنترنت أو أعد تثبيت التطبيق.',
      ),
    );
  });
  return loading;
}

async function load(): Promise<FFmpeg> {
  const { FFmpeg } = await importWithChunkReload(() => import('@ffmpeg/ffmpeg'));
  const files = await coreFiles();
  const started = new FFmpeg();
  // Stored before the load is awaited, so that terminating can also end an engine that is still
  // starting.
  engine = started;
  try {
    await started.load({ coreURL: files['ffmpeg-core.js'], wasmURL: files['ffmpeg-core.wasm'] });
  } finally {
    // The object URLs keep the files in memory until they are revoked, whether the start worked or
    // not.
    for (const address of Object.values(files)) URL.revokeObjectURL(address);
  }
  return started;
}

async function coreFiles(): Promise<Record<FileName, string>> {
  try {
    return await filesFrom(assetUrl('ffmpeg/'));
  } catch (error) {
    if (!fallbackPlace()) throw error;
    console.warn('Local FFmpeg assets missing, trying CDN', error);
    // Both files are fetched again from here, even if only one was missing, so they come from one
    // place.
    return filesFrom(fallbackPlace());
  }
}

async function filesFrom(place: string): Promise<Record<FileName, string>> {
  const names = Object.keys(FFMPEG_FILES) as FileName[];
  const files = await Promise.all(
    names.map((name) => checkedFile(`${place.replace(/\/$/, '')}/${name}`, name)),
  );
  // Object URLs are made only after both files have passed, so a failed check leaves none behind.
  return Object.fromEntries(files.map((file, index) => [names[index], URL.createObjectURL(file)])) as Record<
    FileName,
    string
  >;
}

async function checkedFile(address: string, name: FileName): Promise<Blob> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${address}: ${response.status}`);
  const content = await response.arrayBuffer();
  const hash = new Uint8Array(await crypto.subtle.digest('SHA-256', content));
  // Each byte needs two digits: 10 must become "0a", or the text would be too short to match.
  const text = Array.from(hash, (byte) => byte.toString(16).padStart(2, '0')).join('');
  if (text !== FFMPEG_FILES[name]) throw new Error(`${address} is not the expected build`);
  return new Blob([content], { type: TYPES[name] });
}

/** Ends whatever runs. The next job loads a fresh engine. */
export function terminateFfmpegEngine() {
  engine?.terminate();
  engine = null;
  loading = null;
}

let lastJob: Promise<unknown> = Promise.resolve();

/** The engine does one thing at a time: each job waits for the ones before it, however they end. */
export function enqueueFfmpegJob<Result>(job: (engine: FFmpeg) => Promise<Result>): Promise<Result> {
  // The job and the load are both inside the queue, so a fresh engine is loaded only after the job
  // before has ended.
  const result = lastJob.then(async () => {
    const ready = await loadFfmpegEngine();
    try {
      return await job(ready);
    } catch (error) {
      // It may be broken, and its memory holds the job's files.
      terminateFfmpegEngine();
      throw error;
    }
  });
  // The queue goes on from a promise that cannot reject, while the caller still gets the error
  // through the result.
  lastJob = result.catch(() => {});
  return result;
}

export async function runFfmpeg(running: FFmpeg, args: string[], signal?: AbortSignal): Promise<void> {
  throwIfCancelled(signal);
  // Aborting ends the shared engine, so the listener may exist only while this job's own command
  // runs. Left in place, a late abort would stop somebody else's job.
  signal?.addEventListener('abort', terminateFfmpegEngine, { once: true });
  try {
    const code = await running.exec(args);
    if (code !== 0) throw cannotConvert(`FFmpeg ended with ${code}`);
  } catch (error) {
    // Terminating makes the pending command reject with an error of the library. The signal
    // decides whether that counts as a cancellation.
    throw signal?.aborted ? exportCancelled() : error;
  } finally {
    signal?.removeEventListener('abort', terminateFfmpegEngine);
  }
}

interface Conversion {
  input: Blob;
  inputExtension: string;
  /** Argument lists to try in their order, each without its input and output. */
  passes: { args: (input: string) => string[]; accepts?: (output: Blob) => Promise<boolean> }[];
  onProgress?: (fraction: number) => void;
  signal?: AbortSignal;
}

/** Gives the first pass that works, as an MP4 file, with its place in the list. */
export function convertWithFfmpeg({ input, inputExtension, passes, onProgress, signal }: Conversion) {
  return enqueueFfmpegJob(async (running) => {
    // Fixed names are enough, because jobs do not overlap and both files are deleted at the end.
    const [source, target] = [`in.${inputExtension}`, 'out.mp4'];
    throwIfCancelled(signal);
    await running.writeFile(source, new Uint8Array(await input.arrayBuffer()));
    const report = ({ progress }: { progress: number }) => onProgress?.(clamp(progress, 0, 1));
    running.on('progress', report);
    try {
      let failure: unknown;
      for (const [pass, { args, accepts }] of passes.entries()) {
        try {
          // The target may still hold what an earlier pass wrote, and "-y" lets FFmpeg overwrite
          // it without asking.
          await runFfmpeg(running, [...args(source), '-movflags', '+faststart', '-y', target], signal);
          const bytes = (await running.readFile(target)) as Uint8Array<ArrayBuffer>;
          const output = new Blob([bytes], { type: 'video/mp4' });
          if (output.size > 0 && (!accepts || (await accepts(output)))) return { output, pass };
          failure = cannotConvert('FFmpeg wrote nothing that can be used');
        } catch (error) {
          // A cancelled run has also lost its engine, so the remaining passes must not be tried.
          throwIfCancelled(signal);
          failure = error;
        }
        console.warn('[export] mp4 pass failed', failure);
      }
      throw failure;
    } finally {
      running.off('progress', report);
      for (const file of [source, target]) {
        // After a termination there is nothing left to delete from. Such an error is only logged,
        // so that it does not replace the job's own result or error.
        await running.deleteFile(file).catch((error) => console.debug('FFmpeg cleanup skipped', error));
      }
    }
  });
}
