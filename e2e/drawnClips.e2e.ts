/*
 * A test video is made whose pictures carry their own number and whose sound marks the seconds;
 * clips exported from it are read back with ffmpeg. The helpers recover picture numbers,
 * beginnings of sounds and masks of blue pixels. From these the tests tell which pictures are
 * missing or repeated, whether the sound keeps in step, and whether drawings stand where the
 * screen showed them. Drawings are blue so that they can be told from the pitch. The files lie in
 * one temporary folder, apart from the export of several clips, which gets its own.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, startApp } from './app';
import { drawnMatchAt, openDrawnMatch } from './drawnMatch';
import { ownFolder } from './fixtures';
import { openGallery } from './gallery';
import { steady, steadyPicture } from './steady';

const folder = mkdtempSync(join(tmpdir(), 'zv-drawn-clips-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/**
 * Returns what ffmpeg writes to standard output, as bytes. The limit is raised because Node stops
 * at 1 MB by default, while one picture of 1920 × 1080 in RGB already takes 6,220,800 bytes.
 */
const ffmpeg = (...args: string[]) =>
  execFileSync('ffmpeg', ['-loglevel', 'error', '-y', ...args], { maxBuffer: 1e9 });

const FPS = 25;
/**
 * Nine bits count up to 511, enough for the 300 pictures of 12 seconds at 25 a second. A longer
 * video may need more.
 */
const BITS = 9;
const BLOCK = 64;
const counted = join(folder, 'counted.mp4');

/** A video whose pictures carry their number, with a sound at each second. */
beforeAll(() => {
  const box = (index: number, color: string, when: string) =>
    `drawbox=x=${index * BLOCK}:y=0:w=${BLOCK}:h=${BLOCK}:c=${color}:t=fill:enable='${when}'`;
  // Each block is painted black first and then white wherever its bit is set, the lowest bit on
  // the left. Picture 5 has blocks 0 and 2 white, as 1 + 4 = 5.
  const bits = Array.from({ length: BITS }, (_, bit) => [
    box(bit, 'black', '1'),
    box(bit, 'white', `mod(floor(n/${2 ** bit}),2)`),
  ]);
  const picture = [`color=0x2e7d32:s=1920x1080:r=${FPS}:d=12`, ...bits.flat()];
  const sound = `aevalsrc='if(lt(mod(t,1),0.2),sin(2000*t),0)':d=12:s=48000`;
  const coded = ['-c:v', 'libx264', '-preset', 'veryfast', '-g', '250', '-pix_fmt', 'yuv420p', '-c:a', 'aac'];
  ffmpeg('-f', 'lavfi', '-i', picture.join(','), '-f', 'lavfi', '-i', sound, ...coded, counted);
});

/** The number of each picture. */
function numbersIn(file: string): number[] {
  // Each block is averaged to a single grey byte, so a picture becomes nine bytes. Passthrough
  // keeps ffmpeg from doubling or dropping pictures itself, which would falsify the count. Nothing
  // may be drawn over the upper left 576 × 64 pixels, or the numbers are misread.
  const row = `crop=${BITS * BLOCK}:${BLOCK}:0:0,scale=${BITS}:1:flags=area,format=gray`;
  const pixels = ffmpeg('-i', file, '-vf', row, '-fps_mode', 'passthrough', '-f', 'rawvideo', '-');
  return Array.from({ length: pixels.length / BITS }, (_, index) => {
    const lights = [...pixels.subarray(index * BITS, (index + 1) * BITS)];
    return lights.reduce((sum, light, bit) => sum + (light > 128 ? 2 ** bit : 0), 0);
  });
}

/** When sounds begin, in seconds. */
function soundsOf(file: string): number[] {
  // One byte for each sample, 8000 a second, with silence at 128.
  const samples = ffmpeg('-i', file, '-ac', '1', '-ar', '8000', '-f', 'u8', '-');
  const begins: number[] = [];
  let lastLoud = Number.NEGATIVE_INFINITY;
  for (const [index, value] of samples.entries()) {
    if (Math.abs(value - 128) < 25) continue;
    // A tone crosses silence many times, so a new sound begins only after more than 400 quiet
    // samples, that is 50 ms. The first loud sample always counts, as it follows minus infinity.
    if (index - lastLoud > 400) begins.push(index / 8000);
    lastLoud = index;
  }
  return begins;
}

