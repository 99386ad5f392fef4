/*
 * Draws the pictures of a live report: the running score as two lines, a grid of goal cells
 * coloured by success, a court with shot spots, and the actions of each half as rows of pills. The
 * components don't depend on each other; each gets its data as props and turns it into markup
 * during render. The shot map alone keeps state, namely the chosen player, and checks that choice
 * against the current players on each render. Horizontal positions in the score chart and the goal
 * grid do not mirror in Arabic.
 */
import { useState } from 'react';
import { Name } from '../../core/controls/Name';
import { Select } from '../../core/controls/Select';
import { cx } from '../../core/cx';
import type { TeamSide } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ReportSection } from '../../figures/reportBlocks';
import {
  type HandballLiveReport,
  type HbPlayerStats,
  type HbScorePoint,
  type HbShotPoint,
  type HbShotTally,
  hbPercent,
  hbPlayerText,
} from '../../model/handballLive/figures';
import { type HbAttackEnd, hbAttackEnd, hbResultLabel } from '../../model/handballLive/liveEvents';
import { courtPercentToMetres } from '../../model/pitch/pitchPoints';
import { HandballCourtSvg } from '../../model/pitch/SportPitch';
import { GOAL_FRAME } from '../goalFrame';

/**
 * Units of the drawing's viewBox, not pixels. The space at the top keeps the thick line from being
 * cut off at the highest score.
 */
const PLOT = { width: 600, height: 120, top: 8 };
/**
 * The shortest time axis, in the same unit as the t of the points, so a match in progress fills
 * just part of the width.
 */
const MATCH_SEC = 3600;

interface ScoreTimelineProps {
  points: readonly HbScorePoint[];
  homeLabel: string;
  awayLabel: string;
}

/** The score over the match. Time runs from left to right in both languages. */
export function HbScoreTimelineChart({ points, homeLabel, awayLabel }: ScoreTimelineProps) {
  // Later points stretch the axis: with a last point at 4200 the full width stands for 4200.
  // Without points it stays at MATCH_SEC.
  const last = Math.max(MATCH_SEC, ...points.map(({ t }) => t));
  // Both teams share one scale, so their lines can be compared. The floor of 1 avoids dividing by
  // zero while nobody has scored.
  const most = Math.max(1, ...points.flatMap(({ home, away }) => [home, away]));
  // Builds the line of one side. The points must come in order of time, since they are joined as
  // they stand.
  const path = (side: TeamSide) => {
    const places = points.map((point) => {
      // SVG counts y downwards, so the score is taken off the height. With a highest score of 30,
      // 15 goals give 120 - 0.5 * 112 = 64, 30 goals give 8 and none give 120.
      const y = PLOT.height - (point[side] / most) * (PLOT.height - PLOT.top);
      return `L${((point.t / last) * PLOT.width).toFixed(1)} ${y.toFixed(1)}`;
    });
    // Starts at zero on the baseline and, after the last point, runs level to the right edge. An
    // empty list leaves a flat line along the bottom.
    return `M0 ${PLOT.height}${places.join('')}H${PLOT.width}`;
  };
  // The home line is drawn after the away line, so it lies on top wherever the scores are equal.
  return (
    <div className="flex h-full flex-col gap-2">
      <svg
        viewBox={`0 0 ${PLOT.width} ${PLOT.height}`}
        className="min-h-37 w-full flex-1"
        fill="none"
        role="img"
        aria-label={`${homeLabel} – ${awayLabel}`}
      >
        <path
          d={`M${PLOT.width / 2} 0V${PLOT.height}`}
          className="stroke-muted-foreground/50"
          strokeDasharray="4 4"
        />
        <path d={`M0 ${PLOT.height}H${PLOT.width}`} className="stroke-muted-foreground/50" />
        <path d={path('away')} stroke="#94a3b8" strokeWidth="2.5" strokeLinejoin="round" />
        <path d={path('home')} stroke="#14b8a6" strokeWidth="2.5" strokeLinejoin="round" />
      </svg>
      <p className="flex gap-5 text-xs">
        <span className="flex min-w-0 gap-1">
          <span className="text-[#14b8a6]">●</span> <Name className="min-w-0">{homeLabel}</Name>
        </span>
        <span className="flex min-w-0 gap-1 text-muted-foreground">
          <span className="text-[#94a3b8]">●</span> <Name className="min-w-0">{awayLabel}</Name>
        </span>
      </p>
    </div>
  );
}

