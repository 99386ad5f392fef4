import { useMemo } from 'react';
import type { Match, MatchEvent, Player } from '../core/data/records';
import { useStore } from '../core/store';
import { useLang } from '../core/texts/lang';
import { localDate } from '../core/texts/localDate';
import type { HandballLiveReport } from '../model/handballLive/figures';
import { decodeHbLiveEvent } from '../model/handballLive/liveEvents';
import { buildHandballLiveReport } from '../model/handballLive/liveReport';
import { buildHbMatchStory } from '../model/handballLive/matchStory';
import { translatePositionWord } from '../model/uiLabels';
import { liveSessionOf } from './tagger/liveSession';

export interface ReportedMatch {
  match: Match;
  /** All of the match: what was not tagged live does not count. */
  events: MatchEvent[];
  homePlayers: Player[];
  awayPlayers: Player[];
}

export type ReportScope = 'full' | 'h1';

/** What begins in the evening can end after midnight. */
const NIGHT_MS = 6 * 60 * 60_000;

/** With tags up to here, a match that nobody has ended is over. The young play shorter halves. */
const NEARLY_OVER_SEC = 45 * 60;

/** The analyst has ended it; or its day is over, and he has not stopped tagging it halfway. */
export function useIsOver(
  { match: { id, date }, events }: Pick<ReportedMatch, 'match' | 'events'>,
  scope: ReportScope = 'full',
): boolean {
  const hasEnded = useStore(
    liveSessionOf(id || 'local'),
    (now) => now.hasEnded || (scope === 'h1' && now.marks.some(({ half }) => half === 2)),
  );
  const isTagged = useMemo(
    () => events.some((event) => (decodeHbLiveEvent(event)?.clockSec ?? 0) >= NEARLY_OVER_SEC),
    [events],
  );
  return hasEnded || (isTagged && date !== '' && date < localDate(new Date(Date.now() - NIGHT_MS)));
}

interface KnownReport {
  key: unknown[];
  report: HandballLiveReport;
}

/** The coach's screen and the dashboard ask for the same: each change of the events is counted once. */
const known = new WeakMap<readonly MatchEvent[], KnownReport[]>();

export function useLiveReport(shown: ReportedMatch, scope: ReportScope = 'full'): HandballLiveReport {
  const { match, events, homePlayers, awayPlayers } = shown;
  const isOver = useIsOver(shown, scope);
  const lineup = useStore(liveSessionOf(match.id || 'local'), (now) => now.lineup);
  return useMemo(() => {
    const key = [homePlayers, awayPlayers, match.id, scope, isOver, lineup];
    const reports = known.get(events) ?? [];
    const found = reports.find((one) => one.key.every((part, index) => part === key[index]));
    if (found) return found.report;
    const matchId = match.id || 'local';
    const report = buildHandballLiveReport({ events, homePlayers, awayPlayers, matchId, scope, isOver });
    known.set(events, [...reports, { key, report }]);
    return report;
  }, [match.id, events, homePlayers, awayPlayers, scope, isOver, lineup]);
}

/** Quick matches call their teams "Home" and "Away". */
export function useTeamNames({ homeTeam, awayTeam }: Match) {
  const { lang } = useLang();
  return {
    homeName: translatePositionWord(homeTeam.name, lang),
    awayName: translatePositionWord(awayTeam.name, lang),
  };
}

export function useMatchStory(shown: ReportedMatch, report: HandballLiveReport, scope: ReportScope = 'full') {
  const { lang } = useLang();
  const { homeName, awayName } = useTeamNames(shown.match);
  const isOver = useIsOver(shown, scope);
  return useMemo(() => {
    const standing = scope === 'h1' ? 'halfTime' : isOver ? 'over' : 'running';
    const story = buildHbMatchStory({ report, homeName, awayName, standing });
    return lang === 'ar'
      ? { title: story.titleAr, paragraphs: story.paragraphsAr }
      : { title: story.titleEn, paragraphs: story.paragraphsEn };
  }, [report, homeName, awayName, scope, isOver, lang]);
}
