import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { clamp, distance } from '../../drawing/geometry/plane';
import { playerBeamHeight } from '../../drawing/geometry/ringEllipse';
import type { ToolKind } from '../../drawing/kinds';
import { CANVAS_HEIGHT } from './canvasSize';
import { withoutDoublePoints } from './doublePoints';
import type { Moment } from './newElement';
import { newTacticalArea, TACTICAL_RULES } from './tacticalRules';

/** What the pointer makes with a tool. */
export interface ToolRule {
  /**
   * "press": a press makes the whole element. "drag": it grows until the pointer is released. "chain": each press adds a
   * corner until the user finishes it.
   */
  made: 'press' | 'drag' | 'chain';
  /** What this tool adds to a new element. */
  start: (at: Point, element: DrawingElement, moment: Moment) => Partial<DrawingElement>;
  drag?: (element: DrawingElement, pointer: Point, moment: Moment) => DrawingElement;
  /** A chain with one more corner. */
  extend?: (element: DrawingElement, at: Point, moment: Moment) => DrawingElement;
  /** What is left of a chain when the user has finished it, or of a line when it is released. */
  settle?: (element: DrawingElement, moment: Moment) => DrawingElement;
  /** What a click makes where a drag was meant; without this, nothing. */
  click?: (element: DrawingElement) => DrawingElement;
  /** A press beside a player means the place at his feet. */
  snapsToFeet?: boolean;
  /** A new element of this tool is selected. */
  selects?: boolean;
  /** So many corners make a chain. */
  leastPoints?: number;
  /** Its elements have a track of their own from the start, which others can follow. */
  hasOwnTrack?: boolean;
  /** Before the press a ring shows where it would lie. */
  showsPlace?: boolean;
}

const GAP_PX = 6;
const MOST_STEPS = 8;
const FAR_PX = 10;
const SAME_PLACE_PX = 1.25;

/** Points in between keep a quick stroke round. */
function withStrokePoint(element: DrawingElement, pointer: Point): DrawingElement {
  const points = element.points ?? [];
  const last = points.at(-1);
  const far = last ? distance(last, pointer) : 0;
  if (last && far < SAME_PLACE_PX) return element;
  const steps = last && far > FAR_PX ? Math.min(MOST_STEPS, Math.ceil(far / GAP_PX)) : 1;
  const between = Array.from({ length: steps - 1 }, (_, index) => {
    const part = (index + 1) / steps;
    return { x: last!.x + (pointer.x - last!.x) * part, y: last!.y + (pointer.y - last!.y) * part };
  });
  return { ...element, points: [...points, ...between, pointer] };
}

const stroke = (start: (element: DrawingElement) => Partial<DrawingElement> = () => ({})): ToolRule => ({
  made: 'drag',
  start: (at, element) => ({ points: [at], ...start(element) }),
  drag: withStrokePoint,
});

const line: ToolRule = {
  made: 'drag',
  start: ({ x, y }) => ({ x, y, endX: x, endY: y }),
  drag: (element, { x, y }) => ({ ...element, endX: x, endY: y }),
};

const round = (least: number, most: number) => (element: DrawingElement, pointer: Point) => {
  const far = distance({ x: element.x ?? 0, y: element.y ?? 0 }, pointer);
  return far === 0 ? element : { ...element, radius: clamp(far, least, most) };
};

/** The last point of a chain follows the pointer: others take its place. */
const withLastPoints = (element: DrawingElement, ...last: Point[]) => ({
  ...element,
  points: [...(element.points ?? []).slice(0, -1), ...last],
});

const chain = (leastPoints: number, start: ToolRule['start']): ToolRule => ({
  made: 'chain',
  start: (at, element, moment) => ({
    points: [at, at],
    pulse: undefined,
    glow: undefined,
    ...start(at, element, moment),
  }),
  drag: (element, pointer) => withLastPoints(element, pointer),
  extend: (element, at) => withLastPoints(element, at, at),
  settle: (element) => ({
    ...element,
    points: withoutDoublePoints((element.points ?? []).slice(0, -1)).points,
  }),
  selects: true,
  leastPoints,
});

/** A click means it: such an element is never thin or faint. */
const clicked = (element: DrawingElement, change: Partial<DrawingElement>): DrawingElement => ({
  ...element,
  ...change,
  strokeWidth: Math.max(5, element.strokeWidth ?? 0),
  opacity: Math.max(0.92, element.opacity ?? 1),
});

const CLICKED_BOX_PX = 110;
const TEXT_SIZE = 34;
const atLeast = (least: number, { strokeWidth = 0 }: DrawingElement) => Math.max(least, strokeWidth);

