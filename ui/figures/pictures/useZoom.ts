import { type RefObject, useLayoutEffect, useState } from 'react';

/** Sizes that differ by less look alike: not every pixel of a window that is being resized draws all pictures again. */
const STEP = 1.2;

const inSteps = (zoom: number) => STEP ** Math.round(Math.log(zoom) / Math.log(STEP));

/** How large a drawing of so many units reaches the eye, in pixels of the screen for each; 1 as long as it is not shown. */
export function useZoom(shown: RefObject<Element | null>, units: number, isThere = true): number {
  const [zoom, setZoom] = useState(1);
  useLayoutEffect(() => {
    const element = shown.current;
    if (!isThere || !element) return;
    const measure = () => {
      // Slides are enlarged, which the width of the element itself does not say.
      const { width } = element.getBoundingClientRect();
      if (width > 0) setZoom(inSteps(width / units));
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [shown, units, isThere]);
  return zoom;
}
