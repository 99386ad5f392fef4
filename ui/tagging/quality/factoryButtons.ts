import type { MatchEvent } from '../../core/data/records';
import { createFootballFactoryPanels } from '../../model/factory/footballPanels';
import { createHandballFactoryPanels } from '../../model/factory/handballPanels';
import { factorySubTagGroups } from '../../model/subTagGroups';

/** Nothing is missing that the button of an event never asked for. On boards of users' own, anything may be. */
const FACTORY_BOARDS = new Map(
  [...createFootballFactoryPanels(), ...createHandballFactoryPanels()].map((board) => [board.id, board]),
);

const factoryBoardOf = ({ panelId = '' }: MatchEvent) => FACTORY_BOARDS.get(panelId);

const factoryButtonOf = (event: MatchEvent) =>
  factoryBoardOf(event)?.buttons.find(
    ({ label, eventType }) => label === event.eventLabel?.trim() && eventType === event.type,
  );

export function canAnswer(event: MatchEvent, category: string): boolean {
  const isAsked = factorySubTagGroups(event.type).some((group) => group.category === category);
  // Nobody heads a handball, whatever the board.
  return isAsked || !(factoryButtonOf(event) || event.type.startsWith('hb-'));
}

export const canGiveEnd = (event: MatchEvent): boolean => factoryButtonOf(event)?.locationMode !== 'single';

export const canTag = (event: MatchEvent, eventType: string): boolean =>
  factoryBoardOf(event)?.buttons.some((button) => button.eventType === eventType) ?? true;
