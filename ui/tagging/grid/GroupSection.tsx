/*
 * Draws one group as a section, with a header of colour dot, translated name and count above the
 * children. Attributes for a section are passed through, so a caller can put handlers or data
 * attributes on the whole area, but a class name is merged with the section's own.
 */
import type { ComponentProps, ReactNode } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import { panelKindOf, type TagGroup, type TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';

interface GroupSectionProps extends ComponentProps<'section'> {
  board: TagPanel;
  group: TagGroup;
  /**
   * Given by the caller and not counted from the children, so the two must be kept in step.
   */
  count: number;
  /** Stands at the end of the header. */
  end?: ReactNode;
}

/** A group of a grid board, under its name. */
export function GroupSection({ board, group, count, end, className, children, ...props }: GroupSectionProps) {
  const { lang } = useLang();
  // A board of exactly three groups gets a border, padding and larger text, unless its kind is
  // `custom`; with two or four groups the section stays compact.
  const isRoomy = board.groups.length === 3 && panelKindOf(board) !== 'custom';
  return (
    <section {...props} className={cx('min-w-0', isRoomy && 'rounded-lg border bg-surface-1 p-2', className)}>
      <h3
        className={cx(
          '@container mb-1.5 flex items-center gap-1.5 font-semibold',
          isRoomy ? 'text-sm' : 'text-xs',
        )}
      >
        <span
          aria-hidden
          className={cx('shrink-0 rounded-full', isRoomy ? 'size-2.5' : 'size-2')}
          style={{ background: group.color }}
        />
        <span className="truncate">{translateLabel(group.name, lang)}</span>
        <span className="font-normal text-muted-foreground tabular-nums">({count})</span>
        {end}
      </h3>
      {children}
    </section>
  );
}
