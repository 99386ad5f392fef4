/*
 * Draws a handball court as an SVG group in metres, with the origin at the top left corner of the
 * playing area and y growing downwards. Shapes that depend only on the court's dimensions are
 * worked out once, when the module loads; the props change nothing but gradient ids, line colour,
 * line width and the labels. SVG paints in document order, so apron, floor, goals, lines and
 * labels follow each other, and moving one changes what it covers. The gradients are defined
 * inside the group and reach the floor as url references.
 */
import {
  COURT_COLORS,
  COURT_DIMENSIONS,
  COURT_LENGTH,
  COURT_WIDTH,
  type GoalAreaPath,
  goalAreaPath,
} from './courtGeometry';

const MIDDLE = { x: COURT_LENGTH / 2, y: COURT_WIDTH / 2 };
/**
 * The left goal starts at x = -1.5 and the right one at 40, so both lie behind their goal lines,
 * from y = 8.5 to 11.5. The keys are named like the attributes of a rect because each object is
 * spread onto one.
 */
const GOALS = [-COURT_DIMENSIONS.goalDepth, COURT_LENGTH].map((x) => ({
  x,
  y: MIDDLE.y - COURT_DIMENSIONS.goalWidth / 2,
  width: COURT_DIMENSIONS.goalDepth,
  height: COURT_DIMENSIONS.goalWidth,
}));

const bothEnds = (radius: number) => [goalAreaPath(true, radius), goalAreaPath(false, radius)];
const GOAL_AREAS = bothEnds(COURT_DIMENSIONS.goalArea);
const FREE_THROW_AREAS = bothEnds(COURT_DIMENSIONS.freeThrow);
/**
 * Each piece starts with its own M, so both ends fit into one path string and the goal line
 * between the arcs stays undrawn.
 */
const edgesOf = (areas: GoalAreaPath[]) =>
  areas.map(({ line, arcA, arcB }) => `${arcA} ${line} ${arcB}`).join(' ');

const WING = { width: 5.2, height: 3.4 };
const BANDS = 10;
/**
 * 20 / 10 gives bands of 2 m.
 */
const BAND_HEIGHT = COURT_WIDTH / BANDS;

/** Short lines across the goals' axis at `distance` from both goal lines. */
const goalMarks = (distance: number, halfLength: number) =>
  [distance, COURT_LENGTH - distance]
    .map((x) => `M ${x} ${MIDDLE.y - halfLength} V ${MIDDLE.y + halfLength}`)
    .join(' ');

/**
 * The marks stand at x = 15.5 and 24.5, each running 0.55 m inwards from both side lines. The
 * minus sign is written in front of the length, so that length must stay positive.
 */
const SUBSTITUTION_MARKS = [-1, 1]
  .map((side) => MIDDLE.x + side * COURT_DIMENSIONS.subLineFromCentre)
  .map(
    (x) =>
      `M ${x} 0 v ${COURT_DIMENSIONS.subLineLen} M ${x} ${COURT_WIDTH} v -${COURT_DIMENSIONS.subLineLen}`,
  )
  .join(' ');

/** Placed beside the marks and lines that they would otherwise run into. */
const ZONE_LABELS: { text: string; x: number; y: number; size?: number; fill?: string; opacity?: number }[] =
  [
    { text: '6m', x: 2.9, y: 10.25 },
    { text: '6m', x: 37.1, y: 10.25 },
    { text: '9m', x: 7.4, y: 6.45, size: 0.62, fill: COURT_COLORS.lineSoft },
    { text: '9m', x: 32.6, y: 6.45, size: 0.62, fill: COURT_COLORS.lineSoft },
    { text: '7m', x: 7, y: 11.35, size: 0.55 },
    { text: '7m', x: 33, y: 11.35, size: 0.55 },
    { text: 'MID', x: 20.95, y: 1.15, size: 0.55, opacity: 0.7 },
  ];

interface MarkingsProps {
  idPrefix?: string;
  /**
   * Has no effect on the free-throw line, the goals or the labels, which keep their own colours.
   */
  strokeOpacity?: number;
  /**
   * In metres, and the base for the heavier and lighter lines: 0.18 gives 0.225 for the outline
   * and 0.261 for the 7 m marks.
   */
  strokeWidth?: number;
  showZoneLabels?: boolean;
}

