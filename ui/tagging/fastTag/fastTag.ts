import type { TeamSide } from '../../core/data/records';
import type { AskedEvent } from '../press/pressState';
import type { NewEvent } from '../press/pressStep';

/** Seconds. */
export const FAST_TAG_MIN_LENGTH = 0.4;

export const FAST_TAG_NAME = 'Fast Tag';

/** A clip cut with one key, without any board: it runs, then it is named. */
export type FastTag =
  | { step: 'idle' }
  | { step: 'running'; eventId: string; startTime: number; videoId: string; teamId: TeamSide }
  /** Its event is stored already, under the default name. */
  | { step: 'naming'; clip: AskedEvent };

export const IDLE_FAST_TAG: FastTag = { step: 'idle' };

/** From the earlier to the later press: the user may have gone back in between. */
export function fastTagClip(
  { eventId, startTime, videoId, teamId }: Extract<FastTag, { step: 'running' }>,
  time: number,
): AskedEvent {
  const startClip = Math.min(startTime, time);
  const endClip = Math.max(startTime, time, startClip + FAST_TAG_MIN_LENGTH);
  return { eventId, startClip, endClip, timestamp: time, videoId, teamId };
}

/** Dashboards and shared matches know a Fast Tag by these fields. */
export const fastTagEvent = ({ eventId, ...clip }: AskedEvent): NewEvent => ({
  type: 'other',
  notes: FAST_TAG_NAME,
  subTags: [{ category: 'Meta', value: 'FastTag' }],
  extras: {
    id: eventId,
    ...clip,
    panelId: 'fast-tag',
    panelName: FAST_TAG_NAME,
    panelKind: 'fast-tag',
    eventLabel: FAST_TAG_NAME,
    playerId: '',
    x: 50,
    y: 50,
  },
});
