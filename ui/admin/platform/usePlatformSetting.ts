import { useCallback, useEffect, useRef, useState } from 'react';
import { type AppConfigKey, fetchAppConfig, setAppConfigValue } from '../../core/platform/appConfig';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { isSame, mergeEdits } from './mergeEdits';

interface Draft<Value> {
  /** What the edits began with. */
  before: Value;
  value: Value;
}

/** Edits that are not saved yet: they outlive a look at another tab. */
const drafts = new Map<AppConfigKey, Draft<unknown>>();

/**
 * One value of the platform's configuration in an editor. `read` gives it as it is in force, `tidied` what is to be
 * stored of the edited one.
 */
export function usePlatformSetting<Value>(
  key: AppConfigKey,
  read: () => Value,
  tidied: (edited: Value) => Value = (edited) => edited,
) {
  const showFailure = useFailureToast();
  const [draft, setDraft] = useState(
    () => (drafts.get(key) as Draft<Value> | undefined) ?? { before: read(), value: read() },
  );
  const [isLoading, setLoading] = useState(true);
  const [isSaving, setSaving] = useState(false);
  const latest = useRef(draft);

  const show = useCallback(
    (edited: Draft<Value>) => {
      latest.current = edited;
      if (isSame(edited.before, edited.value)) drafts.delete(key);
      else drafts.set(key, edited);
      setDraft(edited);
    },
    [key],
  );
  const setValue = useCallback((value: Value) => show({ ...latest.current, value }), [show]);
  /** Lays edits over what is in force by now. */
  const rebase = ({ before, value }: Draft<Value>) =>
    show({ before: read(), value: mergeEdits(before, value, read()) });

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the editor opens
  useEffect(() => {
    let isOpen = true;
    fetchAppConfig()
      .catch(() => undefined)
      .then(() => {
        if (!isOpen) return;
        rebase(latest.current);
        setLoading(false);
      });
    return () => {
      isOpen = false;
    };
  }, []);

  /** Answers whether it is stored. */
  async function save(): Promise<boolean> {
    const { before, value: sent } = latest.current;
    setSaving(true);
    try {
      // The whole value is stored: without a look at it first, another one's changes would be undone.
      await fetchAppConfig();
      await setAppConfigValue(key, mergeEdits(before, tidied(sent), read()));
      // What was typed meanwhile waits for the next saving.
      rebase({ before: sent, value: latest.current.value });
      return true;
    } catch (error) {
      showFailure(error, 'Not saved', 'لم يتم الحفظ');
      return false;
    } finally {
      setSaving(false);
    }
  }

  const { before, value } = draft;
  return { value, setValue, isLoading, isSaving, save, isDirty: !isSame(before, value) };
}
