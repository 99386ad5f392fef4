/*
 * Draws a copy of the dragged button beside the pointer, straight into the document's body, so no
 * scrolling or clipping parent cuts it off. It starts at the place given in `drag` and from then
 * on follows the window's `pointermove` events in its own state. While it is mounted, its style
 * element gives the whole page the grabbing cursor and stops text from being selected.
 */
import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useLang } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';
import type { ButtonDragState } from './useButtonDragDrop';

/**
 * Right and down from the pointer: at 100, 200 the ghost is placed at 110, 210.
 */
const FROM_POINTER_PX = 10;
/**
 * A narrower button is drawn this wide, so one of 30 pixels becomes 48.
 */
const SMALLEST_WIDTH = 48;

/** Wherever the pointer is, while a button is dragged. */
const WHILE_DRAGGING = '* { cursor: grabbing !important; user-select: none !important; }';

/** The button in the hand. It moves alone: the board below is not drawn again for it. */
export function DragGhost({ drag }: { drag: ButtonDragState }) {
  const { lang } = useLang();
  const { label, color, textColor, w, h } = drag;
  // `drag.x` and `drag.y` count at mounting alone; later values in the prop do not move the ghost.
  const [{ x, y }, setPlace] = useState({ x: drag.x, y: drag.y });
  useEffect(() => {
    const follow = (event: PointerEvent) => setPlace({ x: event.clientX, y: event.clientY });
    window.addEventListener('pointermove', follow);
    return () => window.removeEventListener('pointermove', follow);
  }, []);
  return createPortal(
    <>
      <style>{WHILE_DRAGGING}</style>
      <div
        aria-hidden
        className="-rotate-3 pointer-events-none fixed top-0 left-0 z-[90] flex items-center justify-center rounded-md px-2 text-center font-semibold text-xs opacity-90 shadow-2xl"
        style={{
          translate: `${x + FROM_POINTER_PX}px ${y + FROM_POINTER_PX}px`,
          width: Math.max(w, SMALLEST_WIDTH),
          minHeight: h,
          backgroundColor: color,
          color: textColor || '#fff',
        }}
      >
        {translateLabel(label, lang)}
      </div>
    </>,
    document.body,
  );
}
