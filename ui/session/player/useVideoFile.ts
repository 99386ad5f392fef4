import {
  type ChangeEvent,
  type DragEvent,
  type SyntheticEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { dismissNotice, showNotice } from '../../core/texts/notice';
import { useMatchOperations } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { isVideoFile } from '../videos/videoFiles';

/** A file that went away with its disk, or one of a kind that does not play. */
export type VideoFailure = 'lost' | 'unplayable';

const LOADED_NOTICE = 'video-loaded';

/** Loading a video into the player, by a file picker or by dropping the file on the picture. */
export function useVideoFile(takesFiles: boolean) {
  const { videoSrc, videoFile, setVideoFile } = useVideoSource();
  const { setIsPlaying, setCurrentTime } = useMatchOperations();
  const input = useRef<HTMLInputElement>(null);
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const [failure, setFailure] = useState<VideoFailure | null>(null);
  const canDrop = takesFiles && (!videoSrc || failure !== null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another source may play, and the same one when it is picked again
  useLayoutEffect(() => setFailure(null), [videoSrc, videoFile]);

  function loadVideoFile(file: File | undefined) {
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
    showNotice({
      kind: 'success',
      en: 'Video loaded — you can draw now',
      ar: 'تم تحميل الفيديو — يمكنك الرسم مباشرة',
      id: LOADED_NOTICE,
      quote: file.name,
    });
  }

  return {
    failure,
    onError({ currentTarget: { error } }: SyntheticEvent<HTMLVideoElement>) {
      dismissNotice(LOADED_NOTICE);
      setFailure(error && error.code === error.MEDIA_ERR_NETWORK ? 'lost' : 'unplayable');
    },
    isDraggedOver: isDraggedOver && canDrop,
    openPicker: () => input.current?.click(),
    pickerProps: {
      ref: input,
      type: 'file',
      accept: 'video/*',
      hidden: true,
      onChange({ currentTarget }: ChangeEvent<HTMLInputElement>) {
        const file = currentTarget.files?.[0];
        // The same file can be picked again.
        currentTarget.value = '';
        loadVideoFile(file);
      },
    },
    dropHandlers: canDrop
      ? {
          onDragOver(event: DragEvent) {
            event.preventDefault();
            setIsDraggedOver(true);
          },
          onDragLeave: () => setIsDraggedOver(false),
          onDrop(event: DragEvent) {
            event.preventDefault();
            setIsDraggedOver(false);
            loadVideoFile(event.dataTransfer.files[0]);
          },
        }
      : {},
  };
}
