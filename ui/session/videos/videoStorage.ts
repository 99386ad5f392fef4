interface StoredVideo {
  file: Blob;
  name: string;
  type: string;
  savedAt: number;
}

const DATABASE = 'zv-match-videos';
const STORE = 'files';

const keyOf = (matchId: string, videoId: string) => `${matchId}:${videoId}`;

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

async function transact<Result>(
  mode: IDBTransactionMode,
  run: (files: IDBObjectStore) => IDBRequest<Result>,
): Promise<Result> {
  const database = await openDatabase();
  try {
    return await new Promise((resolve, reject) => {
      const transaction = database.transaction(STORE, mode);
      const request = run(transaction.objectStore(STORE));
      // A full disk fails the transaction after the request has already succeeded.
      transaction.oncomplete = () => resolve(request.result);
      transaction.onerror = () => reject(transaction.error ?? request.error);
      transaction.onabort = () => reject(transaction.error ?? request.error);
    });
  } finally {
    database.close();
  }
}

export async function storeMatchVideoFile(matchId: string, videoId: string, file: File): Promise<void> {
  const record: StoredVideo = { file, name: file.name, type: file.type, savedAt: Date.now() };
  await transact('readwrite', (files) => files.put(record, keyOf(matchId, videoId)));
}

/** Null when nothing is stored, and on any failure. */
export async function loadMatchVideoFile(matchId: string, videoId: string): Promise<File | null> {
  try {
    const record = await transact<StoredVideo | undefined>('readonly', (files) =>
      files.get(keyOf(matchId, videoId)),
    );
    if (!record) return null;
    if (record.file instanceof File) return record.file;
    return new File([record.file], record.name || 'match.mp4', { type: record.type || 'video/mp4' });
  } catch {
    return null;
  }
}

export async function deleteMatchVideoFile(matchId: string, videoId: string): Promise<void> {
  try {
    await transact('readwrite', (files) => files.delete(keyOf(matchId, videoId)));
  } catch {
    // What can't be opened holds nothing that could be played.
  }
}

/** Everything that the match has stored here; the videos' own files elsewhere on the disk stay. */
export async function deleteMatchVideoFiles(matchId: string): Promise<void> {
  try {
    await transact('readwrite', (files) =>
      files.delete(IDBKeyRange.bound(keyOf(matchId, ''), keyOf(matchId, '\uffff'))),
    );
  } catch {
    // As above.
  }
}
