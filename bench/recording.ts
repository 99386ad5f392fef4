import { execFileSync } from 'node:child_process';
import { appendFileSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { browserWithCameras } from '../e2e/cameras';
import showDisplay from '../e2e/display';
import { launchApp } from '../e2e/launchApp';
import { startUiServer } from '../e2e/uiServer';
import { createWebmReader, indexedHeader, type KeyPlace } from '../ui/session/live/webmParts';
import { atMost } from './parts/limit';

const SAMPLE_SECONDS = 12;
const HOURS = 2;
const JUMPS = 25;
const STORED_MEGABYTES = 2000;

/** The pieces that the browser's recorder gives of a made-up camera. */
async function recordSample(page: Page): Promise<Uint8Array<ArrayBuffer>[]> {
  const pieces = await page.evaluate(async (seconds) => {
    const stream = await navigator.mediaDevices.getUserMedia({ video: { width: 1280, height: 720 } });
    const recorder = new MediaRecorder(stream, {
      mimeType: 'video/webm;codecs=vp9',
      videoBitsPerSecond: 1.8e6,
    });
    const given: Blob[] = [];
    recorder.ondataavailable = ({ data }) => given.push(data);
    recorder.start(1500);
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    const stopped = new Promise((resolve) => recorder.addEventListener('stop', resolve));
    recorder.stop();
    await stopped;
    for (const track of stream.getTracks()) track.stop();
    return Promise.all(given.map(async (piece) => [...new Uint8Array(await piece.arrayBuffer())]));
  }, SAMPLE_SECONDS);
  return pieces.map((piece) => Uint8Array.from(piece));
}

/** The sample again and again, as if the camera had been switched each time. Gives the length of each piece. */
function writeRecording(file: string, sample: Uint8Array<ArrayBuffer>[]): number[] {
  const body = `${file}.body`;
  const reader = createWebmReader();
  const keys: KeyPlace[] = [];
  const lengths: number[] = [];
  let endMs = 0;
  for (let seconds = 0; seconds < HOURS * 3600; seconds += SAMPLE_SECONDS + 1) {
    if (seconds > 0) reader.nextCamera(seconds * 1000);
    for (const piece of sample) {
      const part = reader.push(piece.slice());
      appendFileSync(body, part.bytes);
      lengths.push(part.bytes.length);
      keys.push(...part.keys);
      endMs = part.endMs;
    }
  }
  const header = indexedHeader(reader.header()!, { endMs, keys });
  writeFileSync(file, header);
  execFileSync('sh', ['-c', 'cat "$1" >> "$2" && rm "$1"', 'sh', body, file]);
  return [header.length, ...lengths];
}

async function chooseLargeFile(page: Page, selector: string, path: string) {
  const devtools = await page.context().newCDPSession(page);
  const { root } = await devtools.send('DOM.getDocument');
  const { nodeId } = await devtools.send('DOM.querySelector', { nodeId: root.nodeId, selector });
  await devtools.send('DOM.setFileInputFiles', { nodeId, files: [path] });
}

/** Stored piece by piece, as a live recording is; the first file's worth of them is read back. */
const storeInPieces = async (page: Page, lengths: number[], times: number) =>
  page.evaluate(
    async ([{ beginRecording, storePart, loadRecording }, lengths, times]) => {
      const file = document.querySelector<HTMLInputElement>('#recording')!.files![0]!;
      const placeOf = (time: number) => ({ matchId: 'bench', videoId: `recording-${time}` });
      for (let time = 0; time < times; time += 1) {
        await beginRecording(placeOf(time), 'video/webm');
        let at = 0;
        for (const [number, length] of lengths.entries()) {
          const bytes = new Blob([await file.slice(at, at + length).arrayBuffer()]);
          await storePart(placeOf(time), number, { bytes, offset: at, keys: [], endMs: 0 });
          at += length;
        }
      }
      Object.assign(window, { benchRecording: await loadRecording(placeOf(0)) });
    },
    [
      // As text: in this file an import would become one of Node.js.
      await page.evaluateHandle<typeof import('../ui/session/live/recordingParts')>(
        "import('/session/live/recordingParts.ts')",
      ),
      lengths,
      times,
    ] as const,
  );

/** Milliseconds until the length is known, and the middle one of the jumps. */
const measureJumps = (page: Page, id: 'recording' | 'mp4') =>
  page.evaluate(
    async ({ id, jumps }) => {
      const picked = document.querySelector<HTMLInputElement>(`#${id}`)!.files![0]!;
      const stored = (window as unknown as { benchRecording: File }).benchRecording;
      const video = Object.assign(document.createElement('video'), { muted: true });
      const heard = (name: string) =>
        new Promise((resolve) => video.addEventListener(name, resolve, { once: true }));
      const openedAt = performance.now();
      const loaded = heard('loadeddata');
      video.src = URL.createObjectURL(id === 'recording' ? stored : picked);
      await loaded;
      const openMs = performance.now() - openedAt;
      const times: number[] = [];
      for (let jump = 0; jump < jumps; jump += 1) {
        const startedAt = performance.now();
        const seeked = heard('seeked');
        video.currentTime = ((jump * 0.381 + 0.1) % 1) * video.duration;
        await seeked;
        times.push(performance.now() - startedAt);
      }
      times.sort((a, b) => a - b);
      return {
        openMs: Math.round(openMs),
        jumpMs: Math.round(times[jumps >> 1]!),
        hours: video.duration / 3600,
      };
    },
    { id, jumps: JUMPS },
  );

/** Resident memory of the browser and all that it has started, in megabytes. */
function memoryOf(pid: number): number {
  const rows = execFileSync('ps', ['-eo', 'pid=,ppid=,rss='], { encoding: 'utf8' }).trim().split('\n');
  const all = rows.map((row) => row.trim().split(/\s+/).map(Number));
  const sum = (parent: number): number =>
    all.reduce((total, [child, of, rss]) => (of === parent ? total + rss! + sum(child!) : total), 0);
  return Math.round(sum(pid) / 1024);
}

/** A live recording of two hours against the same pictures as an MP4 file, and what storing it takes. */
export async function measureLongRecording(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const folder = mkdtempSync(join(tmpdir(), 'zv-recording-'));
  const server = await startUiServer();
  const app = await launchApp({ env: { ZV_BROWSER: browserWithCameras(1), ZV_DEV_URL: server.address } });
  try {
    const { page } = app;
    const webm = join(folder, 'live.webm');
    const mp4 = join(folder, 'live.mp4');
    const lengths = writeRecording(webm, await recordSample(page));
    execFileSync('ffmpeg', ['-v', 'error', '-i', webm, '-c', 'copy', '-movflags', 'faststart', mp4]);
    await page.evaluate(() => {
      for (const id of ['recording', 'mp4'])
        document.body.append(Object.assign(document.createElement('input'), { type: 'file', id }));
    });
    await chooseLargeFile(page, '#recording', webm);
    await chooseLargeFile(page, '#mp4', mp4);
    const before = memoryOf(app.pid);
    const megabytes = Math.round(lengths.reduce((sum, length) => sum + length, 0) / 1e6);
    const times = Math.ceil(STORED_MEGABYTES / megabytes);
    await storeInPieces(page, lengths, times);
    const after = memoryOf(app.pid);
    const inPieces = await measureJumps(page, 'recording');
    const asMp4 = await measureJumps(page, 'mp4');
    return [
      `storing ${lengths.length * times} pieces, ${megabytes * times} MB: memory ${before} → ${after} MB, ${(after / before).toFixed(2)} times (${atMost(after / before, 1.2)})`,
      `recording of ${inPieces.hours.toFixed(1)} h: opens in ${inPieces.openMs} ms, a jump takes ${inPieces.jumpMs} ms (${atMost(inPieces.jumpMs, 2 * asMp4.jumpMs)})`,
      `the same as MP4: opens in ${asMp4.openMs} ms, a jump takes ${asMp4.jumpMs} ms`,
    ];
  } finally {
    await app.close();
    await server.close();
    rmSync(folder, { recursive: true, force: true });
    endDisplay?.();
  }
}
