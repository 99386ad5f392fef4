import { expect, test } from 'vitest';
import { buildCrowdedMatch } from '../samples/crowdedMatch';
import { eventsByPlayer } from '../stats/byPlayer';
import { computeFairRating } from './fairRating';
import { mentalAttributes } from './mentalAttributes';
import { ratingPhraseIn, verdictSummaryIn } from './ratingPhrases';

test.each(['football', 'handball'] as const)(
  'all that a rating says in a %s match is there in Arabic',
  (sport) => {
    const { events, homePlayers, awayPlayers } = buildCrowdedMatch(sport);
    const own = eventsByPlayer(events);
    const said = [...homePlayers, ...awayPlayers].flatMap(({ id, position }) =>
      [60, null].flatMap((minutesPlayed) => {
        const played = own.get(id) ?? [];
        const rating = computeFairRating(played, position, sport, { minutesPlayed });
        const { technical, tactical, mental, verdict } = rating;
        const phrases = [
          ...[technical, tactical, mental].flatMap(({ highlights }) => highlights),
          ...verdict.strengths,
          ...verdict.weaknesses,
          verdict.playStyle,
          ...mentalAttributes(played).flatMap(({ label, raw, hint }) => [label, raw, hint]),
        ];
        return [
          ...phrases.map((phrase) => ratingPhraseIn('ar', phrase)),
          verdictSummaryIn('ar', rating, sport),
        ];
      }),
    );
    expect(said.length).toBeGreaterThan(500);
    expect([...new Set(said.filter((text) => /[A-Za-z]/.test(text)))]).toEqual([]);
  },
);
