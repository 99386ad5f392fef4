/*
 * Paints the current video frame and the drawings onto one offscreen canvas, saves it as a PNG and
 * reports the outcome in a notice.
 */
import { saveFileToDevice } from '../../core/files/saveToDevice';
import { errorMessage } from '../../core/texts/errors';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';

/** Saves the frame in sight with its drawings, in the size of the video. */
export async function saveAnalysisScreenshot(takeDrawings: () => Promise<ImageBitmap> | undefined) {
  const video = document.querySelector<HTMLVideoElement>('video[data-analysis-video=true]');
  // Below readyState 2 the video has no frame data for its current position, and a width of 0
  // would give an empty canvas.
  if (!video?.videoWidth || video.readyState < 2) {
    return showNotice({ kind: 'error', ...inBothLanguages('glintVideoNotReady') });
  }
  try {
    const picture = new OffscreenCanvas(video.videoWidth, video.videoHeight);
    const ctx = picture.getContext('2d')!;
    // Painted before the await, so a playing video cannot move on to another frame while the
    // drawings are prepared.
    ctx.drawImage(video, 0, 0);
    const drawings = await takeDrawings();
    if (drawings) ctx.drawImage(drawings, 0, 0, picture.width, picture.height);
    const image = await picture.convertToBlob({ type: 'image/png' });
    const result = await saveFileToDevice(image, `glint-frame-${Date.now()}.png`);
    // Cancelling is the user's choice, so it gets no notice.
    if (result !== 'cancelled') showNotice({ kind: 'success', ...inBothLanguages('glintScreenshotSaved') });
  } catch (error) {
    showNotice({
      kind: 'error',
      en: 'Screenshot not saved',
      ar: 'تعذّر حفظ اللقطة',
      quote: errorMessage(error),
    });
  }
}
