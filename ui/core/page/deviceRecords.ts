function open(database: string, store: string): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(database, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(store);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

/**
 * The browser's own database, for files, and for what must outlive the browser's sudden end: `localStorage` reaches the
 * disk up to a minute late.
 */
export const deviceRecords =
  (databaseName: string, storeName: string, options?: IDBTransactionOptions) =>
  async <Result>(
    mode: IDBTransactionMode,
    run: (records: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<Result> => {
    const database = await open(databaseName, storeName);
    try {
      return await new Promise((resolve, reject) => {
        const transaction = database.transaction(storeName, mode, options);
        const request = run(transaction.objectStore(storeName));
        // A full disk fails the transaction after the request has already succeeded.
        transaction.oncomplete = () => resolve(request.result);
        transaction.onerror = () => reject(transaction.error ?? request.error);
        transaction.onabort = () => reject(transaction.error ?? request.error);
      });
    } finally {
      database.close();
    }
  };
