/*
 * Lays rings and handles over the board for whatever is selected in the editor. Rings are drawn in
 * pixels and stay round; the handles lie in an inner SVG of 100 by 100 that is stretched over the
 * board, like the strokes and cones they belong to. The whole layer lets the pointer through
 * except for the handles, which carry their kind in data-handle. Handles appear only with the
 * select tool, rings with any tool.
 */
import type { Point } from '../../drawing/drawingElement';
import { colorOf, PIECE_SIZE } from '../board';
import { currentFrame, type Editor, selectedPlayer, selectedStroke } from '../editor/editor';
import { visionCone } from '../picture/cone';
import { strokeBounds, strokeCentre } from '../picture/strokeGeometry';

/** A finger needs this much, whatever is drawn. */
const TOUCH_RADIUS_PX = 16;

interface HandlesProps {
  editor: Editor;
  width: number;
  height: number;
}

/**
 * Place, radius and strokeWidth are in board units. Width and height are the board's pixels and
 * serve only to size the area for touch.
 */
interface HandleProps {
  at: Point;
  name: string;
  radius: number;
  width: number;
  height: number;
  stroke: string;
  strokeWidth: number;
  cursor: string;
}

/**
 * The invisible ellipse takes the pointer, the circle is what one sees. On a board of 800 by 500
 * pixels, 16 pixels are 2 units across and 3.2 down, so the stretched ellipse becomes a round area
 * again.
 */
const Handle = ({ at, name, radius, width, height, stroke, strokeWidth, cursor }: HandleProps) => (
  <g data-handle={name} style={{ cursor }}>
    <ellipse
      cx={at.x}
      cy={at.y}
      rx={Math.max(radius, (100 * TOUCH_RADIUS_PX) / width)}
      ry={Math.max(radius, (100 * TOUCH_RADIUS_PX) / height)}
      fill="none"
      pointerEvents="all"
    />
    <circle cx={at.x} cy={at.y} r={radius} fill="#fff" stroke={stroke} strokeWidth={strokeWidth} />
  </g>
);

const PRIMARY = 'hsl(var(--primary))';

function StrokeHandles({ editor, ...size }: HandlesProps) {
  const stroke = selectedStroke(editor);
  // Texts get no frame or handles here; BoardTextStrokeView outlines a selected one itself.
  if (!stroke || stroke.tool === 'text') return null;
  const { minX, maxX, minY, maxY } = strokeBounds(stroke);
  // Keeps the frame 1.2 units off the drawing. A line from 20,50 to 80,50 gets a frame from
  // 18.8,48.8 to 81.2,51.2, and its handle for turning sits at 50,45.6. Even a flat line thus has
  // a frame with some height.
  const [left, right, top, bottom] = [minX - 1.2, maxX + 1.2, minY - 1.2, maxY + 1.2];
  const { cx } = strokeCentre(stroke);
  const common = { ...size, stroke: PRIMARY };
  return (
    <>
      <path
        d={`M ${left} ${top} H ${right} V ${bottom} H ${left} Z`}
        fill="none"
        stroke={PRIMARY}
        strokeOpacity={0.9}
        strokeWidth={0.35}
        strokeDasharray="1.2 0.8"
        pointerEvents="none"
      />
      <path d={`M ${cx} ${top} V ${top - 3.2}`} stroke={PRIMARY} strokeWidth={0.3} pointerEvents="none" />
      <Handle
        {...common}
        at={{ x: left, y: top }}
        name="scale"
        radius={1.1}
        strokeWidth={0.3}
        cursor="nwse-resize"
      />
      <Handle
        {...common}
        at={{ x: right, y: bottom }}
        name="scale"
        radius={1.35}
        strokeWidth={0.35}
        cursor="nwse-resize"
      />
      <Handle
        {...common}
        at={{ x: cx, y: top - 3.2 }}
        name="rotate"
        radius={1.35}
        strokeWidth={0.35}
        cursor="grab"
      />
    </>
  );
}

