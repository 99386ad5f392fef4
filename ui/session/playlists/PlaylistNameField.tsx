/*
 * Asks for a playlist name in a one-line form whose starting text is selected on focus, so that
 * typing replaces it. Submitting hands the name to the parent, while Escape or the cross cancels;
 * closing the field is left to the parent in both cases.
 */
import { Check, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { TextInput } from '../../core/controls/TextInput';
import { useLang } from '../../core/texts/lang';

interface PlaylistNameFieldProps {
  start: string;
  /** Takes the name without blanks around it. */
  onConfirm: (name: string) => void;
  onCancel: () => void;
}

export function PlaylistNameField({ start, onConfirm, onCancel }: PlaylistNameFieldProps) {
  const { t } = useLang();
  // The starting text is read at mounting only. To offer another one the parent has to mount the
  // field anew, for instance with a different key.
  const [name, setName] = useState(start);
  function confirm(event: FormEvent) {
    event.preventDefault();
    // A name of blanks arrives as an empty string; what that means is up to the parent.
    onConfirm(name.trim());
  }
  return (
    <form onSubmit={confirm} className="flex items-center gap-1">
      <TextInput
        autoFocus
        dir="auto"
        value={name}
        aria-label={t('playlistName')}
        placeholder={t('playlistName')}
        onFocus={(event) => event.target.select()}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && onCancel()}
      />
      <IconButton type="submit" icon={<Check />} label={t('save')} />
      <IconButton icon={<X />} label={t('cancel')} onClick={onCancel} />
    </form>
  );
}
