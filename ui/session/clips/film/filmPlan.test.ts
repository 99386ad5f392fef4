import { expect, test } from 'vitest';
import { filmMoments, type TimedFrame } from './filmMoments';
import {
  filmPace,
  filmSize,
  type Pause,
  planPauses,
  playedParts,
  shownInPause,
  shownWhilePlaying,
} from './filmPlan';

const clip = { start: 10, end: 20 };
/**
 * With only a start given, the drawing ends where it starts. With neither, it has no time of its
 * own.
 */
const drawing = (id: string, startTime?: number, endTime = startTime) => ({
  id,
  tool: 'arrow',
  startTime,
  endTime,
});

// Starts 0.05 apart share a stop and 0.2 apart do not. A start at 9.9 still counts for a clip from
// 10, but 9.8 does not. When all drawings lie elsewhere, they share one stop in the middle, at 15.
test.each([
  ['close together', [12, 12.05], [[12, 'a b']]],
  [
    'apart',
    [12, 12.2],
    [
      [12, 'a'],
      [12.2, 'b'],
    ],
  ],
  [
    'not in their order',
    [15, 12],
    [
      [12, 'b'],
      [15, 'a'],
    ],
  ],
  [
    'close together, with another drawn in between',
    [12, 15, 12.05],
    [
      [12, 'a c'],
      [15, 'b'],
    ],
  ],
  ['a little before the clip, and too early', [9.9, 9.8], [[10, 'a']]],
  [
    'without a time',
    [undefined, 12],
    [
      [10, 'a'],
      [12, 'b'],
    ],
  ],
  ['all elsewhere', [3, 40], [[15, 'a b']]],
  ['none', [], []],
])('the film stops at drawings: %s', (_case, starts, expected) => {
  // Letters follow the order of the list, not of time, so the expected texts also show how the
  // drawings were sorted.
  const drawings = starts.map((start, index) => drawing('abc'[index]!, start));
  const pauses = planPauses(drawings, clip, 25);
  expect(pauses.map(({ at, drawings }) => [at, drawings.map(({ id }) => id).join(' ')])).toEqual(expected);
});

// The sums fit 1.8 and 0.3 seconds, each rounded to whole pictures: 45 and 7.5 at 25 a second give
// 45 + 8. A pause of 100 is held to 200 pictures, which is 8 seconds.
test.each([
  [25, undefined, 45 + 8],
  [30, undefined, 54 + 9],
  [24, undefined, 43 + 7],
  [25, 100, 200 + 8],
])('at %i pictures a second with a pause of %s it stands for %i', (fps, pause, frames) => {
  expect(planPauses([drawing('a', 12)], clip, fps, pause)[0]!.frames).toBe(frames);
});

test('drawings show in their own time, and those of a pause sketch themselves in together', () => {
  const drawings = [drawing('short', 12, 12.2), drawing('long', 12.05, 15), drawing('always')];
  const at = (time: number) => shownWhilePlaying(drawings, time, clip).map(({ id }) => id);
  expect([11.9, 11.97, 12.04, 12.1, 15.03, 15.1, 20.1].map((time) => at(time).join(' '))).toEqual([
    'always',
    'short always',
    'short long always',
    'long always',
    'long always',
    'always',
    '',
  ]);
  const pause: Pause = { at: 12, drawings: drawings.slice(0, 2), frames: 53 };
  // Halfway through 1.8 seconds both drawings of the pause stand at 0.5, although they start 0.05
  // apart. The third does not belong to the pause and is complete.
  const half = shownInPause(drawings, pause, { elapsedMs: 900 }, clip);
  expect(half.map(({ reveal }) => reveal)).toEqual([0.5, 0.5, 1]);
});

// Videos are made smaller to fit 1920 × 1080 and not enlarged. For 720 × 1280 the factor is 1080 /
// 1280, and the width of 607.5 is rounded to 608.
test.each([
  [1920, 1080, 1920, 1080],
  [3840, 2160, 1920, 1080],
  [640, 360, 640, 360],
  [720, 1280, 608, 1080],
  [2560, 1080, 1920, 810],
])('a video of %i × %i becomes a film of %i × %i', (width, height, ...size) => {
  expect(Object.values(filmSize(width, height))).toEqual(size);
});

/** Numbers stand for pictures; the film is told as "picture at second". */
async function filmOf(videoFps: number, pauses: { at: number; frames: number }[]) {
  const { fps, everyNth } = filmPace(videoFps);
  const closed: number[] = [];
  async function* frames(): AsyncGenerator<TimedFrame<{ number: number; close: () => void }>> {
    for (let number = 0; number < videoFps / 5; number++) {
      yield { time: 10 + number / videoFps, frame: { number, close: () => closed.push(number) } };
    }
  }
  const short = { start: 10, end: 10.2 };
  const plan = {
    clip: short,
    fps,
    everyNth,
    drawings: [],
    pauses: pauses.map((pause) => ({ ...pause, drawings: [], frameAt: pause.at })),
  };
  const film: string[] = [];
  // A moment without a frame means that the picture before still stands, so its number is told
  // again.
  let last = -1;
  for await (const { frame, filmSeconds } of filmMoments(frames(), plan)) {
    last = frame?.number ?? last;
    film.push(`${last} at ${filmSeconds.toFixed(2)}`);
  }
  return { film, closed };
}

test('each picture is written once, and the film stands at its drawings', async () => {
  const pauses = [
    { at: 10.08, frames: 2 },
    { at: 10.2, frames: 1 },
  ];
  // Picture 2 comes three times: two frames of the pause and then its own. That moves picture 4
  // from 0.16 to 0.24. The second pause lies behind the last picture and is added after the loop,
  // at 0.20 + 0.08 = 0.28.
  expect((await filmOf(25, pauses)).film).toEqual([
    ...['0 at 0.00', '1 at 0.04', '2 at 0.08', '2 at 0.12', '2 at 0.16', '3 at 0.20', '4 at 0.24'],
    '4 at 0.28',
  ]);
  const { film, closed } = await filmOf(50, []);
  expect(film).toEqual(['0 at 0.00', '2 at 0.04', '4 at 0.08', '6 at 0.12', '8 at 0.16']);
  // Pictures left out are closed by the generator. Those handed on stay open, because closing them
  // is up to the receiver.
  expect(closed).toEqual([1, 3, 5, 7, 9]);
});

test('the sound goes on where the picture does', () => {
  const pauses = [
    { at: 10, seconds: 2 },
    { at: 14, seconds: 3 },
    { at: 20, seconds: 1 },
  ];
  // The second part starts after both pauses and the first 4 seconds of sound: 2 + 4 + 3 = 9. The
  // pause at the clip's end has no sound after it and adds no part.
  expect(playedParts(clip, pauses)).toEqual([
    { start: 10, end: 14, filmStart: 2 },
    { start: 14, end: 20, filmStart: 9 },
  ]);
});
