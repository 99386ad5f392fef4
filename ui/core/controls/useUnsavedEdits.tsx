import { type ReactNode, useEffect } from 'react';
import { registerBusyCheck } from '../page/busyCheck';
import { isDesktop } from '../page/desktop';
import { onParting } from '../page/leaving';
import { usePick } from '../texts/lang';
import { useConfirm } from './useConfirm';

/**
 * For a form that can hold minutes of typing: it is left only once the user has agreed. The screen calls the first
 * value before it closes, and draws the second somewhere.
 */
export function useUnsavedEdits(hasEdits: boolean): [mayLeave: () => Promise<boolean>, question: ReactNode] {
  const pick = usePick();
  const [ask, question] = useConfirm();
  const mayLeave = async () =>
    !hasEdits ||
    ask({
      title: pick('Leave without saving?', 'المغادرة دون حفظ؟'),
      text: pick('What you have typed here will be lost.', 'سيضيع ما كتبته هنا.'),
      confirmLabel: pick('Leave', 'مغادرة'),
      danger: true,
    });
  useEffect(() => onParting(mayLeave));

  useEffect(() => {
    if (!hasEdits) return;
    const stop = registerBusyCheck(() => true);
    const hold = (event: Event) => event.preventDefault();
    // The shell answers the browser's question itself, and could then never close its window.
    if (!isDesktop()) window.addEventListener('beforeunload', hold);
    return () => {
      stop();
      window.removeEventListener('beforeunload', hold);
    };
  }, [hasEdits]);

  return [mayLeave, question];
}
