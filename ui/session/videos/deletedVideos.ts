import { type DeletedVideo, deletedVideosKey } from '../../../bridge/deletedVideo';
import { isAccountHere } from '../../core/data/accountArrival';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEventRow, MatchVideoRow, RowTime } from '../../core/data/records';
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

export function rememberDeletedVideo(
  matchId: string,
  { id, label, signature, fileName, fileSize }: MatchVideo,
  createdAt: DeletedVideo['createdAt'],
) {
  const others = readDeletedVideos(matchId).filter((deleted) => deleted.id !== id);
  const deleted: DeletedVideo = { id, label, signature, fileName, fileSize, createdAt };
  writeStored(storageKey(matchId), JSON.stringify([...others, deleted]));
}

/**
 * Which slot comes back with a file. `present` are those that the match has: one of them may have come back with another
 * file.
 */
export async function deletedVideoOfFile(
  matchId: string,
  file: File,
  present: readonly MatchVideo[],
): Promise<Pick<DeletedVideo, 'id' | 'label' | 'createdAt'> | undefined> {
  const known = new Set(present.map(({ id }) => id));
  const videos = [...(await deletedElsewhere(matchId)), ...readDeletedVideos(matchId)];
  // The one deleted last is the one whose events the user misses.
  for (const deleted of videos.reverse()) {
    if (!known.has(deleted.id) && (await videoMatchesEntry(file, deleted))) return deleted;
  }
  const id = await unknownSlot(matchId, new Set([...known, ...videos.map((video) => video.id)]));
  return id ? { id } : undefined;
}

/** Who tags on a wrong film notices it before. */
const TAGS_OF_RIGHT_FILM = 20;

const madeAt = ({ created_at }: { created_at?: RowTime | null }) =>
  new Date(created_at ?? Number.NaN).getTime();

/**
 * The slot of events whose video was deleted before the match came to this computer. Nothing tells its file, so the next
 * one that is chosen takes them: on no other would they be seen again. Where the match has a film that was there before its
 * tags, one deleted with few tags was a wrong film, and the next one is none of it.
 */
async function unknownSlot(matchId: string, known: ReadonlySet<string>): Promise<string | undefined> {
  // Slots arrive after their events.
  if (!isAccountHere()) return undefined;
  try {
    const adapter = getDataAdapter();
    const [events, slots] = await Promise.all([
      adapter.select<MatchEventRow>('match_events', { match_id: matchId }, ['video_id', 'created_at']),
      adapter.select<MatchVideoRow>('match_videos', { match_id: matchId }),
    ]);
    const taggedOn = (id: string) => events.filter(({ video_id }) => video_id === id);
    // An import dates its rows back, a millisecond each.
    const hasOwnFilm = slots.some(
      (slot) => madeAt(slot) <= Math.min(...taggedOn(slot.id).map(madeAt)) + events.length,
    );
    const ids = new Set(events.flatMap(({ video_id }) => video_id ?? []));
    const unknown = [...ids].filter(
      (id) => !known.has(id) && (!hasOwnFilm || taggedOn(id).length >= TAGS_OF_RIGHT_FILM),
    );
    const stored = await adapter.selectByIds<MatchVideoRow>('match_videos', unknown);
    return unknown.find((id) => stored.every((video) => video.id !== id));
  } catch (error) {
    console.warn('[video] events without a slot not read', error);
    return undefined;
  }
}

export function forgetDeletedVideo(matchId: string, id: string) {
  const others = readDeletedVideos(matchId).filter((deleted) => deleted.id !== id);
  writeStored(storageKey(matchId), JSON.stringify(others));
}
