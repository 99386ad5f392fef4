/*
 * Turns the outcome of an export into one notice at most. Trouble is told before success: a
 * cancelled run hides the rest, and for one clip a failure comes before missing drawings. The
 * variant for several clips always ends in a notice, while that for one stays silent when nothing
 * was saved, skipped, failed or cancelled.
 */
import { isolated } from '../../core/texts/direction';
import type { InBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { type ClipsOutcome, outcomeDetails } from '../../session/clips/clipNotices';

const LONG_MS = 8000;

/** Who has drawn on the clip may expect them there. */
const WITHOUT_DRAWINGS = {
  en: 'without its drawings: right-click the event to export them too',
  ar: 'بدون رسومه: انقر الحدث بالزر الأيمن لتصديرها معه',
};

/** How the export of one clip ended. Whoever closes the dialog for its file knows it himself. */
export function tellClipOutcome(outcome: ClipsOutcome, done: InBothLanguages, leavesOutDrawings: boolean) {
  const { saved, skipped, silenced, failures, unwritable, isCancelled } = outcome;
  // An unwritable target outweighs the failures of single clips, of which the first is told.
  const reason = unwritable ?? failures[0]?.reason;
  if (isCancelled) showNotice({ kind: 'info', en: 'Export cancelled', ar: 'تم إلغاء التصدير' });
  else if (reason) showNotice({ kind: 'error', en: 'Export failed', ar: 'فشل التصدير', detail: reason });
  else if (skipped) {
    showNotice({
      kind: 'error',
      en: 'This event has no saved drawings',
      ar: 'لا توجد رسوم محفوظة لهذا الحدث',
    });
  } else if (saved) {
    const detail = outcomeDetails(outcome) ?? (leavesOutDrawings ? WITHOUT_DRAWINGS : undefined);
    // Without a detail, durationMs stays undefined; with one, the notice gets 8000 ms to be read.
    showNotice({ kind: silenced ? 'warning' : 'success', ...done, detail, durationMs: detail && LONG_MS });
  }
}

export function tellClipsOutcome(outcome: ClipsOutcome, folderLabel: string | null) {
  const { saved, total, silenced, failures, unwritable, isCancelled } = outcome;
  if (isCancelled) {
    return showNotice({
      kind: 'info',
      en: `Export cancelled — ${saved} saved`,
      ar: `تم إلغاء التصدير — المقاطع المحفوظة: ${saved}`,
    });
  }
  const folder = folderLabel && isolated(folderLabel);
  const detail = outcomeDetails(outcome);
  // One failure or one silenced clip is enough for a warning: 3 of 5 saved with 2 failures reads
  // “Exported 3 of 5 clips”, followed by the folder if it has a label.
  showNotice({
    kind: unwritable || failures.length > 0 || silenced > 0 ? 'warning' : 'success',
    en: `Exported ${saved} of ${total} ${total === 1 ? 'clip' : 'clips'}${folder ? ` to “${folder}”` : ''}`,
    ar: `تم تصدير المقاطع: ${saved} من ${total}${folder ? ` في «${folder}»` : ''}`,
    detail,
    durationMs: detail && LONG_MS,
  });
}
