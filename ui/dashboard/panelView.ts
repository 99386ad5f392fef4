import type { MatchEvent } from '../core/data/records';
import type { TagPanel } from '../model/tagPanel';
import type { DashboardPanelKind } from './dashboardPanelKind';
import type { DashboardButton } from './dashboardPanels';

export interface ChosenPlayer {
  /** The empty text while nobody is chosen. */
  selectedPlayerId: string;
  onSelectPlayer: (playerId: string) => void;
}

/** What the view of a board's kind is drawn from. */
export interface PanelViewProps extends ChosenPlayer {
  panel: TagPanel;
  kind: DashboardPanelKind;
  /** The board's name in the language of the interface. */
  panelLabel: string;
  buttons: readonly DashboardButton[];
  /** All of the match that the dashboard counts. */
  events: MatchEvent[];
  /** Those of the board. */
  scopedEvents: MatchEvent[];
}
