/*
 * Runs `trackPlayers` over drawn films in which the place of everybody is known at each second. A
 * scene is both the source of the frames and the truth the tracks are held against: `follow` draws
 * it at the times of `trackingTimes` and takes the targets from second 0, and `errorsOf` measures
 * how far a track strays. The first group is about players who stay in sight or pass each other,
 * the second about those who are lost, missing or cannot be told from the floor, and about a
 * cancelled run.
 */
import { describe, expect, test } from 'vitest';
import type { Point } from '../../drawing/drawingElement';
import { followTrackPositionAt } from '../../drawing/follow/trackPosition';
import { distance } from '../../drawing/geometry/plane';
import {
  BLUE,
  type DrawnPlayer,
  drawnFrame,
  drawnHeight,
  type Ground,
  RED,
  WHITE,
} from '../../drawing/players/testPitch';
import { trackingTimes } from './trackingWindow';
import { type TrackerFrame, type TrackingRun, trackPlayers } from './trackPlayers';

/** Everybody who is on the pitch at a second, and how far the camera has turned until then. */
type Scene = (t: number) => { players: DrawnPlayer[]; cameraX?: number };

interface Film {
  width?: number;
  ground?: Ground;
}

const CANVAS = { canvasWidth: 1920, canvasHeight: 1080 };

/**
 * `run` is spread last, so a test can put its own targets, signal or progress callback in place of
 * the usual ones. Without them the keys are `node-0`, `node-1` and so on, in the order of the
 * players at second 0.
 */
async function follow(scene: Scene, seconds: number, run: Partial<TrackingRun> = {}, film: Film = {}) {
  // Frames are drawn as the tracker asks for them, so a run that ends early draws no more.
  async function* frames(): AsyncGenerator<TrackerFrame> {
    for (const t of trackingTimes(0, seconds)) {
      const { players, cameraX } = scene(t);
      yield { t, ...drawnFrame(players, { ...film, cameraX }) };
    }
  }
  const targets = scene(0).players.map(({ x, y }, index) => ({ key: `node-${index}`, x, y }));
  return trackPlayers(frames(), { ...CANVAS, startT: 0, endT: seconds, targets, ...run });
}

/** How far a track is from a player, in parts of his height: on average, and at most. */
function errorsOf(track: Parameters<typeof followTrackPositionAt>[0], player: (t: number) => Point) {
  // Only the span of the track itself is measured: a track that was cut short can have small
  // errors, which is why the tests look at `lost` as well.
  const errors = trackingTimes(track.startT, track.endT).map((t) => {
    const at = player(t);
    // Divided by the height drawn at that place, so that one bound fits players near and far.
    return distance(followTrackPositionAt(track, t)!, at) / drawnHeight(at);
  });
  return { mean: errors.reduce((sum, error) => sum + error, 0) / errors.length, most: Math.max(...errors) };
}

describe('players are followed', () => {
  test('alone on the grass, while the camera turns', async () => {
    // Players run on the pitch and the camera takes its own way off their x: red gains 420 - 300 =
    // 120 px a second on the canvas, blue loses 50, and both sway by 60 px with the sine.
    const scene: Scene = (t) => {
      const cameraX = 300 * t + 60 * Math.sin(3 * t);
      return {
        cameraX,
        players: [
          { x: 500 + 420 * t - cameraX, y: 560 + 60 * Math.sin(2 * t), shirt: RED },
          { x: 1500 + 250 * t - cameraX, y: 800, shirt: BLUE },
        ],
      };
    };
    const { tracks, lost, missing } = await follow(scene, 4);
    expect([lost, missing]).toEqual([[], []]);
    for (const index of [0, 1]) {
      const errors = errorsOf(tracks[`node-${index}`]!, (t) => scene(t).players[index]!);
      expect(errors.mean).toBeLessThan(0.04);
      expect(errors.most).toBeLessThan(0.15);
    }
  });

  test('over a line of the pitch, which stays where it is', async () => {
    // Without `cameraX` the view stands still, so any motion in the picture is that of the two
    // players.
    const scene: Scene = (t) => ({
      players: [
        { x: 1130 + 160 * t, y: 900, shirt: RED },
        { x: 560 + 80 * t, y: 420, shirt: WHITE },
      ],
    });
    const { tracks, lost } = await follow(scene, 2, {}, { width: 1920 });
    expect(lost).toEqual([]);
    for (const index of [0, 1]) {
      expect(errorsOf(tracks[`node-${index}`]!, (t) => scene(t).players[index]!).most).toBeLessThan(0.15);
    }
  });

  test.each(['court', 'wood'] as const)('in a hall, into the goal area and out of it: %s', async (ground) => {
    // Red and blue are both at x = 730 after about 0.57 s, but their feet are 220 px apart in
    // height. The camera is turned by a fixed 900.
    const scene: Scene = (t) => ({
      cameraX: 900,
      players: [
        { x: 560 + 300 * t, y: 600, shirt: RED },
        { x: 900 - 300 * t, y: 820, shirt: BLUE },
        { x: 1400 - 200 * t, y: 420, shirt: WHITE },
      ],
    });
    const { tracks, lost, missing } = await follow(scene, 1.5, {}, { ground });
    expect([lost, missing]).toEqual([[], []]);
    for (const index of [0, 1, 2]) {
      expect(errorsOf(tracks[`node-${index}`]!, (t) => scene(t).players[index]!).most).toBeLessThan(0.15);
    }
  });

  test('past one of the other team', async () => {
    // They meet at x = 940 after 1.5 s with their feet only 12 px apart, so colour and motion must
    // tell them apart.
    const scene: Scene = (t) => ({
      players: [
        { x: 700 + 160 * t, y: 600, shirt: RED },
        { x: 1180 - 160 * t, y: 612, shirt: BLUE },
      ],
    });
    const { tracks, lost } = await follow(scene, 3);
    expect(lost).toEqual([]);
    for (const index of [0, 1]) {
      const end = followTrackPositionAt(tracks[`node-${index}`]!, 3)!;
      // Had the two been swapped, each track would end about 480 px from its player, far beyond
      // these 15.
      expect(distance(end, scene(tracks['node-0']!.endT).players[index]!)).toBeLessThan(15);
    }
  });

  test('behind another, who hides his legs', async () => {
    // After 1 s both are at x = 760. Red stands 90 px lower, so nearer to the camera, and covers
    // the lower part of blue.
    const scene: Scene = (t) => ({
      players: [
        { x: 700 + 60 * t, y: 455, shirt: BLUE },
        { x: 850 - 90 * t, y: 545, shirt: RED },
      ],
    });
    const { tracks, lost } = await follow(scene, 2.5);
    expect(lost).toEqual([]);
    for (const index of [0, 1]) {
      expect(errorsOf(tracks[`node-${index}`]!, (t) => scene(t).players[index]!).most).toBeLessThan(0.15);
    }
  });

  test('from where the user has put the drawing on them', async () => {
    const scene: Scene = (t) => ({ players: [{ x: 600 + 100 * t, y: 600, shirt: RED }] });
    // The target is 12 px above the feet, as when a drawing is dropped a little too high.
    const { tracks } = await follow(scene, 1, { targets: [{ key: 'center', x: 600, y: 588 }] });
    const { points } = tracks.center!;
    // The first point is the pressed one, not the feet: smoothing leaves it alone, and its full
    // confidence is not stored.
    expect(points[0]).toEqual({ t: 0, x: 600, y: 588 });
    // The 12 px are kept to the end. A precision of -0.5 allows a difference of about 1.6 px.
    expect(points.at(-1)!.y).toBeCloseTo(588, -0.5);
  });
});

