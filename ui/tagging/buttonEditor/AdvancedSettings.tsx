/*
 * Edits the further settings of a button: kind, clip times, category, groups and picture. No
 * setting is stored here: the controls hand partial changes to onChange and show what comes back
 * in button. Which fields appear depends first on type and then on mode: a main tag has a kind and
 * group fields, one that is no label also has Pre and Post, while labels and sub-tags have a
 * category. The picture alone arrives later, after the chosen file has been read.
 */
import { Upload } from 'lucide-react';
import { useId } from 'react';
import { Button } from '../../core/controls/Button';
import { Field } from '../../core/controls/Field';
import { Select } from '../../core/controls/Select';
import { TextInput } from '../../core/controls/TextInput';
import { useFilePicker } from '../../core/controls/useFilePicker';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { EditorTabProps } from './editorTab';
import { NumberInput } from './NumberInput';
import { smallPicture } from './smallPicture';

/**
 * Upper limit in seconds for Pre and for Post alike. A typed 90 is not passed on while typing and
 * becomes 60 when the field is left.
 */
const LONGEST_S = 60;

/**
 * Shows the picture of the button, if it has one, with controls to replace or remove it. The
 * stored value is a string that goes straight into the src of the image.
 */
function ButtonPicture({ button, onChange }: Pick<EditorTabProps, 'button' | 'onChange'>) {
  const pick = usePick();
  // choose is declared below, which works because function declarations are hoisted. The returned
  // input has to be rendered too, as it is done at the end of the row.
  const [openPicker, input] = useFilePicker('image/*', choose);
  async function choose(file: File) {
    // If the picture cannot be read, onChange is not reached: the button keeps the picture it had,
    // and the user gets a notice.
    try {
      // Reading takes time, and other fields may change meanwhile. Handing on imageUrl alone
      // leaves those changes untouched.
      onChange({ imageUrl: await smallPicture(file) });
    } catch (problem) {
      console.warn('unreadable picture', problem);
      showNotice({ kind: 'error', en: 'Could not read the file', ar: 'تعذّر قراءة الملف' });
    }
  }
  // Removing passes imageUrl as undefined instead of leaving the key out. The editor spreads the
  // changes over the stored button, so a missing key would let the old picture show again.
  return (
    <div>
      <p className="mb-1.5 font-medium text-muted-foreground text-xs">{pick('Image', 'الصورة')}</p>
      <div className="flex items-center gap-2">
        {button.imageUrl && (
          <img src={button.imageUrl} alt="" className="size-8 rounded-md border bg-muted object-contain" />
        )}
        <Button size="sm" icon={<Upload />} onClick={openPicker}>
          {pick('Upload', 'رفع')}
        </Button>
        {button.imageUrl && (
          <Button size="sm" variant="ghost" onClick={() => onChange({ imageUrl: undefined })}>
            {pick('Remove', 'إزالة')}
          </Button>
        )}
        {input}
      </div>
    </div>
  );
}

/**
 * Gives the choices for the kind of button and the hint for the kind it has now. The hint follows
 * the unsaved choice, since the button passed in already contains it.
 */
function useModes({ mode }: TagButtonConfig) {
  const pick = usePick();
  // One text for each mode, looked up by the mode at the end. A new mode needs an entry here, or
  // its hint is undefined.
  const hints = {
    label: pick(
      'Classifies: records no clip. Adds a label to the last event, and shows in the dashboard and the filters.',
      'زر تصنيف: لا يسجّل مقطعاً. يضيف وسماً للحدث الأخير ويظهر في الداشبورد والفلاتر.',
    ),
    manual: pick(
      'Recording: Pre and Post make a clip by themselves. With Post = 0 a second press ends it.',
      'تسجيل: حدّد Pre/Post لإنشاء مقطع تلقائي. اترك Post = 0 لإنهاء يدوي بضغطة ثانية.',
    ),
    auto: pick('An old kind — better change it to “Recording”.', 'وضع قديم — يفضّل التحويل إلى التسجيل.'),
  };
  const options: { value: TagButtonConfig['mode']; label: string }[] = [
    {
      value: 'manual',
      label: pick('Recording (start/stop or auto)', 'تسجيل (بدء/إيقاف أو تلقائي)'),
    },
    { value: 'label', label: pick('Label (classify only — no clip)', 'وسم (تصنيف فقط — بلا مقطع)') },
  ];
  // The old kind is offered only while the button has it. Without this entry the select would have
  // no option for its current value; once another kind is chosen, the entry is gone with the next
  // render.
  if (mode === 'auto') options.push({ value: 'auto', label: pick('Coded (legacy)', 'مبرمج (قديم)') });
  return { options, hint: hints[mode] };
}

interface AdvancedSettingsProps extends EditorTabProps {
  /** Categories in use. */
  suggestions: readonly string[];
}

