import type { MatchEvent } from '../ui/core/data/records';
import { buildAnalysisFacts } from '../ui/model/aiFacts/buildAnalysisFacts';
import { minutesInMatch } from '../ui/model/ratings/minutesPlayed';
import { ratedBoard } from '../ui/model/ratings/playerRating';
import { buildAllReportsDemo } from '../ui/model/samples/allReportsDemo';
import { keptMatchOf } from '../ui/model/stats/goalsAgainst';
import { atMost } from './parts/limit';
import { medianMs } from './parts/median';

const EVENTS = 5_000;
/** The facts hold the ratings of the same players, and more. */
const MOST_RATINGS = 10;

/** A run counts all its facts at once, while the page waits. */
export async function measureAnalysisFacts(): Promise<string[]> {
  const { match, homePlayers, awayPlayers, events } = buildAllReportsDemo();
  const players = [...homePlayers, ...awayPlayers];
  return ['Scouting', 'Individual'].map((source) => {
    const ofBoard = events.filter(({ panelName }) => panelName === source);
    const many = Array.from({ length: EVENTS }, (_, index): MatchEvent => {
      const event = ofBoard[index % ofBoard.length]!;
      const decision = { category: 'Decision', value: index % 3 ? 'Good' : 'Poor' };
      return { ...event, id: `e${index}`, subTags: [...(event.subTags ?? []), decision] };
    });
    const question = { events: many, players, match, source, lang: 'ar', scope: 'team' } as const;
    // A new list each time: what was worked out for a list is kept.
    const factsMs = medianMs(() => buildAnalysisFacts({ ...question, events: [...many] }));
    const ratingsMs = medianMs(() => {
      const { minutesOf } = minutesInMatch([...many]);
      ratedBoard([...many], { ...keptMatchOf(many), isScouting: false, minutesOf }).ranked(players);
    });
    const times = factsMs / ratingsMs;
    return `facts of ${EVENTS} events of ${source}: ${factsMs.toFixed(1)} ms, ${times.toFixed(1)} × the fair ratings (${atMost(times, MOST_RATINGS)})`;
  });
}
