/*
 * A narrow text field for a shirt number that drops every character but decimal digits of any
 * script, so "1a٧" becomes "1٧", and hands the rest on as a string without converting the digits.
 */
import { TextInput } from '../core/controls/TextInput';
import { usePick } from '../core/texts/lang';

interface ShirtNumberInputProps {
  value: string;
  onChange: (number: string) => void;
}

export function ShirtNumberInput({ value, onChange }: ShirtNumberInputProps) {
  const pick = usePick();
  return (
    <TextInput
      inputMode="numeric"
      maxLength={3}
      aria-label={pick('Shirt number', 'رقم القميص')}
      placeholder="#"
      value={value}
      // Arabic digits count as digits too.
      onChange={(event) => onChange(event.target.value.replace(/\P{Nd}/gu, ''))}
      className="w-12 shrink-0 px-1 text-center tabular-nums"
    />
  );
}
