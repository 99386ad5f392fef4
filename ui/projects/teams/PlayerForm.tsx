/*
 * A form for a library player, used both to edit one and to enter several in a row. What is typed
 * lives in `texts` as plain strings and is turned into a `RosterRow` when submitted. If `onSubmit`
 * answers true, an edit closes the form, while an entry of new players empties it and puts the
 * focus back on the name; if it answers false, the texts stay for another try.
 */
import { type FormEvent, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { usePick } from '../../core/texts/lang';
import { NameInput } from '../NameInput';
import { ShirtNumberInput } from '../ShirtNumberInput';
import { parseShirtNumber, type RosterRow } from './rosterFile';

const NO_PLAYER: RosterRow = { name: '', number: null, position: null, nationality: null };

/**
 * Inputs need strings: null becomes '', and number 7 becomes '7'. `submit` does the reverse.
 */
const textsOf = ({ name, number, position, nationality }: RosterRow) => ({
  name,
  number: String(number ?? ''),
  position: position ?? '',
  nationality: nationality ?? '',
});

interface PlayerFormProps {
  /** None for new players, who are typed in one after the other. */
  player?: RosterRow;
  submitLabel: string;
  closeLabel: string;
  /** Answers whether the player is stored. */
  onSubmit: (player: RosterRow) => Promise<boolean>;
  onClose: () => void;
}

export function PlayerForm({ player, submitLabel, closeLabel, onSubmit, onClose }: PlayerFormProps) {
  const pick = usePick();
  // Read once at mounting: a later change of `player` does not overwrite what is being typed.
  const [texts, setTexts] = useState(() => textsOf(player ?? NO_PLAYER));
  const [saving, setSaving] = useState(false);
  const nameField = useRef<HTMLInputElement>(null);
  const set = (change: Partial<typeof texts>) => setTexts({ ...texts, ...change });

  async function submit(event: FormEvent) {
    event.preventDefault();
    // Refuses a name of blanks, and a second submit while the first is being stored.
    if (!texts.name.trim() || saving) return;
    setSaving(true);
    const isStored = await onSubmit({
      name: texts.name.trim(),
      number: parseShirtNumber(texts.number),
      position: texts.position.trim() || null,
      nationality: texts.nationality.trim() || null,
    });
    // `onSubmit` has to report failure by answering false: a rejection would skip this line and
    // leave the form saving.
    setSaving(false);
    if (!isStored) return;
    if (player) return onClose();
    setTexts(textsOf(NO_PLAYER));
    nameField.current?.focus();
  }

  const field = (key: 'name' | 'position' | 'nationality', label: string) => ({
    'aria-label': label,
    placeholder: label,
    value: texts[key],
    onChange: (event: { target: { value: string } }) => set({ [key]: event.target.value }),
  });
  return (
    <form
      onSubmit={submit}
      onKeyDown={(event) => event.key === 'Escape' && onClose()}
      className="flex flex-wrap items-center gap-2"
    >
      <ShirtNumberInput value={texts.number} onChange={(number) => set({ number })} />
      <NameInput
        ref={nameField}
        autoFocus
        {...field('name', pick('Player name', 'اسم اللاعب'))}
        className="min-w-40 flex-[2]"
      />
      <NameInput {...field('position', pick('Position', 'المركز'))} className="min-w-24 flex-1" />
      <NameInput {...field('nationality', pick('Nationality', 'الجنسية'))} className="min-w-24 flex-1" />
      <div className="flex gap-1">
        <Button type="submit" variant="primary" busy={saving} disabled={!texts.name.trim()}>
          {submitLabel}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {closeLabel}
        </Button>
      </div>
    </form>
  );
}
