import { backendClient } from '../core/data/backendClient';

/** Files outlive their clips when a match is deleted: only their owner can remove them. */
export async function removeUnusedClips(): Promise<void> {
  const { data } = await backendClient.rpc('share_unused_files');
  if (Array.isArray(data) && data.length > 0) await backendClient.storage.from('shared-clips').remove(data);
}