/**
 * Picks the colours of a cell by how well it went for us. In our own goal the share kept out
 * counts: 3 goals from 10 shots make 70 percent and turn green there, while the same tally in the
 * other goal makes 30 percent and turns red.
 */
function cellLook({ goals, shots }: HbShotTally, isOurGoal: boolean): string {
  // Comes before any percentage, so a cell without shots looks neutral instead of bad.
  if (shots === 0) return 'bg-[#c9d1ce] font-normal text-[#46504c]';
  const percent = hbPercent(isOurGoal ? shots - goals : goals, shots);
  // The bounds belong to the better colour: 70 is already green and 40 already yellow.
  if (percent >= 70) return 'bg-[#5fce8f] text-[#062312]';
  return percent >= 40 ? 'bg-[#f2c14e] text-[#3a2703]' : 'bg-[#ef8a82] text-[#3d0906]';
}

interface GoalGridProps {
  /**
   * Cells in reading order, three to a row from the top left; the grid is laid out for nine of
   * them.
   */
  grid: readonly HbShotTally[];
  /** There, what went in is bad. */
  isOurGoal?: boolean;
}

/** Where in the goal shots came, and how many went in. */
export const HbGoalGrid = ({ grid, isOurGoal = false }: GoalGridProps) => (
  <div
    dir="ltr"
    style={GOAL_FRAME}
    className="grid aspect-5/3 grid-cols-3 grid-rows-3 gap-0.75 max-[1199px]:aspect-5/2"
  >
    {grid.map((cell, index) => (
      <span
        key={index}
        className={cx(
          'grid place-items-center rounded-xs font-bold text-base tabular-nums',
          cellLook(cell, isOurGoal),
        )}
      >
        {cell.goals}/{cell.shots}
      </span>
    ))}
  </div>
);

interface ShotMapProps {
  title: string;
  points: readonly HbShotPoint[];
  /**
   * Those with at least one shot are offered in the list; the others are left out of it.
   */
  players: readonly HbPlayerStats[];
  idPrefix?: string;
}

/**
 * Shows the shots on the court, either all of them or those of one chosen player. The list and the
 * spots are both filtered from the props on each render, so they follow the report as it changes.
 */
export function ShotMap({ title, points, players, idPrefix }: ShotMapProps) {
  const pick = usePick();
  // Holds the last choice as made, even if that player has since left the list. Read playerId
  // below instead, which falls back to 'all'.
  const [chosen, setChosen] = useState('all');
  const shooters = players.filter(({ shots }) => shots > 0);
  // His last shot may have been taken back.
  const playerId = shooters.some((one) => one.playerId === chosen) ? chosen : 'all';
  // A shot without a player id is matched as 'unknown', so it appears under 'all' and under a
  // player entry that carries this id.
  const shown = points.filter((point) => playerId === 'all' || (point.playerId || 'unknown') === playerId);
  return (
    <ReportSection title={title}>
      <Select
        size="sm"
        label={title}
        className="mb-2"
        value={playerId}
        onChange={setChosen}
        options={[
          { value: 'all', label: pick('All players', 'كل اللاعبين') },
          ...shooters.map((player) => ({
            value: player.playerId,
            label: <bdi>{hbPlayerText(player)}</bdi>,
          })),
        ]}
      />
      <div className="grid aspect-2/1 place-items-center overflow-hidden rounded-sm bg-[#0c2d56]">
        <HandballCourtSvg idPrefix={idPrefix} className="size-full">
          {shown.map(({ x, y, result }, index) => {
            // Spots are stored in percent of the court, while the drawing is measured in metres;
            // the radius of 0.35 is therefore in metres too.
            const spot = courtPercentToMetres(x, y);
            return (
              <circle
                key={index}
                cx={spot.x}
                cy={spot.y}
                r="0.35"
                fill={result === 'goal' ? '#22c55e' : '#f97316'}
                opacity="0.9"
              />
            );
          })}
        </HandballCourtSvg>
      </div>
    </ReportSection>
  );
}

