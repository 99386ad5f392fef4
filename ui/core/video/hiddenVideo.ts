import { wait } from '../wait';

const METADATA_TIMEOUT_MS = 10_000;
const SEEK_TIMEOUT_MS = 8000;
const FRAME_TIMEOUT_MS = 5000;
const SAME_MOMENT = 0.001;
/** A hidden page shows no frames, and a seek inside one frame no new one. */
const LATEST_PICTURE_MS = 250;
const LONGEST_FRAME = 0.5;

/** False when the media fails, takes too long, or nobody waits any more. */
export function waitForMediaEvent(
  media: HTMLMediaElement,
  event: string,
  timeoutMs: number,
  signal?: AbortSignal,
): Promise<boolean> {
  return new Promise((resolve) => {
    const done = new AbortController();
    const finish = (came: boolean) => {
      done.abort();
      clearTimeout(timer);
      resolve(came);
    };
    const timer = setTimeout(() => finish(false), timeoutMs);
    media.addEventListener(event, () => finish(true), { signal: done.signal });
    media.addEventListener('error', () => finish(false), { signal: done.signal });
    signal?.addEventListener('abort', () => finish(false), { signal: done.signal });
    if (signal?.aborted) finish(false);
  });
}

/** On a busy machine the picture follows the end of a seek: until then a canvas gets the frame of before. */
function watchForPicture(video: HTMLVideoElement, seconds: number) {
  let request = 0;
  const shown = new Promise<void>((resolve) => {
    if (!video.requestVideoFrameCallback) return resolve();
    const look = () => {
      request = video.requestVideoFrameCallback((_now, { mediaTime }) =>
        Math.abs(mediaTime - seconds) < LONGEST_FRAME ? resolve() : look(),
      );
    };
    look();
  });
  return { shown, stop: () => video.cancelVideoFrameCallback?.(request) };
}

/** True once the video shows the frame of this second. */
export async function seekVideoTo(
  video: HTMLVideoElement,
  seconds: number,
  signal?: AbortSignal,
): Promise<boolean> {
  const hasFrame = video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;
  if (hasFrame && Math.abs(video.currentTime - seconds) <= SAME_MOMENT) return true;
  // Some seeks end at once.
  const seeked = waitForMediaEvent(video, 'seeked', SEEK_TIMEOUT_MS, signal);
  const picture = watchForPicture(video, seconds);
  video.currentTime = seconds;
  const hasSeeked = await seeked;
  if (hasSeeked) await Promise.race([picture.shown, wait(LATEST_PICTURE_MS)]);
  picture.stop();
  return hasSeeked;
}

/**
 * A second element with the same video, which moves without the one on screen. It has no `data-analysis-video`: whoever looks
 * for the match video must not find it. Browsers decode nothing that is not on the page, so it is there, and is not seen.
 */
export async function openHiddenCopy(
  { src, crossOrigin }: Pick<HTMLVideoElement, 'src' | 'crossOrigin'>,
  seconds: number,
  signal?: AbortSignal,
): Promise<{ copy: HTMLVideoElement; isOpen: boolean; close: () => void }> {
  const copy = document.createElement('video');
  Object.assign(copy, { muted: true, playsInline: true, preload: 'auto' });
  copy.crossOrigin = crossOrigin;
  copy.ariaHidden = 'true';
  copy.style.cssText =
    'position:fixed;left:0;top:0;width:2px;height:2px;opacity:0.01;z-index:-1;pointer-events:none';
  copy.src = src;
  document.body.append(copy);
  const close = () => {
    copy.pause();
    // Without these two steps the element keeps the file open.
    copy.removeAttribute('src');
    copy.load();
    copy.remove();
  };
  const hasSize =
    copy.readyState >= HTMLMediaElement.HAVE_METADATA ||
    (await waitForMediaEvent(copy, 'loadedmetadata', METADATA_TIMEOUT_MS, signal));
  const isOpen = hasSize && (await seekVideoTo(copy, seconds, signal));
  if (isOpen && copy.readyState < HTMLMediaElement.HAVE_CURRENT_DATA) {
    await waitForMediaEvent(copy, 'loadeddata', FRAME_TIMEOUT_MS, signal);
  }
  return { copy, isOpen, close };
}

/**
 * Plays on to the first frame at or behind this second, and answers where that frame lies; null where the video does not play.
 * Browsers without `requestVideoFrameCallback` do not tell which frame they show.
 */
export async function playVideoTo(
  video: HTMLVideoElement,
  seconds: number,
  signal?: AbortSignal,
): Promise<number | null> {
  if (!video.requestVideoFrameCallback) return null;
  try {
    await video.play();
  } catch {
    return null;
  }
  return new Promise((resolve) => {
    let request = 0;
    const finish = (mediaTime: number | null) => {
      video.cancelVideoFrameCallback(request);
      clearTimeout(timer);
      signal?.removeEventListener('abort', stop);
      video.removeEventListener('ended', stop);
      resolve(mediaTime);
    };
    const stop = () => finish(null);
    const timer = setTimeout(stop, FRAME_TIMEOUT_MS);
    signal?.addEventListener('abort', stop);
    video.addEventListener('ended', stop);
    const look = () => {
      request = video.requestVideoFrameCallback((_now, { mediaTime }) =>
        mediaTime >= seconds - SAME_MOMENT ? finish(mediaTime) : look(),
      );
    };
    look();
  });
}
