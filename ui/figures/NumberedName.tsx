import { cx } from '../core/cx';
import type { Player } from '../core/data/records';
import { shirtNumberOf } from '../model/playerLabel';

interface NumberedNameProps {
  player: Pick<Player, 'name' | 'number'> | null | undefined;
  /** In place of the whole name, which the tip then tells. */
  short?: string;
  className?: string;
}

/** A player in a table or list: numbers stand below each other, and names begin below each other. */
export function NumberedName({ player, short, className }: NumberedNameProps) {
  return (
    <span className={cx('flex min-w-0 items-baseline gap-1.5', className)} title={player?.name}>
      <span className="w-5 shrink-0 text-end text-muted-foreground text-xs tabular-nums">
        {shirtNumberOf(player)}
      </span>
      <bdi className="truncate">{short ?? player?.name}</bdi>
    </span>
  );
}
