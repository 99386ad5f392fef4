/*
 * Lays out one toolbar entry as two separate targets: the icon button picks the tool, and the name
 * below it opens a popover if one is given. It holds no state; whether the tool is active and the
 * popover open is decided by the parent and reported back through callbacks. Without a popover the
 * name is a plain span, so it takes no keyboard focus.
 */
import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { Popover } from '../../core/controls/Popover';
import { cx } from '../../core/cx';
import { controlReachedByKeys } from '../../core/page/focusByKeys';

interface ToolStackProps {
  /** What the picture picks. */
  title: string;
  icon: ReactNode;
  /**
   * Besides the tint and aria-pressed, this keeps the small arrow visible; on an inactive tool it
   * appears only on hover or while focus is inside the entry.
   */
  active: boolean;
  onPick: () => void;
  /** Stands below the picture. */
  name: string;
  /** Opens when the name is pressed; without it the name is only a name. */
  popover?: {
    title: string;
    /**
     * The popover is controlled: it stays as it is until the parent answers onOpenChange with a
     * new value here.
     */
    isOpen: boolean;
    onOpenChange: (open: boolean) => void;
    className?: string;
    content: ReactNode;
  };
}

/**
 * Shared by the popover trigger and the plain span, so names line up whether or not a tool has
 * settings.
 */
const NAME_CLASSES =
  'glint-tool-label flex h-4 items-center justify-center whitespace-nowrap px-0.5 text-2xs leading-4 unnamed:absolute unnamed:end-0 unnamed:bottom-0 unnamed:h-3.5 unnamed:w-3';

/** A tool in the toolbar. In narrow windows only a small arrow is left of its name. */
export function ToolStack({ title, icon, active, onPick, name, popover }: ToolStackProps) {
  // Hidden by the unnamed variant, which is why the trigger also carries its title as aria-label.
  const shownName = <span className="unnamed:hidden">{name}</span>;
  return (
    <div
      className={cx(
        'glint-tool-stack group/tool relative flex min-w-9 flex-auto flex-col justify-center rounded-md text-muted-foreground hover:bg-foreground/7 hover:text-foreground unnamed:w-9 unnamed:min-w-7 unnamed:flex-initial',
        active && 'bg-primary/20 text-foreground',
      )}
    >
      <button
        type="button"
        title={title}
        aria-label={title}
        aria-pressed={active}
        onClick={onPick}
        className={cx(
          'glint-tool-btn relative flex h-7.5 justify-center rounded-t-md pt-1 unnamed:h-8 unnamed:pt-1.5',
          active && 'is-active',
        )}
      >
        {icon}
      </button>
      {popover ? (
        <Popover
          open={popover.isOpen}
          onOpenChange={popover.onOpenChange}
          align="center"
          // After a click the keys stay with the drawing.
          onOpenAutoFocus={(event) => {
            // Cancelling the event stops the popover from moving focus into itself. When the
            // trigger was reached by keyboard the event runs on, so focus enters the settings.
            if (!controlReachedByKeys(document.activeElement)) event.preventDefault();
          }}
          className={cx('glint-settings-pop px-3 pt-2', popover.className)}
          trigger={
            <button
              type="button"
              title={popover.title}
              aria-label={popover.title}
              className={cx(
                NAME_CLASSES,
                'glint-tool-chevron rounded-b-md unnamed:rounded-xs',
                (popover.isOpen || active) && 'is-open',
              )}
            >
              {shownName}
              <ChevronDown
                strokeWidth={3}
                aria-hidden
                className={cx(
                  'absolute end-0 top-2.5 size-2 unnamed:static unnamed:size-2.5',
                  !active && 'invisible group-focus-within/tool:visible group-hover/tool:visible',
                )}
              />
            </button>
          }
        >
          {popover.content}
        </Popover>
      ) : (
        <span title={title} className={NAME_CLASSES}>
          {shownName}
        </span>
      )}
    </div>
  );
}
