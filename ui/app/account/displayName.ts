import { backendClient } from '../../core/data/backendClient';

const profiles = () => backendClient.from('profiles');

/** A user who has no profile yet has the name given at sign-up, if any. */
export async function readDisplayName(userId: string): Promise<string> {
  const { data, error } = await profiles().select('display_name').eq('user_id', userId).maybeSingle();
  if (error) throw error;
  if (data) return data.display_name ?? '';
  const { data: signedIn } = await backendClient.auth.getSession();
  return signedIn.session?.user.user_metadata.display_name ?? '';
}

export async function saveDisplayName(userId: string, name: string) {
  const { data: profile, error: unread } = await profiles().select('id').eq('user_id', userId).maybeSingle();
  if (unread) throw unread;
  const { error } = profile
    ? await profiles().update({ display_name: name }).eq('user_id', userId)
    : await profiles().insert({ user_id: userId, display_name: name });
  if (error) throw error;
  // Mails greet with this copy. The profile is what counts, so a refusal here is no failure.
  await backendClient.auth.updateUser({ data: { display_name: name } });
}
