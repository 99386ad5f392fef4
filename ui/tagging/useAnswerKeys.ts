import { useEffect, useRef } from 'react';
import { controlReachedByKeys } from '../core/page/focusByKeys';
import { tagButtonIdAt } from './buttons/tagButtonIdAt';
import { takesLetters } from './tagShortcuts';

interface AnswerKeys {
  /** Null as long as an answer is missing. */
  Enter: (() => void) | null;
  Escape: () => void;
}

/**
 * Enter presses what has the focus there: a Cancel, the next tag, or whatever else was reached by keys. Chips that
 * answer are chosen with Space, so that Enter can follow at once; until it can, it chooses them as well.
 */
function takesEnter(target: EventTarget | null, canConfirm: boolean): boolean {
  if (!(target instanceof Element)) return false;
  if (target.closest('[data-cancels]') || tagButtonIdAt(target) !== undefined) return true;
  const control = controlReachedByKeys(target);
  return control !== null && !(canConfirm && control.hasAttribute('aria-pressed'));
}

/** While a question is open, Enter confirms and Escape cancels it, wherever else the focus is. */
export function useAnswerKeys(isOpen: boolean, keys: AnswerKeys) {
  const latest = useRef(keys);
  useEffect(() => {
    latest.current = keys;
  });
  useEffect(() => {
    if (!isOpen) return;
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target, repeat, defaultPrevented } = event;
      if (defaultPrevented || takesLetters(target) || (key !== 'Enter' && key !== 'Escape')) return;
      if (key === 'Enter' && takesEnter(target, latest.current.Enter !== null)) return;
      event.preventDefault();
      if (!repeat) latest.current[key]?.();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [isOpen]);
}
