import { getBrellikMark, stampBrellikOnCanvas } from '../../core/video/brandStamp';
import { createMp4Encoder, evenSize } from '../../core/video/mp4Encoder';
import type { BoardFrame } from '../board';
import { boardAt } from '../frames/boardAt';
import { boardTimelineDuration } from '../frames/timeline';
import { type BoardScene, createBoardPainter } from './boardImage';
import { filmSteps, SLOT_MS } from './filmSteps';
import { recordBoardFramesToWebm, type WebmStill } from './recordBoardFramesToWebm';

const WIDEST = 1280;
const JPEG_QUALITY = 0.92;

/** At most 1280 pixels wide, and at most twice as large as on the screen. */
export function filmSize({ width, height }: { width: number; height: number }) {
  const scale = Math.min(2, WIDEST / width);
  return { width: evenSize(width * scale), height: evenSize(height * scale) };
}

interface FilmOptions {
  signal: AbortSignal;
  onProgress: (percent: number, label?: string) => void;
}

/** Films the frames as playback shows them. It never touches the board. */
export async function filmBoard(
  frames: readonly BoardFrame[],
  scene: BoardScene,
  { signal, onProgress }: FilmOptions,
): Promise<{ film: Blob; extension: string }> {
  const { width, height } = filmSize(scene);
  const steps = filmSteps(frames);
  const totalMs = Math.max(1, boardTimelineDuration(frames));
  const mark = await getBrellikMark();
  const painter = await createBoardPainter(scene, width, height);
  const encoder = await createMp4Encoder({ width, height, fps: 1000 / SLOT_MS });
  const stills: WebmStill[] = [];
  const prepare = (step: number) => {
    const { index, frac } = steps[step]!;
    const picture = painter.prepare(boardAt(frames, index, frac));
    // Where the film ends early nobody waits for it.
    picture.catch(() => {});
    return picture;
  };
  let elapsedMs = 0;
  let slot = 0;
  let isFinished = false;
  try {
    let next = prepare(0);
    for (const [step, { durationMs }] of steps.entries()) {
      signal.throwIfAborted();
      const picture = await next;
      if (step + 1 < steps.length) next = prepare(step + 1);
      painter.paint(picture);
      stampBrellikOnCanvas(painter.ctx, width, height, mark);
      elapsedMs += durationMs;
      if (encoder) {
        for (; slot * SLOT_MS < elapsedMs - 0.5; slot += 1) {
          signal.throwIfAborted();
          await encoder.addFrame(painter.canvas, slot * SLOT_MS * 1000);
        }
      } else {
        stills.push({ dataUrl: painter.canvas.toDataURL('image/jpeg', JPEG_QUALITY), durationMs });
      }
      onProgress(Math.min(99, Math.round((elapsedMs / totalMs) * (encoder ? 97 : 60))));
    }
    if (encoder) {
      const film = await encoder.finish();
      isFinished = true;
      return { film, extension: encoder.extension };
    }
    const film = await recordBoardFramesToWebm(stills, {
      width,
      height,
      signal,
      onProgress: (percent, label) => onProgress(Math.round(60 + 0.4 * percent), label),
    });
    return { film, extension: '.webm' };
  } finally {
    painter.close();
    if (!isFinished) await encoder?.cancel();
  }
}
