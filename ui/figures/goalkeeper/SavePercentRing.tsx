/*
 * Draws a share of saves as a coloured arc around its own figure, with a grey ring beneath it. One
 * percentage sets the colour, the length of the arc and the text; null gives a grey text and no
 * arc.
 */
import { usePick } from '../../core/texts/lang';
import { percentText } from '../../model/format';

const RADIUS = 36;
/**
 * The circumference, about 226.2. An arc for 50 is a dash of 113.1 followed by a gap longer than
 * the rest.
 */
const LENGTH = 2 * Math.PI * RADIUS;

/**
 * The bounds belong to the better colour: 70 is green, 69.9 and 50 are amber, 49.9 is red.
 */
function ringColor(pct: number | null): string {
  if (pct === null) return '#888888';
  if (pct >= 70) return '#059669';
  return pct >= 50 ? '#CA8A04' : '#DC2626';
}

/** How much of what came on the goal was saved. */
export function SavePercentRing({ pct }: { pct: number | null }) {
  const pick = usePick();
  const color = ringColor(pct);
  const text = percentText(pct);
  const name = pick('Save %', 'تصدي');
  // The turn by -90 degrees lets the arc begin at the top. At 0 it is left out, since round caps
  // would leave a dot even on a dash without length.
  return (
    <svg viewBox="0 0 100 100" className="size-25 shrink-0" role="img" aria-label={`${name} ${text}`}>
      <g fill="none" strokeWidth={8} transform="rotate(-90 50 50)">
        <circle cx={50} cy={50} r={RADIUS} stroke="#E5E5E5" />
        {pct !== null && pct > 0 && (
          <circle
            cx={50}
            cy={50}
            r={RADIUS}
            stroke={color}
            strokeLinecap="round"
            strokeDasharray={`${(pct / 100) * LENGTH} ${LENGTH}`}
          />
        )}
      </g>
      <g textAnchor="middle" direction="ltr">
        <text x={50} y={53} fontSize={19} fontWeight={700} fill={color}>
          {text}
        </text>
        <text x={50} y={65} fontSize={9} fill="#5c5c5c">
          {name}
        </text>
      </g>
    </svg>
  );
}
