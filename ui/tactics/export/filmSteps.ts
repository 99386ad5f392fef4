import { type BoardFrame, PIECE_SIZE, VISION_RANGE, VISION_SPREAD } from '../board';

/** Between the pictures of a film: 25 a second. */
export const SLOT_MS = 40;

interface FilmStep {
  index: number;
  frac: number;
  durationMs: number;
}

/** What moves between two frames; links, colours and names change at once. */
const movingParts = ({ players, ball, strokes }: BoardFrame) =>
  JSON.stringify([
    players.map(({ id, x, y, rotation = 0, size = PIECE_SIZE, ...player }) => [
      [id, x, y, rotation, size, Boolean(player.visionOn)],
      player.visionOn && [
        player.visionAngle ?? 0,
        player.visionRange ?? VISION_RANGE,
        player.visionSpread ?? VISION_SPREAD,
      ],
    ]),
    ball && [ball.x, ball.y, ball.size],
    strokes
      .filter(({ hidden }) => !hidden)
      .map(({ id, points, rotation, scaleX, scaleY, fontSize }) => [
        id,
        points,
        rotation,
        scaleX,
        scaleY,
        fontSize,
      ]),
  ]);

/** The pictures of a film, each with the time that it shows. What stands still is drawn once. */
export function filmSteps(frames: readonly BoardFrame[]): FilmStep[] {
  return frames.flatMap((frame, index) => {
    const hold = Math.max(0, frame.holdMs);
    const next = frames[index + 1];
    if (!next) return [{ index, frac: 0, durationMs: Math.max(SLOT_MS, hold) }];
    const move = Math.max(0, frame.transitionMs);
    if (move < SLOT_MS || movingParts(frame) === movingParts(next)) {
      return [
        { index, frac: 0, durationMs: hold + 0.05 * move },
        { index, frac: 0.5, durationMs: 0.95 * move },
      ];
    }
    const count = Math.max(2, Math.round(move / SLOT_MS));
    return Array.from({ length: count }, (_, step) => ({
      index,
      frac: step / count,
      durationMs: (step === 0 ? hold : 0) + move / count,
    }));
  });
}
