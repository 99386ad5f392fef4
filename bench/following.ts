/*
 * Measures two sides of following players. The first runs the tracking in a gallery page and sets
 * it against the mere decoding of the same moments, and also notes how long the page is blocked
 * and how soon an abort takes effect. The second plays a video in the app with linked, ringed
 * players and compares the frame rate with that of the bare video. It also listens to the drawing
 * worker, to tell how far the marks lag behind the picture.
 */
import type { Page } from 'playwright-core';
import showDisplay from '../e2e/display';
import { DRAWN_FPS, drawnMatchAt, drawnMatchVideo, openDrawnMatch } from '../e2e/drawnMatch';
import { launchApp } from '../e2e/launchApp';
import type { DrawingElement, FollowMap } from '../ui/drawing/drawingElement';
import { framesDuring } from './parts/frames';
import { startGallery } from './parts/gallery';
import { atMost } from './parts/limit';

const SECONDS = 5;

/** What stands in `ui/`, for code that runs in the page. */
interface FollowModules {
  trackPlayersInVideo: (video: HTMLVideoElement, run: object) => Promise<{ error?: string }>;
  trackingTimes: (startT: number, endT: number) => number[];
  createOpenVideos: () => { open: (address: string) => Promise<{ pictures: object }>; close: () => void };
  VideoSampleSink: new (
    pictures: object,
  ) => { samplesAtTimestamps: (times: number[]) => AsyncIterable<{ close: () => void } | null> };
}

/** Following players for five seconds, against the mere reading of the same frames. */
export async function measureFollowing(): Promise<string[]> {
  const file = await drawnMatchVideo();
  const gallery = await startGallery();
  try {
    const page = await gallery.open('drawings.html');
    // As text: in this file an import would become one of Node.js.
    const modules = await page.evaluateHandle<FollowModules>(
      `Promise.all(['analysis/tracking/videoFrames', 'analysis/tracking/trackingWindow', 'session/clips/cutClip']
        .map((file) => import('/' + file + '.ts')).concat(import('/@id/mediabunny'))).then((modules) => Object.assign({}, ...modules))`,
    );
    // The players' places at second 0 are where following starts, so they fit startT 0 below.
    const targets = drawnMatchAt(0).players.map(({ x, y }, index) => ({ key: String(index), x, y }));
    const { reading, following, standstill, cancelling } = await page.evaluate(
      async ([{ trackPlayersInVideo, trackingTimes, createOpenVideos, VideoSampleSink }, input]) => {
        const video = document.createElement('video');
        Object.assign(video, { muted: true, preload: 'auto', src: input.address });
        document.body.append(video);
        await new Promise((resolve) => video.addEventListener('canplay', resolve));
        const canvas = { canvasWidth: 1920, canvasHeight: 1080 };

        // The yardstick: it decodes the frames at the times that trackingTimes gives and does
        // nothing with them. Opening the file is part of it.
        async function read() {
          const videos = createOpenVideos();
          const { pictures } = await videos.open(video.currentSrc);
          const times = trackingTimes(0, input.seconds);
          // A time without a frame yields null. Samples hold decoded pictures until they are
          // closed, so each is closed at once.
          for await (const sample of new VideoSampleSink(pictures).samplesAtTimestamps(times))
            sample?.close();
          videos.close();
        }
        const follow = (count: number, signal?: AbortSignal, onProgress?: () => void) =>
          trackPlayersInVideo(video, {
            canvas,
            startT: 0,
            endT: input.seconds,
            signal,
            onProgress,
            targets: input.targets.slice(0, count),
          });
        const timeOf = async (act: () => Promise<unknown>) => {
          const startedAt = performance.now();
          await act();
          return performance.now() - startedAt;
        };
        // Stands here because the function runs in the page, out of reach of this module. It sorts
        // the array it is given; of five values, 5 >> 1 takes index 2, the middle one.
        const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!;
        // A run that is not timed, so that loading and first use do not burden round one.
        await follow(1);

        const times = { reading: [] as number[], one: [] as number[], five: [] as number[] };
        let standstill = 0;
        let last = performance.now();
        // Without a delay the timer fires as often as the browser allows. The longest gap between
        // two calls is the standstill, and it covers the rounds of reading as well.
        const watch = setInterval(() => {
          standstill = Math.max(standstill, performance.now() - last);
          last = performance.now();
        });
        // The three kinds take turns within a round, so a passing slowness of the machine does not
        // hit one kind alone.
        for (let round = 0; round < 5; round++) {
          times.reading.push(await timeOf(read));
          times.one.push(await timeOf(() => follow(1)));
          times.five.push(await timeOf(() => follow(5)));
        }
        clearInterval(watch);

        // Aborts at the first sign of progress, when the work is surely under way. Later signs
        // leave abortedAt as it is, since ||= writes only over 0. The figure is the time from
        // there until the call has ended.
        const run = new AbortController();
        let abortedAt = 0;
        await follow(5, run.signal, () => {
          abortedAt ||= performance.now();
          run.abort();
        });
        return {
          reading: median(times.reading),
          following: [median(times.one), median(times.five)],
          standstill,
          cancelling: performance.now() - abortedAt,
        };
      },
      [modules, { address: `/@fs${file}`, seconds: SECONDS, targets }] as const,
    );
    // One player may cost 2.5 times the reading, five may cost 3.5 times. With 400 ms for reading,
    // 1000 ms for one player gives 2.5.
    const told = following.map(
      (ms, index) =>
        `${ms.toFixed(0)} ms, ${(ms / reading).toFixed(1)} × reading (${atMost(ms / reading, [2.5, 3.5][index]!)})`,
    );
    return [
      `reading ${SECONDS} s of 1080p: ${reading.toFixed(0)} ms`,
      `following one player: ${told[0]}`,
      `following five: ${told[1]}`,
      `meanwhile the page stands still for at most ${standstill.toFixed(0)} ms, and stops ${cancelling.toFixed(0)} ms after Escape`,
    ];
  } finally {
    await gallery.close();
  }
}

