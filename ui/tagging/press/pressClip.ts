import type { MatchEvent } from '../../core/data/records';
import type { TagButtonConfig } from '../../model/tagPanel';
import type { AskedEvent, PressClip, PressState, TagClip, TagRecording } from './pressState';
import type { Moment } from './pressStep';

type Rolls = Partial<Pick<TagButtonConfig, 'preDuration' | 'postDuration'>>;

/** The clip of a single press: from its pre-roll to its post-roll. */
export const pressClip = ({ preDuration = 0, postDuration = 0 }: Rolls, at: Moment): PressClip => ({
  startClip: Math.max(0, at.time - preDuration),
  endClip: at.time + postDuration,
  timestamp: at.time,
  videoId: at.videoId,
  teamId: at.teamId,
});

/** The clip of a recording, from the earlier of its two presses to the later: the user may have gone back. */
export function recordedClip(
  { startTime, pressedAt, videoId, teamId }: TagRecording,
  { preDuration = 0 }: Rolls,
  time: number,
): PressClip {
  const isForward = time >= pressedAt;
  return {
    startClip: isForward ? startTime : Math.max(0, time - preDuration),
    endClip: isForward ? time : pressedAt,
    timestamp: time,
    videoId,
    teamId,
  };
}

export function withClip(
  state: PressState,
  button: TagButtonConfig,
  { eventId, startClip, endClip }: AskedEvent,
  now: number,
): PressState {
  const clip = {
    id: `clip-${now}`,
    eventId,
    buttonId: button.id,
    startTime: startClip,
    endTime: endClip,
    descriptors: [...state.activeDescriptors],
    autoDescriptors: button.autoDescriptors ?? [],
  };
  return { ...state, clips: [...state.clips, clip] };
}

/** Undone and deleted ones are gone, and come back with their event. */
export function countClips(clips: readonly TagClip[], events: readonly Pick<MatchEvent, 'id'>[]): number {
  const cut = new Set(clips.map(({ eventId }) => eventId));
  return events.filter(({ id }) => cut.has(id)).length;
}
