import { deviceRecords } from '../page/deviceRecords';
import { readStored, removeStored, writeStored } from '../page/storage';

/** The start must not wait long for a browser that has trouble with its database. */
const READ_LIMIT_MS = 2000;

/** Renewed sessions end later. Of two texts this tells the newer one. */
function endOf(session: string | null): number {
  try {
    return JSON.parse(session ?? '').expires_at || 0;
  } catch {
    return 0;
  }
}

/**
 * Where the client keeps the session. The first start after a power cut finds `localStorage` as it was up to a minute
 * before, without a new sign-in or with a session that was renewed since: a copy is on the disk at once.
 */
export function createSessionStore(sessionKey: string) {
  const transact = deviceRecords('zv-session', 'sessions', { durability: 'strict' });
  let writing: Promise<unknown> = Promise.resolve();
  const inTurn = (write: () => Promise<unknown>) => {
    writing = writing.then(write).catch(() => console.warn('[Session] no copy kept'));
  };

  async function restore() {
    const late = new Promise<undefined>((resolve) => setTimeout(resolve, READ_LIMIT_MS));
    const reading = transact<string | undefined>('readonly', (sessions) => sessions.get(sessionKey));
    const copy = await Promise.race([reading, late]).catch(() => undefined);
    if (copy && endOf(copy) > endOf(readStored(sessionKey))) writeStored(sessionKey, copy);
  }
  const restored = restore();

  function removeItem(key: string) {
    removeStored(key);
    if (key === sessionKey) inTurn(() => transact('readwrite', (sessions) => sessions.delete(key)));
  }

  return {
    /** Resolves once `localStorage` has the session, if there is one. */
    ready: () => (readStored(sessionKey) === null ? restored : Promise.resolve()),
    /** Resolves once the copy is gone as well: a page that is loaded anew before that would find it. */
    forget() {
      removeItem(sessionKey);
      return writing;
    },
    storage: {
      async getItem(key: string) {
        await restored;
        return readStored(key);
      },
      setItem(key: string, value: string) {
        writeStored(key, value);
        if (key === sessionKey) inTurn(() => transact('readwrite', (sessions) => sessions.put(value, key)));
      },
      removeItem,
    },
  };
}
