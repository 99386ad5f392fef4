/*
 * Draws one player as a button with name, position, tagged amount and rating, and offers the grid
 * classes to lay such cards out.
 */
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { Rating } from './demoParts';

interface PlayerCardProps {
  player: Player;
  /** How much was tagged of the player. */
  tagged: string;
  /**
   * Null is passed on to `Rating`, which colours it like 0.
   */
  rating: number | null;
  /** Set where the cards choose one player. */
  isSelected?: boolean;
  onClick: () => void;
}

/**
 * Without `isSelected` React leaves `aria-pressed` out, so the card is announced as a plain
 * button, not a toggle.
 */
export const PlayerCard = ({ player, tagged, rating, isSelected, onClick }: PlayerCardProps) => (
  <button
    type="button"
    aria-pressed={isSelected}
    onClick={onClick}
    className={cx(
      'flex items-center gap-2 rounded-md border bg-card px-3 py-2 text-start hover:bg-foreground/4',
      isSelected && 'border-primary bg-primary/12 hover:bg-primary/12',
    )}
  >
    <span className="min-w-0 flex-1">
      <span className="block truncate font-medium">
        #{player.number} {player.name}
      </span>
      <span className="block text-muted-foreground text-xs">
        {player.position} · {tagged}
      </span>
    </span>
    <Rating value={rating} />
  </button>
);

/**
 * Fits as many 12rem columns as there is room for and stretches them equally.
 */
export const playerCardGrid = 'grid grid-cols-[repeat(auto-fill,minmax(12rem,1fr))] gap-2';
