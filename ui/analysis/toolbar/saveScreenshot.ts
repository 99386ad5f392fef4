import { saveFileToDevice } from '../../core/files/saveToDevice';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';

/** Saves the frame in sight with its drawings, in the size of the video. */
export async function saveAnalysisScreenshot() {
  const video = document.querySelector<HTMLVideoElement>('video[data-analysis-video=true]');
  if (!video?.videoWidth || video.readyState < 2) {
    return showNotice({ kind: 'error', ...inBothLanguages('glintVideoNotReady') });
  }
  const picture = Object.assign(document.createElement('canvas'), {
    width: video.videoWidth,
    height: video.videoHeight,
  });
  const ctx = picture.getContext('2d')!;
  ctx.drawImage(video, 0, 0);
  // One canvas for the drawings, and one for what is just being drawn. Both lie on the whole picture.
  for (const drawings of document.querySelectorAll<HTMLCanvasElement>('canvas[data-analysis-drawing=true]')) {
    if (!drawings.hidden) ctx.drawImage(drawings, 0, 0, picture.width, picture.height);
  }
  const image = await new Promise<Blob | null>((resolve) => picture.toBlob(resolve, 'image/png'));
  if (!image) return;
  const result = await saveFileToDevice(image, `glint-frame-${Date.now()}.png`);
  if (result !== 'cancelled') showNotice({ kind: 'success', ...inBothLanguages('glintScreenshotSaved') });
}