const WIDTH = 1920;
const HEIGHT = 1080;

/** Where a picture is blue. */
function blueIn(...input: string[]): Uint8Array {
  const pixels = ffmpeg(...input, '-frames:v', '1', '-pix_fmt', 'rgb24', '-f', 'rawvideo', '-');
  return Uint8Array.from({ length: WIDTH * HEIGHT }, (_, index) => {
    // Bytes that are missing count as 0 and so as not blue: if ffmpeg delivers no picture, the
    // mask is empty instead of failing here.
    const [r = 0, g = 0, b = 0] = pixels.subarray(index * 3, index * 3 + 3);
    return b > 150 && b > g + 70 && b > r + 70 ? 1 : 0;
  });
}

/** How many blue pixels of one picture have no blue one within two pixels in the other, and how many there are. */
function strayBlue(one: Uint8Array, other: Uint8Array): { strays: number; all: number } {
  let [strays, all] = [0, 0];
  for (const [index, isBlue] of one.entries()) {
    if (!isBlue) continue;
    all += 1;
    // An index before the first or after the last pixel gives undefined, which counts as not blue.
    const isNear = [-2, -1, 0, 1, 2].some((y) => [-2, -1, 0, 1, 2].some((x) => other[index + y * WIDTH + x]));
    if (!isNear) strays += 1;
  }
  return { strays, all };
}

/** Encoding blurs the finest lines. */
const MOST_STRAYS = 0.002;

/** The same marks, each within two pixels of its place. */
function expectSameMarks(onScreen: Uint8Array, inClip: Uint8Array, mostStrays = MOST_STRAYS) {
  // Compared both ways, because one direction alone would miss marks that only the other picture
  // has. The minimum of 1000 keeps two empty pictures from passing as equal.
  for (const { strays, all } of [strayBlue(onScreen, inClip), strayBlue(inClip, onScreen)]) {
    expect(all).toBeGreaterThan(1000);
    expect(strays / all).toBeLessThan(mostStrays);
  }
}

/**
 * Pictures are counted from 0, as in the result of numbersIn. The comma is escaped because it
 * would otherwise begin another filter.
 */
const frame = (file: string, index: number) => blueIn('-i', file, '-vf', `select=eq(n\\,${index})`);

const LOOK = { color: '#0000ff', borderColor: '#0000ff', opacity: 1, pulse: false, revealPauseSec: 1 };
const at = (seconds: number) => ({ startTime: seconds, endTime: seconds + 1 / FPS });

/** The frame on which the drawing of this number was made, as the screen shows it. */
async function saveShot({ page, answerDialog }: App, drawing: number): Promise<string> {
  // Without a selection it begins with the first one. The handles of a selected drawing are no part of the picture.
  for (let i = 0; i < drawing; i++) await page.keyboard.press(']');
  const { x, y, width, height } = (await page.locator('video').boundingBox())!;
  await page.mouse.click(x + width * 0.1, y + height * 0.25);
  await steadyPicture(page);
  const file = join(folder, `${drawing}.png`);
  // Two tests save under the same names, such as 1.png. A file left by the earlier one would end
  // the wait below at once.
  rmSync(file, { force: true });
  answerDialog(file);
  await page.getByRole('button', { name: /^(Shot|لقطة)$/ }).click();
  await expect.poll(() => existsSync(file), { timeout: 10_000 }).toBe(true);
  // The file exists before it is fully written, so its size has to settle before it is read.
  await steady(async () => statSync(file).size);
  return file;
}

