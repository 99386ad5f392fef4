export const exportCancelled = (message = 'Export cancelled') =>
  Object.assign(new Error(message), { name: 'ExportCancelledError' });

/** Whoever stops an export, and whatever it was doing at that moment: the user wanted it, so it is no failure. */
export function isExportCancelled(error: unknown): boolean {
  const { name, message } = Object(error) as { name?: unknown; message?: unknown };
  return (
    name === 'ExportCancelledError' || name === 'AbortError' || /cancell?ed/i.test(String(message ?? ''))
  );
}

export function throwIfCancelled(signal?: AbortSignal) {
  if (signal?.aborted) throw exportCancelled();
}

export function cancellableDelay(ms: number, signal?: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const cancel = () => {
      clearTimeout(timer);
      reject(exportCancelled());
    };
    const timer = setTimeout(() => {
      signal?.removeEventListener('abort', cancel);
      resolve();
    }, ms);
    if (signal?.aborted) cancel();
    else signal?.addEventListener('abort', cancel, { once: true });
  });
}
