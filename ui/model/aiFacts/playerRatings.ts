import type { Language, MatchEvent, Player, Sport } from '../../core/data/records';
import { tenthText } from '../format';
import { positionGroupOf } from '../positionGroups';
import { computeFairRating } from '../ratings/fairRating';
import { estimateMinutesPlayed } from '../ratings/minutesPlayed';
import { computeScoutingPillars } from '../ratings/scoutingPillars';
import { eventsByPlayer } from '../stats/byPlayer';
import type { RulesPlayerRating } from './analysisResult';
import { positionBriefOf } from './positionBriefs';
import { qualityAverageOf } from './quality';
import { translateRulesText } from './rulesGlossary';

type Events = readonly MatchEvent[];

interface RatingContext {
  lang: Language;
  sport?: Sport;
  /** Of all boards: substitutions are often noted on another one. */
  matchEvents?: Events;
  /** Rates him alone, also without events. */
  onlyPlayerId?: string;
}

export function rulesPlayerRatings(
  events: Events,
  players: readonly Player[],
  ratingSource: string,
  { lang, sport, matchEvents = events, onlyPlayerId }: RatingContext,
): RulesPlayerRating[] {
  const groups = eventsByPlayer(events);
  const records = new Map(players.map((player) => [player.id, player]));
  const substitutions = matchEvents.filter(({ type }) => type === 'substitution');
  const isHandball = sport === 'handball';
  const rate = (playerId: string): RulesPlayerRating => {
    const own = groups.get(playerId) ?? [];
    const player = records.get(playerId);
    const position = player?.position;
    const positionGroup = positionGroupOf(position);
    const minutesPlayed = estimateMinutesPlayed(playerId, own, substitutions);
    const { en, ar } = positionBriefOf(positionGroup, isHandball);
    return {
      playerId,
      name: player?.name || playerId,
      number: player?.number,
      position,
      positionGroup,
      events: own.length,
      ...(ratingSource === 'Scouting'
        ? scoutedScores(own, position, minutesPlayed, lang)
        : fairScores(own, position, minutesPlayed, lang, sport)),
      decisionAvg: qualityAverageOf(own, 'Decision'),
      executionAvg: qualityAverageOf(own, 'Execution'),
      impactAvg: qualityAverageOf(own, 'Impact'),
      roleHint: { en, ar },
    };
  };
  return (onlyPlayerId ? [onlyPlayerId] : [...groups.keys()])
    .map(rate)
    .sort((a, b) => b.overall - a.overall || b.events - a.events);
}

type Position = string | undefined;
type Minutes = number | null;

function scoutedScores(events: Events, position: Position, minutes: Minutes, lang: Language) {
  const rating = computeScoutingPillars(events, position, minutes);
  const physical = rating.physical.score;
  const weak = `${translateRulesText('Physical', lang)} ${tenthText(physical)}`;
  return {
    overall: rating.overall,
    technical: rating.technical.score,
    tactical: rating.tactical.score,
    physical,
    mental: rating.psychological.score,
    strengths: [...rating.technical.highlights, ...rating.tactical.highlights]
      .slice(0, 3)
      .map((highlight) => highlight[lang]),
    weaknesses: physical < 5.5 ? [weak] : [],
  };
}

function fairScores(events: Events, position: Position, minutes: Minutes, lang: Language, sport?: Sport) {
  const rating = computeFairRating(events, position, sport, { minutesPlayed: minutes });
  const inWords = (phrases: readonly string[]) =>
    phrases.slice(0, 3).map((phrase) => translateRulesText(phrase, lang));
  return {
    overall: rating.overall,
    technical: rating.technical.score,
    tactical: rating.tactical.score,
    physical: rating.physical.score,
    mental: rating.mental.score,
    strengths: inWords(rating.verdict.strengths),
    weaknesses: inWords(rating.verdict.weaknesses),
  };
}
