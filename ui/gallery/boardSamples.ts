/*
 * Builds a tactics board that shows the drawing tools, line styles and arcs together, for either
 * sport and any layout. The strokes are fixed and shared by all boards, whereas the players and
 * the ball come from the defaults for the sport. boardOfEveryKind then changes two of the players,
 * links some of the away team and wraps each stroke as fully revealed and opaque.
 */
import type { Sport } from '../core/data/records';
import { AS_DRAWN, type BoardLayout, type BoardStroke, defaultBoardBall } from '../tactics/board';
import { defaultBoardPlayers } from '../tactics/formations';
import type { BoardView } from '../tactics/frames/boardAt';

/**
 * Gives a solid arrow that runs 16 to the right and 10 down: from 4, 6 it ends at 20, 16. The
 * values in `more` are spread last, so they win over each default, even the tool and the points.
 */
const stroke = (
  id: string,
  color: string,
  x: number,
  y: number,
  more: Partial<BoardStroke>,
): BoardStroke => ({
  id,
  tool: 'arrow',
  points: [
    { x, y },
    { x: x + 16, y: y + 10 },
  ],
  color,
  strokeWidth: 0.55,
  lineStyle: 'solid',
  filled: false,
  ...AS_DRAWN,
  ...more,
});

/**
 * Twelve points from x 4 to 21.6, swinging by at most 3 around y 90.
 */
const wave = Array.from({ length: 12 }, (_, step) => ({ x: 4 + 1.6 * step, y: 90 + 3 * Math.sin(step) }));

const STROKES: BoardStroke[] = [
  stroke('straight', '#eab308', 4, 6, {}),
  stroke('high', '#ffffff', 28, 12, { arc: 'high' }),
  stroke('curve', '#E06666', 52, 6, { arc: 'curve' }),
  stroke('dotted', '#a855f7', 76, 6, { lineStyle: 'dotted' }),
  stroke('dashed', '#22c55e', 4, 24, { lineStyle: 'dashed' }),
  stroke('line', '#AEE51A', 28, 30, { tool: 'line' }),
  stroke('box', '#eab308', 52, 26, { tool: 'rect' }),
  stroke('zone', '#E06666', 76, 26, { tool: 'rect', filled: true }),
  stroke('circle', '#ffffff', 28, 68, { tool: 'circle', filled: true }),
  stroke('triangle', '#a855f7', 52, 68, { tool: 'triangle' }),
  stroke('turned', '#22c55e', 76, 68, { tool: 'rect', rotation: 30, scaleX: 0.7, scaleY: 0.7 }),
  stroke('pen', '#ffffff', 0, 0, { tool: 'pen', points: wave }),
  stroke('note', '#ffffff', 30, 98, {
    tool: 'text',
    text: 'Run behind the line\nbefore the pass',
    fontSize: 3.4,
  }),
  stroke('arabic', '#eab308', 66, 98, {
    tool: 'text',
    text: 'انطلق خلف الخط\nقبل التمريرة (2-1)',
    fontSize: 3.4,
  }),
];

/** Every kind of drawing, a link, two views and names. */
export function boardOfEveryKind(sport: Sport, layout: BoardLayout): BoardView {
  const players = defaultBoardPlayers(layout, sport).map((player) => {
    if (player.number === 4 && player.team === 'home')
      return { ...player, name: 'Papadopoulos', visionOn: true, visionAngle: -20 };
    if (player.number === 5 && player.team === 'away')
      return { ...player, name: 'عمر الشمري', visionOn: true, visionAngle: 170, rotation: 20 };
    return player;
  });
  // The links join neighbours from away[1] to away[4], so the layout has to give the away team at
  // least five players.
  const away = players.filter(({ team }) => team === 'away');
  return {
    players,
    ball: defaultBoardBall(sport),
    connectors: [1, 2, 3].map((index) => ({
      id: `link-${index}`,
      from: away[index]!.id,
      to: away[index + 1]!.id,
      color: '#ffffff',
      lineStyle: 'dashed',
    })),
    strokes: STROKES.map((stroke) => ({ stroke, reveal: 1, opacity: 1 })),
  };
}
