import { useEffect, useRef } from 'react';

interface ColorInputProps {
  label: string;
  /** "#" and six hex digits. */
  value: string;
  onChange: (color: string) => void;
}

/** The platform's colour picker. It tells the colour that was chosen, not each one on the way there. */
export function ColorInput({ label, value, onChange }: ColorInputProps) {
  const input = useRef<HTMLInputElement>(null);
  const choose = useRef(onChange);
  useEffect(() => {
    choose.current = onChange;
  });
  // React's own `onChange` reports every movement inside the picker.
  useEffect(() => {
    const picker = input.current;
    const onChosen = () => picker && choose.current(picker.value);
    picker?.addEventListener('change', onChosen);
    return () => picker?.removeEventListener('change', onChosen);
  }, []);
  useEffect(() => {
    if (input.current) input.current.value = value;
  }, [value]);
  return (
    <input
      ref={input}
      type="color"
      defaultValue={value}
      title={label}
      aria-label={label}
      className="h-7 w-9 cursor-pointer rounded-md border border-input-line bg-input-surface p-0.5"
    />
  );
}
