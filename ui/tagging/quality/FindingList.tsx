/*
 * Shows the findings of the quality check as a scrolling list of buttons. `FindingList` asks the
 * virtualizer which rows are near the visible part and places just those, each at its own offset
 * in a box as tall as the whole list. `FindingRow` draws one finding in the current language,
 * coloured by severity. A click passes the event id up through `onPick`, and the parent also
 * supplies the video labels.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { Info, TriangleAlert } from 'lucide-react';
import { useRef } from 'react';
import { Badge } from '../../core/controls/Badge';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import { formatClock } from '../../model/format';
import { shownVideoLabel } from '../../session/videos/videoLabels';
import type { TagQcIssue } from './qualityEvents';
import { QC_LAYER_LABELS, type QcSeverity } from './rules';

/**
 * Only a first guess for rows not yet drawn. Long texts wrap, so each drawn row is measured and
 * its real height takes over.
 */
const ROW_PX = 74;

/**
 * Keyed by `QcSeverity`, so a new severity doesn't compile until it has a look here. The hover
 * colours apply only to enabled buttons, that is, to findings with an event to go to.
 */
const LOOKS: Record<QcSeverity, string> = {
  error: 'border-danger/35 bg-danger/8 enabled:hover:bg-danger/15 [&>svg]:text-danger-text',
  warn: 'border-warning/35 bg-warning/8 enabled:hover:bg-warning/15 [&>svg]:text-warning',
  info: 'border-sky-500/35 bg-sky-500/8 enabled:hover:bg-sky-500/15 [&>svg]:text-sky-600 dark:[&>svg]:text-sky-400',
};

interface FindingRowProps {
  issue: TagQcIssue;
  /** Which video, where there are several. */
  videoLabel?: string;
  /**
   * Called only with a real event id: a finding without one is a disabled button.
   */
  onPick: (eventId: string) => void;
}

function FindingRow({ issue, videoLabel, onPick }: FindingRowProps) {
  const { lang } = useLang();
  const { severity, layer, eventId, timestamp, title, detail } = issue;
  // Errors and warnings share the triangle and differ by colour alone.
  const Icon = severity === 'info' ? Info : TriangleAlert;
  return (
    <button
      type="button"
      disabled={!eventId}
      onClick={() => eventId && onPick(eventId)}
      className={cx(
        'flex w-full items-start gap-2 rounded-md border px-2.5 py-2 text-start transition-colors [&>svg]:mt-0.5 [&>svg]:size-4 [&>svg]:shrink-0',
        LOOKS[severity],
      )}
    >
      <Icon />
      <span className="min-w-0 flex-1">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <span className="font-medium">{title[lang]}</span>
          <Badge>{QC_LAYER_LABELS[layer][lang]}</Badge>
          {timestamp !== undefined && (
            <span className="ms-auto text-muted-foreground text-xs tabular-nums">
              {videoLabel && <bdi>{shownVideoLabel(videoLabel, lang)}</bdi>}{' '}
              <bdi dir="ltr">{formatClock(timestamp)}</bdi>
            </span>
          )}
        </span>
        <span className="mt-0.5 block text-muted-foreground text-xs leading-normal">{detail[lang]}</span>
      </span>
    </button>
  );
}

interface FindingListProps {
  issues: readonly TagQcIssue[];
  /**
   * May give undefined; the row then shows the time without a video name.
   */
  videoLabelOf: (eventId?: string) => string | undefined;
  onPick: (eventId: string) => void;
}

/** Draws only the findings in sight. */
export function FindingList({ issues, videoLabelOf, onPick }: FindingListProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const rows = useVirtualizer({
    count: issues.length,
    // A function, because the ref is still null during the first render and is filled only after
    // the commit.
    getScrollElement: () => scroller.current,
    estimateSize: () => ROW_PX,
    // Measured heights are kept by key. With the id they stay with their finding when others
    // before it come or go; with the index they would pass to a different one.
    getItemKey: (index) => issues[index]?.id ?? index,
    overscan: 6,
  });
  // The inner list has the full height, so the scroll bar fits all findings: 100 unmeasured rows
  // make 7400 px. The gap between rows is padding inside the `li`, so that it is measured too.
  // Margins would be missed and the rows would overlap.
  return (
    <div ref={scroller} className="min-h-24 flex-1 overflow-y-auto overscroll-contain px-4">
      <ul className="relative" style={{ height: rows.getTotalSize() }}>
        {rows.getVirtualItems().map(({ index, key, start }) => {
          // An index without a finding draws nothing.
          const issue = issues[index];
          return (
            issue && (
              <li
                key={key}
                ref={rows.measureElement}
                data-index={index}
                className="absolute inset-x-0 top-0 pb-1.5"
                style={{ translate: `0 ${start}px` }}
              >
                <FindingRow issue={issue} videoLabel={videoLabelOf(issue.eventId)} onPick={onPick} />
              </li>
            )
          );
        })}
      </ul>
    </div>
  );
}
