/*
 * Builds the picture of one player's passing: himself, each team-mate he exchanged passes with,
 * and how many went each way. Every pass is matched to a receiver first; those that link the
 * subject to someone add to that team-mate's counts and leave a point for both players. The points
 * are then averaged into places on the pitch, with fallbacks where none is known.
 */
import { clamp } from '../../core/clamp';
import type { MatchEvent, Player } from '../../core/data/records';
import { isPassType } from '../eventTypes';

export interface PassGraphNode<P = Player> {
  id: string;
  /** Where the player stood on average, in percent of the pitch. */
  x: number;
  y: number;
  /**
   * Undefined when the given list has no player with this id.
   */
  player?: P;
  isSubject: boolean;
  /** Linked passes. */
  weight: number;
}

export interface PassGraphEdge {
  /** The subject. */
  a: string;
  b: string;
  /**
   * The sum of to and from.
   */
  weight: number;
  /** Passes from the subject to the team-mate. */
  to: number;
  from: number;
}

export interface PlayerPassGraph<P = Player> {
  /** The subject first. */
  nodes: PassGraphNode<P>[];
  edges: PassGraphEdge[];
  /**
   * Linked passes only: a pass whose receiver is unknown is not in it.
   */
  passCount: number;
}

interface Point {
  x: number;
  y: number;
}

type PlayerFields = Pick<Player, 'id' | 'number' | 'teamId'>;

/**
 * Takes the digits after an arrow, with or without a hash sign and spaces: "→ #9" and "→9" both
 * give 9.
 */
const RECEIVER_IN_NOTES = /→\s*#?\s*(\d+)/;
/** Team-mates of whom no place is known stand around the subject at this distance. */
const CIRCLE_RADIUS = 18;

/**
 * Both coordinates are needed, and 0 is a valid one, so the check is for null and undefined only.
 */
const pointOf = (x: number | undefined, y: number | undefined): Point | null =>
  x == null || y == null ? null : { x, y };

const startOf = ({ x, y }: MatchEvent) => pointOf(x, y);
/**
 * A pass without a complete end counts as ending where it began.
 */
const endOf = (event: MatchEvent) => pointOf(event.endX, event.endY) ?? startOf(event);

function meanOf(points: readonly Point[]): Point | null {
  // Avoids dividing by zero, and null lets the caller go on to its next fallback.
  if (points.length === 0) return null;
  const sum = points.reduce((total, { x, y }) => ({ x: total.x + x, y: total.y + y }), { x: 0, y: 0 });
  return { x: sum.x / points.length, y: sum.y / points.length };
}

/** Who got the pass: by id, or by the shirt number in the notes. */
export function passReceiverOf(event: MatchEvent, players: readonly PlayerFields[]): string | undefined {
  // An id that names the passer himself is ignored, and the notes are tried instead.
  if (event.receiverId && event.receiverId !== event.playerId) return event.receiverId;
  const number = RECEIVER_IN_NOTES.exec(event.notes ?? '')?.[1];
  if (number === undefined) return undefined;
  // Both teams may wear the same number, so the team must match too. Comparing as numbers lets
  // "07" in the notes find shirt 7.
  const named = players.find(
    (player) => player.teamId === event.teamId && Number(player.number) === Number(number),
  );
  return named?.id === event.playerId ? undefined : named?.id;
}

function placeAround(subject: Point, index: number, count: number): Point {
  // The first stands at the smaller y and the rest follow at equal angles: four around (50, 50)
  // get (50, 32), (68, 50), (50, 68) and (32, 50).
  const angle = (index / count) * 2 * Math.PI;
  // Keeps a node off the edges of the pitch; near them it ends up closer to the subject than the
  // radius.
  const inside = (value: number) => clamp(value, 5, 95);
  return {
    x: inside(subject.x + CIRCLE_RADIUS * Math.sin(angle)),
    y: inside(subject.y - CIRCLE_RADIUS * Math.cos(angle)),
  };
}

/** Whom a player passed to and who passed to him. */
export function playerPassGraph<P extends PlayerFields>(
  playerId: string,
  events: readonly MatchEvent[],
  players: readonly P[],
): PlayerPassGraph<P> {
  const passes = events.filter(({ type }) => isPassType(type));
  const subjectPoints: (Point | null)[] = [];
  const mates = new Map<string, { to: number; from: number; points: (Point | null)[] }>();
  for (const pass of passes) {
    const receiver = passReceiverOf(pass, players);
    const passed = pass.playerId === playerId;
    const mateId = passed ? receiver : pass.playerId;
    // Drops the subject's passes without a known receiver, and passes between two other players.
    if (!mateId || (!passed && receiver !== playerId)) continue;
    const mate = mates.get(mateId) ?? { to: 0, from: 0, points: [] };
    mates.set(mateId, mate);
    mate[passed ? 'to' : 'from'] += 1;
    // A team-mate stood where he received the ball or where he played it from; the subject stood
    // at the other end of the same pass.
    mate.points.push(passed ? endOf(pass) : startOf(pass));
    subjectPoints.push(passed ? startOf(pass) : endOf(pass));
  }

  const known = (points: readonly (Point | null)[]) => points.filter((point) => point !== null);
  const starts = () => passes.filter((pass) => pass.playerId === playerId).map(startOf);
  // Linked passes place the subject best. Failing them, the starts of all his passes are used,
  // including those without a known receiver, and last the centre of the pitch.
  const subject = meanOf(known(subjectPoints)) ?? meanOf(known(starts())) ?? { x: 50, y: 50 };
  // A Map keeps the order of insertion, so team-mates come in the order of their first linked
  // pass, and that index also sets their place on the circle.
  const edges = Array.from(mates, ([b, { to, from }]) => ({ a: playerId, b, weight: to + from, to, from }));
  const passCount = edges.reduce((sum, { weight }) => sum + weight, 0);
  const nodeOf = (id: string, place: Point, weight: number): PassGraphNode<P> => ({
    id,
    ...place,
    player: players.find((player) => player.id === id),
    isSubject: id === playerId,
    weight,
  });
  return {
    nodes: [
      nodeOf(playerId, subject, passCount),
      ...edges.map(({ b, weight }, index) =>
        nodeOf(b, meanOf(known(mates.get(b)!.points)) ?? placeAround(subject, index, edges.length), weight),
      ),
    ],
    edges,
    passCount,
  };
}