/** The court as a group, in metres. */
export function HandballCourtMarkings({
  idPrefix = 'hb',
  strokeOpacity = 0.92,
  strokeWidth = 0.18,
  showZoneLabels = true,
}: MarkingsProps) {
  // Ids count for the whole page, and this one is also put inside url(#...), so the prefix must
  // suit both.
  const goalGradient = `${idPrefix}-grad-goal`;
  const shineGradient = `${idPrefix}-grad-shine`;
  // From 0.9 upwards the palette's colour with its own alpha is used, so 0.9 and 1 look the same;
  // 0.5 gives rgba(255,255,255,0.5).
  const line = strokeOpacity >= 0.9 ? COURT_COLORS.line : `rgba(255,255,255,${strokeOpacity})`;
  // The apron has the same numbers as the view box in HandballCourtSvg, so the two have to change
  // together.
  return (
    <g>
      <defs>
        <linearGradient id={goalGradient} x1="0" y1="0" x2="1" y2="1">
          <stop offset="0%" stopColor={COURT_COLORS.goalArea} />
          <stop offset="100%" stopColor={COURT_COLORS.goalAreaDeep} />
        </linearGradient>
        <radialGradient id={shineGradient} cx="50%" cy="40%" r="70%">
          <stop offset="0%" stopColor="rgba(255,255,255,0.10)" />
          <stop offset="55%" stopColor="rgba(255,255,255,0.02)" />
          <stop offset="100%" stopColor="rgba(0,0,0,0.12)" />
        </radialGradient>
      </defs>
      <rect x={-1.85} y={-0.45} width={43.7} height={20.9} rx={0.25} fill={COURT_COLORS.apron} />
      <Floor shine={`url(#${shineGradient})`} goalArea={`url(#${goalGradient})`} />
      <Goals />
      <g fill="none" stroke={line} strokeWidth={strokeWidth} strokeLinejoin="round" strokeLinecap="round">
        <rect width={COURT_LENGTH} height={COURT_WIDTH} strokeWidth={1.25 * strokeWidth} />
        <path d={`M ${MIDDLE.x} 0 V ${COURT_WIDTH}`} />
        <circle cx={MIDDLE.x} cy={MIDDLE.y} r={COURT_DIMENSIONS.centerCircle} />
        <circle cx={MIDDLE.x} cy={MIDDLE.y} r={0.22} fill={line} stroke="none" />
        <path d={SUBSTITUTION_MARKS} />
        <path d={edgesOf(GOAL_AREAS)} />
        <path
          d={edgesOf(FREE_THROW_AREAS)}
          stroke={COURT_COLORS.lineSoft}
          strokeWidth={0.95 * strokeWidth}
          strokeDasharray="0.55 0.4"
        />
        <path d={goalMarks(COURT_DIMENSIONS.penalty, 0.55)} strokeWidth={1.45 * strokeWidth} />
        <path d={goalMarks(COURT_DIMENSIONS.gkRestrain, 0.28)} />
      </g>
      {showZoneLabels && <ZoneLabels />}
    </g>
  );
}

/**
 * Washes are translucent and build up in this order: the 9 m areas come before the 6 m areas that
 * lie within them, and the wings tint the corners last. Bands are 0.02 m taller than their share,
 * so that no seam shows between them.
 */
function Floor({ shine, goalArea }: { shine: string; goalArea: string }) {
  return (
    <>
      {Array.from({ length: BANDS }, (_, band) => (
        <rect
          key={band}
          y={band * BAND_HEIGHT}
          width={COURT_LENGTH}
          height={BAND_HEIGHT + 0.02}
          fill={band % 2 === 0 ? COURT_COLORS.floorLight : COURT_COLORS.floorDark}
        />
      ))}
      <rect width={COURT_LENGTH} height={COURT_WIDTH} fill={shine} />
      <rect
        x={0.35 * COURT_LENGTH}
        width={0.3 * COURT_LENGTH}
        height={COURT_WIDTH}
        fill={COURT_COLORS.midWash}
      />
      {FREE_THROW_AREAS.map(({ fill }) => (
        <path key={fill} d={fill} fill={COURT_COLORS.freeThrowWash} />
      ))}
      {GOAL_AREAS.map(({ fill }) => (
        <path key={fill} d={fill} fill={goalArea} opacity={0.92} />
      ))}
      {[0, COURT_LENGTH - WING.width].flatMap((x) =>
        [0, COURT_WIDTH - WING.height].map((y) => (
          <rect key={`${x} ${y}`} x={x} y={y} {...WING} fill={COURT_COLORS.wingWash} />
        )),
      )}
    </>
  );
}

/**
 * The frame is drawn again after the net, without a fill, so that it covers the ends of the net
 * lines.
 */
function Goals() {
  return GOALS.map((goal) => (
    <g key={goal.x}>
      <rect {...goal} fill={COURT_COLORS.goalMouth} />
      <HbGoalNet x={goal.x} y={goal.y} w={goal.width} h={goal.height} />
      <rect {...goal} fill="none" stroke={COURT_COLORS.goalFrame} strokeWidth={0.28} strokeLinejoin="round" />
    </g>
  ));
}

/** Net lines inside a goal's rectangle. */
export function HbGoalNet({ x, y, w, h }: { x: number; y: number; w: number; h: number }) {
  // Only the inner divisions, since the frame draws the edges: a goal 1.5 m deep gets lines every
  // 0.375 m.
  const upright = [1, 2, 3].map((k) => `M ${x + (w * k) / 4} ${y} v ${h}`);
  const across = [1, 2, 3, 4].map((k) => `M ${x} ${y + (h * k) / 5} h ${w}`);
  return (
    <path
      d={[...upright, ...across].join(' ')}
      fill="none"
      stroke={COURT_COLORS.goalNet}
      strokeWidth={0.06}
    />
  );
}

/**
 * Pointer events pass through the text, so a click on a label reaches what lies below it. The key
 * needs x because the same text stands at both ends.
 */
function ZoneLabels() {
  return (
    <g
      textAnchor="middle"
      fontFamily="system-ui, Segoe UI, sans-serif"
      fontWeight={700}
      letterSpacing={0.04}
      style={{ userSelect: 'none', pointerEvents: 'none' }}
    >
      {ZONE_LABELS.map(({ text, x, y, size = 0.72, fill = COURT_COLORS.label, opacity }) => (
        <text key={`${text} ${x}`} x={x} y={y} fontSize={size} fill={fill} opacity={opacity}>
          {text}
        </text>
      ))}
    </g>
  );
}
