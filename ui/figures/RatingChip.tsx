import { scoreText } from '../model/format';
import { ratingColor } from '../model/ratings/scoreBands';
import { inkStyle } from './reportBlocks';

/** A rating from 0 to 10 in the colour of its grade; null for who was not rated. */
export const RatingChip = ({ score }: { score: number | null }) => (
  <span
    className="inline-block min-w-8.5 rounded-sm bg-(--ink)/18 px-1.5 text-center font-semibold text-ink tabular-nums"
    style={score === null ? undefined : inkStyle(ratingColor(score))}
  >
    {scoreText(score)}
  </span>
);
