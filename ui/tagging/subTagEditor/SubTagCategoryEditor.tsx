/*
 * Edits the categories of sub-tags and their values, and reports the whole list after each real
 * change. The editor works on its own copy of the groups: chips, name fields and the forms for new
 * entries pass their text to the functions of `subTagGroupEdits`, and the resulting list goes
 * through `commit`, which normalizes, stores and reports it. When the groups from outside change
 * in content, they replace the copy. Fields commit when they lose focus, so Enter and Escape
 * merely take the focus away.
 */
import { Plus, RotateCcw, Trash2, X } from 'lucide-react';
import { type FormEvent, type KeyboardEvent, useId, useRef, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { INPUT_CLASSES, TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import type { SubTagGroup } from '../../model/tagPanel';
import {
  addCategory,
  addValue,
  cloneSubTagGroups,
  deleteCategory,
  deleteValue,
  normalizeSubTagGroups,
  renameCategory,
  renameValue,
  sameSubTagGroups,
} from './subTagGroupEdits';

const SUGGESTIONS = ['Outcome', 'Body part', 'Situation', 'Quality', 'Card', 'Height', 'Type'];

/**
 * Leaving the field is what commits it, so Enter needs no saving of its own and the change is not
 * handed over twice.
 */
const leaveOnEnter = (event: KeyboardEvent<HTMLInputElement>) => {
  if (event.key === 'Enter') event.currentTarget.blur();
};

interface NewTextProps {
  placeholder: string;
  addLabel: string;
  /** Id of a list of suggestions. */
  list?: string;
  onAdd: (text: string) => void;
}

/** A field whose text becomes a new entry. */
function NewText({ placeholder, addLabel, list, onAdd }: NewTextProps) {
  const [text, setText] = useState('');
  const isBlank = text.trim() === '';
  // The text goes out untrimmed, and the field is emptied even if the caller refuses the entry,
  // for instance as a duplicate.
  const add = (event: FormEvent) => {
    event.preventDefault();
    // Forms around this one have nothing to send.
    event.stopPropagation();
    if (isBlank) return;
    onAdd(text);
    setText('');
  };
  return (
    <form onSubmit={add} className="flex min-w-40 flex-1 gap-1">
      <TextInput
        value={text}
        onChange={(event) => setText(event.target.value)}
        placeholder={placeholder}
        aria-label={placeholder}
        list={list}
        className="h-7 text-xs"
      />
      <Button type="submit" size="sm" icon={<Plus />} disabled={isBlank}>
        {addLabel}
      </Button>
    </form>
  );
}

interface ValueChipProps {
  value: string;
  onRename: (text: string) => void;
  onDelete: () => void;
}

/**
 * Switches between a chip and an input in its place. The input is uncontrolled: its text lives in
 * the DOM until blur hands it over, so the parent hears nothing while the user types.
 */
function ValueChip({ value, onRename, onDelete }: ValueChipProps) {
  const pick = usePick();
  const [isEditing, setEditing] = useState(false);
  if (isEditing) {
    return (
      <input
        // biome-ignore lint/a11y/noAutofocus: it takes the place of the chip that was clicked
        autoFocus
        defaultValue={value}
        aria-label={value}
        data-takes-escape
        onFocus={(event) => event.currentTarget.select()}
        onKeyDown={(event) => {
          // The old value has to be back before `blur()` runs, because the blur handler reads the
          // field. Escape thus ends as a rename to the same name, which changes nothing.
          if (event.key === 'Escape') event.currentTarget.value = value;
          if (event.key === 'Escape' || event.key === 'Enter') event.currentTarget.blur();
        }}
        onBlur={(event) => {
          // Editing ends whether or not the new name is accepted; after a refusal the chip simply
          // shows the old value again.
          setEditing(false);
          onRename(event.target.value);
        }}
        className={cx(INPUT_CLASSES, 'field-sizing-content h-7 w-auto min-w-14 max-w-full px-2 text-xs')}
      />
    );
  }
  return (
    <span className="flex h-7 max-w-full items-center rounded-md border bg-surface-2 text-xs">
      <button
        type="button"
        title={pick('Click to rename', 'اضغط لإعادة التسمية')}
        onClick={() => setEditing(true)}
        className="h-full truncate rounded-s-md ps-2 pe-1 hover:bg-foreground/7"
      >
        <bdi>{value}</bdi>
      </button>
      <button
        type="button"
        title={pick('Delete this sub-tag', 'حذف هذا التاج الفرعي')}
        aria-label={`${pick('Delete this sub-tag', 'حذف هذا التاج الفرعي')}: ${value}`}
        onClick={onDelete}
        className="grid h-full w-6 place-items-center rounded-e-md text-muted-foreground hover:bg-destructive/15 hover:text-danger-text"
      >
        <X className="size-3" aria-hidden />
      </button>
    </span>
  );
}

interface SubTagCategoryEditorProps {
  /** Give the editor a key that changes with the button. */
  groups: readonly SubTagGroup[];
  factoryGroups?: readonly SubTagGroup[];
  /** Names offered for a new category. */
  suggestions?: readonly string[];
  /** Called for every change, with the whole list. */
  onChange: (groups: SubTagGroup[]) => void;
  /** Without it, going back to the factory's groups is a change like others. */
  onReset?: () => void;
}

/** The sub-tags of one main button, by category. */
export function SubTagCategoryEditor({
  groups,
  factoryGroups = [],
  suggestions = SUGGESTIONS,
  onChange,
  onReset,
}: SubTagCategoryEditorProps) {
  const pick = usePick();
  const listId = useId();
  const editor = useRef<HTMLDivElement>(null);
  // The copy lets a change show at once, even if the caller does not pass the new groups back.
  const [edited, setEdited] = useState(() => cloneSubTagGroups(groups));
  // The groups last taken over from outside. Comparing with them rather than with `edited` keeps
  // the editor's own changes from being overwritten on the next render.
  const [given, setGiven] = useState(groups);
  // Undo changes them as well, while the editor is open.
  if (!sameSubTagGroups(groups, given)) {
    // Setting state during render makes React start over before it shows the old groups. `given`
    // has to be updated too, or the condition would stay true and the rendering would never end.
    setGiven(groups);
    setEdited(cloneSubTagGroups(groups));
  }

  // Each change ends here. An edit that was refused yields the same list and is not reported,
  // unless the copy already differs from `groups`: then the list is handed over again, so that the
  // caller can catch up.
  const commit = (changed: readonly SubTagGroup[]) => {
    const next = normalizeSubTagGroups(changed);
    setEdited(next);
    if (!sameSubTagGroups(next, edited) || !sameSubTagGroups(next, groups)) onChange(next);
  };
  /** The cursor goes on to the values of the new category. */
  const add = (name: string) => {
    const next = addCategory(edited, name);
    commit(next);
    // An unchanged length means that the name was refused, so there is no new section to move to.
    if (next.length === edited.length) return;
    // The new section is in the DOM only after React has rendered, so the search waits for the
    // next frame. `form input` skips the name field in the header, which stands outside the form,
    // and finds the field for a new value.
    requestAnimationFrame(() =>
      editor.current?.querySelector<HTMLElement>('section:last-of-type form input')?.focus(),
    );
  };
  // With `onReset` the caller does the storing, so `onChange` stays silent and only the local copy
  // is set here. Without it the defaults pass through `commit`, which reports nothing if they are
  // already in place.
  const reset = () => {
    if (!onReset) return commit(factoryGroups);
    setEdited(cloneSubTagGroups(factoryGroups));
    onReset();
  };

  return (
    <div ref={editor} className="space-y-2">
      <p className="text-muted-foreground text-xs">
        {pick(
          'Add · click a chip to rename · × to delete. Saves immediately.',
          'أضف · أعد التسمية بالنقر · احذف بـ ×. التغيير يُحفظ فوراً.',
        )}
      </p>
      {edited.length === 0 && (
        <p className="rounded-md border border-dashed p-3 text-center text-muted-foreground text-xs">
          {pick('No sub-tags — add a category below', 'لا توجد تاجات فرعية — أضف فئة بالأسفل')}
        </p>
      )}
      {edited.map(({ category, values }, at) => (
        <section key={at} aria-label={category} className="space-y-1.5 rounded-lg border bg-surface-1 p-2">
          <header className="flex items-center gap-1.5">
            <input
              // A name that is refused gives way to the old one.
              key={category}
              defaultValue={category}
              aria-label={pick('Category name', 'اسم الفئة')}
              onKeyDown={leaveOnEnter}
              onBlur={({ target }) => {
                // Renaming keeps the number and order of the groups, so `at` still points to this
                // category in the result.
                const renamed = renameCategory(edited, at, target.value);
                // The input is uncontrolled. After a refused name, `key` and `defaultValue` stay
                // the same and React would leave the typed text standing, so it is put back by
                // hand.
                target.value = renamed[at]!.category;
                commit(renamed);
              }}
              className={cx(
                INPUT_CLASSES,
                'h-7 flex-1 border-transparent bg-transparent px-1.5 font-semibold',
              )}
            />
            <Badge>{values.length}</Badge>
            <IconButton
              size="sm"
              icon={<Trash2 />}
              label={pick('Delete this category', 'حذف الفئة كلها')}
              onClick={() => commit(deleteCategory(edited, at))}
            />
          </header>
          <div className="flex flex-wrap gap-1">
            {values.map((value, index) => (
              <ValueChip
                key={`${value} ${index}`}
                value={value}
                onRename={(text) => commit(renameValue(edited, at, value, text))}
                onDelete={() => commit(deleteValue(edited, at, value))}
              />
            ))}
            <NewText
              placeholder={pick('New value…', 'قيمة جديدة…')}
              addLabel={pick('Add', 'إضافة')}
              onAdd={(text) => commit(addValue(edited, at, text))}
            />
          </div>
        </section>
      ))}
      <NewText
        placeholder={pick('New category (e.g. Outcome)', 'فئة جديدة (مثل Outcome)')}
        addLabel={pick('Category', 'فئة')}
        list={listId}
        onAdd={add}
      />
      <datalist id={listId}>
        {suggestions.map((name) => (
          <option key={name} value={name} />
        ))}
      </datalist>
      {factoryGroups.length > 0 && (
        <Button size="sm" variant="ghost" icon={<RotateCcw />} onClick={reset}>
          {pick('Reset to defaults', 'استعادة الافتراضي')}
        </Button>
      )}
    </div>
  );
}
