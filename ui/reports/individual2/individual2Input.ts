import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import { fileLabel } from '../../core/files/fileLabel';
import { eventsInPanelScope } from '../../model/panelScope';
import { actionsOf } from '../../model/stats/actions';

interface BoardReport {
  match: Match;
  /** Of the match: the report takes those of the board. */
  events: readonly MatchEvent[];
  panelName: string;
  panelId?: string;
  lang: Language;
}

/** Of both teams. */
export interface Individual2Report extends BoardReport {
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
}

export interface Individual2PlayerReport extends BoardReport {
  player: Player;
  allPlayers: readonly Player[];
}

export const boardEvents = ({ events, panelName, panelId }: BoardReport): MatchEvent[] =>
  actionsOf(eventsInPanelScope(events, panelName, panelId));

export const eventsOfPlayer = (report: Individual2PlayerReport): MatchEvent[] =>
  boardEvents(report).filter(({ playerId }) => playerId === report.player.id);

const LONGEST_FILE_NAME = 80;

/** What says the kind and the language of a document stays: names give way, letter by letter the longest. */
export function individual2FileName(kind: string, names: readonly string[], lang: Language): string {
  const shown = names.map((name) => fileLabel(name));
  const written = () => `Individual2-${kind}-${shown.join('-vs-')}-${lang}`;
  while (written().length > LONGEST_FILE_NAME) {
    const longest = shown.reduce(
      (most, name, index) => (name.length > shown[most]!.length ? index : most),
      0,
    );
    shown[longest] = shown[longest]!.slice(0, -1);
  }
  return written();
}
