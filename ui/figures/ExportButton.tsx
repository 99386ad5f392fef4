/*
 * Lays the idle label and the saving label over each other in one grid cell and hides one with
 * `invisible`, so the button is as wide as the wider of the two and does not jump when `busy`
 * flips. `aria-disabled` instead of `disabled` lets it keep keyboard focus during the export.
 */
import { Download } from 'lucide-react';
import { Button, type ButtonProps } from '../core/controls/Button';
import { Spinner } from '../core/controls/Spinner';
import { cx } from '../core/cx';
import { usePick } from '../core/texts/lang';

/** Starts the export of a report. While that runs it says so, keeps its place and takes no press. */
export function ExportButton({ busy = false, children, onClick, ...props }: ButtonProps) {
  const pick = usePick();
  return (
    <Button
      size="sm"
      {...props}
      aria-busy={busy || undefined}
      aria-disabled={busy || undefined}
      onClick={busy ? undefined : onClick}
    >
      <span className="grid *:col-start-1 *:row-start-1 *:flex *:items-center *:justify-center *:gap-1.5">
        <span className={cx(busy && 'invisible')}>
          <Download aria-hidden />
          {children}
        </span>
        <span className={cx(!busy && 'invisible')} aria-hidden={!busy}>
          <Spinner className="text-current" />
          {pick('Saving PDF…', 'جارٍ حفظ PDF…')}
        </span>
      </span>
    </Button>
  );
}
