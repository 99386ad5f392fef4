import { type KeyboardEvent, useCallback, useState } from 'react';
import { clamp } from '../clamp';
import { usePick } from '../texts/lang';

interface Point {
  x: number;
  y: number;
}

const STEP = 2;
const LONG_STEP = 10;

const ARROWS: Readonly<Record<string, Point>> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
};

const MIDDLE: Point = { x: 50, y: 50 };

const within = (value: number) => clamp(value, 0, 100);

/**
 * Lets a drawing be pointed at by keys: arrows move a cross-hair (with Shift by more), Space takes its place. Who
 * pressed a tag by its key is led to the drawing at once; after a click Space stays with the video.
 */
export function usePointKeys(onPick: ((point: Point) => void) | undefined, start: Point = MIDDLE) {
  const pick = usePick();
  const [aim, setAim] = useState(start);
  const [isAiming, setAiming] = useState(false);

  const ref = useCallback((drawing: SVGSVGElement | null) => {
    const seen = document.fullscreenElement ?? document.body;
    if (!drawing || !seen.contains(drawing)) return;
    drawing.focus({ preventScroll: true });
    if (!drawing.matches(':focus-visible')) drawing.blur();
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    const arrow = ARROWS[event.key];
    if (!isAiming || !(arrow || event.key === ' ')) return;
    event.preventDefault();
    event.stopPropagation();
    if (!arrow) onPick?.(aim);
    else {
      const length = event.shiftKey ? LONG_STEP : STEP;
      setAim(({ x, y }) => ({ x: within(x + arrow.x * length), y: within(y + arrow.y * length) }));
    }
  };
  return {
    /** Null while the drawing is not used by keys. */
    aim: isAiming ? aim : null,
    onKeyDown,
    aimProps: {
      ref,
      tabIndex: onPick ? 0 : -1,
      'aria-description': pick(
        'Arrow keys aim, Space marks the place',
        'الأسهم للتصويب، وSpace لتحديد الموقع',
      ),
      onFocus: (event: { currentTarget: Element }) =>
        setAiming(event.currentTarget.matches(':focus-visible')),
      onBlur: () => setAiming(false),
      onPointerDownCapture: () => setAiming(false),
    },
  };
}
