import { ArrowRight } from 'lucide-react';
import { cx } from '../core/cx';
import type { Language } from '../core/data/records';
import { dateText } from '../core/texts/dateText';
import { isolated } from '../core/texts/direction';
import { useLang } from '../core/texts/lang';
import { translatePositionWord } from '../model/uiLabels';
import { LiveBadge } from './LiveBadge';
import { isRecentTimestamp, type SharedMatchSummary } from './shareApi';

/** Names of any script keep their sides of the score. */
export function sharedScoreline(match: SharedMatchSummary, lang: Language = 'en'): string {
  const name = (team?: string | null) => isolated(translatePositionWord(team || '?', lang));
  const score = `${match.home_score ?? 0} - ${match.away_score ?? 0}`;
  return `${name(match.home_team_name)} ${score} ${name(match.away_team_name)}`;
}

interface SharedMatchLineProps {
  match: SharedMatchSummary;
  /** Under the score; the date of the match follows. */
  facts?: (string | null | undefined)[];
  className?: string;
}

/** What a button that opens a shared match shows. */
export function SharedMatchLine({ match, facts, className }: SharedMatchLineProps) {
  const { lang } = useLang();
  const shown = facts && [...facts, match.match_date && dateText(match.match_date, lang)].filter(Boolean);
  return (
    <span className={cx('flex w-full items-center gap-3 text-start', className)}>
      <span className="min-w-0 flex-1">
        <span className={cx('wrap-anywhere line-clamp-2', facts && 'font-semibold text-base')}>
          {sharedScoreline(match, lang)}
        </span>
        {shown && shown.length > 0 && (
          <span className="block truncate text-muted-foreground text-xs">
            {shown.map((fact) => isolated(String(fact))).join(' · ')}
          </span>
        )}
      </span>
      {isRecentTimestamp(match.last_event_at) ? (
        <LiveBadge ar={lang === 'ar'} />
      ) : (
        <ArrowRight className="size-4 shrink-0 text-muted-foreground rtl:rotate-180" aria-hidden />
      )}
    </span>
  );
}
