const runtime = typeof window === 'undefined' ? undefined : window.zvSettings;

/** The account that no administrator can take rights from: a setting of the deployment, empty without one. */
export const platformOwnerEmail: string = runtime?.ownerEmail || import.meta.env?.VITE_OWNER_EMAIL || '';

const plain = (email?: string | null) => (email ?? '').trim().toLowerCase();

export const isOwnerEmail = (email?: string | null) =>
  platformOwnerEmail !== '' && plain(email) === plain(platformOwnerEmail);
