import type { ClipWindow } from '../../model/clipWindow';

export interface PlaybackLimits {
  /** Playback keeps to this clip. */
  scope: ClipWindow | null;
  /** The marks IN and OUT. */
  trim: ClipWindow | null;
  loop: boolean;
  /** Where the clip that was asked for ends. */
  clipEnd: number | null;
}

type LimitStep = { do: 'jump' | 'stop'; to: number } | { do: 'endClip' };

/** The element rounds the time that it is sent to; without this it would be sent there again, for ever. */
export const ROUNDING_SECONDS = 0.01;
/** The last frame of a clip still belongs to it. */
const SCOPE_END_MARGIN_SECONDS = 0.04;

/** What playback has to do where it has arrived; null to go on. */
export function limitStep(time: number, { scope, trim, loop, clipEnd }: PlaybackLimits): LimitStep | null {
  if (scope) {
    if (time < scope.start - ROUNDING_SECONDS) return { do: 'jump', to: scope.start };
    if (time >= scope.end - SCOPE_END_MARGIN_SECONDS) {
      return loop ? { do: 'jump', to: scope.start } : { do: 'stop', to: scope.end };
    }
  }
  // A loop that was left on waits for its marks: it must not hide where a clip ends.
  if (loop && trim) return time >= trim.end ? { do: 'jump', to: trim.start } : null;
  if (clipEnd !== null && time >= clipEnd) return { do: 'endClip' };
  return null;
}