const TOOL_RULES: Readonly<Record<ToolKind, ToolRule>> = {
  pen: stroke((element) => ({ glow: false, strokeWidth: atLeast(4, element), lineStyle: 'solid' })),
  dribble: stroke(),
  arrow: line,
  line,
  'double-arrow': line,
  'arrow-curved': line,
  'lob-arrow': line,
  'arrow-zigzag': line,
  'arrow-return': line,
  'block-line': line,
  measure: line,
  angle: line,
  'vision-cone': line,
  'move-player': {
    ...line,
    start: (at, element, moment) => ({
      ...line.start(at, element, moment),
      radius: 34,
      ...moment.capturePlayer(at),
    }),
    click: (element) => clicked(element, { endX: element.x! + 90, endY: element.y! - 20 }),
    selects: true,
  },
  circle: {
    made: 'drag',
    start: ({ x, y }, _, { isDesktop }) => ({
      x,
      y,
      radius: 52,
      filled: true,
      pulse: !isDesktop,
      glow: !isDesktop,
    }),
    drag: round(28, 180),
    snapsToFeet: true,
    selects: true,
    hasOwnTrack: true,
  },
  rect: {
    made: 'drag',
    start: ({ x, y }) => ({ x, y, width: 0, height: 0 }),
    drag: (element, { x, y }) => ({ ...element, width: x - element.x!, height: y - element.y! }),
    click: (element) =>
      clicked(element, {
        x: element.x! - CLICKED_BOX_PX / 2,
        y: element.y! - CLICKED_BOX_PX / 2,
        width: CLICKED_BOX_PX,
        height: CLICKED_BOX_PX,
      }),
    selects: true,
    hasOwnTrack: true,
  },
  magnifier: {
    made: 'drag',
    start: ({ x, y }, _, { ink }) => ({ x, y, radius: 72, zoom: ink.magnifierZoom }),
    drag: round(32, 220),
    selects: true,
  },
  text: {
    made: 'press',
    start({ x, y }) {
      const width = Math.max(180, TEXT_SIZE * 7);
      const height = Math.max(52, TEXT_SIZE * 1.55);
      return {
        x: x - width / 2,
        y: y - height / 2,
        width,
        height,
        text: '',
        fontSize: TEXT_SIZE,
        fontFamily: 'Inter, system-ui, sans-serif',
        fontBold: true,
        fontItalic: false,
        textAlign: 'center',
        textBox: true,
        textAnimation: 'fade',
        glow: true,
        filled: false,
      };
    },
    selects: true,
  },
  spotlight: {
    made: 'press',
    start: ({ x, y }, element, { isDesktop }) => ({
      x,
      y,
      radius: 34,
      height: -playerBeamHeight(y, CANVAS_HEIGHT),
      intensity: 1,
      softEdges: true,
      spotlightDim: false,
      pulse: !isDesktop,
      strokeWidth: atLeast(3, element),
    }),
    selects: true,
    hasOwnTrack: true,
  },
  'highlight-player': {
    made: 'press',
    start: ({ x, y }) => ({ x, y, radius: 48, feetAnchored: true, glow: false }),
    snapsToFeet: true,
    selects: true,
    hasOwnTrack: true,
    showsPlace: true,
  },
  area: chain(3, (_, element) => ({
    strokeWidth: atLeast(4, element),
    filled: true,
    lineStyle: 'solid',
  })),
  'formation-area': chain(3, (_, element) => ({
    strokeWidth: atLeast(5, element),
    filled: true,
    lineStyle: 'solid',
  })),
  'connect-nodes': {
    ...chain(2, (_, element, { ink }) => ({
      strokeWidth: atLeast(4, element),
      formationMode: ink.formationMode === 'open' ? 'open' : 'area',
      filled: ink.formationMode !== 'open',
      linkWidth: ink.linkWidth,
      feetAnchored: true,
    })),
    snapsToFeet: true,
    showsPlace: true,
  },
  ...TACTICAL_RULES,
  'tac-zone': chain(3, newTacticalArea),
  'tac-space': chain(3, newTacticalArea),
};

export const ruleOf = (tool: string): ToolRule | undefined =>
  Object.hasOwn(TOOL_RULES, tool) ? TOOL_RULES[tool as ToolKind] : undefined;

const CLICK_PX = 4;
const SMALLEST_SIDE_PX = 48;
const SMALL_SIDE_PX = 96;

const isClick = ({ x = 0, y = 0, endX, endY = y, width, height }: DrawingElement) =>
  endX != null
    ? distance({ x, y }, { x: endX, y: endY }) < CLICK_PX
    : width != null && height != null && Math.abs(width) < CLICK_PX && Math.abs(height) < CLICK_PX;

const wideEnough = (side: number) =>
  Math.abs(side) < SMALLEST_SIDE_PX ? (side < 0 ? -SMALL_SIDE_PX : SMALL_SIDE_PX) : side;

/** The element that a drag has made; null when it was only a click, and the tool makes nothing of that. */
export function releasedElement(element: DrawingElement): DrawingElement | null {
  if (isClick(element)) return ruleOf(element.tool)?.click?.(element) ?? null;
  const { width, height, strokeWidth = 0, opacity = 1 } = element;
  return {
    ...element,
    ...(width != null && height != null && { width: wideEnough(width), height: wideEnough(height) }),
    strokeWidth: Math.max(5, strokeWidth),
    opacity: Math.max(0.9, opacity),
  };
}

export const withOwnTrack = (element: DrawingElement): DrawingElement =>
  ruleOf(element.tool)?.hasOwnTrack
    ? { ...element, boundTrackId: element.id, offsetX: 0, offsetY: 0 }
    : element;
