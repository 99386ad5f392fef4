import type { MouseEvent, PointerEvent } from 'react';

const isPrecise = (pointerType: string | undefined) => pointerType === 'mouse' || pointerType === 'pen';

/** A clicked control must not keep the focus: it would take the keys of the player and of the board. */
export function leaveKeysFree(event: MouseEvent) {
  event.preventDefault();
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}

/**
 * A press counts the moment it happens, for mouse and pen on the way down: nothing is lost when the pointer
 * slips off before it is released. A finger may be scrolling, so a touch counts as a click, as do keys.
 */
export const pressHandlers = <Pressed extends Element>(press: (event: MouseEvent<Pressed>) => void) => ({
  onPointerDown(event: PointerEvent<Pressed>) {
    if (event.button === 0 && isPrecise(event.pointerType)) press(event);
  },
  onMouseDown: leaveKeysFree,
  onClick(event: MouseEvent<Pressed>) {
    if (!isPrecise((event.nativeEvent as globalThis.PointerEvent).pointerType)) press(event);
  },
});
