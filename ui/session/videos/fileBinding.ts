import { isLiveVideoEntry, LIVE_CAMERA_FILE_NAME, type MatchVideo } from './matchVideos';

export type FileBinding =
  { to: 'active' | 'other' | 'recording'; slot: MatchVideo } | { to: 'newSlot' } | { to: 'refused' };

export interface PickedFile {
  /** The slots that the file fits, in list order. */
  matching: MatchVideo[];
  active: MatchVideo | undefined;
  signedIn: boolean;
}

/** Which slot a picked file belongs to. */
export function bindingOfFile({ matching, active, signedIn }: PickedFile): FileBinding {
  const slot = matching.find((video) => video.id === active?.id) ?? matching[0];
  if (slot) return { to: slot.id === active?.id ? 'active' : 'other', slot };
  if (active && awaitsRecording(active)) return { to: 'recording', slot: active };
  return { to: signedIn ? 'newSlot' : 'refused' };
}

/** A live slot takes any file as its recording, but only as its first: a recording may exist nowhere else. */
const awaitsRecording = (video: MatchVideo) =>
  isLiveVideoEntry(video) && (!video.fileName || video.fileName === LIVE_CAMERA_FILE_NAME);
