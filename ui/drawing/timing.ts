import type { DrawingElement } from './drawingElement';
import { clamp } from './geometry/plane';

/** Drawings start and end on frames of this rate, whatever the rate of the video. */
export const DRAWING_FPS = 25;
/** A new drawing fades in for this long. */
export const APPEAR_ANIMATION_MS = 780;
/** Drawings of these tools get a track of their own, which others can follow. */
export const TRACKABLE_TOOLS: readonly string[] = [
  'spotlight',
  'highlight-player',
  'circle',
  'rect',
  'square',
  'player-marker',
  'zone',
  'player-beam',
];

export const snapToFrame = (seconds: number) => Math.round(seconds * DRAWING_FPS) / DRAWING_FPS;

const LONGEST_BY_POINTS_MS = 3600;
const growing = (firstMs: number, eachMs: number) => (points: number) =>
  Math.min(LONGEST_BY_POINTS_MS, firstMs + eachMs * points);
const atLeastOne = (duration: (points: number) => number) => (points: number) =>
  duration(Math.max(1, points));

const REVEAL_MS = new Map(
  (
    [
      [atLeastOne(growing(650, 480)), ['connect-nodes']],
      [atLeastOne(growing(600, 320)), ['formation-area', 'area']],
      [growing(560, 32), ['pen', 'curve', 'highlighter', 'dribble', 'motion-path']],
      [() => 1280, ['spotlight', 'player-beam']],
      [() => 1050, ['highlight-player', 'player-marker', 'circle', 'o-marker']],
      [
        () => 1180,
        [
          'arrow',
          'arrow-filled',
          'double-arrow',
          'arrow-curved',
          'lob-arrow',
          'arrow-zigzag',
          'arrow-return',
          'block-line',
          'arrow-animated',
          'line',
          'measure',
          'move-player',
          'vision-cone',
          'arrow-3d',
        ],
      ],
      [() => 1100, ['rect', 'square', 'zone', 'triangle', 'pentagon']],
    ] as const
  ).flatMap(([duration, tools]) => tools.map((tool) => [tool as string, duration] as const)),
);

/** How long an element sketches itself in: its own pause, else the one given, else what suits its tool. */
export function drawingRevealDurationMs(element: DrawingElement, defaultPauseSec?: number): number {
  const pause = isDuration(element.revealPauseSec) ? element.revealPauseSec : defaultPauseSec;
  if (isDuration(pause)) return Math.round(clamp(pause, 0.55, 8) * 1000);
  return REVEAL_MS.get(element.tool)?.(element.points?.length ?? 0) ?? 980;
}

/** The pace at which drawings sketch themselves in: quick at first, and calm at the end. */
export function revealEase(progress: number): number {
  const t = clamp(progress, 0, 1);
  return 1 - (1 - t * t * (3 - 2 * t)) ** 2.15;
}

/** Runs a little beyond 1 before it settles there. */
export function overshootEase(progress: number): number {
  const left = clamp(progress, 0, 1) - 1;
  return 1 + 2.45 * left ** 3 + 1.45 * left ** 2;
}

/** Not before its time either: the clock of the computer on which it was made may go ahead. */
export const isAppearing = (ageMs: number) => ageMs >= 0 && ageMs < APPEAR_ANIMATION_MS;

/** How a drawing of this age looks while it fades in. */
export function appearance(ageMs: number): { alpha: number; scale: number } {
  if (!isAppearing(ageMs)) return { alpha: 1, scale: 1 };
  const progress = ageMs / APPEAR_ANIMATION_MS;
  return { alpha: Math.min(1, 1.05 * revealEase(progress)), scale: 0.72 + 0.28 * overshootEase(progress) };
}

const isDuration = (seconds: unknown): seconds is number =>
  typeof seconds === 'number' && Number.isFinite(seconds) && seconds > 0;
