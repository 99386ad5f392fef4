import { Pencil, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { IconButton } from '../core/controls/IconButton';
import { cx } from '../core/cx';
import { useLang } from '../core/texts/lang';

interface CardActionsProps {
  /** The card comes back from a form that had its place: the focus returns to where the form was opened. */
  wasEdited: boolean;
  onEdit: () => void;
  onDelete: () => void;
  className?: string;
  /** More buttons, between the two. */
  children?: ReactNode;
}

/**
 * The buttons of a card, which is a `group`. They take their room from the text beside them only while the
 * pointer or the focus is on the card, so that names are cut off as late as possible.
 */
export function CardActions({ wasEdited, onEdit, onDelete, className, children }: CardActionsProps) {
  const { t } = useLang();
  return (
    <div
      className={cx(
        'relative z-10 flex w-0 shrink-0 overflow-hidden group-focus-within:w-auto group-focus-within:overflow-visible group-hover:w-auto group-hover:overflow-visible pointer-coarse:w-auto',
        className,
      )}
    >
      <IconButton size="sm" label={t('edit')} icon={<Pencil />} autoFocus={wasEdited} onClick={onEdit} />
      {children}
      <IconButton
        size="sm"
        label={t('delete')}
        icon={<Trash2 />}
        className="hover:text-danger-text"
        onClick={onDelete}
      />
    </div>
  );
}
