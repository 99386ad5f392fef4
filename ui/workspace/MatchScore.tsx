import { useMemo } from 'react';
import { KitBar } from '../core/controls/KitBar';
import { TwoLineName } from '../core/controls/TwoLineName';
import { cx } from '../core/cx';
import type { TeamSide } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import { useLang, usePick } from '../core/texts/lang';
import { resultOf } from '../model/matchResult';
import { shortTeamNames } from '../model/teamNames';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';

const LONG_NAME = 16;

/** Which match this is. */
export function MatchScore() {
  const pick = usePick();
  const match = useMatchPart('match');
  const events = useMatchPart('events');
  const result = useMemo(() => resultOf(match, events), [match, events]);
  const isMissing = result === null;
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
        <span>{result?.home ?? 0}</span>
        <span className={cx(!isMissing && 'text-muted-foreground')}>–</span>
        <span>{result?.away ?? 0}</span>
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
