/*
 * Keeps a canvas as large as its element in device pixels and repaints it through the given
 * `draw`. A new `draw`, a resize, a class change on the root element and outside calls all end in
 * `redraw`, which gathers them into one animation frame.
 */
import { type RefObject, useEffect, useRef } from 'react';

export type Draw = (context: CanvasRenderingContext2D, width: number, height: number) => void;

/**
 * A canvas in the sharpness of the screen. `redraw` may be called many times: it draws once, with the next frame.
 */
export function useCanvas(draw: Draw): { canvas: RefObject<HTMLCanvasElement | null>; redraw: () => void } {
  const canvas = useRef<HTMLCanvasElement>(null);
  const latest = useRef(draw);
  const frame = useRef(0);
  // Made once and kept, so effects and callers can depend on it; it reaches the newest `draw`
  // through `latest`.
  const redraw = useRef(() => {
    // A frame id is never 0, so a non-zero value means that a frame is already asked for.
    frame.current ||= requestAnimationFrame(() => {
      frame.current = 0;
      const element = canvas.current;
      const context = element?.getContext('2d');
      if (!element || !context) return;
      const { clientWidth, clientHeight } = element;
      const scale = window.devicePixelRatio || 1;
      const width = Math.round(clientWidth * scale);
      const height = Math.round(clientHeight * scale);
      // Assigning a size wipes a canvas even if the number is the same, so it is done only on a
      // change. An element 300 wide at scale 1.5 gets 450 pixels.
      if (element.width !== width || element.height !== height) Object.assign(element, { width, height });
      // Resizing resets the transform, so this has to follow it. From here on `draw` works in CSS
      // pixels.
      context.setTransform(scale, 0, 0, scale, 0, 0);
      context.clearRect(0, 0, clientWidth, clientHeight);
      latest.current(context, clientWidth, clientHeight);
    });
  }).current;

  useEffect(() => {
    latest.current = draw;
    redraw();
  }, [draw, redraw]);

  useEffect(() => {
    const observer = new ResizeObserver(redraw);
    if (canvas.current) observer.observe(canvas.current);
    // The page's colours change with the theme.
    const themes = new MutationObserver(redraw);
    themes.observe(document.documentElement, { attributeFilter: ['class'] });
    return () => {
      observer.disconnect();
      themes.disconnect();
      cancelAnimationFrame(frame.current);
      // A cancelled id left here would make `redraw` wait for a frame that never comes.
      frame.current = 0;
    };
  }, [redraw]);

  return { canvas, redraw };
}
