/*
 * Shows where shots went in the goal as an SVG with a legend, or a hint on how to log them when
 * there are no points. `GoalMap` derives the points from the events and picks the proportions by
 * sport. `GoalDrawing` turns them into marks, in units of which the frame is 100 wide, and shrinks
 * or fades them according to their number.
 */
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { markLook } from '../../model/images/crowding';
import { GOAL_MOUTH_COLORS, GOAL_MOUTH_KINDS } from '../../model/images/goalMouth';
import { normalizeSport } from '../../model/matchSport';
import { type GoalMouthPoint, goalMouthPoints } from '../../model/stats/goalMouth';
import { useMatchPart } from '../../session/MatchContext';
import { REPORT_CARD_CLASSES } from '../reportCard';
import { PlotLegend } from './PlotLegend';

interface GoalMapProps {
  events: readonly MatchEvent[];
  title?: string;
  /** Smaller dots, for a small drawing. */
  compact?: boolean;
  className?: string;
}

/**
 * In units of the drawing, as are all lengths below except `MOST_HEIGHT`. The strip begins at the
 * lower end of the goal.
 */
const GRASS_HEIGHT = 10;
/** In pixels of the screen: "max-h-55". */
const MOST_HEIGHT = 220;
/**
 * Shares of width and height at which the dashed lines divide the goal into nine fields.
 */
const THIRDS = [1 / 3, 2 / 3];
const steps = (count: number) => Array.from({ length: count }, (_, index) => index);

/** The goal as the shooter sees it, with where each ball went. */
export function GoalMap({ events, title, compact = false, className }: GoalMapProps) {
  const pick = usePick();
  const { lang } = useLang();
  const { sport } = useMatchPart('match');
  // The heading counts these points, not the events, so it can be lower than the number of events
  // handed in.
  const points = useMemo(() => goalMouthPoints(events), [events]);
  const name = title ?? pick('Goal Map', 'خريطة المرمى');
  return (
    <figure className={cx(REPORT_CARD_CLASSES.frame, className)}>
      <figcaption className={REPORT_CARD_CLASSES.frameHead}>
        <span className="truncate">{name}</span>
        <span className="text-muted-foreground tabular-nums">
          {pick(`${points.length} pts`, `النقاط: ${points.length}`)}
        </span>
      </figcaption>
      {points.length === 0 ? (
        <p className="py-3 text-muted-foreground text-xs">
          {pick(
            'Tag shots with goal-mouth target to plot locations here.',
            'سجّل التسديدات مع مكانها في المرمى لتظهر هنا.',
          )}
        </p>
      ) : (
        <>
          <GoalDrawing
            points={points}
            height={normalizeSport(sport) === 'handball' ? 67 : 42}
            dot={compact ? 2.2 : 3.2}
            label={name}
          />
          <PlotLegend
            entries={GOAL_MOUTH_KINDS.map(({ color, ...names }) => ({
              color,
              shape: 'dot',
              label: names[lang],
            }))}
          />
        </>
      )}
    </figure>
  );
}

interface GoalDrawingProps {
  points: readonly GoalMouthPoint[];
  /** Of the frame, whose width is 100. */
  height: number;
  dot: number;
  label: string;
}

function GoalDrawing({ points, height, dot, label }: GoalDrawingProps) {
  // Screen pixels per unit when the drawing has its greatest height. The view box is the goal, the
  // grass and 3 units of margin on top: 42 + 10 + 3 = 55 gives 4, and 67 + 10 + 3 = 80 gives 2.75.
  // In a narrow column the real value is smaller.
  const zoom = MOST_HEIGHT / (height + GRASS_HEIGHT + 3);
  // Gets the number of points, the wanted dot, the area they share and the zoom, and answers how
  // much to scale the dots and how opaque to draw them.
  const { scale, alpha } = markLook(points.length, dot, { w: 98, h: height }, zoom);
  const radius = dot * scale;
  return (
    <svg
      viewBox={`-3 -3 106 ${height + GRASS_HEIGHT + 3}`}
      role="img"
      aria-label={label}
      className="max-h-55 w-full rounded-md bg-[#15241b]"
    >
      <rect y={height} width={100} height={GRASS_HEIGHT} fill="hsl(142 40% 25%)" opacity={0.45} />
      <rect
        x={1}
        y={1}
        width={98}
        height={height - 1}
        fill="hsl(220 15% 8%)"
        fillOpacity={0.9}
        stroke="#fff"
        strokeWidth={1}
      />
      <g stroke="#fff" strokeWidth={0.18} opacity={0.4}>
        {steps(10).map((index) => {
          // Ten upright net lines from 3 to 97, which makes nine gaps, hence the division by 9.
          const x = 3 + (index * 94) / 9;
          return <line key={index} x1={x} x2={x} y1={2} y2={height - 1} />;
        })}
        {steps(5).map((index) => {
          // Five level net lines from 2 to `height - 1`. At a height of 42 they lie at 2, 11.75,
          // 21.5, 31.25 and 41.
          const y = 2 + (index * (height - 3)) / 4;
          return <line key={index} x1={3} x2={97} y1={y} y2={y} />;
        })}
      </g>
      <g stroke="hsl(210 90% 60%)" strokeWidth={0.2} strokeDasharray="1.2 1.2" opacity={0.45}>
        {THIRDS.map((share) => (
          <g key={share}>
            <line x1={100 * share} x2={100 * share} y1={1} y2={height} />
            <line x1={1} x2={99} y1={height * share} y2={height * share} />
          </g>
        ))}
      </g>
      {points.map(({ x, y, kind }, index) => {
        // Percentages become units inside the frame: x of 0, 50 and 100 gives 3, 50 and 97. For a
        // height of 42, y of 0 gives 1 and 100 gives 41, so y grows downwards.
        const place = { cx: (x / 100) * 94 + 3, cy: (y / 100) * (height - 2) + 1 };
        // The index serves as key because two balls can have the same place and kind. The wider,
        // faint circle comes first, to lie behind the dot.
        return (
          <g key={index} fill={GOAL_MOUTH_COLORS[kind]} opacity={alpha}>
            <circle {...place} r={1.85 * radius} opacity={0.25} />
            <circle {...place} r={radius} stroke="#fff" strokeWidth={0.45} opacity={0.95} />
          </g>
        );
      })}
    </svg>
  );
}
