import { fetchOwnerEmail } from './adminApi';

const runtime = typeof window === 'undefined' ? undefined : window.zvSettings;

/** The account that no administrator can take rights from: as the backend names it, else a setting of the deployment. */
let platformOwnerEmail: string = runtime?.ownerEmail || import.meta.env?.VITE_OWNER_EMAIL || '';

/** Pages in a browser have no such setting, for anybody could read it there. */
export async function learnOwner(): Promise<void> {
  platformOwnerEmail = (await fetchOwnerEmail()) ?? platformOwnerEmail;
}

const plain = (email?: string | null) => (email ?? '').trim().toLowerCase();

export const isOwnerEmail = (email?: string | null) =>
  platformOwnerEmail !== '' && plain(email) === plain(platformOwnerEmail);
