/*
 * Shows a player's photo in a box tinted by team, and falls back to the shirt number when there is
 * no URL or the image fails to load.
 */
import { useState } from 'react';
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { shirtNumberOf } from '../../model/playerLabel';

interface PlayerPortraitProps {
  player: Player;
  /** Without one, or when it can't be loaded, the shirt number shows. */
  photoUrl: string;
  className?: string;
}

export function PlayerPortrait({ player, photoUrl, className }: PlayerPortraitProps) {
  // Holds the URL that failed, not a flag: when another `photoUrl` comes, it differs from this one
  // and is tried without any reset.
  const [broken, setBroken] = useState('');
  return (
    <span
      className={cx(
        'grid shrink-0 grid-cols-1 grid-rows-1 place-items-center overflow-hidden rounded-md font-semibold',
        player.teamId === 'home' ? 'bg-primary/22' : 'bg-destructive/22',
        className,
      )}
    >
      {photoUrl && photoUrl !== broken ? (
        <img
          src={photoUrl}
          alt={player.name}
          draggable={false}
          className="size-full object-cover"
          onError={() => setBroken(photoUrl)}
        />
      ) : (
        <bdi className="tabular-nums">{shirtNumberOf(player)}</bdi>
      )}
    </span>
  );
}
