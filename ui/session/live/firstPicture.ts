import { wait } from '../../core/wait';

const LONGEST_OPENING_MS = 3000;

/**
 * When the camera takes the first picture from now on, on the page's own clock: one that has just been opened can need
 * a second. Null where the browser does not tell.
 */
export async function firstPictureMs(stream: MediaStream): Promise<number | null> {
  if (typeof HTMLVideoElement === 'undefined' || !HTMLVideoElement.prototype.requestVideoFrameCallback) {
    return null;
  }
  const video = Object.assign(document.createElement('video'), { muted: true });
  video.srcObject = stream;
  const first = new Promise<number | null>((resolve) => {
    // A busy page hears of a later picture; the time of the medium counts from the first.
    video.requestVideoFrameCallback((_now, { captureTime, mediaTime }) =>
      resolve(captureTime === undefined ? null : captureTime - mediaTime * 1000),
    );
  });
  video.play().catch(() => {});
  const firstMs = await Promise.race([first, wait(LONGEST_OPENING_MS).then(() => null)]);
  video.srcObject = null;
  return firstMs;
}
