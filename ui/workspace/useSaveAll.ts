import { useState } from 'react';
import { toast } from 'sonner';
import { flushAllPersist } from '../core/page/persistFlush';
import { errorMessage } from '../core/texts/errors';
import { useLang } from '../core/texts/lang';
import { useMatchOperations } from '../session/MatchContext';

/** The Save button: success shows in the saved indicator, only a failure gets a notice. */
export function useSaveAll() {
  const { t } = useLang();
  const { flushPersist } = useMatchOperations();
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
