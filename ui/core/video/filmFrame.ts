type Canvas = HTMLCanvasElement | OffscreenCanvas;

/**
 * What a canvas shows, as a picture for a film. Of a canvas itself browsers write into the film that its colours reach from 0 to
 * 255, but encode them from 16 to 235: players then show everything pale. Create its context for frequent reads.
 */
export function filmFrame(canvas: Canvas): VideoFrame {
  const { width, height } = canvas;
  const ctx = canvas.getContext('2d') as CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;
  const { data } = ctx.getImageData(0, 0, width, height);
  const init = {
    format: 'RGBX',
    codedWidth: width,
    codedHeight: height,
    timestamp: 0,
    colorSpace: { primaries: 'bt709', transfer: 'bt709', matrix: 'bt709', fullRange: false },
    // Known to all browsers that know the rest, but not yet to the types.
    transfer: [data.buffer],
  } satisfies VideoFrameBufferInit & { transfer: ArrayBufferLike[] };
  return new VideoFrame(data, init);
}
