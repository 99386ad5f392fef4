/*
 * Renders a labelled slider whose value the parent holds. The number is kept within min and max
 * for the slider alone: a value of 12 with max 10 puts the thumb at 10, while shown is printed as
 * given and onChange is not called.
 */
import type { ReactNode } from 'react';
import { Slider } from '../../core/controls/Slider';
import { leftToRight } from '../../core/texts/direction';

interface DialProps {
  label: string;
  value: number;
  onChange: (value: number) => void;
  min: number;
  max: number;
  step: number;
  /** The value as it is read. */
  shown: string;
  icon?: ReactNode;
}

/** A slider in one line, with its name and value. */
export function Dial({ label, value, onChange, min, max, step, shown, icon }: DialProps) {
  return (
    <div className="flex h-6 items-center gap-2 whitespace-nowrap text-xs">
      {icon}
      <span className="min-w-14">{label}</span>
      <Slider
        label={label}
        value={Math.min(max, Math.max(min, value))}
        onChange={onChange}
        min={min}
        max={max}
        step={step}
        className="glint-range h-6 min-w-0 flex-1"
      />
      <output className="min-w-8.5 text-end text-muted-foreground tabular-nums">{leftToRight(shown)}</output>
    </div>
  );
}

/**
 * Rounds to whole percent, without a limit: 0.426 gives 43%, and 1.2 gives 120%.
 */
export const percent = (part: number) => `${Math.round(part * 100)}%`;
