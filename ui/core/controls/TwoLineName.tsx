import { cx } from '../cx';

interface TwoLineNameProps {
  name: string;
  /** Names of more letters than this are written smaller. */
  longFrom: number;
  className?: string;
}

/** A team's name beside its kit colour, in two lines where one is too short. */
export const TwoLineName = ({ name, longFrom, className }: TwoLineNameProps) => (
  <span
    title={name}
    className={cx(
      // The padding holds the dots below Arabic letters; more of it would show the top of a third line.
      'wrap-anywhere -mb-0.5 line-clamp-2 min-w-0 pb-0.5',
      name.length > longFrom ? 'text-xs' : 'text-sm',
      // The size brings a line height of its own.
      'leading-3.75',
      className,
    )}
  >
    {/* The lines run with the page, so that they meet the kit colour; the name runs its own way. */}
    <bdi>{name}</bdi>
  </span>
);
