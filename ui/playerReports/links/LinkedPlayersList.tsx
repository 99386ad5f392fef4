/*
 * Draws a titled tally of players with their counts, or a short text in the reader's language when
 * there are none.
 */
import { usePick } from '../../core/texts/lang';
import { NumberedName } from '../../figures/NumberedName';
import type { LinkedPlayer } from './linkedActions';

interface LinkedPlayersListProps {
  title: string;
  /**
   * Shown in the order given, so the caller sorts. A player may stand here only once, because his
   * id is the key of the row.
   */
  items: readonly LinkedPlayer[];
}

/** Who shares most events with the player. */
export function LinkedPlayersList({ title, items }: LinkedPlayersListProps) {
  const pick = usePick();
  return (
    <div className="min-w-0">
      <h4 className="mb-1 font-semibold text-muted-foreground text-xs">{title}</h4>
      {items.length === 0 ? (
        <p className="text-muted-foreground text-xs">{pick('No links yet', 'لا روابط بعد')}</p>
      ) : (
        <ul className="max-h-30 overflow-y-auto pe-2">
          {items.map(({ player, count }) => (
            <li key={player.id} className="flex justify-between gap-2 leading-6">
              <NumberedName player={player} />
              <b className="font-semibold text-primary-text tabular-nums">{count}</b>
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
