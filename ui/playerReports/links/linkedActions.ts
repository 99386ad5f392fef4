/*
 * Works out how events concern one player and tallies the result. An event first gets a role, or
 * none and is dropped; the links made from the rest then feed both the role counts and the
 * rankings of linked players. The functions keep no state and leave the arrays they are given as
 * they were.
 */
import type { Language, MatchEvent, Player } from '../../core/data/records';
import { isPassType } from '../../model/eventTypes';
import { getReceiverId } from '../../model/matchEventRows';

/** How an event concerns a player: he did it, a pass reached him, or somebody else's action named him. */
export type LinkRole = 'own' | 'received' | 'opposed';

export interface LinkedEvent {
  event: MatchEvent;
  role: LinkRole;
  /** The other one: who received the player's own event, else who acted. */
  linkedPlayerId?: string;
}

export interface LinkRoleCounts extends Record<LinkRole, number> {
  /** Received and opposed. */
  related: number;
  total: number;
}

export interface LinkedPlayer {
  player: Player;
  count: number;
}

const LINK_ROLE_LABELS: Record<LinkRole, Record<Language, string>> = {
  own: { en: 'Own', ar: 'خاص به' },
  received: { en: 'Received', ar: 'استلم' },
  opposed: { en: 'Opposed', ar: 'مقابل' },
};

export const linkRoleLabel = (role: LinkRole, lang: Language): string => LINK_ROLE_LABELS[role][lang];

export const eventReceiverId = ({
  subTags,
  receiverId,
}: Pick<MatchEvent, 'subTags' | 'receiverId'>): string | undefined => getReceiverId(subTags, receiverId);

export function linkRole(event: MatchEvent, playerId: string): LinkRole | undefined {
  // Acting comes before receiving, so a pass from the player to himself is his own and not
  // received as well. An event therefore yields one link at most.
  if (event.playerId === playerId) return 'own';
  if (eventReceiverId(event) !== playerId) return undefined;
  // Opposed means any action but a pass that names the player, even a teammate's: a shot by 8 that
  // names 7 is opposed for 7.
  return isPassType(event.type) ? 'received' : 'opposed';
}

/** In the order of time. */
export function linkedEventsOf(events: readonly MatchEvent[], playerId: string): LinkedEvent[] {
  // flatMap makes a new array, so the sort does not reorder the caller's events. Equal timestamps
  // fall back to the id, which keeps the order the same however the input was arranged.
  return events
    .flatMap((event): LinkedEvent[] => {
      const role = linkRole(event, playerId);
      if (!role) return [];
      const other = role === 'own' ? eventReceiverId(event) : event.playerId;
      // A player is not linked with himself. The link stays and still counts for its role, only
      // without another player.
      return [{ event, role, linkedPlayerId: other && other !== playerId ? other : undefined }];
    })
    .sort((a, b) => a.event.timestamp - b.event.timestamp || a.event.id.localeCompare(b.event.id));
}

export function countLinkRoles(links: readonly LinkedEvent[]): LinkRoleCounts {
  const counts = { own: 0, received: 0, opposed: 0 };
  for (const { role } of links) counts[role] += 1;
  const related = counts.received + counts.opposed;
  return { ...counts, related, total: counts.own + related };
}

/** Whom the links name, the most frequent first. Players who left the squads are left out. */
function linkedPlayers(links: readonly LinkedEvent[], players: readonly Player[]): LinkedPlayer[] {
  const counts = new Map<string, number>();
  for (const { linkedPlayerId } of links) {
    if (linkedPlayerId) counts.set(linkedPlayerId, (counts.get(linkedPlayerId) ?? 0) + 1);
  }
  const byId = new Map(players.map((player) => [player.id, player]));
  // The sort is stable and the map keeps insertion order, so players with equal counts stand in
  // the order in which the links first name them.
  return [...counts]
    .flatMap(([id, count]) => {
      const player = byId.get(id);
      return player ? [{ player, count }] : [];
    })
    .sort((a, b) => b.count - a.count);
}

/**
 * An own event that is not a pass enters none of the three tallies, even if it names a receiver.
 */
export function linkTallies(links: readonly LinkedEvent[], players: readonly Player[]) {
  const of = (keeps: (link: LinkedEvent) => boolean) => linkedPlayers(links.filter(keeps), players);
  return {
    passesTo: of(({ role, event }) => role === 'own' && isPassType(event.type)),
    receivesFrom: of(({ role }) => role === 'received'),
    opposedBy: of(({ role }) => role === 'opposed'),
  };
}