test('a clip stops at each drawing as the screen does, leaves no picture out, and keeps its sound in step', async () => {
  const app = await startApp();
  const { page, answerDialog } = app;
  const drawings = [
    { id: 'box', tool: 'square', x: 300, y: 500, width: 200, height: 120, ...LOOK, ...at(2) },
    {
      id: 'pass',
      tool: 'arrow',
      x: 500,
      y: 800,
      endX: 1100,
      endY: 700,
      showMeters: true,
      ...LOOK,
      ...at(4.2),
    },
    { id: 'word', tool: 'text', x: 900, y: 400, text: 'Free man', fontSize: 60, ...LOOK, ...at(6) },
  ];
  await openDrawnMatch(page, 'en', { video: counted, clips: [[0, 8]], drawings: [drawings] });
  const shots = [await saveShot(app, 1), await saveShot(app, 2), await saveShot(app, 3)];

  // Exported at once: the last stroke has not been saved yet.
  await page.getByRole('button', { name: 'Box', exact: true }).click();
  const { x, y, width, height } = (await page.locator('video').boundingBox())!;
  const row = page.locator('aside [data-event-id]').first();
  const clip = join(folder, 'clip.mp4');
  answerDialog(clip);
  await page.mouse.click(x + width * 0.7, y + height * 0.7);
  await row.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Export with drawings · with audio' }).click();
  await page.getByText('Exported with drawings (with audio)').waitFor({ timeout: 150_000 });

  // As cameras film it. Players would show anything else pale.
  const range = ['-select_streams', 'v', '-show_entries', 'stream=color_range', '-of', 'csv=p=0', clip];
  expect(execFileSync('ffprobe', ['-v', 'error', ...range], { encoding: 'utf8' }).trim()).toBe('tv');

  const numbers = numbersIn(clip);
  // The small addition keeps a product that floating point leaves just below a whole number from
  // falling to the picture before. The starts at 2, 4.2 and 6 seconds give 50, 105 and 150.
  const pauses = drawings.map(({ startTime }) => Math.floor(startTime * FPS + 0.001));
  // A set keeps the order of first appearance, so this also proves that the 200 pictures come in
  // their order.
  expect([...new Set(numbers)]).toEqual(Array.from({ length: 8 * FPS }, (_, index) => index));
  const doubled = new Set(numbers.filter((number, index) => number === numbers[index - 1]));
  expect([...doubled]).toEqual(pauses);

  // The last but one of the equal pictures, when the drawing has had nearly the whole stop to
  // appear.
  const standing = pauses.map((number) => frame(clip, numbers.lastIndexOf(number) - 1));
  const seen = shots.map((shot) => blueIn('-i', shot));
  expectSameMarks(seen[0]!, standing[0]!);
  expectSameMarks(seen[1]!, standing[1]!);
  // The third shot was taken before the box was added. All its marks must be in the clip, but the
  // clip has more, so the two directions are checked apart.
  const { strays, all } = strayBlue(seen[2]!, standing[2]!);
  expect(strays / all).toBeLessThan(MOST_STRAYS);
  const lastStroke = strayBlue(standing[2]!, seen[2]!);
  expect(lastStroke.strays).toBeGreaterThan(200);

  // The length of a stop is taken from the clip itself: what exceeds 8 seconds, shared equally
  // among the three.
  const pauseSeconds = (numbers.length / FPS - 8) / pauses.length;
  const sounds = soundsOf(clip);
  expect(sounds).toHaveLength(8);
  for (const [second, sound] of sounds.entries()) {
    // A stop on the very picture of a second delays the sound of that second too. The sound of
    // second 5, at picture 125, comes after two stops, and that of second 6, at picture 150, after
    // three.
    const pausesBefore = pauses.filter((number) => number <= second * FPS).length;
    expect(Math.abs(sound - second - pausesBefore * pauseSeconds)).toBeLessThan(0.03);
  }
});

