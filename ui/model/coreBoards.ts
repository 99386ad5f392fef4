import type { Sport } from '../core/data/records';
import { createFootballFactoryPanels } from './factory/footballPanels';
import { createHandballFactoryPanels } from './factory/handballPanels';
import { FOOTBALL_CORE_PANEL_ORDER, HANDBALL_CORE_PANEL_ORDER, knownBoards } from './knownBoards';
import { normalizeSport } from './matchSport';
import {
  aiSourcesForSport,
  footballAiSources,
  handballAiSources,
  liveLineupPositions,
  positionSelectOptions,
  squadDefaults,
} from './sport';
import type { TagPanel } from './tagPanel';

type PanelIdentity = Partial<Pick<TagPanel, 'id' | 'name' | 'sport'>>;

/** Ids of the sport's factory boards, in the order in which they are shown. */
export const corePanelOrder = (sport: string): readonly string[] =>
  sport === 'handball' ? HANDBALL_CORE_PANEL_ORDER : FOOTBALL_CORE_PANEL_ORDER;

/** New factory boards on every call. */
export function createDefaultPanelsForSport(sport: string): TagPanel[] {
  const panels = sport === 'handball' ? createHandballFactoryPanels() : createFootballFactoryPanels();
  return panels.map((panel) => ({ ...panel, sport: panel.sport ?? normalizeSport(sport) }));
}

const isKnownIn = (sport: Sport, { id, name }: PanelIdentity) =>
  knownBoards({ id, name }).some((known) => known.sport === sport);

const otherSport = (sport: string): Sport => (sport === 'handball' ? 'football' : 'handball');

/** Whether the board bears the name of a factory board of the other sport. */
export const hasForeignCoreName = ({ name }: PanelIdentity, sport: string): boolean =>
  isKnownIn(otherSport(sport), { name });

/**
 * Whether this is a factory board of the other sport. A user may give a board of their own any name: where
 * the board says that it belongs to `sport`, only its id can tell otherwise.
 */
export const isForeignSportCorePanel = (panel: PanelIdentity, sport: string): boolean =>
  isKnownIn(otherSport(sport), panel.sport === normalizeSport(sport) ? { id: panel.id } : panel);

export function panelBelongsToSport(panel: PanelIdentity, sport: string): boolean {
  if (isForeignSportCorePanel(panel, sport)) return false;
  if (panel.sport) return panel.sport === sport;
  return isKnownIn('handball', panel) === (sport === 'handball');
}

/** The local storage key of the sport's boards. */
export const tagTemplateStorageKey = (sport: string): string =>
  sport === 'handball' ? 'tag-template-v15-handball' : 'tag-template-v15';

export const sportPanelsModule = {
  FOOTBALL_CORE_PANEL_ORDER,
  aiSourcesForSport,
  corePanelOrder,
  createDefaultPanelsForSport,
  footballAiSources,
  handballAiSources,
  isForeignSportCorePanel,
  liveLineupPositions,
  panelBelongsToSport,
  positionSelectOptions,
  squadDefaults,
  tagTemplateStorageKey,
};
