import { cx } from '../cx';

/** A team's kit colour beside its name. The outline keeps dark kits in sight on a dark screen. */
export const KitBar = ({ color, className }: { color: string; className?: string }) => (
  <span
    aria-hidden
    style={{ backgroundColor: color }}
    className={cx('h-4.5 w-1 shrink-0 rounded-full ring-1 ring-foreground/28', className)}
  />
);
