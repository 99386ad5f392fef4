/*
 * Draws a still picture of the coach board for the preview: a heading, a column of tools and a
 * pitch with two players, an arrow and a marked zone. All of it is fixed data and hand-placed
 * shapes, without state or handlers, so the buttons look real but change nothing.
 */
import { Circle, Eraser, type LucideIcon, MoveUpRight, Pencil, SquareDashed, UserRound } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import { MockChip, MockHeading, MockPanel, type Pick, StripedPitch } from './MockParts';

/**
 * The second tool, the arrow, is drawn as the chosen one by its position, so a new order moves the
 * highlight. The English label is also the React key and must stay unique. On narrow screens just
 * the icon is seen, while the label remains for screen readers.
 */
const TOOLS: readonly [icon: LucideIcon, en: string, ar: string][] = [
  [Pencil, 'Pen', 'قلم'],
  [MoveUpRight, 'Arrow', 'سهم'],
  [Circle, 'Circle', 'دائرة'],
  [UserRound, 'Player', 'لاعب'],
  [SquareDashed, 'Zone', 'منطقة'],
  [Eraser, 'Eraser', 'ممحاة'],
];

/**
 * Positions are in the units of the pitch drawing, like the shapes beside them, and the shirt
 * number is the key. The arrow does not follow the discs: it starts at 37,38, just outside the
 * disc of radius 3 at 34,40, and ends inside the zone, which spans 57 to 87 across and 27 to 45
 * down. Whoever moves number 9 has to redraw the path.
 */
const DISCS = [
  { x: 34, y: 40, number: 9, color: 'hsl(var(--primary))' },
  { x: 74, y: 20, number: 4, color: '#e06666' },
];

/**
 * The language choice comes in as a prop, so the picture reads no language context itself.
 */
export function MockCoachBoard({ pick }: { pick: Pick }) {
  // A fragment, so heading and panel become direct children of whatever surrounds them and take
  // its spacing.
  return (
    <>
      <MockHeading
        title={pick('Coach board / Telestration', 'لوحة المدرب / الرسم التكتيكى')}
        text={pick(
          'Draw on video · formations · arrows & press zones',
          'رسم على الفيديو · تشكيلات · أسهم ومناطق ضغط',
        )}
      >
        <Button variant="primary">{pick('Export frame', 'تصدير لقطة')}</Button>
      </MockHeading>
      <MockPanel className="flex gap-3">
        <div className="flex flex-col gap-1.5">
          {TOOLS.map(([Icon, en, ar], index) => (
            <button
              key={en}
              type="button"
              className={cx(
                'flex h-9 items-center gap-2 rounded-md px-2.5 [&_svg]:size-4',
                index === 1 ? 'bg-primary text-primary-foreground' : 'text-muted-foreground',
              )}
            >
              <Icon aria-hidden />
              <span className="max-lg:sr-only">{pick(en, ar)}</span>
            </button>
          ))}
        </div>
        <div className="relative min-w-0 flex-1">
          <StripedPitch>
            <ellipse
              cx="72"
              cy="36"
              rx="15"
              ry="9"
              fill="currentColor"
              fillOpacity="0.18"
              stroke="currentColor"
              strokeWidth="0.6"
              strokeDasharray="2 1.4"
            />
            <path d="M37 38Q50 14 68 32" fill="none" stroke="currentColor" strokeWidth="1" />
            <path d="M69.5 33.8l-4.2-.9 2.9-3z" fill="currentColor" />
            {DISCS.map(({ x, y, number, color }) => (
              <g key={number}>
                <circle cx={x} cy={y} r="3" fill={color} />
                <text x={x} y={y + 1.2} fontSize="3.4" fontWeight="700" textAnchor="middle" fill="#fff">
                  {number}
                </text>
              </g>
            ))}
          </StripedPitch>
          <MockChip className="absolute start-3 top-3 bg-popover shadow">
            {pick('Analysis · tactical draw', 'تحليل · رسم تكتيكى')}
          </MockChip>
        </div>
      </MockPanel>
    </>
  );
}
