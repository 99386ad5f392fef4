/*
 * Lays the start, the end and an arrow between them over a pitch that can be tapped. Points arrive
 * as percentages and are turned into metres before drawing, so all sizes here are metres too. The
 * arrow is drawn first and the dots over it, and the overlay lets presses through to the pitch.
 */
import type { Sport } from '../../core/data/records';
import { type FieldPoint, sportPercentToMetres } from '../../model/pitch/pitchPoints';
import { TappedPitch } from '../pickers/MiniPitchPicker';

const START = 'hsl(210, 100%, 56%)';
const END = 'hsl(0, 84%, 60%)';

interface Sizes {
  dot: number;
  letter: number;
  line: number;
  /**
   * Both the length of the arrowhead and its width at the base.
   */
  head: number;
}

// In metres of the playing area.
const SIZES: Readonly<Record<Sport, Sizes>> = {
  handball: { dot: 0.55, letter: 1.1, line: 0.18, head: 1.2 },
  football: { dot: 1.6, letter: 2.6, line: 0.45, head: 3 },
};

/**
 * The letter stands above the dot, or below it near the upper line. In football a dot at y 10 has
 * its letter at 7.6. At y 4 only 1.6 is left for a letter of 2.6, so it goes to 9.
 */
function Dot({ at, letter, color, sizes }: { at: FieldPoint; letter: string; color: string; sizes: Sizes }) {
  return (
    <>
      <circle cx={at.x} cy={at.y} r={sizes.dot} fill={color} stroke="#fff" strokeWidth={0.2 * sizes.dot} />
      <text
        x={at.x}
        // Beside the upper line there is no room above.
        y={
          at.y - 1.5 * sizes.dot < sizes.letter
            ? at.y + 1.5 * sizes.dot + sizes.letter
            : at.y - 1.5 * sizes.dot
        }
        textAnchor="middle"
        fontSize={sizes.letter}
        fontWeight="bold"
        fill="#fff"
        stroke="rgb(0 0 0 / 0.6)"
        strokeWidth={sizes.letter / 8}
        paintOrder="stroke"
      >
        {letter}
      </text>
    </>
  );
}

/** From start to end. Its head touches the dot there. */
function Arrow({ from, to, sizes }: { from: FieldPoint; to: FieldPoint; sizes: Sizes }) {
  const { line, head, dot } = sizes;
  // Stops at the rim of the end dot. From 10, 10 to 40, 50 in football the distance is 50, so the
  // tip is at 48.4 and the dashes end at 45.4.
  const length = Math.hypot(to.x - from.x, to.y - from.y) - dot;
  // The points are so close that the dot covers the whole way, and a head would point backwards.
  if (length <= 0) return null;
  // The arrow is drawn along the x axis and then turned. Both atan2 on these points and rotate
  // count clockwise where y grows downwards, so no sign changes.
  const turn = (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;
  return (
    <g transform={`translate(${from.x} ${from.y}) rotate(${turn})`} opacity="0.9">
      <path
        d={`M0 0H${Math.max(0, length - head)}`}
        stroke="#fff"
        strokeWidth={line}
        strokeDasharray="1.2 0.6"
      />
      <path d={`M${length} 0l${-head} ${-head / 2}v${head}Z`} fill="#fff" />
    </g>
  );
}

interface StartEndPitchProps {
  sport: Sport;
  idPrefix: string;
  start: FieldPoint | null;
  end: FieldPoint | null;
  onPick: ((point: FieldPoint) => void) | undefined;
}

/** A pitch on which an action begins at S and ends at E. */
export function StartEndPitch({ sport, start, end, ...pitch }: StartEndPitchProps) {
  // What is left in pitch, idPrefix and onPick, goes on to TappedPitch untouched.
  const sizes = SIZES[sport];
  const from = start && sportPercentToMetres(start.x, start.y, sport);
  const to = end && sportPercentToMetres(end.x, end.y, sport);
  return (
    <TappedPitch sport={sport} {...pitch}>
      <g className="pointer-events-none">
        {from && to && <Arrow from={from} to={to} sizes={sizes} />}
        {from && <Dot at={from} letter="S" color={START} sizes={sizes} />}
        {to && <Dot at={to} letter="E" color={END} sizes={sizes} />}
      </g>
    </TappedPitch>
  );
}