describe('who cannot be followed', () => {
  test('is lost where he was last seen, and others go on', async () => {
    // Blue is a target because he is there at second 0; from second 1 on he is no longer drawn.
    const scene: Scene = (t) => ({
      players: [
        { x: 600 + 100 * t, y: 600, shirt: RED },
        ...(t < 1 ? [{ x: 1300, y: 700, shirt: BLUE }] : []),
      ],
    });
    const { tracks, lost } = await follow(scene, 2.5);
    expect(lost.map(({ key }) => key)).toEqual(['node-1']);
    // The last frame with him is at 11/12 = 0.917 s. The tracker coasts for a while before it
    // gives him up, but the loss is dated back to that frame and the guessed points are cut off.
    expect(tracks['node-1']!.lostAt).toBeCloseTo(0.917, 2);
    expect(tracks['node-1']!.endT).toBeCloseTo(0.917, 2);
    expect(tracks['node-0']!.endT).toBeGreaterThan(2.3);
  });

  test('is missing where nobody stands; a run without anybody fails', async () => {
    const scene: Scene = () => ({ players: [{ x: 600, y: 600, shirt: RED }] });
    const grass = { key: 'b', x: 1300, y: 900 };
    // One target is 5 px beside the player, the other on empty grass: the second must not spoil
    // the track of the first.
    const some = await follow(scene, 0.5, { targets: [{ key: 'a', x: 605, y: 600 }, grass] });
    expect([some.missing, Object.keys(some.tracks)]).toEqual([['b'], ['a']]);
    expect(await follow(scene, 0.5, { targets: [grass] })).toMatchObject({ error: 'no-player', tracks: {} });
  });

  test('is nobody on a floor of his own colour, or where no colour is the floor', async () => {
    const scene: Scene = () => ({ players: [{ x: 600, y: 600, shirt: RED }] });
    const [frame] = [drawnFrame(scene(0).players)];
    // First a floor in the red of his shirt, then one where the colour changes from pixel to
    // pixel, so that none prevails.
    const paints = [() => RED, (i: number) => [(i * 37) % 256, 20, (i * 101) % 256]];
    for (const paint of paints) {
      // A copy for each paint, since the next one starts from the same drawn frame.
      const rgba = frame.rgba.slice();
      // `i` counts bytes, four to a pixel, and `i >> 2` is the number of the pixel. The whole
      // picture is painted over, the player too.
      for (let i = 0; i < rgba.length; i += 4) rgba.set(paint(i >> 2), i);
      async function* frames() {
        for (const t of trackingTimes(0, 0.5)) yield { ...frame, rgba, t };
      }
      const run = { startT: 0, endT: 0.5, targets: [{ key: 'a', x: 600, y: 600 }] };
      expect(await trackPlayers(frames(), run)).toMatchObject({ error: 'no-player', tracks: {} });
    }
  });

  test('a cancelled run gives nothing', async () => {
    const controller = new AbortController();
    const scene: Scene = () => ({ players: [{ x: 600, y: 600, shirt: RED }] });
    // Progress is first told after the second frame, so the abort comes when there are already
    // points to throw away.
    const onProgress = () => controller.abort();
    const result = await follow(scene, 1, { signal: controller.signal, onProgress });
    expect(result).toEqual({ error: 'aborted', tracks: {}, lost: [], missing: [] });
  });
});