/**
 * The legend and the pills both read their looks from here, so they can't drift apart. The record
 * type demands an entry for each possible end. The forced corner in 'lost' has to win over the
 * full rounding in PILL.
 */
const PILLS: Record<HbAttackEnd, string> = {
  goal: 'border-[#1f7a4a] bg-[#1f7a4a] font-bold text-white',
  save: 'border-[#94a0ad] bg-[#94a0ad] text-[#10161c]',
  miss: 'border-[#e5605f]',
  lost: 'rounded-sm! border-[#f3c6c6] bg-[#f3c6c6] text-[#7c1520]',
  other: 'border-dashed border-muted-foreground/60 text-muted-foreground',
};

/**
 * Holds the shape without a size: the legend adds a small fixed one, the rows a minimum width that
 * grows with the number.
 */
const PILL = 'inline-grid place-items-center rounded-full border-[1.5px] text-xs tabular-nums';

interface AttackByAttackProps {
  report: HandballLiveReport;
  names: Record<TeamSide, string>;
}

/** The match as it ran, each action with the number of its player. */
export function AttackByAttack({ report: { attackByAttack }, names }: AttackByAttackProps) {
  // hbResultLabel wants to know whether the text is Arabic, so pick alone isn't enough here.
  const { lang } = useLang();
  const pick = usePick();
  const halves = [
    { half: 1, name: pick('1st half', 'الشوط الأول') },
    { half: 2, name: pick('2nd half', 'الشوط الثاني') },
  ];
  const legend = [
    { look: PILLS.goal, name: pick('Goal', 'هدف') },
    { look: PILLS.save, name: pick('Save', 'تصدي') },
    { look: PILLS.miss, name: pick('Miss', 'ضائعة') },
    { look: PILLS.lost, name: pick('Lost ball', 'فقدان الكرة') },
    { look: PILLS.other, name: pick('Other', 'أخرى') },
  ];
  return (
    <ReportSection
      title={
        <span className="flex flex-wrap items-center gap-x-4 gap-y-1">
          {pick('Attack by attack', 'هجمة بهجمة')}
          {legend.map(({ look, name }) => (
            <span key={name} className="flex items-center gap-1.5 font-normal text-muted-foreground text-xs">
              <span className={cx(PILL, 'size-3.5', look)} />
              {name}
            </span>
          ))}
        </span>
      }
    >
      {halves.map(({ half, name }) => {
        // Filtering keeps the order of the report, so the pills of each team run in the order of
        // its records.
        const records = attackByAttack.filter((record) => record.half === half);
        // A half without records shows no heading. Once it has one, both teams get a row, even if
        // one row is still empty. A record without a player number shows a dot, so the action
        // still counts in the row.
        return (
          records.length > 0 && (
            <section key={half}>
              <h4 className="mt-1 mb-1 text-muted-foreground text-xs">{name}</h4>
              {(['home', 'away'] as const).map((side) => (
                <div key={side} className="mb-1 grid gap-x-2 text-xs sm:grid-cols-[6.875rem_minmax(0,1fr)]">
                  <Name className="font-semibold leading-6">{names[side]}</Name>
                  <div className="flex flex-wrap gap-0.75">
                    {records
                      .filter(({ teamId }) => teamId === side)
                      .map((record, index) => (
                        <span
                          key={index}
                          title={hbResultLabel(record.result, lang === 'ar')}
                          className={cx(PILL, 'h-5.5 min-w-6.5 px-1', PILLS[hbAttackEnd(record.result)])}
                        >
                          {record.playerNumber || '·'}
                        </span>
                      ))}
                  </div>
                </div>
              ))}
            </section>
          )
        );
      })}
    </ReportSection>
  );
}
