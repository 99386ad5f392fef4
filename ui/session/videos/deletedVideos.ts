import { type DeletedVideo, deletedVideosKey } from '../../../bridge/deletedVideo';
import { readShellSetting } from '../../core/data/shellSettings';
import { readJson, writeStored } from '../../core/page/storage';
import type { MatchVideo } from './matchVideos';
import { videoMatchesEntry } from './videoSignature';

const storageKey = (matchId: string) => `zv_deleted_videos_${matchId}`;

function readDeletedVideos(matchId: string): DeletedVideo[] {
  const stored = readJson(storageKey(matchId));
  return Array.isArray(stored) ? stored : [];
}

async function deletedElsewhere(matchId: string): Promise<DeletedVideo[]> {
  try {
    return JSON.parse((await readShellSetting(deletedVideosKey(matchId))) ?? '[]');
  } catch (error) {
    console.warn('[video] slots deleted elsewhere not read', error);
    return [];
  }
}

export function rememberDeletedVideo(matchId: string, video: MatchVideo) {
  const { id, label, signature, fileName, fileSize } = video;
  const others = readDeletedVideos(matchId).filter((deleted) => deleted.id !== id);
  writeStored(storageKey(matchId), JSON.stringify([...others, { id, label, signature, fileName, fileSize }]));
}

/** `present` are the slots that the match has: one of them may have come back with another file. */
export async function deletedVideoOfFile(
  matchId: string,
  file: File,
  present: readonly MatchVideo[],
): Promise<DeletedVideo | undefined> {
  const known = new Set(present.map(({ id }) => id));
  const videos = [...(await deletedElsewhere(matchId)), ...readDeletedVideos(matchId)];
  // The one deleted last is the one whose events the user misses.
  for (const deleted of videos.reverse()) {
    if (!known.has(deleted.id) && (await videoMatchesEntry(file, deleted))) return deleted;
  }
  return undefined;
}

export function forgetDeletedVideo(matchId: string, id: string) {
  const others = readDeletedVideos(matchId).filter((deleted) => deleted.id !== id);
  writeStored(storageKey(matchId), JSON.stringify(others));
}
