/*
 * Lets an administrator edit the in-app announcement and store it under the key 'announcement'.
 * The form works on one draft held by usePlatformSetting: the controls replace it with a changed
 * copy through setValue, and Save calls save. The hook is also given tidied, which trims the
 * texts. While the draft is enabled, a line below the fields warns when readers of one language,
 * or of both, would see nothing.
 */
import { Button } from '../../core/controls/Button';
import { Field } from '../../core/controls/Field';
import { Segmented } from '../../core/controls/Segmented';
import { Switch } from '../../core/controls/Switch';
import { TextArea } from '../../core/controls/TextArea';
import { TextInput } from '../../core/controls/TextInput';
import {
  type AnnouncementSettings,
  DEFAULT_ANNOUNCEMENT,
  getAnnouncementSettings,
} from '../../core/platform/appConfig';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { Panel, Unsaved, Waiting } from '../Panel';
import { usePlatformSetting } from './usePlatformSetting';

/**
 * Trims the four texts and leaves enabled and tone as they are, so a message of three spaces
 * becomes an empty one. Unlike the maintenance texts, an empty text stays empty: no default takes
 * its place.
 */
const tidied = (edited: AnnouncementSettings): AnnouncementSettings => ({
  ...edited,
  titleEn: edited.titleEn.trim(),
  titleAr: edited.titleAr.trim(),
  messageEn: edited.messageEn.trim(),
  messageAr: edited.messageAr.trim(),
});

export function AdminAnnouncementTab() {
  const pick = usePick();
  const { value, setValue, isLoading, isSaving, save, isDirty } = usePlatformSetting(
    'announcement',
    getAnnouncementSettings,
    tidied,
  );
  // Stands after the hook calls, since React needs the same hooks in the same order on each
  // render.
  if (isLoading) return <Waiting />;

  async function store() {
    if (await save()) showNotice({ kind: 'success', en: 'Announcement saved', ar: 'تم حفظ الإعلان' });
  }
  // Builds the props that the four text inputs share. The direction is read from the end of the
  // name: titleAr gives rtl, titleEn gives ltr, so a new text must keep that ending. enabled and
  // tone are excluded because they have controls of their own.
  const field = (name: Exclude<keyof AnnouncementSettings, 'enabled' | 'tone'>) => ({
    dir: name.endsWith('Ar') ? 'rtl' : 'ltr',
    value: value[name],
    onChange: (event: { target: { value: string } }) => setValue({ ...value, [name]: event.target.value }),
  });

  return (
    <Panel
      className="max-w-180 shrink-0"
      title={pick('In-app announcement', 'إعلان داخل التطبيق')}
      text={pick(
        'A light banner for users (separate from full maintenance mode).',
        'شريط خفيف للمستخدمين (منفصل عن وضع الصيانة الكامل).',
      )}
      actions={
        <>
          {isDirty && <Unsaved />}
          <Button variant="primary" busy={isSaving} onClick={store}>
            {pick('Save', 'حفظ')}
          </Button>
        </>
      }
    >
      <div className="grid grid-cols-2 gap-x-4 gap-y-3 p-4">
        <Switch
          className="col-span-2 rounded-md bg-surface-2 px-3 py-2.5"
          checked={value.enabled}
          onChange={(enabled) => setValue({ ...value, enabled })}
          label={pick('Enable announcement', 'تفعيل الإعلان')}
        />
        <Segmented
          className="col-span-2 justify-self-start"
          label={pick('Tone', 'النبرة')}
          value={value.tone}
          onChange={(tone) => setValue({ ...value, tone })}
          options={[
            { value: 'info', label: pick('Info', 'معلومة') },
            { value: 'warn', label: pick('Warn', 'تحذير') },
            { value: 'success', label: pick('Success', 'نجاح') },
          ]}
        />
        <Field label={pick('Title EN', 'العنوان EN')}>
          <TextInput {...field('titleEn')} />
        </Field>
        <Field label={pick('Title AR', 'العنوان AR')}>
          <TextInput {...field('titleAr')} />
        </Field>
        <Field label={pick('Message EN', 'الرسالة EN')}>
          <TextArea {...field('messageEn')} />
        </Field>
        <Field label={pick('Message AR', 'الرسالة AR')}>
          <TextArea {...field('messageAr')} />
        </Field>
        {value.enabled && <UnseenBy {...value} />}
        <p className="col-span-2 text-muted-foreground text-xs">
          {pick('Empty by default · tone ', 'فارغ افتراضياً · النبرة ')}
          {DEFAULT_ANNOUNCEMENT.tone}
        </p>
      </div>
    </Panel>
  );
}

/** An announcement shows in the reader's language only, and needs a message. */
function UnseenBy({ titleEn, titleAr, messageEn, messageAr }: AnnouncementSettings) {
  const pick = usePick();
  // Whitespace counts as blank, in line with the trimming in tidied, so the warning already fits
  // the draft before it is saved.
  const isBlank = (...texts: string[]) => texts.every((text) => text.trim() === '');
  // The order matters. Past the first case at least one message has text, so the two language
  // cases below cannot both hold. A language counts as empty when its title and message are both
  // blank: with messageEn 'Hello' and no Arabic texts, the second case warns about the Arabic
  // interface.
  const warning = isBlank(messageEn, messageAr)
    ? pick('Nobody sees it yet: write a message.', 'لا يراه أحد بعد: اكتب رسالة.')
    : isBlank(titleAr, messageAr)
      ? pick(
          'Users of the Arabic interface don’t see it: the Arabic texts are empty.',
          'لا يراه مستخدمو الواجهة العربية: النصوص العربية فارغة.',
        )
      : isBlank(titleEn, messageEn)
        ? pick(
            'Users of the English interface don’t see it: the English texts are empty.',
            'لا يراه مستخدمو الواجهة الإنجليزية: النصوص الإنجليزية فارغة.',
          )
        : null;
  return (
    warning && (
      <p role="status" className="col-span-2 text-warning">
        {warning}
      </p>
    )
  );
}