export function AdvancedSettings({ button, board, onChange, suggestions }: AdvancedSettingsProps) {
  const pick = usePick();
  const { lang } = useLang();
  const listId = useId();
  const { options, hint } = useModes(button);
  const isMain = button.type === 'category';
  // A sub-tag never counts as a label here, whatever its mode says, so the two category fields
  // further down exclude each other.
  const isLabel = isMain && button.mode === 'label';

  // Builds the category field for labels and sub-tags, which differ in texts only. The fallback
  // “Label” is just displayed and not written until somebody types. It applies to a missing
  // category, not to an empty one: a user who clears the field sees it empty instead of “Label”
  // jumping back.
  const category = (label: string, placeholder: string, note: string) => (
    <Field label={label} hint={note}>
      <TextInput
        dir="auto"
        list={listId}
        placeholder={placeholder}
        value={button.subCategory ?? (isLabel ? 'Label' : '')}
        onChange={({ target }) => onChange({ subCategory: target.value })}
      />
    </Field>
  );
  // The empty option value stands for “no group”, because a select needs a string; on the way out
  // it becomes undefined. An emptied exclusion group is turned into undefined in the same way,
  // whereas an emptied category stays an empty string.
  return (
    <div className="grid grid-cols-2 gap-x-3 gap-y-4 border-t pt-4">
      <datalist id={listId}>
        {suggestions.map((name) => (
          <option key={name} value={name} />
        ))}
      </datalist>
      <p className="col-span-2 text-muted-foreground text-xs">
        {isMain
          ? pick(
              'Main Tag: a button that makes an event. Its sub-tags are in the tab “Sub Tags”.',
              'تاج رئيسي: زر يُنشئ حدثاً. أضف التاجات الفرعية من تبويب «التاجات الفرعية».',
            )
          : pick(
              'Sub Tag (branch): a detail of a main tag, managed within it.',
              'تاج فرعي: تفصيل تابع لتاج رئيسي. يُدار من داخل التاج الرئيسي.',
            )}
      </p>
      {isMain && (
        <Field label={pick('Button Type', 'نوع الزر')} hint={hint} className="col-span-2">
          <Select value={button.mode} onChange={(mode) => onChange({ mode })} options={options} />
        </Field>
      )}
      {isMain && !isLabel && (
        <>
          <Field label={pick('Pre (s)', 'قبل الضغط (ث)')}>
            <NumberInput
              value={button.preDuration}
              min={0}
              max={LONGEST_S}
              onChange={(preDuration) => onChange({ preDuration })}
            />
          </Field>
          <Field
            label={
              button.mode === 'manual'
                ? pick('Post (s) — 0 = by hand', 'بعد الضغط (ث) — 0 = يدوي')
                : pick('Post (s)', 'بعد الضغط (ث)')
            }
          >
            <NumberInput
              value={button.postDuration}
              min={0}
              max={LONGEST_S}
              onChange={(postDuration) => onChange({ postDuration })}
            />
          </Field>
        </>
      )}
      {isLabel && (
        <div className="col-span-2">
          {category(
            pick('Label Category (the heading in the dashboard)', 'فئة الوسم (تظهر في الداشبورد كعنوان)'),
            'Zone / Phase / Side…',
            pick(
              'A label such as Att 3rd or Def 3rd goes to the last recorded event. The event list, the statistics and the filters show it.',
              'الوسم، مثل Att 3rd أو Def 3rd، يُضاف إلى آخر حدث مسجّل، ويظهر في قائمة الأحداث والإحصائيات والفلاتر.',
            ),
          )}
        </div>
      )}
      {!isMain && (
        <div className="col-span-2">
          {category(
            pick('Sub-Tag Category', 'فئة التاج الفرعي'),
            'Type / Outcome / Direction…',
            pick(
              'Write a new category, or choose one that is there.',
              'اكتب فئة جديدة أو اختر واحدة موجودة.',
            ),
          )}
        </div>
      )}
      {isMain && (
        <>
          <Field label={pick('Group', 'المجموعة')}>
            <Select
              value={button.groupId ?? ''}
              onChange={(groupId) => onChange({ groupId: groupId || undefined })}
              options={[
                { value: '', label: pick('None', 'بدون') },
                ...board.groups.map(({ id, name }) => ({ value: id, label: translateLabel(name, lang) })),
              ]}
            />
          </Field>
          <Field
            label={pick('Exclusion Group', 'مجموعة الاستبعاد')}
            hint={pick('Buttons of the same name stop each other.', 'الأزرار بالاسم نفسه يوقف بعضها بعضاً.')}
          >
            <TextInput
              placeholder="e.g. phase, possession"
              value={button.exclusionGroup ?? ''}
              onChange={({ target }) => onChange({ exclusionGroup: target.value || undefined })}
            />
          </Field>
        </>
      )}
      <ButtonPicture button={button} onChange={onChange} />
    </div>
  );
}
