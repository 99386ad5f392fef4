import type { Language, MatchEvent, Player } from '../../core/data/records';
import { tenthText } from '../format';
import { positionGroupOf } from '../positionGroups';
import type { PlayerRating, RatedBoard } from '../ratings/playerRating';
import { eventsByPlayer } from '../stats/byPlayer';
import type { RulesPlayerRating } from './analysisResult';
import { positionBriefOf } from './positionBriefs';
import { qualityAverageOf } from './quality';
import { translateRulesText } from './rulesGlossary';

interface RatingContext {
  lang: Language;
  isHandball: boolean;
  board: RatedBoard;
  /** With fewer events that tell how they ended nobody is rated. */
  fewestJudged?: number;
  /** Tells of him alone, also without events. */
  onlyPlayerId?: string;
}

/** The players of a sample, the best first: with the ratings that their board has everywhere. */
export function rulesPlayerRatings(
  events: readonly MatchEvent[],
  players: readonly Player[],
  { lang, isHandball, board, fewestJudged = 0, onlyPlayerId }: RatingContext,
): RulesPlayerRating[] {
  const groups = eventsByPlayer(events);
  const known = new Map(players.map((player) => [player.id, player]));
  const isAsked = (id: string) => (onlyPlayerId ? id === onlyPlayerId : groups.has(id));
  const unknown = [...(onlyPlayerId ? [onlyPlayerId] : groups.keys())].filter((id) => !known.has(id));
  const asked: Partial<Player>[] = [
    ...players.filter(({ id }) => isAsked(id)),
    ...unknown.map((id) => ({ id })),
  ];
  return asked
    .map(({ id = '', name, number, position }) => {
      const own = groups.get(id) ?? [];
      const rating = board.ratingOf({ id, position });
      const positionGroup = positionGroupOf(position);
      const { en, ar } = positionBriefOf(positionGroup, isHandball);
      return {
        playerId: id,
        name: name || id,
        number,
        position,
        positionGroup,
        events: own.length,
        ...(rating.fair.fairness.outcomeN >= fewestJudged ? scoresOf(rating, lang) : NO_SCORES),
        decisionAvg: qualityAverageOf(own, 'Decision'),
        executionAvg: qualityAverageOf(own, 'Execution'),
        impactAvg: qualityAverageOf(own, 'Impact'),
        roleHint: { en, ar },
      };
    })
    .sort((a, b) => (b.overall ?? -1) - (a.overall ?? -1) || b.events - a.events);
}

type Scores = Pick<
  RulesPlayerRating,
  'overall' | 'technical' | 'tactical' | 'physical' | 'mental' | 'strengths' | 'weaknesses'
>;

const NO_SCORES: Scores = { strengths: [], weaknesses: [] };
/** A scouted player's body is named where it is no better than this. */
const WEAK = 5.5;

function scoresOf({ overall, fair, pillars }: PlayerRating, lang: Language): Scores {
  if (overall === null) return NO_SCORES;
  const { technical, tactical, physical } = pillars ?? fair;
  const scores = {
    overall,
    technical: technical.score,
    tactical: tactical.score,
    physical: physical.score,
    mental: (pillars?.psychological ?? fair.mental).score,
  };
  if (pillars) {
    const weak = `${translateRulesText('Physical', lang)} ${tenthText(physical.score)}`;
    return {
      ...scores,
      strengths: [...pillars.technical.highlights, ...pillars.tactical.highlights]
        .slice(0, 3)
        .map((highlight) => highlight[lang]),
      weaknesses: physical.score < WEAK ? [weak] : [],
    };
  }
  const inWords = (phrases: readonly string[]) =>
    phrases.slice(0, 3).map((phrase) => translateRulesText(phrase, lang));
  return {
    ...scores,
    strengths: inWords(fair.verdict.strengths),
    weaknesses: inWords(fair.verdict.weaknesses),
  };
}
