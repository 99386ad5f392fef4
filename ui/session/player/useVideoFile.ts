import { type ChangeEvent, type DragEvent, useLayoutEffect, useRef, useState } from 'react';
import { toast } from 'sonner';
import { usePick } from '../../core/lang';
import { useMatchData } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { isVideoFile } from '../videos/videoFiles';

const LOADED_NOTICE = 'video-loaded';

/** Loading a video into the player, by a file picker or by dropping the file on the picture. */
export function useVideoFile(takesFiles: boolean) {
  const pick = usePick();
  const { videoSrc, setVideoFile } = useVideoSource();
  const { setIsPlaying, setCurrentTime } = useMatchData();
  const input = useRef<HTMLInputElement>(null);
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const [isUnplayable, setIsUnplayable] = useState(false);
  const canDrop = takesFiles && (!videoSrc || isUnplayable);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another source may play
  useLayoutEffect(() => setIsUnplayable(false), [videoSrc]);

  function loadVideoFile(file: File | undefined) {
    if (!file) return;
    if (!isVideoFile(file)) {
      toast.error(pick('Invalid file', 'ملف غير صالح'), {
        description: pick('Please upload a video file (MP4, WebM, etc.)', 'ارفع فيديو (MP4, WebM, …)'),
      });
      return;
    }
    setVideoFile(file);
    setIsPlaying(false);
    setCurrentTime(0);
    toast.success(pick('Video loaded — you can draw now', 'تم تحميل الفيديو — يمكنك الرسم مباشرة'), {
      id: LOADED_NOTICE,
      description: file.name,
    });
  }

  return {
    isUnplayable,
    onUnplayable() {
      toast.dismiss(LOADED_NOTICE);
      setIsUnplayable(true);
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
