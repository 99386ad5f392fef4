import { Pencil } from 'lucide-react';
import type { CSSProperties, PointerEvent } from 'react';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';

const BUTTON_GRIPS = [
  ['Resize width', 'تغيير العرض', '-right-1 inset-y-[35%] w-1.5 cursor-ew-resize'],
  ['Resize height', 'تغيير الارتفاع', '-bottom-1 inset-x-1/3 h-1.5 cursor-ns-resize'],
  ['Resize (drag)', 'تغيير الحجم (اسحب)', '-right-1.5 -bottom-1.5 size-2.5 cursor-nwse-resize'],
] as const;

interface ButtonFrameProps {
  button: TagButtonConfig;
  style: CSSProperties;
  isSelected: boolean;
  onEdit: () => void;
  onResize: (press: PointerEvent) => void;
}

/** Lies over a button: its outline, and the grips that show while the pointer is near or the button selected. */
export function ButtonFrame({ button, style, isSelected, onEdit, onResize }: ButtonFrameProps) {
  const pick = usePick();
  const grip = cx(
    'pointer-events-auto absolute touch-none rounded-xs bg-primary before:absolute before:-inset-1.5',
    !isSelected && 'invisible group-hover:visible',
  );
  return (
    <div
      style={style}
      className={cx(
        'pointer-events-none absolute rounded-md',
        isSelected && 'z-20 ring-2 ring-primary ring-offset-1 ring-offset-background',
        !isSelected && !button.disabled && 'outline-1 outline-foreground/40 outline-dashed',
      )}
    >
      {BUTTON_GRIPS.map(([en, ar, place]) => (
        <span
          key={en}
          data-no-drag
          title={pick(en, ar)}
          onPointerDown={onResize}
          className={cx(grip, place)}
        />
      ))}
      <button
        type="button"
        data-no-drag
        title={pick('Edit', 'تحرير')}
        aria-label={pick('Edit', 'تحرير')}
        onClick={onEdit}
        className={cx(
          grip,
          '-top-2.5 -right-2 grid size-4.5 place-items-center rounded-full border bg-popover',
        )}
      >
        <Pencil className="size-2.5" aria-hidden />
      </button>
    </div>
  );
}
