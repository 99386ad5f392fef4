/*
 * The form for creating a team or editing one. Each field has its own state, filled from `team` at
 * mounting, and `submit` gathers them into one `TeamDetails` for `onSave`. The form neither closes
 * itself nor reports the outcome: the parent takes it away after a success, and after a failure it
 * stays with what was typed.
 */
import { type FormEvent, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Field } from '../../core/controls/Field';
import { TextInput } from '../../core/controls/TextInput';
import { usePick } from '../../core/texts/lang';
import { LogoPicker } from '../LogoPicker';
import { NameInput } from '../NameInput';
import type { LibraryTeam, TeamDetails } from './teamsLibrary';

/**
 * Used for a new team and for a stored one without a colour, which gets this one on its next save.
 */
const DEFAULT_COLOR = '#3b82f6';
/**
 * The limit in megabytes for `LogoPicker`. The text about a logo that is too large states the 1
 * itself, so the two have to change together.
 */
const LARGEST_LOGO_MB = 1;

interface TeamFormProps {
  /** None for a new team. */
  team: LibraryTeam | null;
  /** Answers when the team is stored, or when that has failed. */
  onSave: (details: TeamDetails) => Promise<void>;
  onCancel: () => void;
}

export function TeamForm({ team, onSave, onCancel }: TeamFormProps) {
  const pick = usePick();
  const [name, setName] = useState(team?.name ?? '');
  const [country, setCountry] = useState(team?.country ?? '');
  // `||` rather than `??`, so an empty string also falls back; a colour input needs a full hex
  // value.
  const [color, setColor] = useState(team?.primary_color || DEFAULT_COLOR);
  const [logo, setLogo] = useState(team?.logo_url || null);
  const [saving, setSaving] = useState(false);

  async function submit(event: FormEvent) {
    event.preventDefault();
    // Checked here as well as on the button: a name of blanks is refused, and so is a second
    // submit during a save.
    if (!name.trim() || saving) return;
    setSaving(true);
    await onSave({
      name: name.trim(),
      country: country.trim() || null,
      primary_color: color,
      logo_url: logo,
    });
    // Also runs after a failed save, since `onSave` resolves then too; this frees the form for
    // another try.
    setSaving(false);
  }

  return (
    <form
      onSubmit={submit}
      onKeyDown={(event) => event.key === 'Escape' && onCancel()}
      className="flex flex-col gap-4 rounded-lg border border-primary/50 bg-card p-4"
    >
      <div className="grid gap-x-4 gap-y-3 sm:grid-cols-2">
        <Field label={pick('Team name', 'اسم الفريق')}>
          <NameInput autoFocus value={name} onChange={(event) => setName(event.target.value)} />
        </Field>
        <Field label={pick('Country', 'البلد')}>
          <NameInput value={country} onChange={(event) => setCountry(event.target.value)} />
        </Field>
        <Field label={pick('Color', 'اللون')}>
          <TextInput
            type="color"
            value={color}
            onChange={(event) => setColor(event.target.value)}
            className="h-10 w-16 cursor-pointer p-1"
          />
        </Field>
        <fieldset>
          <legend className="mb-1.5 font-medium text-muted-foreground text-xs">
            {pick('Logo', 'الشعار')}
          </legend>
          <LogoPicker
            value={logo}
            onChange={setLogo}
            largestMb={LARGEST_LOGO_MB}
            tooLarge={{ en: 'Logo must be under 1 MB', ar: 'حجم الشعار يجب أن يكون أقل من 1MB' }}
            uploadLabel={pick('Upload logo', 'رفع الشعار')}
            removeLabel={pick('Remove', 'حذف')}
          />
        </fieldset>
      </div>
      <div className="flex gap-2">
        <Button type="submit" variant="primary" busy={saving} disabled={!name.trim()}>
          {team ? pick('Save', 'حفظ') : pick('Create', 'إنشاء')}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          {pick('Cancel', 'إلغاء')}
        </Button>
      </div>
    </form>
  );
}
