const PROBE_TIMEOUT_MS = 8000;

/** The file's length in seconds, to the millisecond; 0 when the browser can't tell, or plays its sound only. */
export function probeVideoDuration(file: File): Promise<number> {
  return new Promise((resolve) => {
    const url = URL.createObjectURL(file);
    const video = document.createElement('video');

    const finish = (seconds: number) => {
      clearTimeout(timer);
      video.onloadedmetadata = null;
      video.onerror = null;
      URL.revokeObjectURL(url);
      // Without these two steps the element keeps the file open.
      video.removeAttribute('src');
      video.load();
      resolve(seconds);
    };
    const timer = setTimeout(() => finish(0), PROBE_TIMEOUT_MS);

    video.preload = 'metadata';
    video.muted = true;
    video.onloadedmetadata = () =>
      finish(
        video.videoWidth && Number.isFinite(video.duration) ? Math.round(video.duration * 1000) / 1000 : 0,
      );
    video.onerror = () => finish(0);
    video.src = url;
  });
}
