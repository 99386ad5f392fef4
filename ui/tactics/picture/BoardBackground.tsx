/*
 * Draws the ground under the pieces: a handball court or a football pitch, with a video still laid
 * over it if there is one. The court is drawn in its own units and stretched to the box, whereas
 * the pitch is computed in units of the box. Later shapes cover earlier ones, so their order
 * matters.
 */
import { memo } from 'react';
import type { Sport } from '../../core/data/records';
import {
  COURT_COLORS,
  COURT_DIMENSIONS,
  COURT_LENGTH,
  COURT_WIDTH,
  goalAreaPath,
} from '../../model/pitch/courtGeometry';
import type { BoardLayout } from '../board';

const BANDS = 10;
/**
 * True stands for the left goal.
 */
const SIDES = [true, false];

/** The whole court, stretched over the box; upright, its left goal is at the bottom. */
export function HandballBoardCourt({ layout, width, height }: BoxProps) {
  // Upright, the sides of the viewBox are swapped and the drawing is turned: a point (x, y) lands
  // at (y, COURT_LENGTH - x). Pieces in the vertical layout are mapped the same way, so the two
  // must change together.
  const isUpright = layout === 'vertical';
  const { line, lineSoft, floorLight, floorDark } = COURT_COLORS;
  const { goalArea, freeThrow, penalty, centerSpot } = COURT_DIMENSIONS;
  // Each band is drawn 0.02 higher than this, so that the next one overlaps it and no gap shows
  // between them.
  const bandHeight = COURT_WIDTH / BANDS;
  return (
    <>
      <rect width={width} height={height} fill={COURT_COLORS.apron} />
      <svg
        width={width}
        height={height}
        viewBox={isUpright ? `0 0 ${COURT_WIDTH} ${COURT_LENGTH}` : `0 0 ${COURT_LENGTH} ${COURT_WIDTH}`}
        preserveAspectRatio="none"
        aria-hidden="true"
      >
        <g fill="none" transform={isUpright ? `translate(0 ${COURT_LENGTH}) rotate(-90)` : undefined}>
          {Array.from({ length: BANDS }, (_, band) => (
            <rect
              key={band}
              y={band * bandHeight}
              width={COURT_LENGTH}
              height={bandHeight + 0.02}
              fill={band % 2 ? floorDark : floorLight}
            />
          ))}
          {SIDES.map((left) => (
            <path key={`${left}`} d={goalAreaPath(left, freeThrow).fill} fill={COURT_COLORS.freeThrowWash} />
          ))}
          {SIDES.map((left) => (
            <path key={`${left}`} d={goalAreaPath(left, goalArea).fill} fill={COURT_COLORS.goalArea} />
          ))}
          <rect width={COURT_LENGTH} height={COURT_WIDTH} stroke={line} strokeWidth={0.18} />
          <path d={`M ${COURT_LENGTH / 2} 0 V ${COURT_WIDTH}`} stroke={line} strokeWidth={0.12} />
          <circle cx={COURT_LENGTH / 2} cy={COURT_WIDTH / 2} r={centerSpot} fill={line} />
          {SIDES.map((left) => {
            // Lines come after the fills of both sides, which would otherwise cover them. Here
            // only the arcs and the straight part are joined, without the rest of the filled
            // outline.
            const near = goalAreaPath(left, goalArea);
            const far = goalAreaPath(left, freeThrow);
            // Measured from the goal line of its own side.
            const mark = left ? penalty : COURT_LENGTH - penalty;
            return (
              <g key={`${left}`}>
                <path d={near.arcA + near.line + near.arcB} stroke={line} strokeWidth={0.14} />
                <path
                  d={far.arcA + far.line + far.arcB}
                  stroke={lineSoft}
                  strokeWidth={0.1}
                  strokeDasharray="0.45 0.35"
                />
                <path d={`M ${mark} 9.65 V 10.35`} stroke={line} strokeWidth={0.14} />
              </g>
            );
          })}
        </g>
      </svg>
    </>
  );
}

const INSET = 12;
/** Lines are drawn in their middle. */
const EDGE = INSET + 1;
/**
 * A radius in units of the box: the circle does not grow with the board, unlike the penalty boxes.
 */
const CIRCLE = 47;

