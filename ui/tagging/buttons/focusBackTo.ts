import { controlReachedByKeys } from '../../core/page/focusByKeys';

/**
 * The ref of a question on a board: when it is answered by keys, the focus goes back to the button that asked, from
 * where the next button is one Tab away. For all others it stays free: Space plays the video.
 */
export const focusBackTo = (buttonId: string | undefined) => (question: HTMLElement | null) => {
  if (!question || !buttonId) return;
  return () => {
    if (!question.contains(document.activeElement)) return;
    queueMicrotask(() => {
      if (question.isConnected) return;
      const button = document.querySelector<HTMLElement>(`[data-main-tag-id="${CSS.escape(buttonId)}"]`);
      if (controlReachedByKeys(button)) button?.focus();
    });
  };
};
