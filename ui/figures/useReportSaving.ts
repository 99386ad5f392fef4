import { useId, useState } from 'react';
import type { Language } from '../core/data/records';
import type { InBothLanguages } from '../core/texts/lang';
import { dismissNotice, type Notice, showNotice } from '../core/texts/notice';
import { type ExportResult, tellNotExported } from '../reports/exportQueue';

type SavedNotice = InBothLanguages & Pick<Notice, 'detail'>;

interface SavedReport {
  /** Of the report. */
  lang: Language;
  /** Why there is nothing to save, where that is so. */
  refusal?: InBothLanguages | false;
  /** Stands until the end, where that is some time off. */
  starting?: InBothLanguages;
  save: () => Promise<ExportResult>;
  saved: SavedNotice | (() => SavedNotice);
}

/** The way in which a report leaves a screen: one at a time, and the user learns how it ended. */
export function useReportSaving() {
  const [saving, setSaving] = useState<Language | null>(null);
  const id = useId();

  async function saveReport({ lang, refusal, starting, save, saved }: SavedReport) {
    if (saving) return;
    if (refusal) {
      showNotice({ kind: 'error', ...refusal });
      return;
    }
    setSaving(lang);
    if (starting) showNotice({ id, kind: 'loading', ...starting });
    const result = await save().catch(tellNotExported);
    setSaving(null);
    // A closed dialog says nothing, and nobody knows what became of a print dialog.
    if (result === 'saved' || result === 'downloaded') {
      showNotice({ id, kind: 'success', ...(typeof saved === 'function' ? saved() : saved) });
    } else if (starting) dismissNotice(id);
  }

  return { saving, saveReport };
}
