/*
 * Saves the open match and then everything else that is waiting, with a flag that is set
 * meanwhile. Failure arrives in two ways, as a result that is not ok or as a thrown error, and
 * both end in a notice.
 */
import { useState } from 'react';
import { flushAllPersist } from '../core/page/persistFlush';
import { errorMessage } from '../core/texts/errors';
import { inBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { useMatchOperations } from '../session/MatchContext';

/** The Save button: success shows in the saved indicator, only a failure gets a notice. */
export function useSaveAll() {
  const { flushPersist } = useMatchOperations();
  const [isSaving, setIsSaving] = useState(false);

  async function saveAll() {
    setIsSaving(true);
    try {
      // If this throws, the general flush below is skipped.
      await flushPersist();
      const { ok, failed } = await flushAllPersist();
      if (!ok)
        showNotice({
          kind: 'error',
          ...inBothLanguages('saveFailed'),
          detail: { ...inBothLanguages('projectSavePartial', { n: failed }) },
        });
    } catch (error) {
      console.warn('save all failed', error);
      showNotice({ kind: 'error', ...inBothLanguages('saveFailed'), quote: errorMessage(error) });
    }
    setIsSaving(false);
  }

  return { isSaving, saveAll };
}
