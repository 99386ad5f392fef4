/*
 * Turns a question about a match into one AnalysisFacts object and keeps nothing between calls.
 * The events are narrowed to one board, then to the team and player asked for, and that sample
 * feeds the ratings, phases and critical decisions. The clips come after these three, because they
 * are chosen as their evidence. The minutes played and the score in the match label are still
 * taken from the events of the whole match, so asking for one team does not change them.
 */
import type { Language, Match, MatchEvent, Player, TeamSide } from '../../core/data/records';
import type { PositionGroup } from '../data/positionTables';
import { countGamePhases, gamePhaseCatalogForFacts } from '../gamePhaseLexicon';
import { hbLiveScore } from '../handballLive/liveEvents';
import { HANDBALL_PANEL_NAMES } from '../knownBoards';
import { resultOf } from '../matchResult';
import { normalizeSport } from '../matchSport';
import { eventsInPanelScope } from '../panelScope';
import { minutesInMatch, type TypedMinutes } from '../ratings/minutesPlayed';
import { ratedBoard } from '../ratings/playerRating';
import { actionsOf } from '../stats/actions';
import { translatePositionWord } from '../uiLabels';
import type { AnalysisFacts, AnalysisScope, AnalysisSource, PositionBriefRef } from './analysisResult';
import { criticalDecisions } from './criticalDecisions';
import { handballHeadlineCounts } from './handballClasses';
import { plainHandballEvent, readLiveBoard } from './liveBoard';
import {
  GAME_PHASES_SOURCE,
  HANDBALL_PHASES_SOURCE,
  handballClassBreakdown,
  phaseBreakdownFor,
} from './phaseBreakdown';
import { buildPlayerFocus } from './playerFocus';
import { rulesPlayerRatings } from './playerRatings';
import { positionBriefOf } from './positionBriefs';
import { type CountedSample, headlineNumbers, rulesSummaryOf, taggingWarnings } from './summaries';
import { citedEvents, videoClipList } from './videoClips';

export interface AnalysisQuestion {
  /** All of the match. */
  events: readonly MatchEvent[];
  /**
   * On the live board these give way to the list that readLiveBoard returns.
   */
  players: readonly Player[];
  match: Match;
  lang: Language;
  source: AnalysisSource;
  scope: AnalysisScope;
  /**
   * Without it both teams are counted.
   */
  teamId?: TeamSide;
  /**
   * Ignored unless the scope is "player".
   */
  playerId?: string;
  /** The minutes that the user typed. */
  typedMinutes?: TypedMinutes;
  /** Of a report from elsewhere: what others tag, and how fully, nobody knows. */
  isImported?: boolean;
}

/**
 * Cuts just the list of players in the facts. Position briefs and headline numbers are still built
 * from the full ratings.
 */
const PLAYERS_TOLD = 16;
/** The live board and reports of others know a few results of a player, and little else: fewer of them tell nothing. */
const FEWEST_RESULTS = 5;

