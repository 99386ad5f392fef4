import type { FramePart } from './foregroundRegion';

/** A frame as films keep it: its brightness pixel by pixel, and two colours for each block of four. */
export interface YuvPixels {
  width: number;
  height: number;
  /** The brightness of all pixels, by rows, and then the colours. */
  yuv: Uint8Array;
  /** Where the bluish and the reddish colours begin, how far the next one is, and the next row of them. */
  colors: { blue: number; red: number; step: number; row: number };
  isFullRange: boolean;
  /** How much red and blue count for the brightness. */
  weights: readonly [red: number, blue: number];
}

const HD_WEIGHTS = [0.2126, 0.0722] as const;
const SD_WEIGHTS = [0.299, 0.114] as const;

/** Copies a decoded frame as it is, which takes a fifth of the time of making it red, green and blue; null where it is kept otherwise. */
export async function copyYuvPixels(frame: VideoFrame, used?: YuvPixels | null): Promise<YuvPixels | null> {
  const { format, colorSpace, visibleRect } = frame;
  if ((format !== 'I420' && format !== 'NV12') || !visibleRect) return null;
  const { width, height } = visibleRect;
  const length = frame.allocationSize();
  const yuv = used?.yuv.length === length ? used.yuv : new Uint8Array(length);
  const [luma, blue, red] = await frame.copyTo(yuv);
  if (luma?.offset !== 0 || luma.stride !== width || !blue) return null;
  const isSd = colorSpace.matrix === 'smpte170m' || colorSpace.matrix === 'bt470bg';
  return {
    width,
    height,
    yuv,
    colors: red
      ? { blue: blue.offset, red: red.offset, step: 1, row: blue.stride }
      : { blue: blue.offset, red: blue.offset + 1, step: 2, row: blue.stride },
    isFullRange: colorSpace.fullRange === true,
    weights: isSd ? SD_WEIGHTS : HD_WEIGHTS,
  };
}

/** A part of the frame in red, green, blue and opaque. */
export function rgbaOfYuv(frame: YuvPixels, { left, top, w, h, stride }: FramePart): Uint8ClampedArray {
  const { width, yuv, colors, isFullRange, weights } = frame;
  const [kr, kb] = weights;
  const [black, lumaScale, colorScale] = isFullRange ? [0, 1, 1] : [16, 255 / 219, 255 / 224];
  const redOfRed = 2 * (1 - kr) * colorScale;
  const blueOfBlue = 2 * (1 - kb) * colorScale;
  const greenOfRed = (-kr / (1 - kr - kb)) * redOfRed;
  const greenOfBlue = (-kb / (1 - kr - kb)) * blueOfBlue;
  const rgba = new Uint8ClampedArray(w * h * 4);
  for (let row = 0, to = 0; row < h; row++) {
    const y = top + row * stride;
    const colorRow = (y >> 1) * colors.row;
    for (let column = 0; column < w; column++, to += 4) {
      const x = left + column * stride;
      const color = colorRow + (x >> 1) * colors.step;
      const luma = (yuv[y * width + x]! - black) * lumaScale;
      const blue = yuv[colors.blue + color]! - 128;
      const red = yuv[colors.red + color]! - 128;
      rgba[to] = luma + redOfRed * red;
      rgba[to + 1] = luma + greenOfRed * red + greenOfBlue * blue;
      rgba[to + 2] = luma + blueOfBlue * blue;
      rgba[to + 3] = 255;
    }
  }
  return rgba;
}
