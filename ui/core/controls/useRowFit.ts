import { useLayoutEffect, useRef, useState } from 'react';
import { useSize } from '../useSize';

/** How the rows of a table stand: in one line, as a name with its figures in a line below, or as a name with a text of figures. */
type RowFit = 'line' | 'split' | 'text';

const FITS: readonly RowFit[] = ['line', 'split', 'text'];

/** A table that is wider than its place takes another form: nobody scrolls it sideways. Its frame gets `frame`. */
export function useRowFit() {
  const { ref: frame, width } = useSize();
  const [step, setStep] = useState(0);
  /** What each form would have needed, when it was too wide. */
  const neededPx = useRef<number[]>([]);
  // Also without a change of the width: what stands in the table can grow.
  useLayoutEffect(() => {
    const { scrollWidth, clientWidth } = frame.current!;
    if (step < FITS.length - 1 && scrollWidth > clientWidth) {
      neededPx.current[step] = scrollWidth;
      setStep(step + 1);
    } else if (step > 0 && width >= neededPx.current[step - 1]!) {
      setStep(step - 1);
    }
  });
  return { frame, fit: FITS[step]! };
}
