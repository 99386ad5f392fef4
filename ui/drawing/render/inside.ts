import type { DrawingElement } from '../drawingElement';

/** How the inside of a mark differs from the usual one. */
export interface Inside {
  /** A colour of its own. */
  color?: string;
  /** Times as strong. */
  strength: number;
}

/** An inside of this opacity is as strong as one without any. */
const USUAL_OPACITY = 0.22;

export const insideOf = ({ fillColor, fillOpacity = USUAL_OPACITY }: DrawingElement): Inside => ({
  color: fillColor,
  strength: fillOpacity / USUAL_OPACITY,
});
