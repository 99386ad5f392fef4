import type { CSSProperties, ReactNode } from 'react';
import { useSize } from '../core/useSize';

/** Slides are laid out for a small window, in pixels, and enlarged to the room that they have. */
const LAYOUT = { width: 706, height: 364 };
/** What stands above and below the picture of a slide, in pixels of the layout. */
const BESIDE_PICTURE = 96;
/** A slide that is higher than the room by less than this is made smaller; others are scrolled. */
const LEAST_SCALE = 0.8;

/** Fills its room, whatever its size: a projector is read from the last row. */
export function EnlargedSlide({ children }: { children: ReactNode }) {
  const room = useSize();
  const slide = useSize();
  const enlarged = Math.max(1, Math.min(room.width / LAYOUT.width, room.height / LAYOUT.height));
  const scale = room.height / slide.height;
  const isScaled = scale < 1 && scale > LEAST_SCALE;
  const shown = { '--highest-picture': `${room.height / enlarged - BESIDE_PICTURE}px`, zoom: enlarged };
  return (
    <div
      ref={room.ref}
      className="grid min-h-0 flex-1 grid-cols-[minmax(0,1fr)] items-center overflow-y-auto [scrollbar-gutter:stable_both-edges]"
    >
      <div style={isScaled ? { height: room.height } : undefined}>
        {/* A transform leaves the measured size as it is. */}
        <div
          ref={slide.ref}
          className="origin-top px-2 py-2"
          style={isScaled ? { transform: `scale(${scale})` } : undefined}
        >
          <div style={shown as CSSProperties}>{children}</div>
        </div>
      </div>
    </div>
  );
}
