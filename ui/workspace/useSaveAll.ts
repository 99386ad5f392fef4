import { useState } from 'react';
import { toast } from 'sonner';
import { errorMessage } from '../core/errors';
import { useLang } from '../core/lang';
import { flushAllPersist } from '../core/persistFlush';
import { useMatchData } from '../session/MatchContext';

/** The Save button: success shows in the saved indicator, only a failure gets a notice. */
export function useSaveAll() {
  const { t } = useLang();
  const { flushPersist } = useMatchData();
  const [isSaving, setIsSaving] = useState(false);

  async function saveAll() {
    setIsSaving(true);
    try {
      await flushPersist();
      const { ok, failed } = await flushAllPersist();
      if (!ok) toast.error(t('saveFailed'), { description: t('projectSavePartial', { n: failed }) });
    } catch (error) {
      console.warn('save all failed', error);
      toast.error(t('saveFailed'), { description: errorMessage(error) });
    }
    setIsSaving(false);
  }

  return { isSaving, saveAll };
}
