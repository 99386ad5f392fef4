/*
 * Holds the built-in tactical templates, put together from rows of players and lines through them.
 * `row` spreads players evenly between two x positions, and `lineThrough` copies their places and
 * ids into a line. Both use fractions as coordinates.
 */
import type { DrawingElement, Point } from '../drawingElement';
import { KINDS } from '../kinds';
import type { TacticalTemplate } from './templates';

/**
 * Makes x and y certain, which `lineThrough` needs to copy them.
 */
type Token = DrawingElement & Point;

/** Players side by side, with these shirt numbers from left to right. */
const row = (prefix: string, numbers: readonly number[], y: number, from: number, to: number): Token[] =>
  numbers.map((number, i) => ({
    id: `${prefix}${i}`,
    tool: 'tac-player',
    x: from + ((to - from) * i) / (numbers.length - 1),
    y,
    radius: 30,
    color: '#3b82f6',
    strokeWidth: 5,
    opacity: 1,
    tactical: { kind: 'player', number, teamId: 'home' },
  }));

/**
 * Points and `nodeIds` come from the same list in the same order, so each id belongs to the point
 * at its index.
 */
const lineThrough = (
  players: readonly Token[],
  id: string,
  tool: 'tac-press' | 'tac-defline',
  color: string,
  label: string,
): DrawingElement => ({
  id,
  tool,
  points: players.map(({ x, y }) => ({ x, y })),
  color,
  strokeWidth: 5,
  opacity: 1,
  tactical: {
    kind: KINDS[tool].tactical.kind,
    nodeIds: players.map((player) => player.id),
    showDistance: true,
    label,
  },
});

/**
 * Four players from 0.22 to 0.78 stand about 0.187 apart. A row needs at least two numbers, since
 * one alone would divide zero by zero.
 */
const defence = row('b', [2, 5, 4, 3], 0.72, 0.22, 0.78);
const midfield = row('m', [7, 8, 6, 11], 0.55, 0.2, 0.8);
const attack = row('f', [9, 10], 0.4, 0.38, 0.62);

const defensiveLine = lineThrough(defence, 'b-line', 'tac-defline', '#facc15', 'Defensive line');
/**
 * A function, because the same line has a different label in each template.
 */
const secondLine = (label: string) => lineThrough(midfield, 'm-line', 'tac-press', '#f97316', label);
const pressingLine = lineThrough(attack, 'f-line', 'tac-press', '#ef4444', 'Pressing line');

export const BUILTIN_TACTICAL_TEMPLATES: readonly TacticalTemplate[] = [
  {
    id: 'builtin-back-four',
    name: 'Back four — defensive line',
    nameAr: 'رباعي الدفاع — خط الدفاع',
    builtIn: true,
    elements: [...defence, defensiveLine],
  },
  {
    id: 'builtin-442-block',
    name: '4-4-2 mid block',
    nameAr: 'تكتل \u20664-4-2\u2069 متوسط',
    builtIn: true,
    elements: [...defence, ...midfield, defensiveLine, secondLine('Midfield line')],
  },
  {
    id: 'builtin-442-high-press',
    name: '4-4-2 high press',
    nameAr: 'ضغط عالٍ \u20664-4-2\u2069',
    builtIn: true,
    elements: [...attack, ...midfield, pressingLine, secondLine('Second line')],
  },
];
