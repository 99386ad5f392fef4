import { useEffect, useRef } from 'react';
import { tagButtonIdAt } from './buttons/tagButtonIdAt';
import { takesLetters } from './tagShortcuts';

/** Enter presses what has the focus there: a Cancel, or the next tag of who works without a mouse. */
const takesEnter = (target: EventTarget | null) =>
  target instanceof Element &&
  (target.closest('[data-cancels]') !== null || tagButtonIdAt(target) !== undefined);

/** While a question is open, Enter confirms and Escape cancels it, wherever else the focus is. */
export function useAnswerKeys(isOpen: boolean, keys: { Enter: () => void; Escape: () => void }) {
  const latest = useRef(keys);
  useEffect(() => {
    latest.current = keys;
  });
  useEffect(() => {
    if (!isOpen) return;
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target, repeat, defaultPrevented } = event;
      if (defaultPrevented || takesLetters(target) || (key !== 'Enter' && key !== 'Escape')) return;
      if (key === 'Enter' && takesEnter(target)) return;
      event.preventDefault();
      if (!repeat) latest.current[key]();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [isOpen]);
}
