/*
 * Defines how the tactics tools turn presses and drags into elements and tie them to players and
 * balls. Each rule looks up the nearest visible token at the moment's time, takes over its
 * position and remembers its id. Single tokens need one press, lines are tied again on release,
 * and chains gather one id per corner until they are finished. The general tool table spreads
 * these rules in beside its own.
 */
import type { DrawingElement, Point, TacticalInfo } from '../../drawing/drawingElement';
import { isOutOfSightAt } from '../../drawing/follow/followingAt';
import { placeElements } from '../../drawing/follow/placeElements';
import { distance } from '../../drawing/geometry/plane';
import {
  isPlacedToken,
  nearestTacticalToken,
  type PlacedToken,
  snapTacticalElement,
  TACTICAL_SNAP_RADIUS,
} from '../../drawing/tactical/snapToTokens';
import { TACTICAL_DEFAULT_LABELS, tacticalKindOfTool } from '../../drawing/tacticalKinds';
import type { TacticalTool } from '../../drawing/tools/tacticalTools';
import { withoutDoublePoints } from './doublePoints';
import type { Moment } from './newElement';
import type { ToolRule } from './toolRules';

/** The players and balls to which a line can be tied, where they are seen. */
const tokensInSight = ({ visible, time }: Pick<Moment, 'visible' | 'time'>): PlacedToken[] =>
  placeElements(visible, time)
    .filter(isPlacedToken)
    .filter((token) => !isOutOfSightAt(token, time));

/**
 * Gives a token only within the snap radius; callers fall back to the raw pointer position. The id
 * in except is passed over.
 */
const nearest = (at: Point, moment: Moment, except?: string) =>
  nearestTacticalToken(
    tokensInSight(moment),
    at.x,
    at.y,
    TACTICAL_SNAP_RADIUS,
    new Set(except ? [except] : []),
  );

/**
 * Copies the coordinates alone, so the other fields of a token do not leak into the new element.
 */
const placeOf = ({ x, y }: Point): Point => ({ x, y });

/** What all elements of the tactics layer have: they are never faint. */
const tactical = ({ tool, opacity = 1 }: DrawingElement, info: Partial<TacticalInfo> = {}) => ({
  opacity: Math.max(0.9, opacity),
  tactical: { kind: tacticalKindOfTool(tool)!, ...info },
});

const labelOf = ({ tool }: DrawingElement, { lang }: Moment) =>
  TACTICAL_DEFAULT_LABELS[tacticalKindOfTool(tool)!]?.[lang];

/**
 * Without a colour the key is left out entirely, so the colour the element got from the ink is
 * kept.
 */
const token = (radius: number, color?: string): ToolRule => ({
  made: 'press',
  start: ({ x, y }, element) => ({
    x,
    y,
    radius,
    glow: false,
    ...(color && { color }),
    ...tactical(element),
  }),
  selects: true,
});

/** A player has the ball when it lies so near to where he stands. */
const BALL_REACH_PX = 1.2 * TACTICAL_SNAP_RADIUS;

const line: ToolRule = {
  made: 'drag',
  // The end begins on the start, so the line has no length until the first drag.
  start(at, element, moment) {
    const from = nearest(at, moment);
    const start = placeOf(from ?? at);
    // A function, so the tokens are searched for a ball only when a move starts at a player.
    const hasBall = () =>
      tokensInSight(moment).some(
        (ball) => ball.tool === 'tac-ball' && distance(ball, start) <= BALL_REACH_PX,
      );
    const withBall = element.tool === 'tac-move' && from?.tool === 'tac-player' && hasBall();
    return {
      ...start,
      endX: start.x,
      endY: start.y,
      ...tactical(element, {
        ...(from && { startId: from.id }),
        ...(withBall && { withBall }),
        ...(element.tool === 'tac-pass' && { showDistance: true }),
      }),
    };
  },
  drag(element, pointer, moment) {
    // Only a pass snaps while it is dragged. Its starting player is excluded, or a short pass
    // would jump back onto him.
    const to = element.tool === 'tac-pass' ? nearest(pointer, moment, element.tactical?.startId) : null;
    const { x: endX, y: endY } = to ?? pointer;
    return { ...element, endX, endY };
  },
  settle: (element, moment) => snapTacticalElement(element, tokensInSight(moment)),
};

/** A line through players: each press takes the one at the pointer. */
const chain: ToolRule = {
  made: 'chain',
  // The first point is fixed and the second follows the pointer, so its id stays null until a
  // press settles it.
  start(at, element, moment) {
    const first = nearest(at, moment);
    const point = placeOf(first ?? at);
    return {
      points: [point, point],
      ...tactical(element, {
        nodeIds: [first?.id ?? null, null],
        showDistance: true,
        label: labelOf(element, moment),
      }),
    };
  },
  drag: (element, pointer, moment) => ({
    ...element,
    points: [...element.points!.slice(0, -1), placeOf(nearest(pointer, moment) ?? pointer)],
  }),
  // The loose last corner is replaced by the pressed one, and a new loose corner is added at the
  // same spot.
  extend(element, at, moment) {
    const next = nearest(at, moment);
    const point = placeOf(next ?? at);
    // Ids stay in step with the points: [A, null] pressed at B becomes [A, B, null].
    const nodeIds = [...element.tactical!.nodeIds!.slice(0, -1), next?.id ?? null, null];
    return {
      ...element,
      points: [...element.points!.slice(0, -1), point, point],
      tactical: { ...element.tactical!, nodeIds },
    };
  },
  // Drops the loose corner before merging double presses: corners A, B, B and the loose one end as
  // A, B. The leftover null id does no harm, because ids are read only for points that remain.
  settle(element) {
    const { points, nodeIds } = withoutDoublePoints(element.points!.slice(0, -1), element.tactical!.nodeIds);
    return { ...element, points, tactical: { ...element.tactical!, nodeIds } };
  },
  selects: true,
  leastPoints: 2,
};

/**
 * Sets no points, because the chain rule that wraps it supplies them.
 */
export const newTacticalArea: ToolRule['start'] = (_, element, moment) => ({
  filled: true,
  ...tactical(element, { label: labelOf(element, moment) }),
});

export const TACTICAL_RULES = {
  'tac-player': { ...token(30), snapsToFeet: true },
  'tac-ball': token(9, '#ffffff'),
  'tac-move': line,
  'tac-direction': line,
  'tac-pass': line,
  'tac-press': chain,
  'tac-defline': chain,
} satisfies Partial<Record<TacticalTool, ToolRule>>;
