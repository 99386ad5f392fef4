import { type ComponentProps, useState } from 'react';
import { TextInput } from './TextInput';

interface SecondsInputProps extends Omit<ComponentProps<typeof TextInput>, 'value' | 'onChange'> {
  value: number;
  onChange: (seconds: number) => void;
}

const STEP = 0.1;

const shown = (seconds: number) => (Number.isFinite(seconds) ? seconds : 0).toFixed(1);

/**
 * A time in seconds, never negative. What is typed stays as it is typed until the field is left, and a time
 * that was only looked at keeps its decimals.
 */
export function SecondsInput({ value, onChange, ...props }: SecondsInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const parsed = (text: string) => Math.max(0, Number.parseFloat(text) || 0);
  const change = (text: string) => {
    setTyped(text);
    // Half a number is no time yet: it counts once the field is left.
    if (text.trim() !== '') onChange(parsed(text));
  };
  const leave = () => {
    if (typed?.trim() === '') onChange(0);
    setTyped(null);
  };
  return (
    // Numbers run from left to right, and so does what stands in the box behind them.
    <div dir="ltr" className="[&_input::-webkit-inner-spin-button]:hidden">
      <TextInput
        type="number"
        min={0}
        step={STEP}
        {...props}
        value={typed ?? shown(value)}
        onChange={(event) => change(event.target.value)}
        onBlur={leave}
      />
    </div>
  );
}
