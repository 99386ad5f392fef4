/*
 * Draws the decorative picture of a quick-match card: the markings of the sport's playing area
 * with either tagged events or a drawn tactical move on top. Both drawings are made once, in units
 * of their own, and `FIELDS` holds the scale and offset that place them on each sport's field. The
 * picture is hidden from screen readers, as it adds nothing to the text of the card.
 */
import type { ComponentProps } from 'react';
import type { Sport } from '../../core/data/records';
import { FootballPitchMarkings } from '../../model/pitch/FootballPitchMarkings';
import { HandballCourtMarkings } from '../../model/pitch/HandballCourtMarkings';
import type { QuickView } from './quickMatch';

const LIME = '#aee51a';

/**
 * The setting comes after the spread props, so the labels stay off whatever is passed in.
 */
const PlainCourt = (props: ComponentProps<typeof HandballCourtMarkings>) => (
  <HandballCourtMarkings {...props} showZoneLabels={false} />
);

/** The attacking half in metres, and what one unit of the drawings below is there. */
const FIELDS = {
  football: { view: '54 6 50.6 56', scale: 1, left: 50, top: 6, Markings: FootballPitchMarkings },
  handball: { view: '17 0.5 24.5 19', scale: 0.36, left: 19, top: -0.2, Markings: PlainCourt },
};

/**
 * In drawing units, not metres. The order is that of the dashed line, and `x` is also the React
 * key, so no two events may share one.
 */
const TAGGED = [
  { x: 12, y: 20, color: '#38bdf8' },
  { x: 20, y: 36, color: '#f8fafc' },
  { x: 28, y: 19, color: '#f59e0b' },
  { x: 35, y: 33, color: '#38bdf8' },
  { x: 46, y: 22, color: LIME },
];

/**
 * SVG paints in document order: the line comes first so that the dots cover it.
 */
function TaggedEvents() {
  return (
    <>
      <polyline
        points={TAGGED.map(({ x, y }) => `${x},${y}`).join(' ')}
        fill="none"
        stroke="#fff"
        strokeOpacity="0.4"
        strokeWidth="0.5"
        strokeDasharray="1.4 1.2"
      />
      {TAGGED.map(({ x, y, color }) => (
        <circle key={x} cx={x} cy={y} r="1.9" fill={color} stroke="#0b1611" strokeWidth="0.5" />
      ))}
    </>
  );
}

/**
 * The order matters here too: the zone lies at the bottom, then the paths, and the players on top.
 */
function DrawnMove() {
  return (
    <>
      <path
        d="M19 9H38V26H19Z"
        fill={LIME}
        fillOpacity="0.16"
        stroke={LIME}
        strokeOpacity="0.5"
        strokeWidth="0.4"
      />
      <path
        d="M14 40C24 44 30 36 34 27"
        fill="none"
        stroke="#f8fafc"
        strokeWidth="0.8"
        strokeDasharray="2 1.3"
      />
      <path d="M34 25 45 21" stroke={LIME} strokeWidth="1.1" />
      <path d="m49 19.5-4.8-.6 1.7 4.2Z" fill={LIME} />
      <ellipse
        cx="34"
        cy="27.5"
        rx="4.2"
        ry="1.9"
        fill={LIME}
        fillOpacity="0.25"
        stroke={LIME}
        strokeWidth="0.6"
      />
      <circle cx="34" cy="25.5" r="1.9" fill="#f8fafc" />
      <circle cx="14" cy="40" r="1.9" fill="#f8fafc" />
      <circle cx="40" cy="14" r="1.9" fill="#e06666" />
      <circle cx="27" cy="20" r="1.9" fill="#e06666" />
    </>
  );
}

/** What the user is about to do, on the playing area of the sport. */
export function QuickMatchArt({
  sport,
  view,
  className,
}: {
  sport: Sport;
  view: QuickView;
  className?: string;
}) {
  // The group below maps a point to left + x × scale and top + y × scale. The event at 12, 20
  // lands at 62, 26 on the football pitch, and at 23.32, 7 on the handball court.
  const { view: viewBox, scale, left, top, Markings } = FIELDS[sport];
  // `slice` fills the whole box and crops what does not fit, and `xMaxYMid` takes a crop in width
  // from the left, so the right end stays in sight. The view is part of `idPrefix` because two of
  // these pictures can be on one page, where SVG ids must differ.
  return (
    <svg viewBox={viewBox} preserveAspectRatio="xMaxYMid slice" className={className} aria-hidden>
      <Markings idPrefix={`quick-${view}`} strokeOpacity={0.4} />
      <g transform={`translate(${left} ${top}) scale(${scale})`}>
        {view === 'tag' ? <TaggedEvents /> : <DrawnMove />}
      </g>
    </svg>
  );
}
