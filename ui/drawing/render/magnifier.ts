/*
 * Paints a round magnifying glass over the picture. The lens circle is first sized by the reveal,
 * then filled with an enlarged cut of the video frame, and the rim, handle, cross and factor label
 * go on top. The enlarged cut is kept in the paint store under the element's id, so a lens that
 * rests on a still frame reuses it.
 */
import { canvasToVideoPoint } from '../canvasToVideo';
import { along, clamp } from '../geometry/plane';
import { type MagnifierCircle, magnifierCircle } from '../geometry/ringEllipse';
import { apart, traceEllipse, traceLine } from './brush';
import { paintLabel } from './labels';
import type { Painter, Painters, Stage } from './stage';

/** Times a second at which a still lens takes a new picture from a running video. */
const PICTURES_PER_SECOND = 12;

/** A lens over the picture, with its factor at its upper left. */
const magnifier: Painter = (stage) => {
  const { ctx, element, alpha, reveal, strokeColor, strokeWidth } = stage;
  const circle = magnifierCircle(element);
  if (!circle) return;
  const lens = { ...circle, r: circle.r * (0.2 + 0.8 * reveal) };
  const center = { x: lens.cx, y: lens.cy };
  // A missing or zero zoom counts as 2.
  const zoom = clamp(element.zoom || 2, 1.5, 5);
  ctx.globalAlpha = alpha * reveal;
  paintLens(stage, lens, zoom);

  traceEllipse(ctx, center, lens.r);
  // The dark stroke has to come first: it is 4 wider than the coloured one, so 2 of it stay
  // visible on either side.
  ctx.strokeStyle = 'rgba(0,0,0,0.5)';
  ctx.lineWidth = strokeWidth + 6;
  ctx.stroke();
  ctx.strokeStyle = strokeColor;
  ctx.lineWidth = strokeWidth + 2;
  ctx.stroke();
  // The handle begins at the rim.
  ctx.lineWidth = strokeWidth + 8;
  traceLine(ctx, [along(center, Math.PI / 4, 1.03 * lens.r), along(center, Math.PI / 4, 1.55 * lens.r)]);
  ctx.stroke();
  ctx.globalAlpha = alpha * reveal * 0.55;
  ctx.lineWidth = 1;
  for (const [dx, dy] of [
    [6, 0],
    [0, 6],
  ] as const) {
    traceLine(ctx, [
      { x: lens.cx - dx, y: lens.cy - dy },
      { x: lens.cx + dx, y: lens.cy + dy },
    ]);
    ctx.stroke();
  }
  ctx.globalAlpha = alpha * reveal;
  const corner = { x: lens.cx - 0.72 * lens.r, y: lens.cy - 0.78 * lens.r };
  paintLabel(ctx, `${zoom.toFixed(1)}x`, corner, { size: 20, ink: strokeColor });
};

function paintLens(
  { ctx, element, options, store, canvasWidth, canvasHeight }: Stage,
  lens: MagnifierCircle,
  zoom: number,
) {
  const { picture } = options;
  const center =
    picture && canvasToVideoPoint(picture, { x: lens.cx, y: lens.cy }, canvasWidth, canvasHeight);
  // Without a frame, or a place in it, the lens stays empty, but its rim and handle are still
  // painted.
  if (!picture || !center) return;
  // The lens diameter in video pixels, divided by the zoom: radius 100, scaleX 1.5 and zoom 2 cut
  // out 150 pixels.
  const width = Math.max(2, (2 * lens.r * center.scaleX) / zoom);
  const height = Math.max(2, (2 * lens.r * center.scaleY) / zoom);
  const size = clamp(Math.round(4 * lens.r), 160, 768);
  // Seconds 2.00 and 2.04 both give 24 here, so the key stays the same and the canvas is not
  // repainted.
  const moment = Math.round((picture.time ?? 0) * PICTURES_PER_SECOND);
  const key = [Math.round(center.x), Math.round(center.y), Math.round(width), size, moment].join();
  const enlarged = store.canvas(`lens ${element.id}`, key, size, size, (onto) => {
    // The store has just reset this context, so the fill is black. It remains where the cut
    // reaches beyond the frame.
    onto.fillRect(0, 0, size, size);
    onto.imageSmoothingQuality = 'high';
    const left = center.x - width / 2;
    onto.drawImage(picture.image, left, center.y - height / 2, width, height, 0, 0, size, size);
  });
  apart(ctx, () => {
    traceEllipse(ctx, { x: lens.cx, y: lens.cy }, lens.r);
    ctx.clip();
    ctx.imageSmoothingQuality = 'high';
    ctx.drawImage(enlarged, lens.cx - lens.r, lens.cy - lens.r, 2 * lens.r, 2 * lens.r);
  });
}

export const MAGNIFIER_PAINTERS = { magnifier } satisfies Painters;
