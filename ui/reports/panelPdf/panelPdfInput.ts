import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import type { MinutesOf } from '../../model/ratings/minutesPlayed';
import type { TagButtonConfig } from '../../model/tagPanel';

/** What the PDF about one tag board is written from. */
export interface PanelPdf {
  match: Match;
  /** Those of the board, in the order of the log. */
  events: readonly MatchEvent[];
  /** Bring the markers that tell where a half begins. */
  allEvents?: readonly MatchEvent[];
  /** Of both teams. */
  players: readonly Player[];
  /** Estimated from the events if left out. */
  minutesOf?: MinutesOf;
  lang: Language;
  /** In the language of the report. */
  panelLabel?: string;
  /** With their stored labels. */
  panelButtons?: readonly Pick<TagButtonConfig, 'label' | 'eventType'>[];
  /** Adds maps, and who did what. */
  includePlayers?: boolean;
  panelHasLocation?: boolean;
  /** The stored label of the video that the events are of, when the match has several. */
  videoLabel?: string;
}

export const hasMaps = ({ includePlayers = false, panelHasLocation = true }: PanelPdf) =>
  includePlayers && panelHasLocation;
