// @vitest-environment happy-dom
import { readFile } from 'node:fs/promises';
import { basename } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isExportCancelled } from './cancelling';
import { enqueueFfmpegJob, runFfmpeg, terminateFfmpegEngine } from './ffmpegEngine';
import { transcodePasses } from './webmToMp4';

/**
 * The log shared by the fake engine and the tests. It is emptied before each test, so an expected
 * list starts from nothing.
 */
const story: string[] = [];
const CORE = 'node_modules/@ffmpeg/core/dist/esm/';

// Stands in for the library, so no WebAssembly runs. What a run does hangs on its first argument:
// "broken" ends with code 1, "endless" ends only when terminate rejects it, as a stopped engine
// would, and other names end with 0.
vi.mock('@ffmpeg/ffmpeg', () => ({
  FFmpeg: function FFmpeg() {
    let stop = () => {};
    return {
      load: async () => void story.push('load'),
      terminate: () => {
        story.push('terminate');
        stop();
      },
      exec: ([name]: string[]) =>
        new Promise((resolve, reject) => {
          story.push(`run ${name}`);
          stop = () => reject(new Error('called FFmpeg.terminate()'));
          if (name !== 'endless') setTimeout(resolve, 5, name === 'broken' ? 1 : 0);
        }),
    };
  },
}));

let places: Record<string, (name: string) => Promise<Uint8Array<ArrayBuffer>>>;

beforeEach(() => {
  story.length = 0;
  window.zvSettings = { ffmpegUrl: 'https://mirror.test/core' };
  // The page's own origin serves the real files of the package, because the engine compares their
  // SHA-256 before it starts.
  places = { [window.location.origin]: async (name) => new Uint8Array(await readFile(CORE + name)) };
  vi.stubGlobal('fetch', async (address: string) => {
    const read = places[new URL(address).origin];
    if (!read) return new Response(null, { status: 404 });
    return new Response(await read(basename(address)));
  });
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {});
});
afterEach(() => {
  // The engine lives in module state, so without this the next test would find one already loaded.
  terminateFfmpegEngine();
  vi.unstubAllGlobals();
});

const job = (name: string, signal?: AbortSignal) =>
  enqueueFfmpegJob((engine) => runFfmpeg(engine, [name], signal));

test('jobs run one after the other, and one that fails or is cancelled leaves a fresh engine to the next', async () => {
  const stop = new AbortController();
  const endless = job('endless', stop.signal);
  const others = [job('broken'), job('good'), job('last')];
  await vi.waitFor(() => expect(story).toEqual(['load', 'run endless']), { timeout: 10_000 });
  stop.abort();
  await expect(endless).rejects.toSatisfy(isExportCancelled);
  const ends = await Promise.allSettled(others);
  expect(ends.map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'fulfilled']);
  // The cancelled run and the broken one each cost a new load. "last" follows "good" without one,
  // since a job that succeeds leaves its engine in place.
  expect(story.filter((step) => step !== 'terminate')).toEqual([
    ...['load', 'run endless', 'load', 'run broken', 'load', 'run good', 'run last'],
  ]);
});

test('the engine comes from elsewhere when its own files are missing, but only the very same build', async () => {
  const own = Object.values(places)[0]!;
  places = { 'https://mirror.test': async () => new TextEncoder().encode('alert()') };
  // The page's own origin now answers 404 and the mirror sends other bytes. The hash check fails
  // before the engine's own load is called, so the story holds no "load".
  await expect(job('good')).rejects.toThrow('The export engine could not start');
  expect(story).not.toContain('load');
  // A failed start is not remembered, so the next job fetches again.
  places = { 'https://mirror.test': own };
  await job('good');
  expect(story).toContain('run good');
});

// The last number is the frame rate: 25 when none is given, 50 lowered to 30 and 12 raised to 20.
test.each([
  [{}, '5.1M 10.1M 25'],
  [{ width: 1920, height: 1080, fps: 30 }, '13.7M 27.4M 30'],
  [{ fps: 50 }, '6.1M 12.2M 30'],
  [{ fps: 12 }, '5.0M 10.0M 20'],
])('a recording of %o is converted with these limits: %s', (options, limits) => {
  const args = transcodePasses(options)[0]!;
  expect(['-maxrate', '-bufsize', '-r'].map((name) => args[args.indexOf(name) + 1]).join(' ')).toBe(limits);
});

test('sound is tried first, and given up with a new timing', () => {
  const hasSound = (options: object) => transcodePasses(options).map((args) => !args.includes('-an'));
  // A pass has sound when it lacks "-an". Here only the first of three has it.
  expect(hasSound({ includeAudio: true, rebuildCfrPts: false })).toEqual([true, false, false]);
  expect(hasSound({ includeAudio: true })).toEqual([false, false]);
});
