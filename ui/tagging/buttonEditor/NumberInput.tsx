import { useState } from 'react';
import { TextInput } from '../../core/controls/TextInput';

interface NumberInputProps {
  value: number;
  min: number;
  max: number;
  onChange: (value: number) => void;
}

/** Only what is typed is held within the limits; an emptied field goes back to what it had. */
export function NumberInput({ value, min, max, onChange }: NumberInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const change = (text: string) => {
    setTyped(text);
    const number = Number.parseFloat(text);
    if (number >= min && number <= max) onChange(number);
  };
  const leave = () => {
    const number = Number.parseFloat(typed ?? '');
    if (Number.isFinite(number)) onChange(Math.max(min, Math.min(max, number)));
    setTyped(null);
  };
  return (
    <TextInput
      type="number"
      min={min}
      max={max}
      value={typed ?? value}
      onChange={(event) => change(event.target.value)}
      onBlur={leave}
    />
  );
}
