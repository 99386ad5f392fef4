import { useMemo } from 'react';
import { KitBar } from '../core/controls/KitBar';
import { TwoLineName } from '../core/controls/TwoLineName';
import { cx } from '../core/cx';
import type { MatchTeam } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import { useLang, usePick } from '../core/texts/lang';
import { hbShownScore } from '../model/handballLive/liveEvents';
import { isGoal } from '../model/stats/goals';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';

const LONG_NAME = 16;

/** Which match this is. */
export function MatchScore() {
  const pick = usePick();
  const match = useMatchPart('match');
  const events = useMatchPart('events');
  const score = useMemo(() => hbShownScore(match, events), [match, events]);
  // Nobody has to enter the result, but 0–0 is none in a match with goals.
  const isMissing = useMemo(
    () => score.home === 0 && score.away === 0 && events.some(isGoal),
    [score, events],
  );
  const { homeTeam, awayTeam } = match;
  const isLoading = useMatchPart('loadingMatch');
  if (isLoading) return null;
  return (
    <h1 className="flex min-w-0 items-center gap-1 font-semibold text-sm xl:gap-2">
      <TeamName team={homeTeam} className="text-end" />
      <KitBar color={homeTeam.color} />
      <button
        type="button"
        title={
          isMissing
            ? pick('Goals are tagged. What is the result?', 'تم تسجيل أهداف. ما النتيجة؟')
            : pick('Edit match', 'تعديل المباراة')
        }
        onClick={() => announce('edit-squads')}
        className={cx(
          'flex shrink-0 gap-1.5 whitespace-nowrap rounded-sm text-[0.9375rem] tabular-nums hover:bg-foreground/6',
          isMissing && 'text-warning',
        )}
      >
        <span>{score.home}</span>
        <span className={cx(!isMissing && 'text-muted-foreground')}>–</span>
        <span>{score.away}</span>
        {isMissing && <span aria-hidden>{pick('?', '؟')}</span>}
      </button>
      <KitBar color={awayTeam.color} />
      <TeamName team={awayTeam} />
    </h1>
  );
}

function TeamName({ team, className }: { team: MatchTeam; className?: string }) {
  const { lang } = useLang();
  // Quick matches name their teams "Home" and "Away".
  const name = translatePositionWord(team.name, lang);
  // Beside a running camera there is little room, and "Home" would stand in two lines.
  return <TwoLineName name={name} longFrom={LONG_NAME} className={cx('min-w-11 max-w-33', className)} />;
}
