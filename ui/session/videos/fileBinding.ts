import { awaitsRecording, type MatchVideo } from './matchVideos';

export type FileBinding =
  | { to: 'active' | 'other' | 'recording' | 'inPlaceOf'; slot: MatchVideo }
  | { to: 'newSlot' }
  | { to: 'refused' };

export interface PickedFile {
  /** The slots that the file fits, in list order. */
  matching: MatchVideo[];
  active: MatchVideo | undefined;
  /** The active slot's own file is of a kind that can't be played here. */
  isUnplayable: boolean;
  signedIn: boolean;
}

/** Which slot a picked file belongs to. */
export function bindingOfFile({ matching, active, isUnplayable, signedIn }: PickedFile): FileBinding {
  const slot = matching.find((video) => video.id === active?.id) ?? matching[0];
  if (slot) return { to: slot.id === active?.id ? 'active' : 'other', slot };
  if (active && awaitsRecording(active)) return { to: 'recording', slot: active };
  // The same video, converted: a file that has played somewhere else stays that slot's own.
  if (active && isUnplayable && !active.duration) return { to: 'inPlaceOf', slot: active };
  return { to: signedIn ? 'newSlot' : 'refused' };
}