function VisionHandles({ editor, ...size }: HandlesProps) {
  const player = selectedPlayer(editor);
  // Without a visible cone there is nothing to take hold of, so hidden players have no handles
  // either.
  if (!player?.visionOn || !editor.showPlayers) return null;
  // The same function draws the cone in the picture, which keeps the handles on its edges and tip.
  const { tip, edges } = visionCone(player);
  const common = { ...size, stroke: colorOf(player) };
  // The tip is given in board units but a piece's size in pixels, so the distance is converted,
  // each axis by its own side.
  const lengthPx = Math.hypot(
    ((tip.x - player.x) * size.width) / 100,
    ((tip.y - player.y) * size.height) / 100,
  );
  // From the edge of the piece: the number stays readable.
  const hidden = Math.min(1, (player.size ?? PIECE_SIZE) / 2 / lengthPx);
  // If the tip is 160 pixels away and the piece is 32 wide, hidden is 0.1 and the line starts a
  // tenth of the way out. The limit of 1 keeps the start from passing the tip when the cone is
  // shorter than the piece.
  const from = { x: player.x + (tip.x - player.x) * hidden, y: player.y + (tip.y - player.y) * hidden };
  return (
    <>
      <path
        d={`M ${from.x} ${from.y} L ${tip.x} ${tip.y}`}
        stroke="#fff"
        strokeOpacity={0.55}
        strokeWidth={0.35}
        strokeDasharray="1 0.6"
        pointerEvents="none"
      />
      {edges.map((edge, index) => (
        <Handle
          key={index}
          {...common}
          at={edge}
          name="spread"
          radius={1.45}
          strokeWidth={0.4}
          cursor="ew-resize"
        />
      ))}
      <Handle {...common} at={tip} name="aim" radius={2.4} strokeWidth={0.55} cursor="grab" />
      <circle cx={tip.x} cy={tip.y} r={0.7} fill={colorOf(player)} pointerEvents="none" />
    </>
  );
}

/**
 * The place is in hundredths of the board, the radius in pixels like the size of pieces and ball.
 */
interface RingProps {
  at: Point;
  radius: number;
  color: string;
  width: number;
  height: number;
}

const Ring = ({ at, radius, color, width, height }: RingProps) => (
  <circle
    cx={(at.x * width) / 100}
    cy={(at.y * height) / 100}
    r={radius}
    fill="none"
    stroke={color}
    strokeWidth={2.5}
  />
);

/** What shows the selection and takes the hand. It lies over the picture, which knows nothing of it. */
export function BoardHandles(props: HandlesProps) {
  const { editor, width, height } = props;
  const { players, ball } = currentFrame(editor);
  const { selection, linkFrom, tool, showPlayers } = editor;
  // Rings both the selected player and the one a link starts from. One who is both passes the
  // filter once and gets a single ring.
  const ringed = players.filter(
    ({ id }) => (selection?.kind === 'player' && selection.id === id) || linkFrom === id,
  );
  return (
    <svg
      width={width}
      height={height}
      viewBox={`0 0 ${width} ${height}`}
      overflow="visible"
      aria-hidden="true"
      className="pointer-events-none absolute inset-0"
    >
      <g>
        {showPlayers &&
          ringed.map((player) => (
            <Ring
              key={player.id}
              at={player}
              radius={(player.size ?? PIECE_SIZE) / 2 + 3.5}
              color="#fff"
              width={width}
              height={height}
            />
          ))}
        {selection?.kind === 'ball' && ball && (
          <Ring at={ball} radius={ball.size / 2 + 3} color="#f59e0b" width={width} height={height} />
        )}
      </g>
      {tool === 'select' && (
        <svg
          width={width}
          height={height}
          viewBox="0 0 100 100"
          preserveAspectRatio="none"
          overflow="visible"
          aria-hidden="true"
        >
          <StrokeHandles {...props} />
          <VisionHandles {...props} />
        </svg>
      )}
    </svg>
  );
}
