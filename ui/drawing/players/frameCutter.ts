import type { VideoPicture } from '../canvasToVideo';
import type { DrawElementOptions } from '../render/stage';
import { createPlayerCutter } from './cutOutPlayer';
import type { FramePixels } from './foregroundRegion';
import { copyFramePixels } from './framePixels';

/** Finds the players of decoded frames. A frame that stands still is read once, however often its drawings are drawn. */
export function createFrameCutter() {
  const cutPlayers = createPlayerCutter();
  let last: { key: string; pixels: FramePixels | null } | null = null;
  return async (picture: VideoPicture): Promise<DrawElementOptions['cutOutPlayers']> => {
    const { image, width, height, key = '' } = picture;
    if (last?.key !== key) {
      last = { key, pixels: await copyFramePixels(image as VideoFrame, width, height, last?.pixels) };
    }
    return last.pixels ? cutPlayers(last.pixels, key) : undefined;
  };
}
