/**
 * Events keep the id of their slot when the slot is deleted. So the match remembers its deleted slots, and a
 * file that comes back gets its old id, and with it its events.
 */
export interface DeletedVideo {
  id: string;
  label?: string;
  signature: string | null;
  fileName: string | null;
  fileSize: number | null;
  /** By it the videos have their order, and with it the halves. */
  createdAt?: string | number | null;
}

/** The setting of the local database with those that other computers have deleted, as a JSON list. */
export const deletedVideosKey = (matchId: string) => `deleted_videos_${matchId}`;

/** The file name of a slot whose live recording is not saved yet: it exists on one computer only. */
export const LIVE_CAMERA_FILE_NAME = 'LIVE_CAMERA';
