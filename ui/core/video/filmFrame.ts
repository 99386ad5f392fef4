/**
 * What a canvas shows, as a picture for a film. Of a canvas itself browsers write into the film that its colours reach from 0 to
 * 255, but encode them from 16 to 235: players then show everything pale.
 */
export async function filmFrame(canvas: HTMLCanvasElement | OffscreenCanvas): Promise<VideoFrame> {
  const { width, height } = canvas;
  const frame = new VideoFrame(canvas, { timestamp: 0 });
  const pixels = new Uint8Array(width * height * 4);
  try {
    await frame.copyTo(pixels, { format: 'RGBX' });
  } catch {
    // Older browsers do not copy the frames of a canvas.
    return frame;
  }
  frame.close();
  const init = {
    ...{ format: 'RGBX', codedWidth: width, codedHeight: height, timestamp: 0 },
    colorSpace: { primaries: 'bt709', transfer: 'bt709', matrix: 'bt709', fullRange: false },
    // Known to all browsers that know the rest, but not yet to the types.
    transfer: [pixels.buffer],
  } satisfies VideoFrameBufferInit & { transfer: ArrayBuffer[] };
  return new VideoFrame(pixels, init);
}
