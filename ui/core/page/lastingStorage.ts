/**
 * On a full disk a browser throws away what pages have stored, unsent tags and videos included, unless it has agreed
 * to keep it. Some ask the user, so ask when there is something to keep.
 */
export async function askForLastingStorage(): Promise<boolean> {
  try {
    return await navigator.storage.persist();
  } catch {
    // Pages that are not served securely can't ask.
    return false;
  }
}
