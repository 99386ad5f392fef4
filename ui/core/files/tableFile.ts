export interface TableQuestion {
  fileName: string;
  bytes: Uint8Array;
  mostRows: number;
}
/** The first answer is that reading has begun: the worker's code may come over a slow line. */
export type TableAnswer = { begun: true } | { rows: unknown[][] } | { error: Error };

/** Tables have some kilobytes; a film picked by mistake must not fill the memory. */
export const LARGEST_TABLE_BYTES = 20 * 1024 * 1024;
/** Nor may a small file that unpacks to gigabytes. */
const LONGEST_READ_MS = 5000;

/** The cells of a CSV, text or Excel file, read in a worker that ends with it. */
export async function readTable(file: File, mostRows: number): Promise<unknown[][]> {
  if (file.size > LARGEST_TABLE_BYTES) throw new Error('The file is too large for a table');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const worker = new Worker(new URL('./tableWorker.ts', import.meta.url), { type: 'module' });
  let limit: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<TableAnswer>) => {
        if ('rows' in data) resolve(data.rows);
        else if ('error' in data) reject(data.error);
        else limit = setTimeout(reject, LONGEST_READ_MS, new Error('The file takes too long to read'));
      };
      worker.onerror = ({ message }) => reject(new Error(message));
      worker.postMessage({ fileName: file.name, bytes, mostRows } satisfies TableQuestion, [bytes.buffer]);
    });
  } finally {
    clearTimeout(limit);
    worker.terminate();
  }
}
