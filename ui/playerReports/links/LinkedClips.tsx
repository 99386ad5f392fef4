/*
 * Draws linked events as clip rows, each with an arrow and the name of the other player, the
 * rounded position and a chip for the role. The clip list is given bare events only, so the row
 * renderer goes back from an event to its link through one map, and from the link to the player
 * through another. Both maps and the event list are kept until the links or players change
 * identity.
 */
import { useMemo } from 'react';
import type { Player } from '../../core/data/records';
import { ClipList } from '../../figures/ClipList';
import { ClipRow } from '../../figures/ClipRow';
import { playerLabel } from '../../model/playerLabel';
import { isLocated } from '../../model/stats/zones';
import { LinkRoleChip } from './LinkRoleChip';
import type { LinkedEvent } from './linkedActions';

interface LinkedClipsProps {
  links: readonly LinkedEvent[];
  players: readonly Player[];
}

/** Events with how each is linked to the player, and with whom. A press plays one. */
export function LinkedClips({ links, players }: LinkedClipsProps) {
  // Keyed by the event object itself, not its id, so a row finds its link only while rowOf
  // receives the very objects passed in events.
  const linkOf = useMemo(() => new Map(links.map((link) => [link.event, link])), [links]);
  const playerOf = useMemo(() => new Map(players.map((player) => [player.id, player])), [players]);
  const events = useMemo(() => links.map(({ event }) => event), [links]);
  return (
    <ClipList
      events={events}
      rowOf={(event) => {
        const { role, linkedPlayerId = '' } = linkOf.get(event)!;
        // An id that is not among the players gives undefined here. The row then stays, with its
        // role chip, but without arrow and name.
        const other = playerOf.get(linkedPlayerId);
        return (
          <ClipRow
            event={event}
            person={
              <span className="text-muted-foreground">
                {other && (
                  <>
                    {' '}
                    <span className="inline-block rtl:-scale-x-100">{role === 'own' ? '→' : '←'}</span>{' '}
                    <bdi>{playerLabel(other)}</bdi>
                  </>
                )}
              </span>
            }
            length={
              <span className="flex items-center gap-2">
                {isLocated(event) && (
                  <bdi dir="ltr">
                    {Math.round(event.x ?? 0)},{Math.round(event.y ?? 0)}
                  </bdi>
                )}
                <LinkRoleChip role={role} />
              </span>
            }
          />
        );
      }}
    />
  );
}
