/*
 * Splits the board's events by the side they name and shows both teams with a percentage, a count
 * and the events themselves, above a bar of the two shares. The total in the heading counts the
 * whole board, also an event that names neither side. An empty board gets a sentence in place of
 * the figures.
 */
import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { usePick } from '../../core/texts/lang';
import { TeamFaces, TeamSplit } from '../../figures/Duel';
import { ReportSection } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { percentOrNull } from '../../model/stats/outcomes';

interface BallPossessionCardProps {
  /** Those of the board. */
  scopedEvents: readonly MatchEvent[];
  panelLabel: string;
}

/** Each team's share of what was tagged, which is not its share of the ball. */
export function BallPossessionCard({ scopedEvents, panelLabel }: BallPossessionCardProps) {
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  // Memoised so that both lists stay the same arrays until the board's events change.
  const { home, away } = useMemo(
    () => ({
      home: scopedEvents.filter(({ teamId }) => teamId === 'home'),
      away: scopedEvents.filter(({ teamId }) => teamId === 'away'),
    }),
    [scopedEvents],
  );
  // Without an event for either side there is no share, and 50 stands in. The away share is taken
  // as 100 minus this one, so the two add up to 100: three home events and one away event give 75
  // and 25.
  const homeShare = percentOrNull(home.length, home.length + away.length) ?? 50;
  const countOf = (count: number) => pick(counted(count, 'event'), `${count} حدث`);
  const faceOf = (name: string, events: MatchEvent[], share: number) => ({
    name,
    value: `${share}%`,
    word: countOf(events.length),
    events,
  });
  return (
    <ReportSection
      title={pick('Share of tagged events', 'حصة الأحداث المسجّلة')}
      subtitle={pick(`By panel · ${panelLabel}`, `حسب لوحة · ${panelLabel}`)}
      extra={countOf(scopedEvents.length)}
    >
      {scopedEvents.length === 0 ? (
        <p className="text-muted-foreground">{pick('No events tagged yet.', 'لا أحداث مسجّلة بعد.')}</p>
      ) : (
        <>
          <TeamFaces
            home={faceOf(homeTeam.name || pick('Home', 'المضيف'), home, homeShare)}
            away={faceOf(awayTeam.name || pick('Away', 'الضيف'), away, 100 - homeShare)}
            label={pick('vs', 'ضد')}
          />
          <TeamSplit big home={homeShare} away={100 - homeShare} />
        </>
      )}
    </ReportSection>
  );
}
