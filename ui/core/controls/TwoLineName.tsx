import { useLayoutEffect, useRef, useState } from 'react';
import { cx } from '../cx';

interface TwoLineNameProps {
  name: string;
  /** Stands in its place where a word of the name is wider than the room. */
  short: string;
  /** Names of more letters than this are written smaller. */
  longFrom: number;
  className?: string;
}

/** A team's name beside its kit colour, in two lines where one is too short. */
export function TwoLineName({ name, short, longFrom, className }: TwoLineNameProps) {
  const place = useRef<HTMLSpanElement>(null);
  const [isTooWide, setTooWide] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another name has other words
  useLayoutEffect(() => {
    const element = place.current!;
    const measure = () => setTooWide(element.scrollWidth > element.clientWidth);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [name]);
  return (
    <span
      ref={place}
      title={name}
      className={cx(
        // The padding holds the dots below Arabic letters; more of it would show the top of a third line.
        'relative -mb-0.5 line-clamp-2 min-w-0 pb-0.5',
        name.length > longFrom ? 'text-xs' : 'text-sm',
        // The size brings a line height of its own.
        'leading-3.75',
        className,
      )}
    >
      {/* The lines run with the page, so that they meet the kit colour; the name runs its own way. It keeps its room. */}
      <bdi className={cx(isTooWide && 'text-transparent')}>{name}</bdi>
      {isTooWide && (
        <span aria-hidden className="absolute inset-0 grid content-center">
          <bdi className="truncate">{short}</bdi>
        </span>
      )}
    </span>
  );
}
