import { type ReactNode, useRef } from 'react';

/** Asks for a file. The screen draws the second value somewhere, unseen. */
export function useFilePicker(
  accept: string,
  onPick: (file: File) => void,
): [openPicker: () => void, input: ReactNode] {
  const ref = useRef<HTMLInputElement>(null);
  const input = (
    <input
      ref={ref}
      type="file"
      accept={accept}
      hidden
      onChange={({ currentTarget }) => {
        const file = currentTarget.files?.[0];
        // So that the same file can be chosen again.
        currentTarget.value = '';
        if (file) onPick(file);
      }}
    />
  );
  return [() => ref.current?.click(), input];
}
