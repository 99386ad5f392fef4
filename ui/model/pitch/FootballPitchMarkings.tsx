import { PITCH_COLORS, PITCH_DIMENSIONS, PITCH_LENGTH, PITCH_WIDTH } from './fullPitchGeometry';
import { svgArcPath } from './svgArcPath';

const MIDDLE = { x: PITCH_LENGTH / 2, y: PITCH_WIDTH / 2 };

const { penaltyDepth, penaltyWidth, goalAreaDepth, goalAreaWidth, goalDepth, goalWidth } = PITCH_DIMENSIONS;
const { penaltySpot, penaltyArcRadius, cornerRadius, centerRadius } = PITCH_DIMENSIONS;

/** Half the angle of the penalty arc: only what lies outside the penalty area shows. */
const ARC_ANGLE = Math.acos((penaltyDepth - penaltySpot) / penaltyArcRadius);

/** The same box at both goal lines. */
function Boxes({ depth, width, outside = false }: { depth: number; width: number; outside?: boolean }) {
  const size = { y: MIDDLE.y - width / 2, width: depth, height: width };
  return (
    <>
      <rect x={outside ? -depth : 0} {...size} />
      <rect x={outside ? PITCH_LENGTH : PITCH_LENGTH - depth} {...size} />
    </>
  );
}

/** The pitch as a group, in metres. */
export function FootballPitchMarkings({
  strokeOpacity = 0.55,
  strokeWidth = 0.4,
}: {
  /** Takes the same properties as the handball court; the pitch has nothing to name. */
  idPrefix?: string;
  strokeOpacity?: number;
  strokeWidth?: number;
}) {
  const color = `rgba(226,232,240,${strokeOpacity})`;
  const quarter = Math.PI / 2;
  return (
    <g>
      <rect width={PITCH_LENGTH} height={PITCH_WIDTH} fill={PITCH_COLORS.soft} />
      <g fill="none" stroke={color} strokeWidth={strokeWidth} strokeLinejoin="round">
        <rect width={PITCH_LENGTH} height={PITCH_WIDTH} />
        <path d={`M ${MIDDLE.x} 0 V ${PITCH_WIDTH}`} />
        <circle cx={MIDDLE.x} cy={MIDDLE.y} r={centerRadius} />
        <Boxes depth={penaltyDepth} width={penaltyWidth} />
        <Boxes depth={goalAreaDepth} width={goalAreaWidth} />
        <path d={svgArcPath(penaltySpot, MIDDLE.y, penaltyArcRadius, -ARC_ANGLE, ARC_ANGLE)} />
        <path
          d={svgArcPath(
            PITCH_LENGTH - penaltySpot,
            MIDDLE.y,
            penaltyArcRadius,
            Math.PI - ARC_ANGLE,
            Math.PI + ARC_ANGLE,
          )}
        />
        <path d={svgArcPath(0, 0, cornerRadius, 0, quarter)} />
        <path d={svgArcPath(PITCH_LENGTH, 0, cornerRadius, quarter, 2 * quarter)} />
        <path d={svgArcPath(PITCH_LENGTH, PITCH_WIDTH, cornerRadius, 2 * quarter, 3 * quarter)} />
        <path d={svgArcPath(0, PITCH_WIDTH, cornerRadius, 3 * quarter, 4 * quarter)} />
        {/* Filled: a light page behind the drawing would swallow the outline of the goals. */}
        <g fill={PITCH_COLORS.soft}>
          <Boxes depth={goalDepth} width={goalWidth} outside />
        </g>
      </g>
      <g fill={color}>
        <circle cx={MIDDLE.x} cy={MIDDLE.y} r={0.5} />
        <circle cx={penaltySpot} cy={MIDDLE.y} r={0.45} />
        <circle cx={PITCH_LENGTH - penaltySpot} cy={MIDDLE.y} r={0.45} />
      </g>
    </g>
  );
}
