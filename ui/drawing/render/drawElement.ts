import type { DrawingElement, Point } from '../drawingElement';
import { trackElementPositionAt } from '../follow/trackPosition';
import { boundsOf, elementCenter } from '../geometry/elementBounds';
import { clamp, middle, radians } from '../geometry/plane';
import { isBeam } from '../geometry/ringEllipse';
import { type DrawingKind, factsOf, isKnownKind } from '../kinds';
import { appearance, revealEase } from '../timing';
import { ARROW_PAINTERS } from './arrows';
import { glow, lineDashes } from './brush';
import { FORMATION_PAINTERS } from './formations';
import { LINE_PAINTERS } from './lines';
import { MAGNIFIER_PAINTERS } from './magnifier';
import { MARKER_PAINTERS } from './markers';
import { MEASURE_PAINTERS } from './measures';
import { createPaintStore } from './paintStore';
import { PLAYER_PAINTERS } from './playerEffects';
import { SHAPE_PAINTERS } from './shapes';
import type { Canvas2d, DrawElementOptions, Painter, Stage } from './stage';
import { TACTICAL_PAINTERS } from './tactical/tacticalPainters';
import { TEXT_PAINTERS } from './text';
import { TRACK_PAINTERS } from './tracks';

const PAINTERS: Readonly<Record<DrawingKind, Painter>> = {
  ...LINE_PAINTERS,
  ...ARROW_PAINTERS,
  ...SHAPE_PAINTERS,
  ...TEXT_PAINTERS,
  ...MEASURE_PAINTERS,
  ...FORMATION_PAINTERS,
  ...PLAYER_PAINTERS,
  ...TRACK_PAINTERS,
  ...MAGNIFIER_PAINTERS,
  ...MARKER_PAINTERS,
  ...TACTICAL_PAINTERS,
};

/**
 * Draws one element, and leaves the context as it was. Which elements show, and how far each has sketched itself in
 * (`__reveal`), is for the caller to say. Nothing here needs a page: it also runs in a worker.
 *
 * A stored element may hold anything, so this can throw: draw the others all the same.
 */
export function drawElement(
  ctx: Canvas2d,
  element: DrawingElement,
  canvasWidth: number,
  canvasHeight: number,
  nowMs: number,
  options: DrawElementOptions = {},
) {
  if (!isKnownKind(element.tool)) return;
  const { inside, line } = factsOf(element.tool);
  ctx.save();
  try {
    const position = placeOnTrack(ctx, element, options);
    transform(ctx, element);
    const borderOpacity = element.borderOpacity ?? 1;
    const hasInside = inside != null && inside !== 'parts';
    const opacity = (element.opacity ?? 1) * (hasInside ? 1 : borderOpacity);
    const stage = setStage(ctx, element, {
      canvasWidth,
      canvasHeight,
      nowMs,
      options,
      position,
      opacity,
      alpha: opacity * fadeIn(ctx, element),
      border: hasInside ? borderOpacity : 1,
    });
    if (line === 'styled' || line === 'dashed') styleStrokes(stage);
    PAINTERS[element.tool](stage);
  } finally {
    ctx.restore();
  }
}

/** Marks grow with the canvas, so that they look alike on small and on large ones. */
export const drawingScale = (canvasWidth: number) => clamp((canvasWidth || 1280) / 1280, 1, 1.85);

/** Moves an element that is bound to a player to where he stands. Boxes and beams go there themselves. */
function placeOnTrack(ctx: Canvas2d, element: DrawingElement, options: DrawElementOptions): Point {
  const { boundTrackId, offsetX = 0, offsetY = 0 } = element;
  const track =
    boundTrackId && boundTrackId !== element.id
      ? (options.resolveBoundTrack?.(boundTrackId) ?? options.elements?.find(({ id }) => id === boundTrackId))
      : null;
  if (!track) return { x: element.x ?? 0, y: element.y ?? 0 };
  const anchor = (options.getTrackAnchor ?? trackElementPositionAt)(track, options.currentTime ?? 0);
  const place = { x: anchor.x + offsetX, y: anchor.y + offsetY };
  const placesItself = isBeam(element) || element.tool === 'highlight-player' || element.width != null;
  if (!placesItself) ctx.translate(place.x - (element.x ?? anchor.x), place.y - (element.y ?? anchor.y));
  return place;
}

