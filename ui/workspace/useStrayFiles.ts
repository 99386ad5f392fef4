/*
 * Catches files dropped anywhere in the window that no drop target has taken, and answers with a
 * notice instead of letting the browser open them. The listeners sit on the window, where events
 * arrive after the elements below have handled them. The notice depends on the video state at the
 * moment of the drop.
 */
import { useEffect } from 'react';
import { isolated } from '../core/texts/direction';
import { type Notice, showNotice } from '../core/texts/notice';
import { MOST_VIDEOS, ordinaryVideos } from '../session/videos/matchVideos';
import { useVideoStore, type VideoStore } from '../session/videos/VideoSourceProvider';
import { shownVideoLabel } from '../session/videos/videoLabels';

/** A file dropped beside its target would open in place of the application. It is told where it belongs. */
export function useStrayFiles() {
  const { state } = useVideoStore();
  useEffect(() => {
    // A target that accepted the event has already prevented its default. Dragged text or links
    // carry no 'Files' type and keep their normal behaviour.
    const isStray = ({ defaultPrevented, dataTransfer }: DragEvent) =>
      !defaultPrevented && dataTransfer?.types.includes('Files');
    // Browsers fire drop only where dragover was cancelled.
    const onDragOver = (event: DragEvent) => isStray(event) && event.preventDefault();
    const onDrop = (event: DragEvent) => {
      if (!isStray(event)) return;
      event.preventDefault();
      // Read at the drop itself, so the listeners need no renewal when videos change.
      showNotice(whereToDrop(state.get()));
    };
    window.addEventListener('dragover', onDragOver);
    window.addEventListener('drop', onDrop);
    return () => {
      window.removeEventListener('dragover', onDragOver);
      window.removeEventListener('drop', onDrop);
    };
  }, [state]);
}

type Sources = ReturnType<VideoStore['state']['get']>;

function whereToDrop({ videos, activeVideoId, videoSrc }: Sources): Notice {
  // Stays empty when no video is active.
  const menu = videos.find(({ id }) => id === activeVideoId)?.label ?? '';
  if (!videoSrc) {
    return {
      kind: 'info',
      en: 'Nothing was loaded: drop the video on the pitch beside the buttons',
      ar: 'لم يُحمَّل شيء: أفلت الفيديو على الملعب بجانب الأزرار',
    };
  }
  const full = ordinaryVideos(videos).length >= MOST_VIDEOS;
  return {
    kind: 'info',
    en: 'Nothing was loaded: this match has its video',
    ar: 'لم يُحمَّل شيء: لهذه المباراة فيديو',
    detail: full
      ? {
          en: `Two are the most; delete one under “${menu}” at the top first`,
          ar: `الحد الأقصى فيديوهان؛ احذف أحدهما أولاً من «${isolated(shownVideoLabel(menu, 'ar'))}» في الأعلى`,
        }
      : {
          en: `Add a second one under “${menu}” at the top`,
          ar: `أضف فيديو ثانياً من «${isolated(shownVideoLabel(menu, 'ar'))}» في الأعلى`,
        },
  };
}
