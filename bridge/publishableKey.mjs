// No TypeScript: the script that makes the desktop folder runs without a build.

/**
 * Every page and every desktop gets this key. Fails for one that goes past all row rules.
 * @param {string} key
 */
export function publishableKey(key) {
  if (!key.trim().startsWith('sb_secret_') && roleOf(key) !== 'service_role') return key;
  throw new Error(
    'ZV_BACKEND_KEY holds a secret key, which anybody could read there. The publishable key of the project belongs there (sb_publishable_...).',
  );
}

/** Older keys are tokens that name their role. */
function roleOf(key) {
  try {
    return JSON.parse(Buffer.from(key.split('.')[1], 'base64url').toString()).role;
  } catch {
    return undefined;
  }
}
