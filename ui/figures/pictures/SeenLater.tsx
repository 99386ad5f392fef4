import { type ReactNode, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { cx } from '../../core/cx';
import { drawWhenSeen } from './pictureQueue';

interface SeenLaterProps {
  /** About as high as the content, in pixels: it keeps the place until then. */
  height: number;
  className?: string;
  children: ReactNode;
}

/**
 * A part of a long report that is made when it comes near the visible part, in turn with the pictures. Later it costs
 * nothing while it is out of sight. `drawAllPictures` makes it too.
 */
export function SeenLater({ height, className, children }: SeenLaterProps) {
  const place = useRef<HTMLDivElement>(null);
  const [isMade, setMade] = useState(false);
  useEffect(() => {
    if (isMade || !place.current) return;
    // At once, so that the pictures in it are known to whoever asks for all of them.
    return drawWhenSeen(place.current, () => flushSync(() => setMade(true)));
  }, [isMade]);
  return (
    <div
      ref={place}
      // What is out of sight is cut at its edge: the hairline around cards needs a pixel there.
      className={cx('-m-px min-w-0 p-px [content-visibility:auto]', className)}
      style={{ containIntrinsicSize: `auto ${height}px`, minHeight: isMade ? undefined : height }}
    >
      {isMade && children}
    </div>
  );
}
