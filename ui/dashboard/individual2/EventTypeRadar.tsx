/*
 * Compares the two teams on a radar with one axis for each type of event. The events of each side
 * are counted by type, and both counts are scaled against the higher one, so the busier team
 * reaches 100 on its axis. The chart draws the scaled values and gets the raw counts to show with
 * them, and the sums of the raw counts stand beside the team names.
 */
import { Radar } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { TEAM_FILLS } from '../../figures/charts/chartStyle';
import { RadarChart } from '../../figures/charts/RadarChart';
import { eventDisplayName } from '../../model/eventName';
import { shortTeamNames } from '../../model/teamNames';
import { useMatchPart } from '../../session/MatchContext';
import { useIsPrinted } from './printedReport';

interface EventTypeRadarProps {
  /** The axes, in this order. */
  eventTypes: readonly string[];
  /** Those of the open match if left out. */
  scopedEvents?: readonly MatchEvent[];
  title?: string;
}

const FEWEST_AXES = 3;

/** Each axis against the busier team, so that rare events show beside frequent ones. */
export function radarRows(eventTypes: readonly string[], events: readonly MatchEvent[]) {
  // A Map keeps the order in which its keys were first set, so the axes follow eventTypes, and a
  // type listed twice still gives one axis.
  const counts = new Map<string, { home: number; away: number }>(
    eventTypes.map((type) => [type, { home: 0, away: 0 }]),
  );
  for (const { type, teamId } of events) {
    const count = counts.get(type);
    // Skips types that are no axis and events that belong to neither side.
    if (count && (teamId === 'home' || teamId === 'away')) count[teamId] += 1;
  }
  // Types without events are dropped, which also keeps the division below from dividing by zero.
  return [...counts]
    .filter(([, { home, away }]) => home + away > 0)
    .map(([type, raw]) => {
      const most = Math.max(raw.home, raw.away);
      // With 8 events at home and 6 away, the shares are 100 and 75. Rare types spread as widely:
      // 1 against 0 gives 100 and 0.
      const share = (count: number) => Math.round((count / most) * 100);
      return { type, raw, scaled: { home: share(raw.home), away: share(raw.away) } };
    });
}

/** Which team did more of what. Nothing with fewer than three kinds of events. */
export function EventTypeRadar({ eventTypes, scopedEvents, title }: EventTypeRadarProps) {
  const { lang } = useLang();
  const pick = usePick();
  const names = shortTeamNames(useMatchPart('match'), lang);
  const ofMatch = useMatchPart('filteredEvents');
  const isPrinted = useIsPrinted();
  // An empty array from the caller is kept and shows nothing; it doesn't fall back to the match.
  const events = scopedEvents ?? ofMatch;
  const rows = useMemo(() => radarRows(eventTypes, events), [eventTypes, events]);
  // Counted after the empty types are gone: five types of which two have events show nothing.
  if (rows.length < FEWEST_AXES) return null;
  const name = title ?? pick('Performance Radar by Event Type', 'رادار الأداء حسب نوع الحدث');
  const teams = (['home', 'away'] as const).map((side) => ({ side, name: names[side] }));
  // The search for an axis name finds an event each time, because a row exists only where these
  // same events had one of its type.
  return (
    <figure className="min-w-0">
      <figcaption className="flex flex-wrap items-center gap-x-3 text-xs">
        <span className="flex flex-1 items-center gap-1.5 font-semibold">
          <Radar className="size-3.5 text-muted-foreground" aria-hidden />
          {name}
        </span>
        {teams.map((team) => (
          <span key={team.side} className="flex items-center gap-1.5">
            <span className="size-2 rounded-full" style={{ background: TEAM_FILLS[team.side] }} />
            <bdi>{team.name}</bdi>
            <b className="font-semibold tabular-nums">
              {rows.reduce((sum, { raw }) => sum + raw[team.side], 0)}
            </b>
          </span>
        ))}
      </figcaption>
      <RadarChart
        label={name}
        height={340}
        max={100}
        axes={rows.map(({ type }) => eventDisplayName(events.find((event) => event.type === type)!, lang))}
        series={teams.map((team) => ({
          key: team.side,
          name: team.name,
          color: TEAM_FILLS[team.side],
          values: rows.map(({ scaled }) => scaled[team.side]),
          shown: rows.map(({ raw }) => raw[team.side]),
        }))}
      />
      <p className="text-center text-2xs text-muted-foreground">
        {pick(
          'Values normalized per axis (0–100%) for fair comparison across event volumes.',
          'القيم مُطبَّعة لكل محور (٠–١٠٠٪) لمقارنة عادلة بين الأحداث ذات الأحجام المختلفة.',
        )}
        {!isPrinted && ` ${pick('Hover for raw counts.', 'حرّك المؤشر لرؤية الأرقام الفعلية.')}`}
      </p>
    </figure>
  );
}
