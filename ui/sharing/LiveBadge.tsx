/*
 * Draws a small pulsing badge that reads LIVE, or the Arabic word for it when `ar` is set.
 */
import { cx } from '../core/cx';

export function LiveBadge({ ar, className }: { ar: boolean; className?: string }) {
  return (
    <span
      className={cx(
        'inline-flex h-5 shrink-0 items-center gap-1.5 rounded-sm bg-danger px-1.5 font-bold text-2xs text-white',
        className,
      )}
    >
      <span className="size-1.5 animate-pulse rounded-full bg-white" aria-hidden />
      {ar ? 'مباشر' : 'LIVE'}
    </span>
  );
}
