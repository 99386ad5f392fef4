import { latinDigits } from '../latinDigits';
import { controlReachedByKeys } from './focusByKeys';

/** Where letters are text. */
const TEXT_FIELDS =
  'textarea, select, [contenteditable]:not([contenteditable=false]), input:not([type=range], [type=checkbox], [type=radio], [type=button], [type=color])';

export const isTextField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest(TEXT_FIELDS) !== null;

/** Places that take the player's keys besides text fields. */
const KEY_TAKERS =
  'input[type=range], input[type=color], [role=slider], [role=combobox], [role=menu], [role=listbox], [role=dialog], [role=alertdialog]';

const SWITCHES: ReadonlySet<string> = new Set([' ', 'k', 'f']);

const PLACES: Record<string, string> = { Comma: ',', Period: '.', BracketLeft: '[', BracketRight: ']' };

/** What the letter keys of an Arabic keyboard give with Shift. */
const ARABIC_SHIFT_SIGNS = '[]{}~/';

export type TypedKey = Pick<KeyboardEvent, 'key' | 'code' | 'shiftKey'>;

/** The key's character in lower case. On keyboards without Latin letters the place of the key counts. */
export function latinKey({ key, code, shiftKey }: TypedKey): string {
  const isArabicSign = shiftKey && code.startsWith('Key') && ARABIC_SHIFT_SIGNS.includes(key);
  // Names of keys are Latin. One Arabic key writes two letters, "لا".
  if (key.charCodeAt(0) < 128 && !isArabicSign) return key.length === 1 ? key.toLowerCase() : key;
  return PLACES[code] ?? (/^Key[A-Z]$/.test(code) ? code.slice(3).toLowerCase() : latinDigits(key));
}

/** Dialogs and all else that covers the page carry `data-modal`. Popovers and the panels of a drawing stand beside it. */
const isPageCovered = () => document.querySelector('[data-modal]') !== null;

/** Ctrl+Z and Ctrl+Y, or Ctrl+Shift+Z. What lies behind a dialog stays as it is, wherever the focus is. */
export function historyStep(event: KeyboardEvent): 'undo' | 'redo' | undefined {
  if ((!event.ctrlKey && !event.metaKey) || isPageCovered()) return;
  const key = latinKey(event);
  if (key === 'y') return 'redo';
  if (key === 'z') return event.shiftKey ? 'redo' : 'undo';
}

/**
 * Hears of the presses that are free for shortcuts: no field, menu, dialog or other shortcut takes them. Space
 * belongs to a button that was reached by keyboard, but not to one that was merely clicked and still has the focus.
 */
export function listenForShortcuts(onPress: (event: KeyboardEvent, key: string) => void): () => void {
  function isFree({ defaultPrevented, target, key }: KeyboardEvent): boolean {
    if (defaultPrevented || isTextField(target)) return false;
    if (target instanceof Element && target.closest(KEY_TAKERS)) return false;
    return !(key === ' ' && controlReachedByKeys(target));
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (!isFree(event)) return;
    // A switch that is held down would go on and off.
    if (event.repeat && SWITCHES.has(latinKey(event))) event.preventDefault();
    else onPress(event, latinKey(event));
  };
  window.addEventListener('keydown', onKeyDown);
  return () => window.removeEventListener('keydown', onKeyDown);
}
