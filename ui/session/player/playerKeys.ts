/** Places that take the keys themselves. */
const KEY_TAKERS =
  'input:not([type=checkbox], [type=radio], [type=button]), textarea, select, [contenteditable]:not([contenteditable=false]), [role=slider], [role=combobox], [role=menu], [role=listbox], [role=dialog], [role=alertdialog]';
const PRESSABLE = 'button, a[href], summary, [role=tab], [role=switch], [role=checkbox], [role=radio]';

const PLACES: Record<string, string> = { Comma: ',', Period: '.', BracketLeft: '[', BracketRight: ']' };

/** Keyboards without Latin letters: there the place of the key counts. */
export function latinKey({ key, code }: Pick<KeyboardEvent, 'key' | 'code'>): string {
  if (key.length !== 1 || key.charCodeAt(0) < 128) return key.length === 1 ? key.toLowerCase() : key;
  return PLACES[code] ?? (/^Key[A-Z]$/.test(code) ? code.slice(3).toLowerCase() : key);
}

/** Whether a press is free for shortcuts of the screen: no field, menu, dialog or other shortcut takes it. */
export function isShortcutPress(event: KeyboardEvent): boolean {
  const { target } = event;
  if (event.defaultPrevented) return false;
  if (!(target instanceof Element)) return true;
  if (target.closest(KEY_TAKERS)) return false;
  // Space presses the button that the user went to by keyboard, not one that was merely clicked.
  return event.key !== ' ' || !target.closest(PRESSABLE)?.matches(':focus-visible');
}

export type PlayerKeys = Record<string, (() => unknown) | false | null | undefined | ''>;

/**
 * Acts on a press by the key's character, with "Shift+" before it where Shift must be held. Keys without an action
 * stay with the browser.
 */
export function handlePlayerKey(event: KeyboardEvent, keys: PlayerKeys) {
  if (event.ctrlKey || event.metaKey || event.altKey || !isShortcutPress(event)) return;
  const key = latinKey(event);
  const action = (event.shiftKey && keys[`Shift+${key}`]) || keys[key];
  if (!action) return;
  event.preventDefault();
  action();
}
