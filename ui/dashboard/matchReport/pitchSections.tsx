/*
 * Holds the report sections that draw a team's events on a pitch or a goal: pressing, passing
 * links and goal mouth. Each section narrows or passes on the events of its team, then either
 * gives ReportPicture a draw function or gives the events to a ready-made picture component. The
 * two pressing sections share one hook for their selection, so they agree on what counts as a
 * press. Memoised lists and callbacks keep their identity between renders until their inputs
 * change.
 */
import { useCallback, useMemo } from 'react';
import { Name } from '../../core/controls/Name';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { GoalMap } from '../../figures/pictures/GoalMap';
import { HeatPicture } from '../../figures/pictures/HeatPicture';
import { ReportPicture } from '../../figures/pictures/ReportPicture';
import { ReportSection, VisualFrame } from '../../figures/reportBlocks';
import { isGoalkeeperSaveType, isPressureType, isShotType } from '../../model/eventTypes';
import type { PictureOptions } from '../../model/images/canvas';
import { renderPressureLine } from '../../model/images/pressureLine';
import { renderTeamPassNetwork } from '../../model/images/teamPassNetwork';
import { playerLabel } from '../../model/playerLabel';
import { playerRows } from '../../model/stats/byPlayer';
import { splitByHalf } from '../../model/stats/halves';
import { useMatchPart } from '../../session/MatchContext';
import type { ReportedTeam } from './reportedTeam';

interface TeamSectionProps {
  team: ReportedTeam;
}

/**
 * Returns the same array for as long as the events stay the same. The draw callback and the splits
 * below depend on that identity; a plain filter would give them a new input on each render.
 */
const usePressEvents = (events: readonly MatchEvent[]) =>
  useMemo(() => events.filter(({ type }) => isPressureType(type)), [events]);

/** Where a team pressed, and how high on average. Nothing if it never did. */
export function PressLineSection({ team: { events, attackRight, name } }: TeamSectionProps) {
  const { lang, pick } = useLang();
  const { sport } = useMatchPart('match');
  const press = usePressEvents(events);
  // The options passed in are spread last, so they win over the ones set here. Anything the
  // drawing uses from the component must be in the dependency list, or the picture would go on
  // showing an old language or direction.
  const draw = useCallback(
    (scale: PictureOptions) =>
      renderPressureLine(press, {
        width: 900,
        height: 480,
        attackRight,
        teamLabel: name,
        sport,
        lang,
        ...scale,
      }),
    [press, attackRight, name, sport, lang],
  );
  if (press.length === 0) return null;
  const title = pick('High Press / Pressure Line', 'خط الضغط العالي');
  // The size repeats the width and height given to the renderer above, so the two pairs have to
  // change together.
  return (
    <ReportSection title={title} extra={press.length}>
      <ReportPicture size={[900, 480]} draw={draw} label={title} />
    </ReportSection>
  );
}

interface PressureHeatmapsProps extends TeamSectionProps {
  /** Of the whole match: they tell where a half begins. */
  allEvents: readonly MatchEvent[];
}

