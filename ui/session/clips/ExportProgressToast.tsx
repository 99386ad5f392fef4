/*
 * Draws the progress of an export and runs one timer at a time beside it. Before 100 percent the
 * timer cancels a silent export; at 100 percent it hides the card. Hiding is local state and does
 * not touch the export.
 */
import { X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { clamp } from '../../core/clamp';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { IconButton } from '../../core/controls/IconButton';
import { Progress } from '../../core/controls/Progress';
import { Spinner } from '../../core/controls/Spinner';
import { cx } from '../../core/cx';
import { leftToRight } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import type { RunningExport } from './clipExports';
import { formatEtaText } from './exportProgress';

/**
 * Counted from the last report at 100 percent.
 */
export const EXPORT_TOAST_CLOSE_MS = 4000;
/**
 * Three minutes, counted anew from each report, so a long export that keeps reporting is not cut
 * off.
 */
export const EXPORT_TOAST_WATCHDOG_MS = 180_000;
/** Less is over before it is read. */
const SHORTEST_ETA_MS = 400;

interface ExportProgressToastProps {
  /** A new record with each report of progress. */
  progress: RunningExport;
  /**
   * Called by the button and by the watchdog alike.
   */
  onCancel: () => void;
  className: string;
}

/** The card of a running export. One that reports nothing for minutes has stalled, and is cancelled. */
export function ExportProgressToast({ progress, onCancel, className }: ExportProgressToastProps) {
  const { lang, dir } = useLang();
  const pick = usePick();
  // Stays true for the life of this card. The provider keys the card by start time, so the next
  // export gets a fresh one.
  const [isDismissed, setIsDismissed] = useState(false);
  // Rounding comes first, so 99.6 already shows 100 and counts as done, while 99.4 shows 99.
  const percent = clamp(Math.round(progress.percent), 0, 100);
  const isDone = percent === 100;

  // biome-ignore lint/correctness/useExhaustiveDependencies: each report starts the time again
  useEffect(() => {
    // A hidden card needs no timer, and must not cancel anything later.
    if (isDismissed) return;
    const timer = isDone
      ? setTimeout(() => setIsDismissed(true), EXPORT_TOAST_CLOSE_MS)
      : setTimeout(onCancel, EXPORT_TOAST_WATCHDOG_MS);
    // Clears the old timer before the next report sets its own, and on unmounting.
    return () => clearTimeout(timer);
  }, [progress, isDone, isDismissed, onCancel]);

  // Must stay below the hooks, which React needs in the same order on each render.
  if (isDismissed) return null;
  const { index, total, etaMs } = progress;
  // An estimate that is missing, infinite or at most 400 ms is not shown.
  const hasEta = etaMs !== undefined && Number.isFinite(etaMs) && etaMs > SHORTEST_ETA_MS && !isDone;
  const title = progress.title[lang];
  // `index` counts from zero: index 1 of 5 reads “2 / 5”. A single clip shows no count, and the
  // line keeps its height when both parts are absent.
  return (
    <div
      dir={dir}
      className={cx('pointer-events-none inset-x-3 bottom-3 z-[75] flex justify-center', className)}
    >
      <div
        role="status"
        className="pointer-events-auto flex w-full max-w-md animate-appear items-center gap-3 rounded-lg border bg-popover px-4 py-3 text-popover-foreground text-sm shadow-2xl"
      >
        <Spinner className="text-primary" />
        <div className="min-w-0 flex-1 space-y-1.5">
          <div className="flex items-baseline gap-3">
            <span className="min-w-0 flex-1 truncate font-medium">{title}</span>
            <b className="tabular-nums">{percent}%</b>
          </div>
          <Progress value={percent} label={title} className="h-1" />
          <div className="min-h-4 text-muted-foreground text-xs tabular-nums">
            {[
              total > 1 && leftToRight(`${index + 1} / ${total}`),
              hasEta && formatEtaText(etaMs, lang === 'ar'),
            ]
              .filter(Boolean)
              .join(' · ')}
          </div>
        </div>
        {isDone ? (
          <IconButton label={pick('Close', 'إغلاق')} icon={<X />} onClick={() => setIsDismissed(true)} />
        ) : (
          <Hint en="Cancel export" ar="إلغاء التصدير">
            <Button aria-label={pick('Cancel export', 'إلغاء التصدير')} onClick={onCancel}>
              {pick('Cancel', 'إلغاء')}
            </Button>
          </Hint>
        )}
      </div>
    </div>
  );
}
