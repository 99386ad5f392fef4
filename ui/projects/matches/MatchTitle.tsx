import { cx } from '../../core/cx';
import type { MatchRow } from '../../core/data/records';
import { loadKitColors } from '../../model/kitColors';

type TeamNames = Pick<MatchRow, 'home_team_name' | 'away_team_name'>;

/** Within a sentence. Each name keeps its own direction. */
export const MatchNames = ({ match }: { match: TeamNames }) => (
  <>
    <bdi>{match.home_team_name || '?'}</bdi> vs <bdi>{match.away_team_name || '?'}</bdi>
  </>
);

interface MatchTitleProps {
  match: TeamNames;
  className?: string;
}

/** One line. Each name keeps its own direction; where both don't fit, the longer one is cut off first. */
export function MatchTitle({ match, className }: MatchTitleProps) {
  return (
    <span
      className={cx(
        'grid min-w-0 grid-cols-[minmax(0,max-content)_max-content_minmax(0,max-content)] whitespace-pre',
        className,
      )}
    >
      <bdi className="truncate">{match.home_team_name || '?'}</bdi>
      <span className="font-normal text-muted-foreground"> vs </span>
      <bdi className="truncate">{match.away_team_name || '?'}</bdi>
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
