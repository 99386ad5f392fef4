import type { Sport } from '../core/data/records';
import type { Point } from '../drawing/drawingElement';
import { COURT_LENGTH, COURT_WIDTH } from '../model/pitch/courtGeometry';

// Places are in percent of the board, each axis by itself. Sizes of pieces and of the ball are pixels on the screen.

export type BoardTeam = 'home' | 'away';
export type BoardLayout = 'horizontal' | 'half' | 'vertical';
export type LineStyle = 'solid' | 'dashed' | 'dotted';
type StrokeTool = 'pen' | 'line' | 'arrow' | 'rect' | 'circle' | 'triangle' | 'text';

export interface BoardPlayer {
  id: string;
  team: BoardTeam;
  number: number;
  x: number;
  y: number;
  /** Without it, the colour of the side. */
  color?: string;
  size?: number;
  name?: string;
  rotation?: number;
  visionOn?: boolean;
  /** Degrees: 0 looks to the right, and they grow clockwise. */
  visionAngle?: number;
  visionRange?: number;
  /** The whole opening angle, in degrees. */
  visionSpread?: number;
}

export interface BoardBall extends Point {
  size: number;
}

export interface BoardStroke {
  id: string;
  tool: StrokeTool;
  /** A pen's whole path; else start and end. */
  points: Point[];
  color: string;
  strokeWidth: number;
  lineStyle: LineStyle;
  arc?: 'high' | 'curve';
  filled: boolean;
  text?: string;
  fontSize?: number;
  rotation: number;
  scaleX: number;
  scaleY: number;
  skewX: number;
  skewY: number;
  hidden?: boolean;
  appear?: 'draw' | 'fade' | 'instant';
  /** Parts of the move to the frame in which it is new. */
  appearDelay?: number;
  appearLength?: number;
  /** By the page's clock: a new drawing sketches itself in. */
  createdAt?: number;
}

/** A stroke that lies as it was drawn. */
export const AS_DRAWN = { rotation: 0, scaleX: 1, scaleY: 1, skewX: 0, skewY: 0 };

export interface BoardConnector {
  id: string;
  from: string;
  to: string;
  color: string;
  lineStyle: LineStyle;
}

/** What stands on the board at one moment. */
export interface BoardContent {
  players: BoardPlayer[];
  ball: BoardBall | null;
  strokes: BoardStroke[];
  connectors: BoardConnector[];
}

export interface BoardFrame extends BoardContent {
  /** How long it stands still. */
  holdMs: number;
  /** How long the move to the next frame takes. */
  transitionMs: number;
}

export const BOARD_LAYOUTS: readonly BoardLayout[] = ['horizontal', 'half', 'vertical'];
export const BOARD_TEAM_COLORS: Record<BoardTeam, string> = { home: '#AEE51A', away: '#E06666' };
export const BOARD_PALETTE = ['#AEE51A', '#E06666', '#eab308', '#ffffff', '#22c55e', '#a855f7'] as const;
export const AROUND_BOARD = '#12151b';

export const PIECE_SIZE = 32;
export const ADDED_PIECE_SIZE = 28;
export const VISION_RANGE = 22;
export const VISION_SPREAD = 70;
export const FONT_SIZE = 3.2;
export const STROKE_WIDTH = 0.55;

const RATIOS: Record<Sport, Record<BoardLayout, number>> = {
  football: { horizontal: 16 / 10, half: 3 / 2, vertical: 2 / 3 },
  handball: {
    horizontal: COURT_LENGTH / COURT_WIDTH,
    half: COURT_LENGTH / COURT_WIDTH,
    vertical: COURT_WIDTH / COURT_LENGTH,
  },
};

/** Width by height. */
export const boardRatio = (sport: Sport, layout: BoardLayout) => RATIOS[sport][layout];

export const maxBoardPlayersPerTeam = (sport: Sport) => (sport === 'handball' ? 7 : 11);

export const defaultBoardBall = (sport: Sport): BoardBall => ({
  x: 50,
  y: 50,
  size: sport === 'handball' ? 20 : 22,
});

export const colorOf = ({ color, team }: Pick<BoardPlayer, 'color' | 'team'>) =>
  color ?? BOARD_TEAM_COLORS[team];

const copied = <Item extends object>(items: readonly Item[]) => items.map((item) => ({ ...item }));

/** Copies everything: whoever changes the board later does not change the frame. */
export const makeBoardFrame = (
  players: readonly BoardPlayer[],
  ball: BoardBall | null,
  strokes: readonly BoardStroke[],
  connectors: readonly BoardConnector[],
  holdMs = 500,
  transitionMs = 1000,
): BoardFrame => ({
  players: copied(players),
  ball: ball && { ...ball },
  strokes: strokes.map((stroke) => ({ ...stroke, points: copied(stroke.points) })),
  connectors: copied(connectors),
  holdMs,
  transitionMs,
});
