let movesByKeys = false;

const note = ({ type, key }: Event & { key?: string }) => {
  if (type === 'pointerdown' || key === 'Tab') movesByKeys = key === 'Tab';
};
for (const type of ['keydown', 'pointerdown']) globalThis.window?.addEventListener(type, note, true);

const PRESSABLE =
  'button, a[href], summary, [role=tab], [role=switch], [role=checkbox], [role=radio], [role=menuitem]';

/**
 * The control that was reached by Tab, for which a pressed key is meant. One that was merely clicked keeps the focus
 * as well, and even becomes `:focus-visible` with the next key.
 */
export const controlReachedByKeys = (target: EventTarget | null): Element | null =>
  movesByKeys && target instanceof Element ? target.closest(PRESSABLE) : null;
