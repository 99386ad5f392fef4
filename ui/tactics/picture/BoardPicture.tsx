/*
 * Draws one state of a board as two nested SVGs. The outer one counts in pixels; the inner one
 * stretches a square of 100 by 100 over the same area, so cones, connectors and strokes use their
 * board coordinates as they are. Texts, pieces and the ball lie in the outer one, where letters
 * and discs keep their proportions, and their places are turned from hundredths into pixels. Later
 * markup covers earlier markup: cones, connectors, strokes, texts, pieces, ball. The component
 * keeps no state of its own and draws what its props say.
 */
import { memo } from 'react';
import type { Sport } from '../../core/data/records';
import { type BoardBall, type BoardPlayer, colorOf, PIECE_SIZE } from '../board';
import type { BoardView } from '../frames/boardAt';
import { BallPicture } from './BallPicture';
import { ArrowMarker, BoardStrokeView } from './BoardStrokeView';
import { BoardTextStrokeView } from './BoardTextStrokeView';
import { visionCone } from './cone';
import type { BoardLook } from './look';
import { boardDashPattern } from './strokeGeometry';
import { cutText, directionOf, textWidth } from './textWidth';

const INK = '#10160f';
const NAME_PX = 11;
/**
 * In pixels, for the letters alone. The plate behind them is 8 wider, so a name that just fits
 * gets a plate of 80.
 */
const WIDEST_NAME = 72;
/**
 * In units of the stretched square, so its thickness depends on the direction: on a board of 800
 * by 500 pixels a vertical link is 3.6 pixels thick and a horizontal one 2.25.
 */
const LINK_WIDTH = 0.45;

/**
 * Here x and y are pixels, while the x and y inside the player are hundredths of the board. Piece
 * places itself by the pixels and takes size, name, number and rotation from the player.
 */
interface PieceProps {
  player: BoardPlayer;
  x: number;
  y: number;
  showNumber: boolean;
  fontFamily: string;
}

/**
 * Thanks to memo a piece is drawn again only when a prop changes by identity, so a changed player
 * has to arrive as a new object. The rotation turns the disc and its number; name and shadow stay
 * outside that group and remain upright.
 */
const Piece = memo(function Piece({ player, x, y, showNumber, fontFamily }: PieceProps) {
  const { id, number, name, rotation = 0, size = PIECE_SIZE } = player;
  const radius = size / 2;
  // Weight and size repeat those of the text element below. If they differ, the measured width no
  // longer fits the plate.
  const font = `500 ${NAME_PX}px ${fontFamily}`;
  // A missing or blank name gives a falsy label, and then neither plate nor text is drawn. The
  // title keeps the uncut name.
  const label = name?.trim() && cutText(name, font, WIDEST_NAME);
  const labelWidth = label ? textWidth(label, font) + 8 : 0;
  return (
    <g data-player={id} transform={`translate(${x} ${y})`}>
      <title>{name?.trim() ? `${number} ${name}` : number}</title>
      {label && (
        <>
          <rect
            x={-labelWidth / 2}
            y={radius + 2}
            width={labelWidth}
            height={15}
            rx={3}
            fill="#000"
            fillOpacity={0.65}
          />
          <text
            y={radius + 13.5}
            direction={directionOf(label)}
            textAnchor="middle"
            fontSize={NAME_PX}
            fontWeight={500}
            fill="#fff"
          >
            {label}
          </text>
        </>
      )}
      <circle cy={1.5} r={radius} fill="#000" fillOpacity={0.3} />
      <g transform={rotation ? `rotate(${rotation})` : undefined}>
        <circle r={radius - 1} fill={colorOf(player)} stroke={INK} strokeWidth={2} />
        {showNumber && (
          <text
            y={size * 0.155}
            direction="ltr"
            textAnchor="middle"
            fontSize={size * 0.44}
            fontWeight={700}
            fill={INK}
          >
            {number}
          </text>
        )}
      </g>
    </g>
  );
});

interface BallProps {
  ball: BoardBall;
  sport: Sport;
  x: number;
  y: number;
  name?: string;
}

/**
 * Moves the picture's corner by half the ball's size, then scales from there. With size 32 at x
 * 400 the corner lies at 384 and the scale is 0.5, so unit 32 of the picture lands on 400.
 */
