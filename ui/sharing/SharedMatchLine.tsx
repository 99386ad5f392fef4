/*
 * Turns the summary of a shared match into the line shown on a button: both team names around the
 * score, optional facts with the date, and a live badge or an arrow at the end. The same helpers
 * for names and score feed the drawn line and sharedScoreline, the single string that serves as
 * its tooltip, so the two agree.
 */
import { ArrowRight } from 'lucide-react';
import { cx } from '../core/cx';
import type { Language } from '../core/data/records';
import { dateText } from '../core/texts/dateText';
import { isolated } from '../core/texts/direction';
import { useLang } from '../core/texts/lang';
import { translatePositionWord } from '../model/uiLabels';
import { LiveBadge } from './LiveBadge';
import { PartsInLine } from './PartsInLine';
import { isRecentTimestamp, type SharedMatchSummary } from './shareApi';

/**
 * A null, undefined or empty name goes into the translation as '?'.
 */
const teamName = (name: string | null | undefined, lang: Language) =>
  translatePositionWord(name || '?', lang);

/**
 * An unknown result gives a dash even if scores are set. Otherwise a missing score counts as 0:
 * null and 2 become "0 - 2".
 */
const scoreText = ({ is_result_unknown, home_score, away_score }: SharedMatchSummary) =>
  is_result_unknown ? '–' : `${home_score ?? 0} - ${away_score ?? 0}`;

/** Names of any script keep their sides of the score. */
export function sharedScoreline(match: SharedMatchSummary, lang: Language = 'en'): string {
  const [home, away] = [match.home_team_name, match.away_team_name].map((name) => teamName(name, lang));
  return `${isolated(home!)} ${scoreText(match)} ${isolated(away!)}`;
}

interface SharedMatchLineProps {
  match: SharedMatchSummary;
  /** Under the score; the date of the match follows. */
  facts?: (string | null | undefined)[];
  className?: string;
}

/** What a button that opens a shared match shows. */
export function SharedMatchLine({ match, facts, className }: SharedMatchLineProps) {
  // Passing facts, even as an empty array, enlarges the score and adds the second row with the
  // date; without them both are left out.
  const { lang } = useLang();
  return (
    <span className={cx('flex w-full items-center gap-3 text-start', className)}>
      <span className="min-w-0 flex-1">
        <span
          title={sharedScoreline(match, lang)}
          className={cx('flex flex-wrap gap-x-1', facts && 'font-semibold text-base')}
        >
          <bdi className="max-w-full truncate">{teamName(match.home_team_name, lang)}</bdi>{' '}
          {/* Together, so that a long name can't push the score out of sight. */}
          <span className="flex max-w-full gap-x-1">
            <span className="shrink-0 tabular-nums">{scoreText(match)}</span>{' '}
            <bdi className="truncate">{teamName(match.away_team_name, lang)}</bdi>
          </span>
        </span>
        {facts && (
          <PartsInLine
            parts={[...facts, match.match_date && dateText(match.match_date, lang)]}
            className="text-muted-foreground text-xs"
          />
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
