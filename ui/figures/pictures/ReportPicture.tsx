import { type ComponentProps, type ReactNode, useEffect, useRef } from 'react';
import { clamp } from '../../core/clamp';
import { cx } from '../../core/cx';
import type { PictureOptions } from '../../model/images/canvas';
import { REPORT_CARD_CLASSES } from '../reportCard';
import { drawWhenSeen } from './pictureQueue';
import { useZoom } from './useZoom';

interface ReportPictureProps extends Omit<ComponentProps<'div'>, 'ref'> {
  /** Of the drawing, in its own pixels. */
  size: readonly [width: number, height: number];
  /**
   * Answers the picture as a data URL, drawn for the size in which it is shown. It is drawn again when this function is
   * another one: keep it by `useCallback`.
   */
  draw: (scale: PictureOptions) => string;
  /** What the picture shows. */
  label: string;
  /** Stands in place of the picture when there is nothing to draw. */
  empty?: ReactNode;
}

/** Most displays need no more, and each step costs four times the memory. */
const MOST_PIXELS = 2;

/** The frame of every picture in a report. It has its final size from the start, and is drawn when it comes into sight. */
export function ReportPicture({
  size: [width, height],
  draw,
  label,
  empty,
  className,
  style,
  children,
  ...props
}: ReportPictureProps) {
  const frame = useRef<HTMLDivElement>(null);
  const image = useRef<HTMLImageElement>(null);

  const isEmpty = Boolean(empty);
  const zoom = useZoom(frame, width, !isEmpty);

  useEffect(() => {
    const shown = frame.current;
    if (isEmpty || !shown) return;
    return drawWhenSeen(shown, () => {
      const pixelRatio = clamp(zoom * window.devicePixelRatio, 1, MOST_PIXELS);
      const source = draw({ pixelRatio, zoom });
      if (source && image.current) image.current.src = source;
    });
  }, [draw, isEmpty, zoom]);

  const shape = {
    aspectRatio: `${width} / ${height}`,
    // Never higher than the window, so that all of it can be seen at once. Slides are enlarged.
    maxWidth: `calc(var(--highest-picture, (100dvh - 12rem)) * ${width / height})`,
    ...style,
  };
  if (isEmpty) {
    return (
      <div className={cx(REPORT_CARD_CLASSES.emptyPitch, 'mx-auto w-full', className)} style={shape}>
        <span className="text-3xl opacity-40" aria-hidden>
          ○
        </span>
        {empty}
      </div>
    );
  }
  return (
    <div
      {...props}
      ref={frame}
      role="img"
      aria-label={label}
      className={cx('relative mx-auto w-full overflow-hidden rounded-md bg-[#15241b]', className)}
      style={shape}
    >
      <img ref={image} alt="" draggable={false} className="absolute inset-0 size-full not-[[src]]:hidden" />
      {children}
    </div>
  );
}
