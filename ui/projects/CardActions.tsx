import { Pencil, Trash2 } from 'lucide-react';
import { IconButton } from '../core/controls/IconButton';
import { cx } from '../core/cx';
import { useLang } from '../core/lang';

interface CardActionsProps {
  onEdit: () => void;
  onDelete: () => void;
  className?: string;
}

/**
 * The buttons of a card, there while the pointer or the focus is on it. They lie over the card's end, so that
 * its texts have the whole width. The card is a `group` and `relative`; `className` says where they stand.
 */
export function CardActions({ onEdit, onDelete, className }: CardActionsProps) {
  const { t } = useLang();
  return (
    <div
      className={cx(
        'absolute end-2 z-10 flex items-center bg-card ps-1.5 opacity-0 transition-opacity focus-within:opacity-100 group-hover:opacity-100 pointer-coarse:opacity-100',
        className,
      )}
    >
      <IconButton size="sm" label={t('edit')} icon={<Pencil />} onClick={onEdit} />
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
