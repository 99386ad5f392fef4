/*
 * One player of a library team, shown either as a card or, while `opened` is set, as a form in the
 * same place. The edit button puts the present player into `opened`; the form's answer goes to
 * `onSave` along with it, and closing the form sets it back to null.
 */
import { useRef, useState } from 'react';
import { Name } from '../../core/controls/Name';
import { usePick } from '../../core/texts/lang';
import { CardActions } from '../CardActions';
import { FactLine } from '../FactLine';
import { PlayerForm } from './PlayerForm';
import type { RosterRow } from './rosterFile';
import type { LibraryPlayer } from './teamsLibrary';

interface LibraryPlayerCardProps {
  player: LibraryPlayer;
  /** Gets the player as he was before the edit as well. Answers whether the change is stored. */
  onSave: (opened: LibraryPlayer, edited: RosterRow) => Promise<boolean>;
  onDelete: () => void;
}

export function LibraryPlayerCard({ player, onSave, onDelete }: LibraryPlayerCardProps) {
  const pick = usePick();
  // Keeps the player as he was when the form opened, even if `player` changes meanwhile, so the
  // edit can be compared with its starting point.
  const [opened, setOpened] = useState<LibraryPlayer | null>(null);
  // A ref, since it needs no redraw of its own: closing the form draws the card, which then reads
  // true here.
  const wasEdited = useRef(false);
  if (opened) {
    wasEdited.current = true;
    return (
      <li className="col-span-full rounded-lg border border-primary/50 bg-card p-3">
        <PlayerForm
          player={opened}
          submitLabel={pick('Save', 'حفظ')}
          closeLabel={pick('Cancel', 'إلغاء')}
          onSubmit={(edited) => onSave(opened, edited)}
          onClose={() => setOpened(null)}
        />
      </li>
    );
  }
  const { name, number, position, nationality } = player;
  return (
    <li className="group flex items-center gap-3 rounded-lg border bg-card px-3 py-2">
      <span className="w-7 shrink-0 text-center font-semibold text-lg text-primary-text tabular-nums">
        {number ?? '—'}
      </span>
      <span className="min-w-0 flex-1">
        <Name className="font-medium">{name}</Name>
        <FactLine separator=" • " facts={position || nationality ? [position, nationality] : ['—']} />
      </span>
      <CardActions wasEdited={wasEdited.current} onEdit={() => setOpened(player)} onDelete={onDelete} />
    </li>
  );
}
