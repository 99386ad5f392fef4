import { showNotice } from '../../core/texts/notice';
import type { VideoPicture } from '../../drawing/canvasToVideo';
import type { Point } from '../../drawing/drawingElement';
import { detectPlayerAt, type FoundPlayer } from '../../drawing/players/detectPlayer';
import type { PlayersFrame } from '../../drawing/players/foregroundRegion';
import {
  isVideoFrameUnreadable,
  markVideoUnreadable,
  readFramePixels,
} from '../../drawing/players/framePixels';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';

export const UNREADABLE = {
  kind: 'error',
  en: "This video's frames cannot be read (remote source without CORS)",
  ar: 'لا يمكن قراءة لقطات هذا الفيديو (مصدر بعيد لا يسمح بذلك)',
} as const;

/** Drawing goes on without the players; once is enough to say so. */
function noteUnreadable(video: HTMLVideoElement) {
  markVideoUnreadable(video);
  showNotice(UNREADABLE);
}

const hasFrame = (video: HTMLVideoElement | null): video is HTMLVideoElement =>
  Boolean(video?.videoWidth) && video!.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;

/**
 * The frame in sight, to be handed to a worker; whoever gets it closes it. Right after a jump the browser can still give the
 * frame before under the new time: `frameNumber` tells apart what has been shown since.
 */
export function videoPicture(video: HTMLVideoElement | null, frameNumber = 0): VideoPicture | null {
  if (!hasFrame(video) || isVideoFrameUnreadable(video)) return null;
  try {
    const image = new VideoFrame(video);
    const key = `${video.currentSrc}|${image.timestamp}|${frameNumber}`;
    return { image, width: video.videoWidth, height: video.videoHeight, key };
  } catch (error) {
    // A video that is just being changed has no frame either.
    if ((error as Error).name === 'SecurityError') noteUnreadable(video);
    return null;
  }
}

/** Finds players in the frame in sight, which is read when the first one is looked for. */
export function findFeetOnScreen(video: HTMLVideoElement | null): (at: Point) => FoundPlayer | null {
  let frame: PlayersFrame | null | undefined;
  function read(): PlayersFrame | null {
    if (!hasFrame(video) || isVideoFrameUnreadable(video)) return null;
    const pixels = readFramePixels(video, video.videoWidth, video.videoHeight);
    if (!pixels) noteUnreadable(video);
    return pixels && { ...pixels, canvasWidth: CANVAS_WIDTH, canvasHeight: CANVAS_HEIGHT };
  }
  return (at) => {
    frame = frame === undefined ? read() : frame;
    return frame && detectPlayerAt(frame, at);
  };
}
