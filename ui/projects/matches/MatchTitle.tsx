import { cx } from '../../core/cx';
import type { MatchRow } from '../../core/data/records';
import { useLang } from '../../core/texts/lang';
import { loadKitColors } from '../../model/kitColors';
import { translatePositionWord } from '../../model/uiLabels';

type TeamNames = Pick<MatchRow, 'home_team_name' | 'away_team_name'>;

/** Quick matches name their teams "Home" and "Away". */
function useTeamNames({ home_team_name, away_team_name }: TeamNames) {
  const { lang } = useLang();
  return [home_team_name, away_team_name].map((name) => translatePositionWord(name ?? '', lang) || '?');
}

/** Within a sentence. Each name keeps its own direction. */
export function MatchNames({ match }: { match: TeamNames }) {
  const [home, away] = useTeamNames(match);
  return (
    <>
      <bdi>{home}</bdi> vs <bdi>{away}</bdi>
    </>
  );
}

interface MatchTitleProps {
  match: TeamNames;
  className?: string;
}

/** One line. Each name keeps its own direction; where both don't fit, the longer one is cut off first. */
export function MatchTitle({ match, className }: MatchTitleProps) {
  const [home, away] = useTeamNames(match);
  return (
    <span
      className={cx(
        'grid min-w-0 grid-cols-[minmax(0,max-content)_max-content_minmax(0,max-content)] whitespace-pre',
        className,
      )}
    >
      <bdi className="truncate">{home}</bdi>
      <span className="font-normal text-muted-foreground"> vs </span>
      <bdi className="truncate">{away}</bdi>
    </span>
  );
}

/** The kit colours of both teams, by which the eye finds a match again. */
export function KitMark({ matchId, className }: { matchId: string; className?: string }) {
  const { home, away } = loadKitColors(matchId);
  return (
    <span
      aria-hidden
      className={cx('size-9 shrink-0 rounded-md border border-foreground/15 rtl:-scale-x-100', className)}
      style={{ background: `linear-gradient(115deg, ${home} 50%, ${away} 50%)` }}
    />
  );
}
