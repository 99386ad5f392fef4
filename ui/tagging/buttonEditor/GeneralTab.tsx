/*
 * Shows the settings needed most: name, key, color and, for main tags, place and receiver. The
 * advanced ones unfold below. Changes go up through onChange and come back in button, so a note on
 * the key reacts while the user is still typing. Saving without closing is left to the caller
 * through onSaveNow; the only state here is whether the advanced part is open.
 */
import { ChevronDown, Save } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Field } from '../../core/controls/Field';
import { Segmented } from '../../core/controls/Segmented';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { panelKindOf } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { locationModeOf } from '../press/buttonEvent';
import { FAST_TAG_KEY, sharesKeyWith } from '../tagShortcuts';
import { AdvancedSettings } from './AdvancedSettings';
import { ColorSwatches } from './ColorSwatches';
import { BUTTON_COLORS, type EditorTabProps } from './editorTab';

/** Why the key of the button presses something else. */
function KeyNote({ button, board }: Pick<EditorTabProps, 'button' | 'board'>) {
  const { lang } = useLang();
  const pick = usePick();
  const other = sharesKeyWith(button, board);
  // Upper case, so that a key stored in lower case still compares equal to the Fast Tag key and
  // reads the same in the note.
  const key = button.shortcut?.toUpperCase();
  const name = other && translateLabel(other.label, lang);
  // The Fast Tag note goes first: with that key the button is not pressed at all, so a second
  // button sharing it matters less. With no clash the text is empty or undefined, and nothing is
  // rendered.
  const text =
    key === FAST_TAG_KEY
      ? pick(`${key} starts a Fast Tag, not this button.`, `المفتاح ${key} يبدأ Fast Tag وليس هذا الزر.`)
      : name &&
        pick(
          `“${isolated(name)}” has the key ${key}, too. It presses the first of the two on the board.`,
          `للزر «${isolated(name)}» المفتاح ${key} أيضاً، ولا يضغط المفتاح إلا أولهما على اللوحة.`,
        );
  return text && <p className="-mt-2 text-warning text-xs">{text}</p>;
}

interface GeneralTabProps extends EditorTabProps {
  suggestions: readonly string[];
  onSaveNow: () => void;
}

/**
 * The first eight colors, to keep this to a short row. The style tab offers the whole list.
 */
const QUICK_COLORS = BUTTON_COLORS.slice(0, 8);

/**
 * The rest, gathered in tab, is passed on whole to the advanced settings, so a new prop of the
 * editor tabs gets there without a change here.
 */
export function GeneralTab({ suggestions, onSaveNow, ...tab }: GeneralTabProps) {
  const { button, onChange } = tab;
  const pick = usePick();
  // Starts closed again whenever the user comes back from another tab, since that mounts this
  // component anew.
  const [isAdvanced, setAdvanced] = useState(false);
  const isMain = button.type === 'category';
  // The shortcut keeps the first character of the field, in upper case: “ab” becomes “A”, and an
  // emptied field an empty string. Spreading splits by code point, so a character made of two
  // UTF-16 units is not cut in half. Selecting the text on focus matters for this: with the cursor
  // behind an “A”, typing “b” would give “Ab” and so “A” again, while with the text selected “b”
  // replaces it and gives “B”.
  return (
    <div className="space-y-4">
      <div className="grid grid-cols-[1fr_5.5rem] gap-3">
        <Field label={pick('Label', 'الاسم')}>
          <TextInput
            dir="auto"
            value={button.label}
            // New buttons have a name that nobody wants to keep.
            onFocus={({ target }) => target.select()}
            onChange={({ target }) => onChange({ label: target.value })}
          />
        </Field>
        <Field label={pick('Shortcut', 'اختصار')}>
          <TextInput
            value={button.shortcut}
            onFocus={(event) => event.target.select()}
            onChange={({ target }) => onChange({ shortcut: [...target.value][0]?.toUpperCase() ?? '' })}
            className="text-center"
          />
        </Field>
      </div>
      <KeyNote button={button} board={tab.board} />
      <fieldset className="flex flex-wrap items-center gap-2">
        <legend className="mb-1.5 font-medium text-muted-foreground text-xs">{pick('Color', 'لون')}</legend>
        <ColorSwatches colors={QUICK_COLORS} value={button.color} onChange={(color) => onChange({ color })} />
      </fieldset>
      {isMain && (
        <div className="flex flex-wrap items-end gap-x-5 gap-y-2">
          {/* Boards of one's own ask for no place. */}
          {panelKindOf(tab.board) !== 'custom' && (
            <div>
              <p className="mb-1.5 font-medium text-muted-foreground text-xs">
                {pick('Location on the pitch', 'موقع الملعب')}
              </p>
              <Segmented
                label={pick('Location on the pitch', 'موقع الملعب')}
                value={locationModeOf(button)}
                onChange={(locationMode) => onChange({ locationMode })}
                options={[
                  { value: 'none', label: pick('None', 'بدون') },
                  { value: 'single', label: pick('One point', 'نقطة') },
                  { value: 'double', label: pick('Two points', 'نقطتان') },
                ]}
              />
            </div>
          )}
          <Checkbox
            checked={Boolean(button.requiresReceiver)}
            onChange={(requiresReceiver) => onChange({ requiresReceiver })}
            label={pick('Receiver', 'مستلم تمريرة')}
          />
        </div>
      )}
      <div className="flex justify-between gap-2">
        <Button
          size="sm"
          variant="ghost"
          icon={
            <ChevronDown className={cx('transition-transform', !isAdvanced && '-rotate-90 rtl:rotate-90')} />
          }
          aria-expanded={isAdvanced}
          onClick={() => setAdvanced(!isAdvanced)}
          className="-ms-2"
        >
          {isAdvanced
            ? pick('Hide advanced settings', 'إخفاء الإعدادات المتقدمة')
            : pick('Advanced settings', 'إعدادات متقدمة')}
        </Button>
        <Button size="sm" icon={<Save />} onClick={onSaveNow}>
          {pick('Save and go on', 'حفظ ومتابعة')}
        </Button>
      </div>
      {isAdvanced && <AdvancedSettings {...tab} suggestions={suggestions} />}
    </div>
  );
}
