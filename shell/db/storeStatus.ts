import type { StoreStatus } from '../../bridge/channels';

/** What the user has to know of the store, for whoever watches it. */
export function createStoreStatus(damagedFile: string | null) {
  let status: StoreStatus = { saveFailure: null, damagedFile };
  let watch = (_: StoreStatus) => {};

  return {
    get: () => status,
    onChange(callback: (status: StoreStatus) => void) {
      watch = callback;
    },
    setSaveFailure(error: unknown) {
      const { code, message } = (error ?? {}) as NodeJS.ErrnoException;
      if (message === status.saveFailure?.message) return;
      status = { ...status, saveFailure: message === undefined ? null : { code, message } };
      watch(status);
    },
  };
}
