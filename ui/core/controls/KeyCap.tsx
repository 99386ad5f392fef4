import { cx } from '../cx';

/** A key that does the same as the button it stands on. */
export const KeyCap = ({ children, className }: { children: string; className?: string }) => (
  <kbd
    aria-hidden
    className={cx(
      'rounded-xs border border-current/30 px-1 font-normal font-sans text-[10px] leading-4 opacity-80',
      className,
    )}
  >
    {children}
  </kbd>
);
