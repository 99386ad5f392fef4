import { awaitsRecording, isLiveVideoEntry, type MatchVideo } from './matchVideos';

type FileBinding =
  | { to: 'active' | 'other' | 'recording' | 'inPlaceOf'; slot: MatchVideo }
  | { to: 'newSlot' }
  | { to: 'refused' };

interface PickedFile {
  /** In bytes. */
  size: number;
  /** The slots that the file fits, in list order. */
  matching: MatchVideo[];
  active: MatchVideo | undefined;
  /** The active slot's own file is of a kind that can't be played here. */
  isUnplayable: boolean;
  /** This computer has no file of the active slot. */
  isMissing: boolean;
  signedIn: boolean;
}

/** Which slot a picked file belongs to. */
export function bindingOfFile({
  size,
  matching,
  active,
  isUnplayable,
  isMissing,
  signedIn,
}: PickedFile): FileBinding {
  const slot = matching.find((video) => video.id === active?.id) ?? matching[0];
  if (slot) return { to: slot.id === active?.id ? 'active' : 'other', slot };
  // Reading a signature takes seconds. Without one, only its size tells a renamed file.
  if (active && isMissing && !active.signature && active.fileSize === size) {
    return { to: 'active', slot: active };
  }
  // A recording was saved under any name, and its tags play on no other slot.
  const isLostRecording = isMissing && isLiveVideoEntry(active);
  if (active && (awaitsRecording(active) || isLostRecording)) return { to: 'recording', slot: active };
  // The same video, converted: a file that has played somewhere else stays that slot's own.
  if (active && isUnplayable && !active.duration) return { to: 'inPlaceOf', slot: active };
  return { to: signedIn ? 'newSlot' : 'refused' };
}
