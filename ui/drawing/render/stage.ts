import type { VideoPicture } from '../canvasToVideo';
import type { DrawingElement, Point } from '../drawingElement';
import type { RingEllipse } from '../geometry/ringEllipse';
import type { DrawingKind } from '../kinds';
import type { PitchView } from '../pitch/metres';
import type { PaintStore } from './paintStore';

export type Canvas2d = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

export interface DrawElementOptions {
  /** All elements: others move with the track of one of them. */
  elements?: readonly DrawingElement[];
  /** Is asked before `elements`. */
  resolveBoundTrack?: (id: string) => DrawingElement | null | undefined;
  getTrackAnchor?: (track: DrawingElement, time: number) => Point;
  /** Second of the video. */
  currentTime?: number;
  editingTextId?: string | null;
  editingTextValue?: string;
  textFontSize?: number;
  /** Enlarges the labels of markers and of looks around. */
  autoScaleFactor?: number;
  /** Metres on those arrows that do not say themselves whether they show them. */
  showPassLength?: boolean;
  /** What the user is drawing right now. */
  currentElement?: DrawingElement | null;
  calibration?: PitchView['calibration'];
  /** The frame under the drawings, for lenses. */
  picture?: VideoPicture | null;
  /** Pictures and glows that were made for an earlier frame. Keep one for each canvas. */
  store?: PaintStore;
  /**
   * Takes away what was drawn over the players who stand in this ellipse, so that they stand in front of it. The context
   * is that of the drawing, with its transform.
   */
  cutOutPlayers?: (ctx: Canvas2d, ellipse: RingEllipse) => void;
}

/** One element on its way to the canvas: what all painters need to know of it. */
export interface Stage extends PitchView {
  ctx: Canvas2d;
  element: DrawingElement;
  options: DrawElementOptions;
  store: PaintStore;
  /** A clock in milliseconds that drives pulses, marching dashes and travelling dots. */
  nowMs: number;
  /** How much larger marks are on this canvas than on one of 1280 pixels. */
  scale: number;
  /** The width of its lines on this canvas, and the nominal one from which heads and dots take their size. */
  lineWidth: number;
  strokeWidth: number;
  opacity: number;
  /** Its opacity while it fades in. */
  alpha: number;
  /** Strength of the border of what also has an inside, from 0 to 1. All others are border as a whole. */
  border: number;
  /** 0 to 1, in the pace of `revealEase`. */
  reveal: number;
  pulses: boolean;
  /** 0 to 1, and still at 0 without a pulse. */
  breath: number;
  /** 0.1 to 1, and still at 1 without a pulse. */
  glowPulse: number;
  color: string;
  strokeColor: string;
  fillColor: string;
  /** Where it stands: at the player to whom it is bound, or where it was drawn. */
  position: Point;
}

export type Painter = (stage: Stage) => void;
/** Of one family. */
export type Painters = Partial<Record<DrawingKind, Painter>>;