const LINKED = 11;

/** A link of eleven players with a ring around each, who run as they do in the drawn match. */
function runningMarks(): DrawingElement[] {
  // Nine seconds at twelve points each, with both ends, make 109 points from t = 0 to t = 9. The
  // marks stand for the same nine seconds, so they have a point to follow throughout.
  const seconds = 9;
  // Indexes 3 to 13 of the drawn match.
  const players = Array.from({ length: LINKED }, (_, index) => index + 3);
  const wayOf = (player: number) => {
    const points = Array.from({ length: seconds * 12 + 1 }, (_, step) => {
      const { x, y } = drawnMatchAt(step / 12).players[player]!;
      return { t: step / 12, x, y };
    });
    return { seed: points[0]!, track: { startT: 0, endT: seconds, points } };
  };
  const usual = { strokeWidth: 6, startTime: 0, endTime: seconds, revealPauseSec: 0.55 };
  // The number in the key is the place in the link's points, not the player: "node-0" belongs to
  // player 3. Both lists come from `players` in the same order and must stay so.
  const follow: FollowMap = Object.fromEntries(
    players.map((player, index) => [`node-${index}`, wayOf(player)]),
  );
  // The places at second 0, equal to the seeds of the ways.
  const points = players.map((player) => drawnMatchAt(0).players[player]!).map(({ x, y }) => ({ x, y }));
  return [
    { ...usual, id: 'link', tool: 'connect-nodes', color: '#8b5cf6', formationMode: 'open', points, follow },
    ...players.map((player, index) => ({
      ...usual,
      id: `ring-${index}`,
      tool: 'highlight-player',
      color: '#22c55e',
      radius: 48,
      ...points[index]!,
      follow: { center: wayOf(player) },
    })),
  ];
}

