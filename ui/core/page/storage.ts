/** "local" outlives the window, "session" ends with it. */
type Area = 'local' | 'session';

// Even naming the store can throw, for instance when the browser blocks site data.
const store = (area: Area) => (area === 'local' ? window.localStorage : window.sessionStorage);

export function readStored(key: string, area: Area = 'local'): string | null {
  try {
    return store(area).getItem(key);
  } catch {
    return null;
  }
}

/** False when the browser refuses: storage is blocked or full. */
export function writeStored(key: string, value: string, area: Area = 'local'): boolean {
  try {
    store(area).setItem(key, value);
    return true;
  } catch {
    return false;
  }
}

export function removeStored(key: string, area: Area = 'local') {
  try {
    store(area).removeItem(key);
  } catch {
    // Nothing was stored where storage is blocked.
  }
}

/** False outside of a browser, and in one that blocks site data. */
export function canStore(): boolean {
  const probe = 'zv_can_store';
  const isStored = writeStored(probe, '1');
  removeStored(probe);
  return isStored;
}

/** Null when nothing is stored or the text is not JSON. */
export function readJson(key: string, area: Area = 'local'): unknown {
  try {
    return JSON.parse(readStored(key, area) ?? 'null');
  } catch {
    return null;
  }
}

/** Empty where storage is blocked. */
export function storedKeys(area: Area = 'local'): string[] {
  try {
    return Object.keys(store(area));
  } catch {
    return [];
  }
}
