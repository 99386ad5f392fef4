import { expect, test, vi } from 'vitest';
import { copyFramePixels } from './framePixels';
import { copyYuvPixels, rgbaOfYuv } from './yuvPixels';

/** Two blocks of four pixels side by side, as a decoder hands them out. */
function decoded(format: string, bytes: number[], colorSpace: Partial<VideoColorSpaceInit>): VideoFrame {
  const colors =
    format === 'I420'
      ? [
          { offset: 8, stride: 2 },
          { offset: 10, stride: 2 },
        ]
      : [{ offset: 8, stride: 4 }];
  return {
    format,
    colorSpace,
    visibleRect: { width: 4, height: 2 },
    allocationSize: () => bytes.length,
    copyTo: async (to: Uint8Array) => {
      to.set(bytes);
      return [{ offset: 0, stride: 4 }, ...colors];
    },
  } as unknown as VideoFrame;
}

const rows = (left: number, right: number) => [left, left, right, right, left, left, right, right];

// The bytes are what the standards give for pure red and pure green.
test.each([
  ['HD in planes', 'I420', { matrix: 'bt709' }, [...rows(63, 173), 102, 42, 240, 26]],
  ['HD in pairs', 'NV12', { matrix: 'bt709' }, [...rows(63, 173), 102, 240, 42, 26]],
  ['SD', 'I420', { matrix: 'smpte170m' }, [...rows(81, 145), 90, 54, 240, 34]],
  ['the full range', 'I420', { matrix: 'smpte170m', fullRange: true }, [...rows(76, 150), 85, 44, 255, 21]],
] as const)('colours of a frame in %s', async (_name, format, colorSpace, bytes) => {
  const frame = await copyYuvPixels(decoded(format, [...bytes], colorSpace as VideoColorSpaceInit));
  const rgba = rgbaOfYuv(frame!, { left: 1, top: 1, w: 2, h: 1, stride: 1 });
  [255, 0, 0, 255, 0, 255, 0, 255].forEach((value, i) => {
    expect(Math.abs(rgba[i]! - value)).toBeLessThan(4);
  });
});

test('every other pixel of a part, and no frame that is kept in another way', async () => {
  const bytes = [16, 50, 100, 150, 20, 60, 110, 160, 128, 128, 128, 128];
  const frame = await copyYuvPixels(decoded('I420', bytes, { fullRange: true }));
  const grey = rgbaOfYuv(frame!, { left: 1, top: 0, w: 2, h: 1, stride: 2 });
  expect([...grey]).toEqual([50, 50, 50, 255, 150, 150, 150, 255]);
  expect(await copyYuvPixels(decoded('I420P10', bytes, {}))).toBeNull();
});

test('a film that is turned is read as it is shown, not as its frames lie', async () => {
  const upright = new Uint8ClampedArray(32);
  class Canvas {
    getContext = () => ({ canvas: this, drawImage: () => {}, getImageData: () => ({ data: upright }) });
  }
  vi.stubGlobal('OffscreenCanvas', Canvas);
  const frame = decoded('I420', [...rows(63, 173), 102, 42, 240, 26], {});
  expect(await copyFramePixels({ ...frame, rotation: 0 } as VideoFrame, 4, 2)).toHaveProperty('yuv');
  expect(await copyFramePixels({ ...frame, rotation: 180 } as VideoFrame, 4, 2)).toHaveProperty(
    'rgba',
    upright,
  );
  vi.unstubAllGlobals();
});