const Ball = ({ ball, sport, x, y, name }: BallProps) => (
  <g data-ball transform={`translate(${x - ball.size / 2} ${y - ball.size / 2}) scale(${ball.size / 64})`}>
    {name && <title>{name}</title>}
    <BallPicture sport={sport} />
  </g>
);

/**
 * Width and height are the board's pixels and turn hundredths into places; they do not set the
 * size of pieces or the ball, which carry their own.
 */
interface BoardPictureProps {
  view: BoardView;
  sport: Sport;
  width: number;
  height: number;
  /** The smaller side of the window: sizes of texts follow it. */
  windowSide: number;
  look: BoardLook;
  showNumbers?: boolean;
  showPlayers?: boolean;
  /** On the screen only: pictures for others show no selection. */
  selectedStroke?: string;
  /** The whole view of this player can be taken and turned. */
  aimedPlayer?: string;
  /** Its editor stands in its place. */
  writtenStroke?: string;
  textPlaceholder?: string;
  ballName?: string;
}

/** Everything that stands on the pitch. Screen, playback, pictures and videos are all drawn by it. */
export function BoardPicture(props: BoardPictureProps) {
  const { view, sport, width, height, windowSide, look, showNumbers = true, showPlayers = true } = props;
  const { fontFamily } = look;
  // Connectors name their ends by id; the map spares a search through the players for each end.
  const players = new Map(view.players.map((player) => [player.id, player]));
  // Texts are drawn apart because they need pixels. The loop over all strokes in the inner SVG
  // still meets them, but BoardStrokeView returns nothing for a text.
  const texts = view.strokes.filter(({ stroke }) => stroke.tool === 'text');
  return (
    <svg
      xmlns="http://www.w3.org/2000/svg"
      width={width}
      height={height}
      viewBox={`0 0 ${width} ${height}`}
      fontFamily={fontFamily}
      overflow="visible"
      aria-hidden="true"
      style={{ position: 'absolute', inset: 0, userSelect: 'none' }}
    >
      <svg width={width} height={height} viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
        <ArrowMarker />
        {showPlayers &&
          view.players
            .filter(({ visionOn }) => visionOn)
            .map((player) => (
              <path
                key={player.id}
                d={visionCone(player).path}
                fill={colorOf(player)}
                fillOpacity={0.18}
                stroke={colorOf(player)}
                strokeOpacity={0.55}
                strokeWidth={0.35}
                {...(player.id === props.aimedPlayer
                  ? { 'data-handle': 'aim', cursor: 'grab' }
                  : { pointerEvents: 'none' })}
              />
            ))}
        {view.connectors.map(({ id, from, to, color, lineStyle }) => {
          // A connector may name a player who is not in this view; it is then left out instead of
          // breaking the picture.
          const [start, end] = [players.get(from), players.get(to)];
          if (!start || !end) return null;
          return (
            <path
              key={id}
              d={`M ${start.x} ${start.y} L ${end.x} ${end.y}`}
              stroke={color}
              strokeWidth={LINK_WIDTH}
              strokeDasharray={boardDashPattern(lineStyle, LINK_WIDTH)}
              pointerEvents="none"
            />
          );
        })}
        {view.strokes.map(({ stroke, reveal, opacity }) => (
          <BoardStrokeView
            key={stroke.id}
            stroke={stroke}
            reveal={reveal}
            opacity={opacity}
            selected={stroke.id === props.selectedStroke}
          />
        ))}
      </svg>
      {texts
        .filter(({ stroke }) => stroke.id !== props.writtenStroke)
        .map(({ stroke, opacity }) => (
          <BoardTextStrokeView
            key={stroke.id}
            stroke={stroke}
            width={width}
            height={height}
            windowSide={windowSide}
            fontFamily={fontFamily}
            opacity={opacity}
            selected={stroke.id === props.selectedStroke}
            placeholder={props.textPlaceholder}
          />
        ))}
      {showPlayers &&
        view.players.map((player) => (
          <Piece
            key={player.id}
            player={player}
            x={(player.x * width) / 100}
            y={(player.y * height) / 100}
            showNumber={showNumbers}
            fontFamily={fontFamily}
          />
        ))}
      {view.ball && (
        <Ball
          ball={view.ball}
          name={props.ballName}
          sport={sport}
          x={(view.ball.x * width) / 100}
          y={(view.ball.y * height) / 100}
        />
      )}
    </svg>
  );
}
