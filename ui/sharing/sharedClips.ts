import { backendClient } from '../core/data/backendClient';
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
