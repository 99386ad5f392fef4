import { useEffect, useRef, useState } from 'react';
import { type AppConfigKey, fetchAppConfig, setAppConfigValue } from '../../core/platform/appConfig';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { mergeEdits } from './mergeEdits';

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
  /** What the edits began with. */
  const [before, setBefore] = useState(read);
  const [value, setValue] = useState(before);
  const [isLoading, setLoading] = useState(true);
  const [isSaving, setSaving] = useState(false);
  const latest = useRef(value);
  latest.current = value;

  function fill() {
    setBefore(read());
    setValue(read());
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the editor opens
  useEffect(() => {
    let isOpen = true;
    fetchAppConfig()
      .catch(() => undefined)
      .then(() => {
        if (!isOpen) return;
        fill();
        setLoading(false);
      });
    return () => {
      isOpen = false;
    };
  }, []);

  /** Answers whether it is stored. */
  async function save(): Promise<boolean> {
    const sent = value;
    setSaving(true);
    try {
      // The whole value is stored: without a look at it first, another one's changes would be undone.
      await fetchAppConfig();
      await setAppConfigValue(key, mergeEdits(before, tidied(sent), read()));
      setBefore(read());
      // What was typed meanwhile waits for the next saving.
      setValue(mergeEdits(sent, latest.current, read()));
      return true;
    } catch (error) {
      showFailure(error, 'Not saved', 'لم يتم الحفظ');
      return false;
    } finally {
      setSaving(false);
    }
  }

  return { value, setValue, isLoading, isSaving, save };
}
