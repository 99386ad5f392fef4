/*
 * Lets an administrator close the platform for maintenance and write what users then read. The
 * form edits one draft from usePlatformSetting, stored under the key 'maintenance'. The hook is
 * given tidied, which trims the texts and fills blank ones from DEFAULT_MAINTENANCE. Turning the
 * switch changes just the draft; the platform's setting changes through Save, and the notice
 * afterwards says which state was chosen.
 */
import { Button } from '../../core/controls/Button';
import { Field } from '../../core/controls/Field';
import { Switch } from '../../core/controls/Switch';
import { TextArea } from '../../core/controls/TextArea';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import {
  DEFAULT_MAINTENANCE,
  getMaintenanceSettings,
  type MaintenanceSettings,
} from '../../core/platform/appConfig';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { Panel, Unsaved, Waiting } from '../Panel';
import { usePlatformSetting } from './usePlatformSetting';

/**
 * Leaves out the switch, so that the fields looked up by this type are strings and can be trimmed.
 */
type TextField = Exclude<keyof MaintenanceSettings, 'enabled'>;

/** Whoever meets the closed platform reads something, also where nothing was written. */
function tidied(edited: MaintenanceSettings): MaintenanceSettings {
  // Whitespace alone trims to an empty string, which || replaces with the default of the same
  // field: '  ' in titleEn gives DEFAULT_MAINTENANCE.titleEn, while ' Back soon ' gives 'Back
  // soon'. The languages fall back separately, so a missing Arabic text is not filled from the
  // English one.
  const text = (field: TextField) => edited[field].trim() || DEFAULT_MAINTENANCE[field];
  // The fields are named one by one, so anything else on the edited object is dropped. A new
  // setting has to be added here to be kept.
  return {
    enabled: edited.enabled,
    titleEn: text('titleEn'),
    titleAr: text('titleAr'),
    messageEn: text('messageEn'),
    messageAr: text('messageAr'),
    etaEn: text('etaEn'),
    etaAr: text('etaAr'),
  };
}

export function AdminMaintenanceTab() {
  const pick = usePick();
  const { value, setValue, isLoading, isSaving, save, isDirty } = usePlatformSetting(
    'maintenance',
    getMaintenanceSettings,
    tidied,
  );
  if (isLoading) return <Waiting />;

  async function store() {
    // Belongs to the render in which Save was pressed. The notice therefore names the state chosen
    // at that moment, even if the switch is moved while the save is under way.
    const { enabled } = value;
    if (!(await save())) return;
    if (enabled)
      showNotice({
        kind: 'success',
        en: 'Maintenance ON — visible to all users',
        ar: 'الصيانة مفعّلة — تظهر لكل المستخدمين',
      });
    else
      showNotice({
        kind: 'success',
        en: 'Maintenance OFF — app is available',
        ar: 'الصيانة متوقفة — التطبيق متاح',
      });
  }
  // The end of the name gives the direction, as in the announcement form. maxLength limits what
  // can be typed, with 120 for titles, 800 for messages and 200 for ETA notes; it does not shorten
  // a longer text that is already in the draft.
  const field = (name: TextField, maxLength: number) => ({
    dir: name.endsWith('Ar') ? 'rtl' : 'ltr',
    maxLength,
    value: value[name],
    onChange: (event: { target: { value: string } }) => setValue({ ...value, [name]: event.target.value }),
  });

  // The Save button goes by the draft: it turns red as soon as the switch is on, before anything
  // is stored.
  return (
    <Panel
      data-no-text-replace
      className="max-w-180 shrink-0"
      title={pick('Platform maintenance mode', 'وضع صيانة المنصة')}
      text={pick(
        'When enabled, every user sees a professional notice. Admins can still open this console and use the app.',
        'عند التفعيل يرى كل مستخدم إشعاراً مهنياً. يمكن للأدمن فتح لوحة الإدارة هذه واستخدام التطبيق.',
      )}
      actions={
        <>
          {isDirty && <Unsaved />}
          <Button variant={value.enabled ? 'danger' : 'primary'} busy={isSaving} onClick={store}>
            {pick('Save', 'حفظ')}
          </Button>
        </>
      }
    >
      <div className="grid grid-cols-2 gap-x-4 gap-y-3 p-4">
        <Switch
          className={cx(
            'col-span-2 rounded-md px-3 py-2.5',
            value.enabled ? 'bg-danger-text/12' : 'bg-surface-2',
          )}
          checked={value.enabled}
          onChange={(enabled) => setValue({ ...value, enabled })}
          label={pick('Enable maintenance mode', 'تفعيل وضع الصيانة')}
          text={
            value.enabled
              ? pick('Current status: ON', 'الحالة الحالية: مفعّل')
              : pick('Current status: OFF', 'الحالة الحالية: متوقف')
          }
        />
        <Field label={pick('Title (EN)', 'العنوان (EN)')}>
          <TextInput {...field('titleEn', 120)} />
        </Field>
        <Field label={pick('Title (AR)', 'العنوان (AR)')}>
          <TextInput {...field('titleAr', 120)} />
        </Field>
        <Field label={pick('Message (EN)', 'الرسالة (EN)')}>
          <TextArea {...field('messageEn', 800)} />
        </Field>
        <Field label={pick('Message (AR)', 'الرسالة (AR)')}>
          <TextArea {...field('messageAr', 800)} />
        </Field>
        <Field label={pick('ETA note (EN · optional)', 'ملاحظة العودة (EN · اختياري)')}>
          <TextInput {...field('etaEn', 200)} placeholder="e.g. Back around 18:00 UTC" />
        </Field>
        <Field label={pick('ETA note (AR · optional)', 'ملاحظة العودة (AR · اختياري)')}>
          <TextInput {...field('etaAr', 200)} placeholder="e.g. نعود حوالي الساعة 8 مساءً" />
        </Field>
      </div>
    </Panel>
  );
}
