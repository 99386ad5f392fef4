import { cx } from '../cx';
import { useLang } from '../texts/lang';

/**
 * A name on a line of its own. It reads, and is cut off, in its own direction, but stands where the language of
 * the interface begins its lines.
 */
export function Name({ children, className }: { children: string; className?: string }) {
  const { dir } = useLang();
  return (
    <span
      dir="auto"
      title={children}
      className={cx('block truncate', dir === 'rtl' ? 'text-right' : 'text-left', className)}
    >
      {children}
    </span>
  );
}