function transform(ctx: Canvas2d, element: DrawingElement) {
  const { rotation = 0, scaleX = 1, scaleY = 1, tilt = 0, is3d } = element;
  if (!rotation && scaleX === 1 && scaleY === 1 && !tilt && !is3d) return;
  const center = elementCenter(element);
  ctx.translate(center.x, center.y);
  ctx.rotate(radians(rotation));
  ctx.transform(scaleX, 0.25 * Math.tan(radians(tilt)), 0, scaleY * (is3d ? 0.82 : 1), 0, 0);
  ctx.translate(-center.x, -center.y);
}

/** Lets a new element grow into its place, and answers how much of it shows. */
function fadeIn(ctx: Canvas2d, element: DrawingElement): number {
  if (element.createdAt == null) return 1;
  const { alpha, scale } = appearance(Date.now() - element.createdAt);
  if (scale !== 1) {
    const pivot = growthPivot(element);
    ctx.translate(pivot.x, pivot.y);
    ctx.scale(scale, scale);
    ctx.translate(-pivot.x, -pivot.y);
  }
  return alpha;
}

function growthPivot({ x = 0, y = 0, width, height, endX, endY, points }: DrawingElement): Point {
  if (width != null && height != null) return { x: x + width / 2, y: y + height / 2 };
  if (endX != null && endY != null) return middle({ x, y }, { x: endX, y: endY });
  if (!points?.length) return { x, y };
  const { x1, y1, x2, y2 } = boundsOf(points);
  return { x: (x1 + x2) / 2, y: (y1 + y2) / 2 };
}

type Given = Pick<
  Stage,
  'canvasWidth' | 'canvasHeight' | 'nowMs' | 'options' | 'position' | 'opacity' | 'alpha' | 'border'
>;

function setStage(ctx: Canvas2d, element: DrawingElement, given: Given): Stage {
  const { nowMs } = given;
  const scale = drawingScale(given.canvasWidth);
  const pulses = element.pulse !== false;
  const color = element.color || '#ffffff';
  const stage = {
    ...given,
    ctx,
    element,
    calibration: given.options.calibration,
    store: given.options.store ?? createPaintStore(() => {}),
    scale,
    lineWidth: Math.max(3.5, (element.strokeWidth || 5) * 1.22 * scale),
    strokeWidth: element.strokeWidth || 5,
    reveal: revealEase(element.__reveal ?? 1),
    pulses,
    breath: pulses ? 0.5 + 0.5 * Math.sin(nowMs / 380) : 0,
    glowPulse: pulses ? 0.55 + 0.45 * Math.sin(nowMs / 300) : 1,
    color,
    strokeColor: element.borderColor || color,
    fillColor: element.fillColor || color,
  };
  ctx.globalAlpha = stage.alpha;
  ctx.strokeStyle = stage.strokeColor;
  ctx.fillStyle = stage.fillColor;
  ctx.lineWidth = stage.lineWidth;
  ctx.lineCap = 'round';
  ctx.lineJoin = 'round';
  // A canvas takes this from the page around it: in Arabic, "9.8m" and what stands left would change sides.
  ctx.direction = 'ltr';
  return stage;
}

function styleStrokes({ ctx, element, lineWidth, pulses, glowPulse, strokeColor, nowMs }: Stage) {
  const dashes = lineDashes(element.lineStyle, lineWidth);
  ctx.setLineDash(dashes);
  if (pulses && dashes.length > 0) ctx.lineDashOffset = -((nowMs / 36) % 120);
  if (element.glow) glow(ctx, strokeColor, Math.max(12, 3.8 * lineWidth) * (0.75 + 0.4 * glowPulse));
  else if (pulses) glow(ctx, strokeColor, Math.max(6, 1.85 * lineWidth) * glowPulse);
}
