import type { ReportButton } from '../boards/reportButtons';
import type { Match, MatchEvent, Player } from '../core/data/records';
import { buttonMatcher } from '../model/panelScope';
import { type HalfSplit, splitByHalf } from '../model/stats/halves';
import { type PlayerActionData, playerActionData } from '../model/stats/playerActions';
import { countLinkRoles, type LinkedEvent, type LinkRoleCounts, linkedEventsOf } from './links/linkedActions';

export interface GlanceButton extends ReportButton {
  /** The player's events that it made. */
  events: MatchEvent[];
}

/** Everything that the sections of a player's report are drawn from. */
export interface PlayerReportData {
  player: Player;
  match: Match;
  allPlayers: readonly Player[];
  buttons: readonly ReportButton[];
  /** The player's, of the board, in the order of time. */
  events: MatchEvent[];
  /** All of the board. */
  scopeEvents: readonly MatchEvent[];
  /** Those of the player's side. */
  sideEvents: MatchEvent[];
  /** Of the whole match: they bring the half markers. */
  allEvents: readonly MatchEvent[];
  /** All that the figures count, of every board. */
  countedEvents: readonly MatchEvent[];
  attackRight: boolean;
  halves: HalfSplit<MatchEvent>;
  /** The buttons that he has events of. */
  glanceButtons: GlanceButton[];
  actionData: PlayerActionData;
  links: LinkedEvent[];
  linkCounts: LinkRoleCounts;
}

type Given = Pick<
  PlayerReportData,
  'player' | 'match' | 'allPlayers' | 'buttons' | 'scopeEvents' | 'allEvents' | 'countedEvents'
>;

export function playerReportData(given: Given): PlayerReportData {
  const { player, buttons, scopeEvents, allEvents } = given;
  const attackRight = player.teamId !== 'away';
  const events = scopeEvents
    .filter(({ playerId }) => playerId === player.id)
    .sort((a, b) => a.timestamp - b.timestamp);
  const links = linkedEventsOf(scopeEvents, player.id);
  return {
    ...given,
    events,
    sideEvents: scopeEvents.filter(({ teamId }) => teamId === player.teamId),
    attackRight,
    halves: splitByHalf(events, allEvents),
    glanceButtons: buttons
      .map((button) => ({ ...button, events: events.filter(buttonMatcher(button)) }))
      .filter((button) => button.events.length > 0),
    actionData: playerActionData({ ...given, playerId: player.id, events, attackRight }),
    links,
    linkCounts: countLinkRoles(links),
  };
}
