import { type RefObject, useEffect, useRef } from 'react';

/** The colour and typeface of the page around. */
export interface Ink {
  color: string;
  fontFamily: string;
}

export type Draw = (context: CanvasRenderingContext2D, width: number, height: number, ink: Ink) => void;

/** What has to be asked of the page, which would lay itself out anew at every frame for it. */
interface Measured {
  width: number;
  height: number;
  ink: Ink;
}

function measured(element: HTMLCanvasElement): Measured {
  const { color, fontFamily } = getComputedStyle(element);
  return { width: element.clientWidth, height: element.clientHeight, ink: { color, fontFamily } };
}

/**
 * A canvas in the sharpness of the screen. `redraw` may be called many times: it draws once, with the next frame.
 */
export function useCanvas(draw: Draw): { canvas: RefObject<HTMLCanvasElement | null>; redraw: () => void } {
  const canvas = useRef<HTMLCanvasElement>(null);
  const latest = useRef(draw);
  const frame = useRef(0);
  const known = useRef<Measured>(null);
  const redraw = useRef(() => {
    frame.current ||= requestAnimationFrame(() => {
      frame.current = 0;
      const element = canvas.current;
      const context = element?.getContext('2d');
      if (!element || !context) return;
      known.current ??= measured(element);
      const { ink, ...size } = known.current;
      const scale = window.devicePixelRatio || 1;
      const width = Math.round(size.width * scale);
      const height = Math.round(size.height * scale);
      if (element.width !== width || element.height !== height) Object.assign(element, { width, height });
      context.setTransform(scale, 0, 0, scale, 0, 0);
      context.clearRect(0, 0, size.width, size.height);
      latest.current(context, size.width, size.height, ink);
    });
  }).current;

  useEffect(() => {
    latest.current = draw;
    redraw();
  }, [draw, redraw]);

  useEffect(() => {
    const onPage = () => {
      known.current = null;
      redraw();
    };
    const observer = new ResizeObserver(onPage);
    if (canvas.current) observer.observe(canvas.current);
    // The page's colours change with the theme.
    const themes = new MutationObserver(onPage);
    themes.observe(document.documentElement, { attributeFilter: ['class'] });
    return () => {
      observer.disconnect();
      themes.disconnect();
      cancelAnimationFrame(frame.current);
      frame.current = 0;
    };
  }, [redraw]);

  return { canvas, redraw };
}
