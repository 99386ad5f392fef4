/*
 * Draws a small picture of an arrow style from a table of SVG paths. Each entry gives a shaft and
 * may add a head, dashes or extras, which are painted in a fixed order: ground and halo first, so
 * that they lie behind the shaft. All coordinates belong to a view box of 36 by 18.
 */
import type { ArrowStyleId } from '../../drawing/tools/analysisTools';

interface ArrowArt {
  shaft: string;
  /**
   * Lengths of stroke and gap. The round caps add 1 at each end of a dash, so "4 3" looks like 6
   * drawn and 1 free.
   */
  dash?: string;
  /** Filled. */
  head?: string;
  pivot?: [x: number, y: number];
  /** Thin and faint: the ground under a long ball. */
  ground?: boolean;
  /**
   * Paints the shaft a second time beneath itself, wider and fainter.
   */
  halo?: boolean;
  metres?: boolean;
}

/**
 * The tip lies at x 36 and the notch at 28.5, so a straight shaft ends at 28 and does not show
 * through the tip.
 */
const HEAD = 'M36 9 26 4.5 28.5 9 26 13.5z';
const LOW_HEAD = 'm36 12.5-9-4 2 4-2 4z';
const DASH = '4 3';
const SHORT_DASH = '3.5 2.5';

/**
 * The Record type demands an entry for each style id, so a new style fails the type check until it
 * is drawn here.
 */
const ARROWS: Readonly<Record<ArrowStyleId, ArrowArt>> = {
  solid: { shaft: 'M1 9h27', head: HEAD },
  dashed: { shaft: 'M1 9h31m-4-4.5 6 4.5-6 4.5', dash: DASH },
  lob: { shaft: 'M2 15Q16-7 30 9', dash: SHORT_DASH, head: 'm33 13-9-3.5 4.5-1L30.5 3z', ground: true },
  curved: { shaft: 'M2 15Q12 2 27 7', head: 'm34 10-10.5.5L27 7l-.5-5z' },
  zigzag: { shaft: 'm1 9 6-5 6 10 6-10 6 7', head: HEAD },
  corner: { shaft: 'M3 15C8 0 24 0 28 9', head: 'm30 16-6.5-8 5 1 4-3z', pivot: [15.5, 4] },
  double: { shaft: 'M8 9h20', head: `${HEAD}M0 9 10 4.5 7.5 9l2.5 4.5z` },
  wave: { shaft: 'M1 9q4-8 8 0t8 0 8 0h3', head: HEAD },
  block: { shaft: 'M4 9h28M4 3.5v11M32 3.5v11' },
  line: { shaft: 'M2 9h32' },
  glow: { shaft: 'M2 9h32', halo: true },
  measure: { shaft: 'M1 12.5h27', head: LOW_HEAD, metres: true },
  'measure-dashed': { shaft: 'M1 12.5h31m-4-4 6 4-6 4', dash: DASH, metres: true },
  'measure-curved': { shaft: 'M2 16Q12 8 27 11', head: 'm35 13.5-9.5 1.5 1.5-4-2-3.5z', metres: true },
  'measure-lob': {
    shaft: 'M2 15Q16 1 29 10',
    dash: SHORT_DASH,
    head: 'm34 14-9-2 4-2 1-4.5z',
    ground: true,
    metres: true,
  },
};

/** A small drawing of an arrow style. */
export function ArrowStylePreview({ id }: { id: ArrowStyleId }) {
  const { shaft, dash, head, pivot, ground, halo, metres } = ARROWS[id];
  return (
    <svg
      aria-hidden
      viewBox="0 0 36 18"
      width="32"
      height="16"
      fill="none"
      stroke="currentColor"
      strokeWidth="2"
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {ground && <path d="M3 16.5h28" strokeWidth="1.6" opacity=".28" />}
      {halo && <path d={shaft} strokeWidth="5" opacity=".35" />}
      <path d={shaft} strokeDasharray={dash} />
      {head && <path d={head} fill="currentColor" stroke="none" />}
      {pivot && <circle cx={pivot[0]} cy={pivot[1]} r="2" fill="currentColor" stroke="none" />}
      {metres && (
        <text
          x="18"
          y="6"
          textAnchor="middle"
          fill="currentColor"
          stroke="none"
          fontSize="6.5"
          fontWeight="700"
        >
          18m
        </text>
      )}
    </svg>
  );
}
