import { useMemo } from 'react';
import { KitBar } from '../core/controls/KitBar';
import { TwoLineName } from '../core/controls/TwoLineName';
import { cx } from '../core/cx';
import type { MatchTeam } from '../core/data/records';
import { useLang } from '../core/texts/lang';
import { hbShownScore } from '../model/handballLive/liveEvents';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';

const LONG_NAME = 16;

/** Which match this is. */
export function MatchScore() {
  const match = useMatchPart('match');
  const events = useMatchPart('events');
  const score = useMemo(() => hbShownScore(match, events), [match, events]);
  const { homeTeam, awayTeam } = match;
  const isLoading = useMatchPart('loadingMatch');
  if (isLoading) return null;
  return (
    <h1 className="flex min-w-0 items-center gap-2 font-semibold text-sm">
      <TeamName team={homeTeam} className="text-end" />
      <KitBar color={homeTeam.color} />
      <span className="flex gap-1.5 text-[0.9375rem] tabular-nums">
        <span>{score.home}</span>
        <span className="text-muted-foreground">–</span>
        <span>{score.away}</span>
      </span>
      <KitBar color={awayTeam.color} />
      <TeamName team={awayTeam} />
    </h1>
  );
}

function TeamName({ team, className }: { team: MatchTeam; className?: string }) {
  const { lang } = useLang();
  // Quick matches name their teams "Home" and "Away".
  const name = translatePositionWord(team.name, lang);
  return <TwoLineName name={name} longFrom={LONG_NAME} className={cx('max-w-33', className)} />;
}
