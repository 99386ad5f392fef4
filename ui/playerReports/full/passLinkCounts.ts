import { isPassType } from '../../model/eventTypes';
import type { LinkedEvent } from '../links/linkedActions';

/** Passes of the player that name who got them, and passes that he got, also from and to players who left the squads. */
export const passLinkCounts = (links: readonly LinkedEvent[]) => ({
  made: links.filter(
    ({ role, event, linkedPlayerId }) => role === 'own' && linkedPlayerId && isPassType(event.type),
  ).length,
  received: links.filter(({ role }) => role === 'received').length,
});
