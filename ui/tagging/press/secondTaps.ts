/** Nobody reads a question and answers it this fast, at the very place of the tap that opened it. */
const DOUBLE_TAP_MS = 300;
const SAME_PLACE_PX = 10;

/**
 * A question takes the place of the board, and the board that of the question. The second tap of a double tap would
 * meet what nobody has seen yet: it would mark a place, cancel the event, or start a recording. `shownId` tells what
 * stands there. Gives a function that ends it.
 */
export function dropSecondTaps(shownId: () => string | null): () => void {
  let last = { x: 0, y: 0, ms: Number.NEGATIVE_INFINITY, shown: shownId() };
  let isDropped = false;

  function onPointerDown(event: PointerEvent) {
    const { clientX: x, clientY: y, timeStamp: ms } = event;
    const isDouble = ms - last.ms < DOUBLE_TAP_MS && Math.hypot(x - last.x, y - last.y) < SAME_PLACE_PX;
    isDropped = isDouble && last.shown !== shownId();
    last = { x, y, ms, shown: isDropped ? last.shown : shownId() };
    dropWhole(event);
  }

  function dropWhole(event: Event) {
    if (!isDropped) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }

  /** A key presses a button without a pointer. */
  const onClick = (event: MouseEvent) => event.detail > 0 && dropWhole(event);

  window.addEventListener('pointerdown', onPointerDown, true);
  window.addEventListener('mousedown', dropWhole, true);
  window.addEventListener('click', onClick, true);
  return () => {
    window.removeEventListener('pointerdown', onPointerDown, true);
    window.removeEventListener('mousedown', dropWhole, true);
    window.removeEventListener('click', onClick, true);
  };
}