/** Counts and judges what was tagged on one board, by fixed rules. */
export function buildAnalysisFacts(question: AnalysisQuestion): AnalysisFacts {
  const { match, lang, source, scope, teamId } = question;
  // An id left over in a question about the team is dropped here, so neither the filter nor the
  // ratings nor the player focus sees it.
  const playerId = scope === 'player' ? question.playerId : undefined;
  // Also serves as the flag for the live board further down: undefined means another board.
  const live = source === HANDBALL_PANEL_NAMES.live ? readLiveBoard({ ...question, playerId }) : undefined;
  const players = live?.players ?? question.players;
  const tagged = actionsOf(eventsInPanelScope(question.events, source, undefined));
  // Live events are rewritten before the filter, so the team and player compared below are those
  // of the rewritten event.
  const ofBoard = live ? tagged.map(plainHandballEvent) : tagged;
  const events = ofBoard.filter(
    (event) => (!teamId || event.teamId === teamId) && (!playerId || event.playerId === playerId),
  );
  // The name of the board is enough: a match recorded under another sport is still judged by
  // handball's rules on a handball board. The sport is therefore overridden in the match passed on
  // below.
  const isHandball = normalizeSport(match.sport) === 'handball' || source.startsWith('Handball');
  const sport = isHandball ? 'handball' : 'football';

  // The board is rated from ofBoard, not from the filtered events, so a question about one player
  // still hands over what the others did.
  const ratings = rulesPlayerRatings(events, players, {
    lang,
    isHandball,
    board: ratedBoard(ofBoard, {
      match: { ...match, sport },
      allPlayers: players,
      allEvents: question.events,
      countedEvents: question.events,
      isScouting: !isHandball && source === 'Scouting',
      ...minutesInMatch(question.events, { sport, typedOf: question.typedMinutes }),
    }),
    fewestJudged: live || question.isImported ? FEWEST_RESULTS : 0,
    onlyPlayerId: playerId,
  });
  // The Handball Phases board is handball too, but it takes the general breakdown, so isHandball
  // alone cannot decide.
  const byClass = isHandball && source !== HANDBALL_PHASES_SOURCE;
  const phases = byClass ? handballClassBreakdown(events) : phaseBreakdownFor(events, source);
  const decisions = criticalDecisions(events, players, lang, isHandball);
  const rules = { lang, source, isHandball };
  // The ratings can be empty, and then no leading player is cited.
  const cited = citedEvents(events, decisions, phases, ratings[0]?.playerId, rules);
  const ofGamePhases = source === GAME_PHASES_SOURCE;
  // What the headline numbers, summary and warnings share, so that they speak of the same counts.
  // On the live board its own counts go before the general handball ones.
  const sample: CountedSample = {
    events,
    source,
    lang,
    phases,
    ratings,
    gamePhases: ofGamePhases ? countGamePhases(events) : undefined,
    handball: isHandball ? (live?.counts ?? handballHeadlineCounts(events)) : undefined,
    live,
    isOnePlayer: playerId !== undefined,
  };
  const names = teamNamesIn(lang, match);
  return {
    lang,
    source,
    scope,
    matchLabel: matchLabelOf(match, question.events, lang, live !== undefined),
    teamLabel: teamId ? names[teamId] : `${names.home} / ${names.away}`,
    sampleEvents: events.length,
    phases,
    players: ratings.slice(0, PLAYERS_TOLD),
    criticalDecisions: decisions,
    positionBriefs: briefsOf(new Set(ratings.map(({ positionGroup }) => positionGroup)), isHandball),
    kpis: headlineNumbers(sample),
    rulesSummary: rulesSummaryOf(sample),
    warnings: taggingWarnings(sample),
    videoClips: videoClipList(cited, players, rules),
    gamePhaseExtras: sample.gamePhases,
    gamePhaseCatalog: ofGamePhases ? gamePhaseCatalogForFacts() : undefined,
    playerFocus: playerId
      ? buildPlayerFocus(events, players, playerId, ratings[0], lang, isHandball)
      : undefined,
  };
}

/** Quick matches call their teams "Home" and "Away". */
export const teamNamesIn = (lang: Language, { homeTeam, awayTeam }: Match): Record<TeamSide, string> => ({
  home: translatePositionWord(homeTeam.name, lang),
  away: translatePositionWord(awayTeam.name, lang),
});

/** Who played, and how it ended. */
export function matchLabelOf(
  match: Match,
  events: readonly MatchEvent[],
  lang: Language,
  isLive = false,
): string {
  const { home, away } = teamNamesIn(lang, match);
  return `${home} ${scoreOf(match, events, isLive)} ${away}`;
}

/**
 * The live score goes first on the live board; if there is none, the result of the match is used.
 * A goalless result is still an object and reads "0–0"; the bare dash means that no result is
 * known.
 */
function scoreOf(match: Match, events: readonly MatchEvent[], isLive: boolean): string {
  const result = (isLive && hbLiveScore(events)) || resultOf(match, events);
  return result ? `${result.home}–${result.away}` : '–';
}

/**
 * A Set keeps the order of insertion, so each group is briefed once, in the order in which the
 * ratings first name it.
 */
const briefsOf = (groups: ReadonlySet<PositionGroup>, isHandball: boolean): PositionBriefRef[] =>
  [...groups].map((group) => {
    const { en, ar, duties, commonErrors } = positionBriefOf(group, isHandball);
    return { group, label: { en, ar }, duties, commonErrors };
  });