test('of several clips only those with drawings are written, and players stand in front of their rings', async () => {
  const app = await startApp();
  const { page, answerDialog } = app;
  const { players } = drawnMatchAt(0);
  const { x, y } = players[0]!;
  const moved = drawnMatchAt(2).players[0]!;
  // The track joins the places of the first player at 0 and 2 seconds, so the ring moves along
  // with him.
  const way = [
    { x, y, t: 0 },
    { x: moved.x, y: moved.y, t: 2 },
  ];
  const follow = { center: { seed: way[0], track: { startT: 0, endT: 2, points: way } } };
  const drawings = [
    { id: 'ring', tool: 'highlight-player', x, y, ...LOOK, startTime: 0, endTime: 2, follow },
    { id: 'box', tool: 'square', x: 1500, y: 800, width: 100, height: 100, ...LOOK, ...at(2) },
  ];
  await openDrawnMatch(page, 'ar', {
    clips: [
      [0, 4],
      [1, 5],
      [2, 6],
    ],
    drawings: [drawings],
  });
  const shots = [await saveShot(app, 1), await saveShot(app, 2)];
  const target = ownFolder();
  answerDialog(target);
  await page.getByRole('button', { name: 'تصدير الكل (3)' }).click();
  await page.getByRole('radio', { name: 'المقاطع التي بها رسوم فقط' }).check();
  await page.getByRole('radio', { name: 'صامت' }).click();
  await page.getByRole('button', { name: 'اختيار المجلد والتصدير' }).click();
  await page.getByText('مقاطع بلا رسوم تم تخطيها: 2').waitFor({ timeout: 150_000 });
  const files = readdirSync(target);
  expect(files).toEqual(['01-Build-Up-0-drawings-silent-2s.mp4']);
  const pause = 53;
  const clip = join(target, files[0]!);
  // Two short arcs run around a ring, and are elsewhere each time.
  const mostStrays = 0.04;
  const [onScreen, inClip] = [blueIn('-i', shots[0]!), frame(clip, pause - 1)];
  expectSameMarks(onScreen, inClip, mostStrays);
  // Two strips beside the middle of the player, from 4 to 16 pixels away on either side and up to
  // 30 above his point. Blue there would mean that the ring is painted over him.
  const isOnLegs = (_: number, index: number) => {
    const [dx, dy] = [Math.abs((index % WIDTH) - x), y - Math.floor(index / WIDTH)];
    return dx > 4 && dx < 16 && dy > 0 && dy < 30;
  };
  for (const blue of [onScreen, inClip]) expect(blue.filter(isOnLegs).filter(Boolean)).toHaveLength(0);
  // Both stops and the two seconds of play up to the box come before this picture: 2 × 53 + 2 × 25
  // - 1 = 155.
  expectSameMarks(blueIn('-i', shots[1]!), frame(clip, 2 * pause + 2 * FPS - 1), mostStrays);
});

interface ClipModule {
  exportClip: (options: object) => Promise<{ blob: Blob }>;
}

test('a film can be stopped at any moment; where the browser decodes no pictures, its player shows them', async () => {
  const page = await openGallery('drawings.html');
  // As text: in this file an import would become one of the test runner.
  const module = await page.evaluateHandle<ClipModule>(`import('/session/clips/exportClip.ts')`);
  // Arguments go to the page as text, so the video travels as base64 and is turned back into bytes
  // there.
  const video = readFileSync(counted).toString('base64');
  const answer = await page.evaluate(
    async ([{ exportClip }, video]) => {
      const bytes = Uint8Array.from(atob(video), (letter) => letter.charCodeAt(0));
      const options = { videoFile: new File([bytes], 'match.mp4'), startSeconds: 3, includeAudio: false };
      const stops: [name: string, isQuick: boolean][] = [];
      for (const afterMs of [0, 30, 300, 800]) {
        const controller = new AbortController();
        const film = exportClip({ ...options, endSeconds: 11, signal: controller.signal });
        // Both outcomes become a word at once, so a film that fails during the wait leaves no
        // unhandled rejection. A 'done' would mean that it finished before it was stopped.
        const ended = film.then(
          () => 'done',
          (error: Error) => error.name,
        );
        await new Promise((resolve) => setTimeout(resolve, afterMs));
        const stoppedAt = performance.now();
        controller.abort();
        stops.push([await ended, performance.now() - stoppedAt < 5000]);
      }
      // This comes after the four stops, as the decoder stays gone for the rest of this page.
      Reflect.deleteProperty(window, 'VideoDecoder');
      const { blob } = await exportClip({ ...options, startSeconds: 11, endSeconds: 20 });
      const film = await new Promise<string>((resolve) => {
        const reader = new FileReader();
        reader.onload = () => resolve(String(reader.result).split(',')[1]!);
        reader.readAsDataURL(blob);
      });
      return { stops, film };
    },
    [module, video] as const,
  );
  expect(answer.stops).toEqual(Array(4).fill(['ExportCancelledError', true]));
  const file = join(folder, 'played.mp4');
  writeFileSync(file, Buffer.from(answer.film, 'base64'));
  // Up to the end of the video, which lasts 12 s.
  expect(numbersIn(file)).toEqual(Array.from({ length: FPS }, (_, index) => 11 * FPS + index));
});
