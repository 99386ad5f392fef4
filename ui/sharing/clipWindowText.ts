import { leftToRight } from '../core/texts/direction';
import { formatClock } from '../model/format';
import type { SharedClip } from './sharedClips';

/** Which part of the match a clip shows: "34:03 – 34:17". */
export const clipWindowText = ({
  start_seconds,
  end_seconds,
}: Pick<SharedClip, 'start_seconds' | 'end_seconds'>) =>
  leftToRight(`${formatClock(start_seconds)} – ${formatClock(end_seconds)}`);
