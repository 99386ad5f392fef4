import { Check } from 'lucide-react';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';

interface TickBoxProps {
  isTicked: boolean;
  onToggle: () => void;
  /** Its place in the row, and how quiet it is. */
  className?: string;
}

/** Selects an event of a list, for what is done with many at once. */
export function TickBox({ isTicked, onToggle, className }: TickBoxProps) {
  const pick = usePick();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a field would take the keys of the player
    <button
      type="button"
      role="checkbox"
      aria-checked={isTicked}
      aria-label={isTicked ? pick('Deselect', 'إلغاء التحديد') : pick('Select', 'تحديد')}
      onClick={onToggle}
      className={cx(
        'flex size-4 shrink-0 items-center justify-center rounded-xs border',
        isTicked ? 'border-primary bg-primary text-primary-foreground' : 'border-muted-foreground/60',
        className,
      )}
    >
      {isTicked && <Check className="size-3" strokeWidth={3.5} aria-hidden />}
    </button>
  );
}
