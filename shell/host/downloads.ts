import { dirname, join } from 'node:path';
import type { Devtools } from './devtools';

const LONGEST_WAIT_MS = 20_000;

/**
 * Lets the page's next download go into the folder of `path`, under a name of the browser's own. Gives a function that
 * waits for its end and answers where it lies.
 */
export async function expectDownload(devtools: Devtools, path: string): Promise<() => Promise<string>> {
  const downloadPath = dirname(path);
  let stopWaiting = () => {};
  const downloaded = new Promise<string>((resolve, reject) => {
    let expected: string | undefined;
    const timer = setTimeout(
      () => expected ?? reject(new Error('The download did not begin')),
      LONGEST_WAIT_MS,
    );
    const stops = [
      devtools.on('Browser.downloadWillBegin', ({ guid }) => {
        expected ??= guid;
      }),
      devtools.on('Browser.downloadProgress', ({ guid, state }) => {
        if (guid !== expected) return;
        if (state === 'completed') resolve(join(downloadPath, guid));
        if (state === 'canceled') reject(new Error('The file could not be written'));
      }),
    ];
    stopWaiting = () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  });
  // Whoever asked may be gone before the end.
  downloaded.catch(() => {});
  await devtools.send('Browser.setDownloadBehavior', {
    behavior: 'allowAndName',
    downloadPath,
    eventsEnabled: true,
  });
  return async () => {
    try {
      return await downloaded;
    } finally {
      stopWaiting();
      await devtools.send('Browser.setDownloadBehavior', { behavior: 'default' }).catch(() => {});
    }
  };
}
