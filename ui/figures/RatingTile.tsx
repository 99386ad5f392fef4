import { cx } from '../core/cx';
import { scoreText } from '../model/format';
import { ratingColor } from '../model/ratings/scoreBands';

interface RatingTileProps {
  /** 0 to 10; null when there is nothing to judge by. */
  score: number | null;
  size?: 'sm' | 'md' | 'lg';
}

const SIZES = {
  sm: { tile: 'size-12', figure: 'text-xl' },
  md: { tile: 'size-20', figure: 'text-[1.75rem] leading-8' },
  lg: { tile: 'size-23', figure: 'text-[2.125rem] leading-9' },
};

/** The one figure that sums a player up, on the colour of its grade. */
export const RatingTile = ({ score, size = 'md' }: RatingTileProps) => (
  <p
    className={cx(
      'grid shrink-0 content-center rounded-lg text-center',
      SIZES[size].tile,
      score === null ? 'bg-surface-3 text-muted-foreground' : 'text-[#0a0f0c]',
    )}
    style={score === null ? undefined : { background: ratingColor(score) }}
  >
    <b className={cx('font-semibold tabular-nums', SIZES[size].figure)}>{scoreText(score)}</b>
    {size !== 'sm' && <bdi className="text-xs">/ 10</bdi>}
  </p>
);