/** Boxes in percent of the pitch: how far they reach into it, and how wide they are. */
const BOXES = {
  horizontal: [
    [16, 46],
    [7, 22],
  ],
  half: [
    [32, 60],
    [14, 28],
  ],
  vertical: [
    [16, 46],
    [7, 22],
  ],
} as const;

export function FootballBoardPitch({ layout, width, height, accent }: BoxProps) {
  // Decides the colours, the upright middle line and the left boxes. The vertical layout is not
  // whole in this sense, yet it gets boxes at both ends and a middle line of its own.
  const isWhole = layout === 'horizontal';
  // Other layouts use the accent for lines and, at a tenth of its strength, as a tint over the
  // dark base.
  const [grass, line] = isWhole ? ['#1a3d2e', '#ffffff'] : [accent, accent];
  const boxes = BOXES[layout].flatMap(([deep, wide]) => {
    if (layout === 'vertical') {
      // Upright, the width of a box is a share of the board's width and its depth a share of the
      // height.
      const [x, w, d] = [((50 - wide / 2) * width) / 100, (wide * width) / 100, (deep * height) / 100];
      // Each path has three sides; the fourth is the outline of the pitch.
      return [`M ${x} ${EDGE} v ${d} h ${w} v ${-d}`, `M ${x} ${height - EDGE} v ${-d} h ${w} v ${d}`];
    }
    // On a board of 1000 x 500 the large box, 16 deep and 46 wide, gets y 135, w 230 and d 160.
    const [y, w, d] = [((50 - wide / 2) * height) / 100, (wide * height) / 100, (deep * width) / 100];
    const right = `M ${width - EDGE} ${y} h ${-d} v ${w} h ${d}`;
    // The half layout has only the right goal. Its depths, 32 and 14, are twice those of the whole
    // pitch, because half the length fills the full width.
    return isWhole ? [`M ${EDGE} ${y} h ${d} v ${w} h ${-d}`, right] : [right];
  });
  // The outline is never less than 0 wide or high, which matters for a box smaller than its two
  // margins. In the half layout the circle is centred on the left line, so only its right half
  // reaches into the pitch.
  return (
    <>
      <rect width={width} height={height} fill="#1a3328" />
      <rect width={width} height={height} fill={grass} fillOpacity={isWhole ? 1 : 0.1} />
      <g fill="none" stroke={line} strokeOpacity={isWhole ? 0.4 : 0.45} strokeWidth={2}>
        <rect
          x={EDGE}
          y={EDGE}
          width={Math.max(0, width - 2 * EDGE)}
          height={Math.max(0, height - 2 * EDGE)}
          rx={4}
        />
        {isWhole && <path d={`M ${width / 2} ${INSET} V ${height - INSET}`} strokeWidth={1} />}
        {layout === 'vertical' && <path d={`M ${INSET} ${height / 2} H ${width - INSET}`} />}
        <circle cx={layout === 'half' ? EDGE : width / 2} cy={height / 2} r={CIRCLE} />
        <path d={boxes.join(' ')} />
      </g>
    </>
  );
}

interface BoxProps {
  layout: BoardLayout;
  width: number;
  height: number;
  /** The theme's accent colour, resolved. */
  accent: string;
}

/**
 * These are plain values, so memo skips the drawing until one of them really changes.
 */
interface BoardBackgroundProps extends BoxProps {
  sport: Sport;
  /** A still of a video, behind the pieces. */
  frameUrl?: string | null;
}

/** The ground of the board, which does not change while pieces move. */
export const BoardBackground = memo(function BoardBackground({
  sport,
  frameUrl,
  ...box
}: BoardBackgroundProps) {
  // The svg lies over its whole parent but lets the pointer through to what is below. The still is
  // stretched to the box and lends mainly its light and dark, while the ground keeps its hue.
  const { width, height } = box;
  return (
    <svg
      xmlns="http://www.w3.org/2000/svg"
      width={width}
      height={height}
      viewBox={`0 0 ${width} ${height}`}
      aria-hidden="true"
      style={{ position: 'absolute', inset: 0, pointerEvents: 'none' }}
    >
      {sport === 'handball' ? <HandballBoardCourt {...box} /> : <FootballBoardPitch {...box} />}
      {frameUrl && (
        <image
          href={frameUrl}
          width={width}
          height={height}
          preserveAspectRatio="none"
          opacity={0.3}
          style={{ mixBlendMode: 'luminosity' }}
        />
      )}
    </svg>
  );
});
