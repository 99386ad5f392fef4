import { useMemo } from 'react';
import { KitBar } from '../core/controls/KitBar';
import { TwoLineName } from '../core/controls/TwoLineName';
import { cx } from '../core/cx';
import type { TeamSide } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import { useLang, usePick } from '../core/texts/lang';
import { hbShownScore } from '../model/handballLive/liveEvents';
import { isGoal } from '../model/stats/goals';
import { shortTeamNames } from '../model/teamNames';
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
      <TeamName side="home" className="text-end" />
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
      <TeamName side="away" />
    </h1>
  );
}

function TeamName({ side, className }: { side: TeamSide; className?: string }) {
  const { lang } = useLang();
  const match = useMatchPart('match');
  // Quick matches name their teams "Home" and "Away".
  const name = translatePositionWord((side === 'home' ? match.homeTeam : match.awayTeam).name, lang);
  return (
    <TwoLineName
      name={name}
      short={shortTeamNames(match, lang)[side]}
      longFrom={LONG_NAME}
      // Where there is little room, a name that can stand in two lines leaves it to one that can't.
      className={cx('min-w-11 max-w-33', name.includes(' ') && 'shrink-100', className)}
    />
  );
}
