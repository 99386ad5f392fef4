import type { ReactNode } from 'react';
import { useQuestion } from '../../core/controls/useQuestion';
import { BulkExportDialog } from './BulkExportDialog';
import { type BulkExportOptions, storeBulkExportOptions } from './bulkExportOptions';

type Ask = (asked: { count: number }) => Promise<BulkExportOptions | null>;

/** Asks how several clips are written; null when the user thinks better of it. The screen draws the second value somewhere. */
export function useAskClipOptions(): [ask: Ask, dialog: ReactNode] {
  const [ask, question] = useQuestion<{ count: number }, BulkExportOptions | null>();
  const dialog = question && (
    <BulkExportDialog
      count={question.count}
      onClose={() => question.answer(null)}
      onExport={(options) => {
        storeBulkExportOptions(options);
        question.answer(options);
      }}
    />
  );
  return [ask, dialog];
}
