import { cx } from '../core/cx';
import { isolated } from '../core/texts/direction';

interface PartsInLineProps {
  /** Those without a text are left out. */
  parts: readonly (string | null | undefined)[];
  className?: string;
}

/** Facts in one line. What has no room goes into further lines, which are not seen: none is cut at its beginning. */
export function PartsInLine({ parts, className }: PartsInLineProps) {
  const shown = parts.filter((part): part is string => Boolean(part));
  return (
    <span
      title={shown.map(isolated).join(' · ')}
      className={cx('flex h-lh min-w-0 flex-wrap overflow-hidden', className)}
    >
      {shown.map((part, index) => (
        <span key={index} className="flex max-w-full whitespace-pre">
          {index > 0 && ' · '}
          <bdi className="truncate">{part}</bdi>
        </span>
      ))}
    </span>
  );
}
