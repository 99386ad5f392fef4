import { clamp } from '../../core/clamp';
import type { Sport } from '../../core/data/records';
import type { GoalPoint } from '../../model/goalPoint';

/** A drawing of a goal, in its own units. The frame is the area between the posts and under the bar. */
export interface GoalGeometry {
  width: number;
  height: number;
  frame: { x: number; y: number; width: number; height: number };
  /** Thickness of posts and bar. */
  post: number;
  /** Of the dashed lines that cut the frame into thirds. */
  thirdsWidth: number;
}

const HANDBALL_GOAL = { width: 100, height: 78, frame: { x: 10, y: 8, width: 80, height: 54 }, post: 2.1 };

/** The small goal has its place in a board, the large one takes that of a whole pitch. */
export type GoalSize = 'small' | 'large';

/** Points are percent of the frame, so both sizes mean the same place in the goal. */
export const GOAL_GEOMETRY: Readonly<Record<GoalSize, Readonly<Record<Sport, GoalGeometry>>>> = {
  small: {
    football: {
      width: 120,
      height: 64,
      frame: { x: 12, y: 8, width: 96, height: 42 },
      post: 1.6,
      thirdsWidth: 0.25,
    },
    handball: { ...HANDBALL_GOAL, thirdsWidth: 0.35 },
  },
  large: {
    football: {
      width: 120,
      height: 55,
      frame: { x: 10, y: 8, width: 100, height: 37 },
      post: 2,
      thirdsWidth: 0.15,
    },
    handball: { ...HANDBALL_GOAL, thirdsWidth: 0.15 },
  },
};

interface ScreenBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

const percent = (value: number) => clamp(value, 0, 100);

/** Where in the frame a pointer is; beside the frame counts as its edge. Null while the drawing has no size. */
export function goalPointAt(
  pointer: { clientX: number; clientY: number },
  box: ScreenBox,
  { width, height, frame }: GoalGeometry,
): GoalPoint | null {
  if (!box.width || !box.height) return null;
  const x = ((pointer.clientX - box.left) / box.width) * width;
  const y = ((pointer.clientY - box.top) / box.height) * height;
  const toTenth = (value: number) => Math.round(percent(value) * 10) / 10;
  return {
    x: toTenth(((x - frame.x) / frame.width) * 100),
    y: toTenth(((y - frame.y) / frame.height) * 100),
  };
}

/** Where a point of the goal is in the drawing. */
export const pointInDrawing = ({ frame }: GoalGeometry, { x, y }: GoalPoint) => ({
  x: frame.x + (x / 100) * frame.width,
  y: frame.y + (y / 100) * frame.height,
});

/** In percent of the whole sketch, frame and margin, unrounded. */
export const sketchPointAt = (
  pointer: { clientX: number; clientY: number },
  box: ScreenBox,
): GoalPoint | null =>
  box.width && box.height
    ? {
        x: percent(((pointer.clientX - box.left) / box.width) * 100),
        y: percent(((pointer.clientY - box.top) / box.height) * 100),
      }
    : null;
