import { KitBar } from '../core/controls/KitBar';
import { cx } from '../core/cx';
import type { MatchTeam } from '../core/data/records';
import { useLang } from '../core/texts/lang';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';

const LONG_NAME = 16;

/** Which match this is. */
export function MatchScore() {
  const { homeTeam, awayTeam, homeScore, awayScore } = useMatchPart('match');
  const isLoading = useMatchPart('loadingMatch');
  if (isLoading) return null;
  return (
    <h1 className="flex min-w-0 items-center gap-2 font-semibold text-sm">
      <TeamName team={homeTeam} className="text-end" />
      <KitBar color={homeTeam.color} />
      <span className="flex gap-1.5 text-[0.9375rem] tabular-nums">
        <span>{homeScore}</span>
        <span className="text-muted-foreground">–</span>
        <span>{awayScore}</span>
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
  return (
    <span
      title={name}
      className={cx(
        // The padding holds the dots below Arabic letters.
        '-mb-1 line-clamp-2 min-w-0 max-w-33 pb-1 leading-3.5 wrap-anywhere',
        name.length > LONG_NAME && 'text-xs leading-3.5',
        className,
      )}
    >
      {/* The line runs with the page, so that it ends at the kit colour; the name runs its own way. */}
      <bdi>{name}</bdi>
    </span>
  );
}
