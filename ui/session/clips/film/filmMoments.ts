import type { DrawingElement } from '../../../drawing/drawingElement';
import type { ShownDrawings } from '../../../drawing/render/drawShown';
import type { ClipWindow } from '../../../model/clipWindow';
import { type Pause, shownInPause, shownWhilePlaying } from './filmPlan';

/** A picture of the video, from its second on. */
export interface TimedFrame<Frame> {
  time: number;
  frame: Frame;
}

export interface FilmPlan {
  clip: ClipWindow;
  /** `frameAt` is where the picture begins that stands. */
  pauses: readonly (Pause & { frameAt: number })[];
  fps: number;
  everyNth: number;
  drawings: readonly DrawingElement[];
  revealPauseSec?: number;
}

/** One picture of the film. Without a frame, the one before stands still. */
export interface FilmMoment<Frame> extends Pick<ShownDrawings, 'shown' | 'time' | 'nowMs'> {
  frame?: Frame;
  /** When it comes in the film. */
  filmSeconds: number;
}

const ROUNDING_SECONDS = 0.001;

/** Goes through the video picture by picture, and stops where drawings sketch themselves in. */
export async function* filmMoments<Frame extends { close: () => void }>(
  frames: AsyncIterable<TimedFrame<Frame>>,
  plan: FilmPlan,
): AsyncGenerator<FilmMoment<Frame>> {
  const { clip, fps, everyNth, drawings, revealPauseSec } = plan;
  const pauses = [...plan.pauses];
  let stoodSeconds = 0;
  let index = 0;

  const moment = (filmSeconds: number, time: number, shown: FilmMoment<Frame>['shown'], frame?: Frame) => ({
    filmSeconds,
    time,
    shown,
    frame,
    // What pulses and marches goes on while the picture stands.
    nowMs: filmSeconds * 1000,
  });

  function* stand(pause: Pause, time: number, frame?: Frame) {
    for (let n = 0; n < pause.frames; n++) {
      const timing = { elapsedMs: ((n + 1) / fps) * 1000, revealPauseSec };
      const shown = shownInPause(drawings, pause, timing, clip);
      const filmSeconds = time - clip.start + stoodSeconds + n / fps;
      yield moment(filmSeconds, pause.at, shown, n === 0 ? frame : undefined);
    }
    stoodSeconds += pause.frames / fps;
  }

  for await (const { time, frame } of frames) {
    const isWanted = index++ % everyNth === 0;
    let next: Frame | undefined = frame;
    while (pauses[0] && pauses[0].frameAt <= time + ROUNDING_SECONDS) {
      yield* stand(pauses.shift()!, time, next);
      next = undefined;
    }
    if (isWanted) {
      yield moment(time - clip.start + stoodSeconds, time, shownWhilePlaying(drawings, time, clip), next);
    } else next?.close();
  }
  for (const pause of pauses) yield* stand(pause, clip.end);
}
