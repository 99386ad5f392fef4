/*
 * Takes a video from the picker or a drop, checks its kind, hands it to the video source and puts
 * the match on pause at zero. Whether it plays is known only later, when the element reports its
 * metadata or an error, and those handlers set the source status. A ref carries the chosen file
 * across that gap.
 */
import { type DragEvent, type SyntheticEvent, useRef, useState } from 'react';
import { useFilePicker } from '../../core/controls/useFilePicker';
import { showNotice } from '../../core/texts/notice';
import { useMatchOperations } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { isVideoFile } from '../videos/videoFiles';

/** Loading a video into the player, by a file picker or by dropping the file on the picture. */
export function useVideoFile(takesFiles: boolean) {
  const { videoSrc, sourceStatus, setSourceStatus, setVideoFile } = useVideoSource();
  const { setIsPlaying, setCurrentTime } = useMatchOperations();
  const [openPicker, pickerInput] = useFilePicker('video/*', loadVideoFile);
  // Returned only together with canDrop: once dropping is no longer possible, the handlers that
  // would reset this flag are gone.
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  // Set only by a file chosen here, so a video that loads by another way brings no success notice,
  // and a chosen one brings it once.
  const picked = useRef<File>(null);
  const hasFailed = sourceStatus === 'lost' || sourceStatus === 'unplayable';
  // A video that plays can't be replaced by a drop; one that failed can.
  const canDrop = takesFiles && (!videoSrc || hasFailed);

  function loadVideoFile(file: File | undefined) {
    // A drop of something other than files, such as text, gives undefined here.
    if (!file) return;
    if (!isVideoFile(file)) {
      showNotice({
        kind: 'error',
        en: 'Invalid file',
        ar: 'ملف غير صالح',
        detail: { en: 'Please upload a video file (MP4, WebM, etc.)', ar: 'ارفع فيديو (MP4, WebM, …)' },
      });
      return;
    }
    setVideoFile(file);
    setIsPlaying(false);
    setCurrentTime(0);
    picked.current = file;
  }

  return {
    hasFailed,
    onLoadedMetadata({ currentTarget }: SyntheticEvent<HTMLVideoElement>) {
      // Of some kinds of video only the sound can be played.
      if (currentTarget.videoWidth === 0) return setSourceStatus('unplayable');
      setSourceStatus('plays');
      if (!picked.current) return;
      showNotice({
        kind: 'success',
        en: 'Video loaded — you can draw now',
        ar: 'تم تحميل الفيديو — يمكنك الرسم مباشرة',
        quote: picked.current.name,
      });
      picked.current = null;
    },
    onError({ currentTarget: { error } }: SyntheticEvent<HTMLVideoElement>) {
      // Forgotten, so that a later video is not announced under this name.
      picked.current = null;
      console.warn('[video] does not play', error?.code, error?.message);
      // Only a network error counts as lost; every other error, or none given, counts as
      // unplayable.
      setSourceStatus(error && error.code === error.MEDIA_ERR_NETWORK ? 'lost' : 'unplayable');
    },
    isDraggedOver: isDraggedOver && canDrop,
    openPicker,
    pickerInput,
    dropHandlers: canDrop
      ? {
          onDragOver(event: DragEvent) {
            // Without this the browser refuses the drop.
            event.preventDefault();
            setIsDraggedOver(true);
          },
          onDragLeave: () => setIsDraggedOver(false),
          onDrop(event: DragEvent) {
            // Keeps the browser from opening the file in place of the page.
            event.preventDefault();
            setIsDraggedOver(false);
            loadVideoFile(event.dataTransfer.files[0]);
          },
        }
      : {},
  };
}
