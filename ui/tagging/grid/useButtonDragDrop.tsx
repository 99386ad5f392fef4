import { type DragEvent, type PointerEvent, useCallback, useEffect, useRef, useState } from 'react';
import { followPointer, swallowClick } from '../../core/followPointer';
import type { TagButtonConfig } from '../../model/tagPanel';
import { DragGhost } from './DragGhost';
import { findButtonDropSpot } from './findButtonDropSpot';
import type { ButtonDropSpot } from './moveButtonToTarget';

export const DRAG_THRESHOLD_PX = 8;
/** A finger that moves earlier scrolls. */
export const LONG_PRESS_MS = 280;
const VIBRATION_MS = 40;

export type DraggableButton = Pick<TagButtonConfig, 'id' | 'label' | 'color' | 'textColor'>;

/** Where it began, and the size of the pressed frame, in pixels of the window. */
export interface ButtonDragState extends DraggableButton {
  x: number;
  y: number;
  w: number;
  h: number;
}

interface ButtonDragDropOptions {
  onMove: (buttonId: string, target: ButtonDropSpot) => void;
  enabled?: boolean;
}

/** Buttons that are dragged to another place of their board, by mouse, pen or finger. */
export function useButtonDragDrop({ onMove, enabled = true }: ButtonDragDropOptions) {
  const [drag, setDrag] = useState<ButtonDragState | null>(null);
  const [over, setOver] = useState<ButtonDropSpot | null>(null);
  /** The press that may become a drag, or is one. */
  const held = useRef<{ isArmed: boolean; letGo: () => void } | null>(null);
  const move = useRef(onMove);
  useEffect(() => {
    move.current = onMove;
  });

  useEffect(() => {
    if (!enabled) return;
    // Only a listener that is there before the finger comes down can keep the board from scrolling away.
    const keepStill = (event: TouchEvent) => held.current?.isArmed && event.preventDefault();
    window.addEventListener('touchmove', keepStill, { passive: false });
    return () => {
      window.removeEventListener('touchmove', keepStill);
      held.current?.letGo();
    };
  }, [enabled]);

  const hold = useCallback((event: PointerEvent<HTMLElement>, btn: DraggableButton) => {
    if (event.button !== 0 || (event.target as Element).closest('[data-no-drag]')) return;
    held.current?.letGo();
    const { clientX: x, clientY: y } = event;
    const { width: w, height: h } = event.currentTarget.getBoundingClientRect();
    const { id, label, color, textColor } = btn;
    let hasStarted = false;
    let target: ButtonDropSpot | null = null;

    const unfollow = followPointer(event.pointerId, {
      onMove({ clientX, clientY }) {
        if (hasStarted) {
          target = findButtonDropSpot(clientX, clientY, id);
          setOver((now) => (isSameSpot(now, target) ? now : target));
          return;
        }
        if (Math.hypot(clientX - x, clientY - y) < DRAG_THRESHOLD_PX) return;
        if (press.isArmed) {
          hasStarted = true;
          setDrag({ id, label, color, textColor, x: clientX, y: clientY, w, h });
        } else press.letGo();
      },
      onEnd(_, cancelled) {
        press.letGo();
        if (!hasStarted) return;
        swallowClick();
        if (target && !cancelled) move.current(id, target);
      },
    });
    const press = {
      isArmed: event.pointerType !== 'touch',
      letGo() {
        unfollow();
        clearTimeout(longPress);
        held.current = null;
        setDrag(null);
        setOver(null);
      },
    };
    const longPress = press.isArmed
      ? undefined
      : setTimeout(() => {
          press.isArmed = true;
          navigator.vibrate?.(VIBRATION_MS);
        }, LONG_PRESS_MS);
    held.current = press;
  }, []);

  const bindButton = useCallback(
    (btn: DraggableButton) => ({
      'data-main-tag-id': btn.id,
      onPointerDown: (event: PointerEvent<HTMLElement>) => enabled && hold(event, btn),
      // The system's own dragging of pictures would end this one.
      onDragStart: (event: DragEvent) => event.preventDefault(),
    }),
    [enabled, hold],
  );
  const bindGroup = useCallback((groupId: string) => ({ 'data-main-group-id': groupId }), []);

  return {
    bindButton,
    bindGroup,
    /** Set once the pointer has moved. */
    drag,
    over,
    isDragging: drag !== null,
    ghost: drag && <DragGhost drag={drag} />,
  };
}

const isSameSpot = (a: ButtonDropSpot | null, b: ButtonDropSpot | null) =>
  JSON.stringify(a) === JSON.stringify(b);
