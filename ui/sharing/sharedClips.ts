import { backendClient } from '../core/data/backendClient';
import { exportCancelled } from '../session/clips/cancelling';
import { answered, isMissingBackendError, type ShareError, shareError, shareErrorMessage } from './shareApi';

export interface SharedClip {
  id: string;
  event_id: string | null;
  label: string | null;
  start_seconds: number;
  end_seconds: number;
  storage_path: string;
  /** Where the file can be played for some hours; null when the backend gave no address. */
  url: string | null;
}

const ADDRESS_SECONDS = 6 * 60 * 60;
const bucket = () => backendClient.storage.from('shared-clips');

function toClipError(error: { code?: string; message?: string }): ShareError {
  const { message = '' } = error;
  if (isMissingBackendError(error) || message.toLowerCase().includes('bucket not found'))
    return shareError('not_ready');
  // One's own folder is open for each match that the backend knows.
  const isUnknownMatch = message.includes('not_synced') || message.includes('row-level security');
  if (isUnknownMatch) return shareError('not_synced');
  return message.includes('Not shared with you') ? shareError('not_shared') : shareError('failed', message);
}

export const sharedClipErrorMessage = (error: unknown, ar: boolean) =>
  (error as ShareError)?.code === 'not_ready'
    ? ar
      ? 'تحتاج مشاركة المقاطع إلى تحديث قاعدة بيانات الخادم'
      : 'Clip sharing needs the server SQL migration applied'
    : shareErrorMessage(error, ar);

async function signedIn(clips: Omit<SharedClip, 'url'>[]): Promise<SharedClip[]> {
  const paths = clips.map((clip) => clip.storage_path).filter(Boolean);
  const { data } =
    paths.length > 0 ? await bucket().createSignedUrls(paths, ADDRESS_SECONDS) : { data: null };
  const urls = new Map(data?.map(({ path, signedUrl }) => [path, signedUrl || null]));
  return clips.map((clip) => ({ ...clip, url: urls.get(clip.storage_path) ?? null }));
}

export async function listSharedClips(matchId: string): Promise<SharedClip[]> {
  const clips = await answered(backendClient.rpc('share_clip_list', { p_match_id: matchId }), toClipError);
  return Array.isArray(clips) ? signedIn(clips) : [];
}

interface ClipToShare {
  matchId: string;
  eventId: string;
  label: string;
  startSeconds: number;
  endSeconds: number;
  blob: Blob;
  fileName: string;
  /** What is cancelled while it is sent leaves nothing behind. */
  signal?: AbortSignal;
}

/** Sends a clip to those who follow the match. It takes the place of the earlier ones of its event. */
export async function shareClip(clip: ClipToShare): Promise<void> {
  const { matchId, eventId, signal } = clip;
  const { session } = (await backendClient.auth.getSession()).data;
  if (!session) throw shareError('failed', 'Sign in required');
  const earlier = await listSharedClips(matchId).catch(() => []);

  const type = clip.blob.type || 'video/mp4';
  const name = clip.fileName.replace(/[^\w.-]+/g, '_');
  const path = `${session.user.id}/${matchId}/${Date.now()}-${name}`;
  // The client sends the file's own type, whatever it is told.
  const file = clip.blob.type ? clip.blob : new Blob([clip.blob], { type });
  await answered(bucket().upload(path, file, { upsert: false, contentType: type }), toClipError);
  try {
    if (signal?.aborted) throw exportCancelled('Share cancelled');
    await answered(
      backendClient.rpc('share_clip_create', {
        p_match_id: matchId,
        p_event_id: eventId,
        p_label: clip.label,
        p_start: clip.startSeconds,
        p_end: clip.endSeconds,
        p_storage_path: path,
        p_mime: clip.blob.type || null,
        p_size: clip.blob.size,
        p_audience: 'coach',
      }),
      toClipError,
    );
  } catch (error) {
    await bucket().remove([path]);
    throw error;
  }
  for (const old of earlier) {
    if (old.event_id === eventId) await revokeSharedClip(old).catch(() => {});
  }
}

/** For a player whose address has run out; null when there is none. */
export async function freshClipAddress({ storage_path }: Pick<SharedClip, 'storage_path'>) {
  const { data } = await bucket().createSignedUrl(storage_path, ADDRESS_SECONDS);
  return data?.signedUrl ?? null;
}

/** The file may stay behind: nobody finds it without its row. */
export async function revokeSharedClip(clip: Pick<SharedClip, 'id' | 'storage_path'>): Promise<void> {
  await answered(backendClient.rpc('share_clip_revoke', { p_clip_id: clip.id }), toClipError);
  if (clip.storage_path) await bucket().remove([clip.storage_path]);
}
