/*
 * Draws a team's square badge, with a text colour chosen to stay readable on the team's own
 * colour.
 */
import { cx } from '../../core/cx';

interface TeamBadgeProps {
  name: string;
  logo?: string | null;
  color?: string | null;
  className?: string;
}

/** A team's logo, or its first letter, on its colour. */
export function TeamBadge({ name, logo, color, className }: TeamBadgeProps) {
  return (
    <span
      aria-hidden
      className={cx(
        'grid size-10 shrink-0 grid-rows-1 place-items-center overflow-hidden rounded-md border border-foreground/10 bg-muted font-bold text-muted-foreground',
        className,
      )}
      style={color ? { backgroundColor: color, color: readableOn(color) } : undefined}
    >
      {logo ? <img src={logo} alt="" className="size-full object-contain p-[8%]" /> : firstLetter(name)}
    </span>
  );
}

/**
 * Spreading splits by code points, so a letter outside the 16-bit range stays whole; a blank name
 * gives '?'.
 */
const firstLetter = (name: string) => [...name.trim()][0]?.toUpperCase() ?? '?';

/**
 * Weighs the hex pairs into a brightness from 0 to 255: '#3b82f6' is 59, 130, 246, about 122, so
 * the text is white; above 150 it is dark.
 */
function readableOn(color: string) {
  const [red = 0, green = 0, blue = 0] = (color.match(/[0-9a-f]{2}/gi) ?? []).map((part) =>
    parseInt(part, 16),
  );
  return 0.299 * red + 0.587 * green + 0.114 * blue > 150 ? '#111827' : '#ffffff';
}
