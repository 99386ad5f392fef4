import type { Language, MatchEvent, Player } from '../../core/data/records';
import type { PositionGroup } from '../data/positionTables';
import { positionGroupOf } from '../positionGroups';
import type { PlayerRating, RatedBoard } from '../ratings/playerRating';
import { scoutingVerdict } from '../ratings/scoutingVerdict';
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

/** With fewer actions a high or a low score is luck. */
const FEWEST_ACTIONS = 5;

/** Whether his rating rests on something. */
export const isWellRated = ({ overall, events }: RulesPlayerRating) =>
  overall !== undefined && events >= FEWEST_ACTIONS;

/** From here on ratings speak for a player. */
const GOOD_RATING = 6.5;

/** Of ratings in their order: the best, if he was good. */
export function standoutOf(ratings: readonly RulesPlayerRating[]): RulesPlayerRating | undefined {
  const best = ratings.find(isWellRated);
  return best && best.overall! >= GOOD_RATING ? best : undefined;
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
        ...(rating.fair.fairness.outcomeN >= fewestJudged
          ? scoresOf(rating, own, positionGroup, lang)
          : NO_SCORES),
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

function scoresOf(
  { overall, fair, pillars }: PlayerRating,
  own: readonly MatchEvent[],
  group: PositionGroup,
  lang: Language,
): Scores {
  if (overall === null) return NO_SCORES;
  const four = pillars ? { ...pillars, mental: pillars.psychological } : fair;
  const verdict = pillars ? scoutingVerdict(group, four, overall, own) : fair.verdict;
  const inWords = (phrases: readonly string[]) =>
    own.length < FEWEST_ACTIONS ? [] : phrases.slice(0, 3).map((phrase) => translateRulesText(phrase, lang));
  return {
    overall,
    technical: four.technical.score,
    tactical: four.tactical.score,
    physical: four.physical.score,
    mental: four.mental.score,
    strengths: inWords(verdict.strengths),
    weaknesses: inWords(verdict.weaknesses),
  };
}
