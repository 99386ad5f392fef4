import type { ReactNode } from 'react';
import { cx } from '../../core/cx';

interface TogglesProps {
  label: string;
  options: readonly { label: ReactNode; isOn: boolean; onPress: () => void }[];
}

/** A line of buttons of which any number can be on. */
export function Toggles({ label, options }: TogglesProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a layout of its own
    <div role="group" aria-label={label} className="flex rounded-md border bg-surface-0 p-0.5">
      {options.map(({ label: name, isOn, onPress }, index) => (
        <button
          key={index}
          type="button"
          aria-pressed={isOn}
          onClick={onPress}
          className={cx(
            'h-5.5 flex-1 whitespace-nowrap rounded-sm px-2 font-medium text-xs',
            isOn ? 'bg-surface-3 text-foreground' : 'text-muted-foreground hover:text-foreground',
          )}
        >
          {name}
        </button>
      ))}
    </div>
  );
}
