/*
 * A controlled form for the name and description of a project. It holds no state: each keystroke
 * sends a whole new draft to the parent, which passes it back in, and the parent also decides what
 * submitting and cancelling do.
 */
import type { FormEvent } from 'react';
import { Button } from '../../core/controls/Button';
import { useLang } from '../../core/texts/lang';
import { NameInput } from '../NameInput';

export interface ProjectDraft {
  /**
   * Has to contain more than blanks: a name such as "  " trims to nothing, which disables the
   * button and stops `submit`.
   */
  name: string;
  description: string;
}

interface ProjectFormProps {
  draft: ProjectDraft;
  onChange: (draft: ProjectDraft) => void;
  submitLabel: string;
  busy: boolean;
  onSubmit: () => void;
  onCancel: () => void;
}

/** Name and description, for a new project and for one being changed. */
export function ProjectForm({ draft, onChange, submitLabel, busy, onSubmit, onCancel }: ProjectFormProps) {
  const { t } = useLang();
  function submit(event: FormEvent) {
    // Without this the browser would send the form itself and reload the page.
    event.preventDefault();
    // The trimmed name is only tested. The parent receives the draft as typed, with any outer
    // spaces.
    if (draft.name.trim()) onSubmit();
  }
  // Key events bubble, so one handler on the form catches Escape from either input and from the
  // buttons.
  return (
    <form
      onSubmit={submit}
      onKeyDown={(event) => event.key === 'Escape' && onCancel()}
      className="flex flex-col gap-2"
    >
      <NameInput
        autoFocus
        aria-label={t('projectName')}
        placeholder={t('projectName')}
        value={draft.name}
        onChange={(event) => onChange({ ...draft, name: event.target.value })}
      />
      <NameInput
        aria-label={t('projectDesc')}
        placeholder={t('projectDesc')}
        value={draft.description}
        onChange={(event) => onChange({ ...draft, description: event.target.value })}
      />
      <div className="mt-1 flex gap-2">
        <Button type="submit" variant="primary" busy={busy} disabled={!draft.name.trim()}>
          {submitLabel}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          {t('cancel')}
        </Button>
      </div>
    </form>
  );
}
