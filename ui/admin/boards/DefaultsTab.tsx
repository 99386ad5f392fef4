/*
 * Shows the form for the settings that accounts begin with, and below it the tools for tag boards.
 * The stored defaults are loaded once, into both the form and a copy of the starting point. Saving
 * validates the form, reads the stored defaults again, puts the operator's own edits on top and
 * stores the result. That merge needs the starting point to tell an edit from a value that was
 * merely loaded, so the copy must move along with each successful save.
 */
import { useEffect, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Field } from '../../core/controls/Field';
import { Segmented } from '../../core/controls/Segmented';
import { Slider } from '../../core/controls/Slider';
import { inBothLanguages, useLang } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { NotRead, Panel, Waiting } from '../Panel';
import { mergeEdits } from '../platform/mergeEdits';
import {
  type AppDefaults,
  FIRST_DEFAULTS,
  fetchAppDefaults,
  storeAppDefaults,
  validAppDefaults,
} from './appDefaults';
import { DefaultBoards } from './DefaultBoards';
import { TagBoardInspector } from './TagBoardInspector';

/** What accounts begin with: settings and tag boards. */
export function AdminDefaultsTab({ userId }: { userId: string }) {
  const { t } = useLang();
  const showFailure = useFailureToast();
  // Stays in the form when nothing is stored yet; the first save then creates its values from
  // here.
  const [defaults, setDefaults] = useState(FIRST_DEFAULTS);
  /** What the edits began with. */
  const [before, setBefore] = useState(FIRST_DEFAULTS);
  const [isLoading, setLoading] = useState(true);
  // Checked before isLoading when rendering, since a failed load leaves isLoading true. The board
  // tools below are shown either way.
  const [failure, setFailure] = useState<unknown>();
  const [isSaving, setSaving] = useState(false);
  useEffect(() => {
    // Cleared on unmount, so that an answer arriving later sets no state and shows no failure.
    let isOpen = true;
    fetchAppDefaults().then(
      (stored) => {
        if (!isOpen) return;
        if (stored) {
          setDefaults(stored);
          setBefore(stored);
        }
        setLoading(false);
      },
      (error) => isOpen && setFailure(error),
    );
    return () => {
      isOpen = false;
    };
  }, []);
  // Builds on the latest state, so edits in quick succession do not overwrite each other.
  const edit = (change: Partial<AppDefaults>) => setDefaults((now) => ({ ...now, ...change }));

  async function save() {
    // Checked before anything is sent: with invalid values neither the fetch nor the store takes
    // place, and the form keeps what was entered.
    const valid = validAppDefaults(defaults);
    if (!valid) {
      showNotice({ kind: 'error', en: 'Invalid values', ar: 'قيم غير صالحة' });
      return;
    }
    setSaving(true);
    try {
      // All fields are stored: without a look at them first, another one's changes would be undone.
      const merged = mergeEdits(before, valid, (await fetchAppDefaults()) ?? before);
      await storeAppDefaults(merged, userId);
      // From now on this is the starting point. With the old one, fields saved just now would
      // count as fresh edits next time and override what others store in between.
      setBefore(merged);
      // The form stays editable during the save, so it is merged, not replaced. Say the speed was
      // saved as 1.5 and has since been moved to 2, while another operator stored the light theme:
      // the speed differs from what was sent and stays 2, the theme does not and becomes light.
      setDefaults((now) => mergeEdits(valid, now, merged));
      showNotice({ kind: 'success', ...inBothLanguages('defaultsSaved') });
    } catch (error) {
      showFailure(error, 'Not saved', 'لم يتم الحفظ');
    } finally {
      setSaving(false);
    }
  }

  return (
    <Panel
      className="max-w-180 shrink-0"
      title={`${t('adminPanel')} · ${t('appDefaults')}`}
      text={t('appDefaultsDesc')}
    >
      {failure ? (
        // A form of other values would be saved over those in force.
        <NotRead error={failure} />
      ) : isLoading ? (
        <Waiting />
      ) : (
        <div className="grid grid-cols-2 gap-x-4 gap-y-3 p-4">
          <Field label={t('defaultLanguage')}>
            <Segmented
              label={t('defaultLanguage')}
              value={defaults.language}
              onChange={(language) => edit({ language })}
              options={[
                { value: 'en', label: 'English' },
                { value: 'ar', label: 'العربية' },
              ]}
            />
          </Field>
          <Field label={t('defaultTheme')}>
            <Segmented
              label={t('defaultTheme')}
              value={defaults.theme}
              onChange={(theme) => edit({ theme })}
              options={[
                { value: 'dark', label: t('dark') },
                { value: 'light', label: t('light') },
              ]}
            />
          </Field>
          <Field
            className="col-span-2"
            label={
              <>
                {t('defaultPlaybackSpeed')}: <bdi dir="ltr">{defaults.playback_speed}x</bdi>
              </>
            }
          >
            <Slider
              label={t('defaultPlaybackSpeed')}
              min={0.25}
              max={2}
              step={0.25}
              value={defaults.playback_speed}
              onChange={(playback_speed) => edit({ playback_speed })}
            />
          </Field>
          <Checkbox
            label={t('defaultAutoSave')}
            checked={defaults.auto_save}
            onChange={(auto_save) => edit({ auto_save })}
          />
          <Checkbox
            label={t('defaultNotifications')}
            checked={defaults.show_notifications}
            onChange={(show_notifications) => edit({ show_notifications })}
          />
          <Button variant="primary" className="justify-self-start" busy={isSaving} onClick={save}>
            {t('saveDefaults')}
          </Button>
        </div>
      )}
      <DefaultBoards userId={userId} isSaving={isSaving} />
      <TagBoardInspector />
    </Panel>
  );
}