/** Whether eleven linked players with their rings keep up with a 1080p video. */
export async function measureRunningMarks(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const { page } = app;
    await openDrawnMatch(page);
    // The key "k" starts and stops the video, so each call has to leave it stopped for the next.
    // With marks it takes a second press to go on after the stop.
    const play = async (marks: boolean) => {
      await page.keyboard.press('k');
      // It stops for marks that have not sketched themselves in yet.
      if (marks) {
        await page.waitForTimeout(1500);
        await page.keyboard.press('k');
      }
      await page.waitForTimeout(500);
      // Nothing is done meanwhile: the frames of plain playing are counted.
      const frames = await framesDuring(page, async () => {});
      await page.keyboard.press('k');
      return frames;
    };
    // Comes before the marks are stored, so it is the rate of the bare video.
    const empty = await play(false);

    await page.evaluate((elements) => {
      const copy = {
        elements,
        canvasWidth: 1920,
        canvasHeight: 1080,
        unsent: { matchId: 'm', videoId: 'v' },
      };
      localStorage.setItem('zv_drawings_e', JSON.stringify(copy));
    }, runningMarks());
    // Set up before the analysis is opened again, so that the messages about the new marks are
    // heard from the first.
    await watchWorkers(page);
    // The view is left and entered again after the drawings were put into the storage, so that it
    // can take them up from there.
    await page.getByRole('button', { name: 'Tag', exact: true }).click();
    await page.waitForTimeout(500);
    await page.getByRole('button', { name: 'Analysis', exact: true }).click();
    await page.getByRole('button', { name: /00:02/ }).first().click();
    await page.waitForTimeout(1500);
    const marked = await play(true);
    const behind = await page.evaluate(() => (window as unknown as Watched).behind);
    // Seconds become whole video frames: at 25 a second, 0.08 s would be 2 and count as late, 0.04
    // s would be 1 and not.
    const frames = behind.map((seconds) => Math.round(seconds * DRAWN_FPS));
    const late = frames.filter((count) => count > 1).length / frames.length;
    return [
      `a playing video: ${empty.toFixed(0)} frames a second`,
      `with ${LINKED} linked players in rings: ${marked.toFixed(0)}, ${(marked / empty).toFixed(2)} of that`,
      `rings more than one video frame behind: ${(100 * late).toFixed(1)} % of the time, at most ${Math.max(...frames)} frames`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

interface Watched {
  /** For each frame of the page, how many seconds of the video the marks are behind the picture. */
  behind: number[];
}

/** Listens to what the page tells its drawing worker, and to its answers. */
const watchWorkers = (page: Page) =>
  page.evaluate(() => {
    const watched: Watched = { behind: [] };
    // Copies the reference to the array, so what is pushed below can be read from the window
    // later.
    Object.assign(window, watched);
    // All three are times in the video: of the frame last sent to a worker, of the one last
    // reported as drawn, and of the picture on the screen.
    let sent: number | null = null;
    let drawn: number | null = null;
    let shown: number | null = null;
    const heard = new WeakSet<Worker>();
    const { postMessage } = Worker.prototype;
    // Replaced on the prototype, so workers that already exist are heard too, from their next
    // message on.
    Worker.prototype.postMessage = function (
      this: Worker,
      message: { frame?: { time: number } },
      ...rest: []
    ) {
      // One listener for each worker, however many messages it gets. The weak set does not keep a
      // worker alive.
      if (!heard.has(this))
        this.addEventListener('message', ({ data }) => {
          // The answer carries no time, so it counts for the newest frame sent.
          if (data === 'drawn') drawn = sent;
        });
      heard.add(this);
      if (message?.frame) sent = message.frame.time;
      postMessage.call(this, message, ...rest);
    } as typeof postMessage;
    // Takes one value a frame, only while the video plays and both times are known. The first 0.2
    // s are left out. With 2.08 shown and 2.04 drawn, the marks are 0.04 s behind.
    const look = () => {
      const video = document.querySelector('video');
      if (video && !video.paused && shown !== null && drawn !== null && video.currentTime > 0.2)
        watched.behind.push(shown - drawn);
      requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
    let watchedVideo: HTMLVideoElement | null = null;
    // The page may put a new video element in place of the old one, so it looks for one ten times
    // a second and follows each only once.
    setInterval(() => {
      const video = document.querySelector('video');
      if (!video || video === watchedVideo) return;
      watchedVideo = video;
      const note = (_now: number, { mediaTime }: { mediaTime: number }) => {
        shown = mediaTime;
        // A request holds for one picture only, so each call asks for the next.
        video.requestVideoFrameCallback(note);
      };
      video.requestVideoFrameCallback(note);
    }, 100);
  });
