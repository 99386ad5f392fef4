import { readJson, writeStored } from '../../core/page/storage';
import type { MatchVideo } from './matchVideos';
import { videoMatchesEntry } from './videoSignature';

/**
 * Events keep the id of their slot when the slot is deleted. So the match remembers its deleted slots, and a
 * file that comes back gets its old id, and with it its events.
 */
export interface DeletedVideo extends Pick<MatchVideo, 'id' | 'signature' | 'fileName' | 'fileSize'> {
  label?: string;
}

const storageKey = (matchId: string) => `zv_deleted_videos_${matchId}`;

function readDeletedVideos(matchId: string): DeletedVideo[] {
  const stored = readJson(storageKey(matchId));
  return Array.isArray(stored) ? stored : [];
}

export function rememberDeletedVideo(matchId: string, video: MatchVideo) {
  const { id, label, signature, fileName, fileSize } = video;
  const others = readDeletedVideos(matchId).filter((deleted) => deleted.id !== id);
  writeStored(storageKey(matchId), JSON.stringify([...others, { id, label, signature, fileName, fileSize }]));
}

export async function deletedVideoOfFile(matchId: string, file: File): Promise<DeletedVideo | undefined> {
  // The one deleted last is the one whose events the user misses.
  for (const deleted of readDeletedVideos(matchId).reverse()) {
    if (await videoMatchesEntry(file, deleted)) return deleted;
  }
  return undefined;
}

export function forgetDeletedVideo(matchId: string, id: string) {
  const others = readDeletedVideos(matchId).filter((deleted) => deleted.id !== id);
  writeStored(storageKey(matchId), JSON.stringify(others));
}
