/*
 * Edits the texts of the interface: the dictionary in both languages and a free list of
 * replacements. All of it is one value from usePlatformSetting. The rows and the rules keep no
 * state of their own; they build a new value with the helpers of textEdits and hand it up through
 * onEdit, which is setValue. Edits stay in this value until one of the two save buttons calls
 * save(). The search box narrows both the dictionary and the rules.
 */
import { ArrowRight, Plus, RotateCcw, Search, Trash2, X } from 'lucide-react';
import { memo, useDeferredValue, useMemo, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Hint } from '../../core/controls/Hint';
import { IconButton } from '../../core/controls/IconButton';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import type { Language } from '../../core/data/records';
import { type InBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import {
  getUiTextOverrides,
  normalizeUiTextOverrides,
  type UiTextOverrides,
} from '../../core/texts/textOverrides';
import { Block, Panel, Unsaved, Waiting } from '../Panel';
import {
  baseText,
  editedCount,
  findKeys,
  findRules,
  isEdited,
  missingPlaces,
  shownText,
  TEXT_COUNT,
  withNewRule,
  withoutRule,
  withoutTexts,
  withRule,
  withText,
} from './textEdits';
import { usePlatformSetting } from './usePlatformSetting';

/**
 * Rows drawn at first, and added by each press of "Show more". With 95 keys found, the button says
 * 55, then 15, and is gone once the limit reaches 120.
 */
const TEXTS_PAGE_SIZE = 40;

export function AdminTextsTab() {
  const pick = usePick();
  const {
    value: texts,
    setValue,
    isLoading,
    isSaving,
    save,
    isDirty,
  } = usePlatformSetting('ui_texts', getUiTextOverrides, normalizeUiTextOverrides);
  const [search, setSearch] = useState('');
  const [editedOnly, setEditedOnly] = useState(false);
  // Limits only what is drawn: the title and the "Show more" button count all the keys found.
  const [limit, setLimit] = useState(TEXTS_PAGE_SIZE);
  // The letters of a search are drawn first, then the rows that it finds.
  const shownSearch = useDeferredValue(search);
  // While typing, React first renders with the old deferred search, so this memo returns the list
  // it has and the letter appears without a new pass over the dictionary. The pass follows in the
  // deferred render. An edit changes texts and filters again as well, so with "Edited only" on, a
  // row leaves the list as soon as its last edit is cleared.
  const keys = useMemo(() => findKeys(texts, shownSearch, editedOnly), [texts, shownSearch, editedOnly]);
  // Must stay below the hooks above, because React needs the same hooks in the same order on every
  // render.
  if (isLoading) return <Waiting />;

  // Comes from the search as typed, not the deferred one, so the caption of the replace button
  // always matches the box. A search of spaces only offers no button.
  const wanted = search.trim();
  // The success notice depends on the result of save(): a falsy one ends here without it.
  async function store() {
    if (!(await save())) return;
    showNotice({
      kind: 'success',
      en: 'Texts saved — live for every user',
      ar: 'تم حفظ النصوص — ظاهرة لكل المستخدمين',
    });
  }
  // Shared by the buttons at the top and in the footer, so that both look and act alike. Without
  // unsaved edits they are disabled, but a running save shows as busy and not as disabled. The
  // const assertion keeps 'primary' a literal type that the variant prop can accept.
  const saving = {
    variant: 'primary',
    busy: isSaving,
    disabled: !isDirty && !isSaving,
    onClick: store,
  } as const;

  return (
    <div data-no-text-replace className="flex min-h-0 flex-1 flex-col gap-3">
      <div className="flex shrink-0 items-center gap-2">
        <h2 className="sr-only">{pick('Interface texts', 'نصوص الواجهة')}</h2>
        <TextInput
          autoFocus
          className="flex-1"
          dir="auto"
          icon={<Search />}
          aria-label={pick('Search', 'بحث')}
          placeholder={pick('Search then edit or clear… e.g. match', 'ابحث ثم عدّل أو امسح… مثل: مباراة')}
          value={search}
          onChange={(event) => {
            setSearch(event.target.value);
            // Without this, a limit raised for the previous words would stay, and the next broad
            // search would draw that many rows at once.
            setLimit(TEXTS_PAGE_SIZE);
          }}
          end={
            search && (
              <IconButton
                size="sm"
                label={pick('Clear search', 'مسح البحث')}
                icon={<X />}
                onClick={() => setSearch('')}
              />
            )
          }
        />
        {isDirty && <Unsaved />}
        <Button {...saving}>{pick('Save', 'حفظ')}</Button>
      </div>
      <Panel
        className="flex-1"
        title={pick(
          `Dictionary (${keys.length}/${TEXT_COUNT} · ${editedCount(texts)} edited)`,
          `القاموس (\u2066${keys.length}/${TEXT_COUNT}\u2069 · المعدّلة: ${editedCount(texts)})`,
        )}
        actions={
          <Checkbox
            className="pe-2"
            checked={editedOnly}
            onChange={setEditedOnly}
            label={pick('Edited only', 'المعدّلة فقط')}
          />
        }
      >
        <div className="min-h-0 flex-1 overflow-y-auto">
          {keys.slice(0, limit).map((key) => (
            <TextRow key={key} textKey={key} texts={texts} onEdit={setValue} />
          ))}
          {keys.length === 0 && (
            <div className="flex items-center gap-3 p-4 text-muted-foreground">
              {pick('No dictionary matches.', 'لا نتائج في القاموس.')}
              {wanted && (
                <Button size="sm" onClick={() => setValue(withNewRule(texts, search))}>
                  {pick(`Replace visible text “${wanted}”`, `استبدال النص الظاهر «${wanted}»`)}
                </Button>
              )}
            </div>
          )}
          {keys.length > limit && (
            <div className="px-3 py-2">
              <Button size="sm" onClick={() => setLimit(limit + TEXTS_PAGE_SIZE)}>
                {pick(`Show more (${keys.length - limit})`, `عرض المزيد (${keys.length - limit})`)}
              </Button>
            </div>
          )}
          <Rules texts={texts} search={search} onEdit={setValue} />
        </div>
        <footer className="flex shrink-0 items-center justify-between gap-3 border-t bg-surface-2 py-2 ps-4 pe-3">
          <span className="text-muted-foreground text-xs">
            {pick('Search → edit or clear → save', 'ابحث ← عدّل أو امسح ← احفظ')}
          </span>
          <Button {...saving}>{pick('Save changes', 'حفظ التغييرات')}</Button>
        </footer>
      </Panel>
    </div>
  );
}

/**
 * What goes to onEdit is the whole new value and not a single change, so it has to be built from
 * the texts of the current render; one built from older texts would drop the edits made since.
 */
interface EditorProps {
  texts: UiTextOverrides;
  onEdit: (texts: UiTextOverrides) => void;
}

/**
 * The order here is the order of the two columns. Each field takes the direction of its own
 * language, whatever the page uses. The "satisfies" part checks the entries against Language while
 * the literal types stay.
 */
const LANGUAGES = [
  { lang: 'en', dir: 'ltr', reset: { en: 'Reset EN', ar: 'استعادة EN' } },
  { lang: 'ar', dir: 'rtl', reset: { en: 'Reset AR', ar: 'استعادة AR' } },
] as const satisfies readonly { lang: Language; dir: string; reset: InBothLanguages }[];

/**
 * The memo lets a row skip rendering when only the search or the limit changes, provided that
 * onEdit is still the same function. An edit gives a new texts object, so all drawn rows render
 * again then.
 */
const TextRow = memo(function TextRow({ textKey: key, texts, onEdit }: EditorProps & { textKey: string }) {
  // The warning is written in the language of the page but stands in a cell with the direction of
  // its text, so it needs the page's direction set anew.
  const { dir: pageDir } = useLang();
  const pick = usePick();
  // One edited language is enough to tint the row, show the badge and enable "Clear", which takes
  // back both languages at once.
  const isRowEdited = LANGUAGES.some(({ lang }) => isEdited(texts, lang, key));
  return (
    <div
      className={cx(
        'grid grid-cols-[minmax(0,1fr)_minmax(0,1fr)_3.5rem_auto] items-center gap-2 border-b px-3 py-1',
        isRowEdited && 'bg-primary/9',
      )}
    >
      {LANGUAGES.map(({ lang, dir, reset }) => {
        // Per language, so each field has its own reset. Emptying the field by hand does the same
        // as the reset: withText drops a blank text, and shownText falls back to the dictionary,
        // so the original words are back in the field at once.
        const isOwn = isEdited(texts, lang, key);
        // Worked out from the text being edited, so the warning follows each letter. If the
        // English "selectedCount" becomes "Chosen", the row warns of "{n}". It is a warning only:
        // the save buttons do not look at it.
        const missing = missingPlaces(texts, lang, key);
        return (
          <div key={lang} dir={dir}>
            <TextInput
              aria-label={`${lang.toUpperCase()} ${baseText('en', key)}`}
              className={isOwn ? '[&_input]:border-primary' : undefined}
              value={shownText(texts, lang, key)}
              onChange={(event) => onEdit(withText(texts, lang, key, event.target.value))}
              end={
                isOwn && (
                  <IconButton
                    size="sm"
                    label={pick(reset.en, reset.ar)}
                    icon={<RotateCcw />}
                    onClick={() => onEdit(withText(texts, lang, key, ''))}
                  />
                )
              }
            />
            {missing.length > 0 && (
              <p dir={pageDir} className="text-warning text-xs">
                {pick('Missing in this text: ', 'ينقص هذا النص: ')}
                <bdi dir="ltr">{missing.join(' ')}</bdi>
              </p>
            )}
          </div>
        );
      })}
      <span className="justify-self-center">
        {isRowEdited && <Badge tone="primary">{pick('edited', 'معدّل')}</Badge>}
      </span>
      <Hint en="Clear override (restore original)" ar="مسح التعديل (استعادة الأصل)">
        <Button
          size="sm"
          variant="ghost"
          disabled={!isRowEdited}
          onClick={() => onEdit(withoutTexts(texts, key))}
        >
          {pick('Clear', 'مسح')}
        </Button>
      </Hint>
    </div>
  );
});

/**
 * Draws the rules that match the search, each with its place in the unfiltered list. Changes and
 * deletions go by that place: with rules for "Match center" and "Zoo", a search that leaves only
 * the second still gives it place 1, and counting the drawn rows would hit the first rule. A new
 * rule starts with the searched words as its current text, so it matches the search and is visible
 * right after the press.
 */
function Rules({ texts, search, onEdit }: EditorProps & { search: string }) {
  const pick = usePick();
  return (
    <Block title={pick('Free visible-text replace', 'استبدال حر للنص الظاهر')}>
      <p className="mb-2 text-muted-foreground text-xs">
        {pick(
          'For strings not in the dictionary: paste the visible text and its replacement, then save.',
          'للنصوص غير الموجودة في القاموس: الصق النص الظاهر وبديله ثم احفظ.',
        )}
      </p>
      {findRules(texts, search).map(({ rule, at }) => (
        <div key={at} className="flex items-center gap-2 py-1">
          <TextInput
            dir="auto"
            aria-label={pick('Current text', 'النص الحالي')}
            placeholder={pick('Current text', 'النص الحالي')}
            value={rule.from}
            onChange={(event) => onEdit(withRule(texts, at, { from: event.target.value }))}
          />
          <ArrowRight aria-hidden className="size-4 shrink-0 text-muted-foreground rtl:rotate-180" />
          <TextInput
            dir="auto"
            aria-label={pick('New text', 'النص الجديد')}
            placeholder={pick('New text', 'النص الجديد')}
            value={rule.to}
            onChange={(event) => onEdit(withRule(texts, at, { to: event.target.value }))}
          />
          <IconButton
            label={pick('Delete rule', 'حذف القاعدة')}
            icon={<Trash2 />}
            onClick={() => onEdit(withoutRule(texts, at))}
          />
        </div>
      ))}
      <Button size="sm" className="mt-1" icon={<Plus />} onClick={() => onEdit(withNewRule(texts, search))}>
        {pick('Add rule', 'إضافة قاعدة')}
      </Button>
    </Block>
  );
}
