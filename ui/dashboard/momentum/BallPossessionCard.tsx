import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { TeamFaces, TeamSplit } from '../../figures/Duel';
import { ReportSection } from '../../figures/reportBlocks';
import { percentOrNull } from '../../model/stats/outcomes';
import { useMatchPart } from '../../session/MatchContext';

interface BallPossessionCardProps {
  /** Those of the board. */
  scopedEvents: readonly MatchEvent[];
  panelLabel: string;
}

/** A quick guess at who had the ball: each team's share of what was tagged. */
export function BallPossessionCard({ scopedEvents, panelLabel }: BallPossessionCardProps) {
  const pick = usePick();
  const { homeTeam, awayTeam } = useMatchPart('match');
  const { home, away } = useMemo(
    () => ({
      home: scopedEvents.filter(({ teamId }) => teamId === 'home'),
      away: scopedEvents.filter(({ teamId }) => teamId === 'away'),
    }),
    [scopedEvents],
  );
  const homeShare = percentOrNull(home.length, home.length + away.length) ?? 50;
  const countOf = (count: number) => pick(`${count} events`, `${count} حدث`);
  const faceOf = (name: string, events: MatchEvent[], share: number) => ({
    name,
    // Where one team alone was tagged, nobody knows who had the ball.
    value: home.length > 0 && away.length > 0 ? `${share}%` : '—',
    word: countOf(events.length),
    events,
  });
  return (
    <ReportSection
      title={pick('Ball Possession', 'الاستحواذ على الكرة')}
      subtitle={pick(`By panel · ${panelLabel}`, `حسب لوحة · ${panelLabel}`)}
      extra={countOf(scopedEvents.length)}
    >
      {scopedEvents.length === 0 ? (
        <p className="text-muted-foreground">
          {pick('No events to compute possession yet.', 'لا توجد أحداث لاحتساب الاستحواذ.')}
        </p>
      ) : (
        <>
          <TeamFaces
            home={faceOf(homeTeam.name || pick('Home', 'المضيف'), home, homeShare)}
            away={faceOf(awayTeam.name || pick('Away', 'الضيف'), away, 100 - homeShare)}
            label="vs"
          />
          <TeamSplit big home={homeShare} away={100 - homeShare} />
        </>
      )}
    </ReportSection>
  );
}