/** Where a team pressed in each half, and each of its players. Nothing if it never did. */
export function PressureHeatmaps({ team, allEvents }: PressureHeatmapsProps) {
  const pick = usePick();
  const { events, players, attackRight } = team;
  const press = usePressEvents(events);
  // The list of presses holds no half starts, as it was narrowed to pressure types, so the split
  // needs the events of the whole match beside it.
  const { h1, h2 } = useMemo(() => splitByHalf(press, allEvents), [press, allEvents]);
  // Pairs each player with his own presses, the busiest first. Presses by nobody in the squad get
  // no small map here, though they still count in the halves and the total.
  const byPlayer = useMemo(
    () =>
      playerRows(players, press, (player, own) => ({ player, own })).sort(
        (a, b) => b.own.length - a.own.length,
      ),
    [players, press],
  );
  if (press.length === 0) return null;
  // Both halves are listed even if one has no press; its picture then shows a dash.
  const halves = [
    { name: pick('1st Half', 'الشوط الأول'), own: h1 },
    { name: pick('2nd Half', 'الشوط الثاني'), own: h2 },
  ];
  // The two counts of a half can differ. The heading counts all its presses, the frame only those
  // with an x: ten presses of which eight have a place read as 10 above and 8 on the frame. An x
  // of 0 still counts, since only null and undefined are left out.
  return (
    <ReportSection
      title={pick('Pressure Heatmap (density)', 'خريطة الضغط (كثافة)')}
      extra={
        <bdi dir="ltr" className="tabular-nums">
          {press.length} · 1H {h1.length} · 2H {h2.length}
        </bdi>
      }
    >
      <div className="grid grid-cols-2 gap-3">
        {halves.map(({ name, own }) => (
          <VisualFrame key={name} label={name} count={own.filter(({ x }) => x != null).length}>
            <HeatPicture events={own} size={[720, 460]} label={name} attackRight={attackRight} empty="—" />
          </VisualFrame>
        ))}
      </div>
      <div className="mt-3 grid grid-cols-[repeat(auto-fill,minmax(8.5rem,1fr))] gap-3">
        {byPlayer.map(({ player, own }) => (
          <PlayerPressureHeatmap
            key={player.id}
            label={playerLabel(player)}
            events={own}
            attackRight={attackRight}
          />
        ))}
      </div>
    </ReportSection>
  );
}

interface PlayerPressureHeatmapProps {
  label: string;
  events: readonly MatchEvent[];
  attackRight: boolean;
}

/**
 * The count here includes presses without a place, unlike the frames for the halves, so it can
 * exceed what the map is able to show. The label is plain text because it is used twice, once
 * wrapped for the frame and once for the picture.
 */
export const PlayerPressureHeatmap = ({ label, events, attackRight }: PlayerPressureHeatmapProps) => (
  <VisualFrame label={<Name>{label}</Name>} count={events.length}>
    <HeatPicture events={events} size={[320, 205]} label={label} attackRight={attackRight} empty="—" />
  </VisualFrame>
);

/** Who passed to whom, where they stood. */
export function TeamPassNetworkSection({ team: { events, players, side } }: TeamSectionProps) {
  const { lang, pick } = useLang();
  const { sport } = useMatchPart('match');
  // Hands over all events of the team with the full squad and leaves the choice of passes to the
  // renderer. The side serves as the team id.
  const draw = useCallback(
    (scale: PictureOptions) =>
      renderTeamPassNetwork(events, players, {
        width: 960,
        height: 580,
        teamId: side,
        dark: true,
        sport,
        lang,
        ...scale,
      }),
    [events, players, side, sport, lang],
  );
  const title = pick('Team Pass Network', 'شبكة تمريرات الفريق');
  // There is no early return as in the other sections, so the frame and its explanation appear
  // even for a team without passes.
  return (
    <ReportSection title={title}>
      <ReportPicture size={[960, 580]} draw={draw} label={title} />
      <p className="mt-2 text-2xs text-muted-foreground">
        {pick(
          'Node size = activity · Edge thickness = linked passes (via receiver)',
          'حجم العقدة = النشاط · سُمك الخط = التمريرات المتبادلة (برقم المستلم إن وُجد)',
        )}
      </p>
    </ReportSection>
  );
}

/** Where in the goal the team's shots and those on its goalkeeper went. Nothing without either. */
export function TeamGoalMouthSection({ team: { events } }: TeamSectionProps) {
  const pick = usePick();
  // Keeps two groups in one list: shots by type and saves by the team's own goalkeeper. Everything
  // else, such as passes, is dropped before the goal map sees it.
  const shown = useMemo(
    () => events.filter(({ type }) => isShotType(type) || isGoalkeeperSaveType(type)),
    [events],
  );
  // A team with neither shots nor saves gets no section, rather than an empty goal.
  if (shown.length === 0) return null;
  return (
    <ReportSection title={pick('Team Goal Mouth', 'خريطة المرمى — الفريق')}>
      <GoalMap events={shown} title={pick('Team shots & saves', 'تسديدات / تصديات الفريق')} />
    </ReportSection>
  );
}
