import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';

const SIZES_PX = [15, 14, 13, 12, 11];
/** Larger letters want buttons with room around them. */
const PLAIN_PX = 12;
/** Heights in letters: the least of a button, and the most of two lines in either script. */
const BUTTON_HEIGHT = { plain: 2.2, large: 3.2 };
const TWO_LINES = 2.6;
/** Arabic letters reach below their line: with less room around it they would be cut. */
const LEAST_ROOM_PX = 4;

const heightOf = (caption: HTMLElement) => caption.closest('button')!.clientHeight;

function fits(caption: HTMLElement, size: number): boolean {
  const clientHeight = heightOf(caption);
  return (
    clientHeight >= size * (size > PLAIN_PX ? BUTTON_HEIGHT.large : BUTTON_HEIGHT.plain) &&
    caption.offsetHeight <= Math.min(size * TWO_LINES, clientHeight) &&
    caption.scrollWidth <= caption.clientWidth
  );
}

/** One size for the whole board: the largest at which all captions fit into two lines. */
function fitCaptions(field: HTMLElement) {
  const captions = [...field.querySelectorAll<HTMLElement>('[data-caption]')];
  for (const { dataset } of captions) {
    delete dataset.tight;
    delete dataset.long;
  }
  // Each size that is tried lays out the whole board, and letters alone make no button high enough for large ones.
  const lowest = Math.min(...captions.map(heightOf));
  const sizes = SIZES_PX.filter((size) => size <= PLAIN_PX || lowest >= size * BUTTON_HEIGHT.large);
  for (const size of sizes) {
    field.style.setProperty('--caption', `${size}px`);
    if (captions.every((caption) => fits(caption, size))) break;
  }
  // A word that is too wide for its button in the smallest letters takes two lines.
  const long = captions.filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth);
  for (const caption of long) caption.dataset.long = '';
  const tight = captions.filter((caption) => caption.offsetHeight > heightOf(caption) - LEAST_ROOM_PX);
  for (const caption of tight) caption.dataset.tight = '';
}

interface FittedButtonsProps extends ComponentProps<'div'> {
  /** Those inside. */
  buttons: readonly TagButtonConfig[];
}

/**
 * The room for the buttons of a board. Their captions are measured when board, language or room change, never on
 * a press.
 */
export function FittedButtons({ buttons, className, ...props }: FittedButtonsProps) {
  const { lang } = useLang();
  const field = useRef<HTMLDivElement>(null);
  const captions = buttons
    .map(({ label, shape, fontSize, groupId }) => [label, shape, fontSize, groupId])
    .join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: other captions need other letters
  useLayoutEffect(() => {
    const room = field.current!;
    let measured = '';
    const measure = () => {
      const size = `${room.clientWidth} × ${room.clientHeight}`;
      if (size === measured) return;
      measured = size;
      fitCaptions(room);
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(room);
    return () => observer.disconnect();
  }, [captions, lang]);
  return <div {...props} ref={field} className={cx('@container text-(length:--caption)', className)} />;
}
