/*
 * Shows the current speed on a button and, while open, a list of fixed speeds above it. The speed
 * itself belongs to the parent: it comes in as a prop and goes back through onChange, while the
 * component keeps just whether the list is open. A choice, a press outside or Escape closes the
 * list.
 */
import { useEffect, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';

/**
 * Each value is also the React key of its entry, so none may occur twice.
 */
const SPEEDS = [0.25, 0.5, 0.75, 1, 1.25, 1.5, 2];

/** Lies inside the player, unlike other menus: in full screen nothing else shows. */
export function SpeedMenu({ speed, onChange }: { speed: number; onChange: (speed: number) => void }) {
  const pick = usePick();
  const [isOpen, setIsOpen] = useState(false);
  const box = useRef<HTMLDivElement>(null);

  // The window is listened to just while the list is open; closing or unmounting removes both
  // listeners.
  useEffect(() => {
    if (!isOpen) return;
    const close = (event: Event) => {
      // The box holds the button too. Otherwise a press on the button would close the list here,
      // and the click after it would open it again.
      const isOutside = !box.current?.contains(event.target as Node);
      // A pointer event has no key, so for it the outside test decides. That test holds for keys
      // as well: a key pressed while the focus is elsewhere closes the list.
      if (isOutside || (event as KeyboardEvent).key === 'Escape') setIsOpen(false);
    };
    window.addEventListener('pointerdown', close);
    window.addEventListener('keydown', close);
    return () => {
      window.removeEventListener('pointerdown', close);
      window.removeEventListener('keydown', close);
    };
  }, [isOpen]);

  return (
    <div ref={box} className="relative">
      <Button
        variant="ghost"
        size="sm"
        title={pick('Playback speed', 'سرعة التشغيل')}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
        className={cx('@max-[54rem]/player:w-8 w-10 px-0 tabular-nums', speed !== 1 && 'text-primary-text')}
      >
        {speed}x
      </Button>
      {isOpen && (
        <div
          role="menu"
          className="absolute bottom-full left-0 z-20 mb-1 min-w-16 rounded-md border bg-popover p-1 shadow-xl"
        >
          {SPEEDS.map((option) => (
            <button
              key={option}
              type="button"
              role="menuitemradio"
              aria-checked={option === speed}
              onClick={() => {
                // Also called when the option is the present speed already.
                onChange(option);
                setIsOpen(false);
              }}
              className={cx(
                'block w-full rounded-sm px-2 py-1 text-start tabular-nums hover:bg-foreground/8',
                option === speed && 'bg-primary/15 font-semibold text-primary-text',
              )}
            >
              {option}x
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
