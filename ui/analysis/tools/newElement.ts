import type { Language } from '../../core/data/records';
import type { DrawingElement, LineStyle, Point } from '../../drawing/drawingElement';
import type { FindFeet } from '../../drawing/follow/seeds';
import { factsOf } from '../../drawing/kinds';
import { DRAWING_FPS, snapToFrame } from '../../drawing/timing';
import type { DrawingToolStyle } from '../../drawing/toolStyles';

/** How the current tool draws. */
export interface Ink extends DrawingToolStyle {
  revealPauseSec: number;
}

/** When and with what something is drawn. */
export interface Moment {
  /** Second of the video. */
  time: number;
  nowMs: number;
  ink: Ink;
  /** Pulses and glows cost what a desktop window without a graphics card does not have. */
  isDesktop: boolean;
  /** Cuts the player at this point out of the picture. */
  capturePlayer: (at: Point) => Partial<DrawingElement> | null;
  /** Finds the player at a point of the picture. */
  findFeet: FindFeet;
  /** The drawings in sight. */
  visible: readonly DrawingElement[];
  /** In which names are written that elements get by themselves. */
  lang: Language;
}

const TRANSPARENT = 'transparent';
const BARELY_VISIBLE = 0.15;

export const isInk = (color: string | undefined): color is string => Boolean(color) && color !== TRANSPARENT;

/** "Transparent" draws in the last real colour, barely visible. */
export const inkOf = ({ color, ...style }: Ink, lastColor: string): Ink =>
  isInk(color) ? { ...style, color } : { ...style, color: lastColor, opacity: BARELY_VISIBLE };

const WHITE = '#ffffff';

/**
 * The second colour of arrows and links. A white arrow shine is the light line that arrows have anyway: as a border it
 * would paint every arrow white, whatever its colour.
 */
function borderOf(tool: string, { shineColor }: Ink): string | undefined {
  if (tool === 'connect-nodes') return isInk(shineColor) ? shineColor : WHITE;
  const hasShine = factsOf(tool).sharesArrowStyle && isInk(shineColor) && shineColor !== WHITE;
  return hasShine ? shineColor : undefined;
}

/** The frame on which something is drawn. */
export const frameAt = (time: number) => ({
  startTime: snapToFrame(time),
  endTime: snapToFrame(time + 1 / DRAWING_FPS),
});

/** What all elements have that a tool makes. */
export function newElement(tool: string, { ink, time, nowMs }: Moment): DrawingElement {
  const borderColor = borderOf(tool, ink);
  return {
    id: `el-${nowMs}`,
    tool,
    color: ink.color,
    ...(borderColor && { borderColor }),
    strokeWidth: ink.strokeWidth,
    opacity: ink.opacity,
    filled: ink.filled,
    lineStyle: ink.lineStyle as LineStyle,
    ...(ink.glow && { glow: true }),
    ...(ink.ringScale !== 1 && { ringScale: ink.ringScale }),
    ...(factsOf(tool).sharesArrowStyle && { showMeters: ink.showMeasure }),
    pulse: false,
    createdAt: nowMs,
    ...frameAt(time),
    revealPauseSec: ink.revealPauseSec,
  };
}
