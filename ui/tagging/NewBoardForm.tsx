import { LayoutDashboard, LayoutGrid, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { Button } from '../core/controls/Button';
import { IconButton } from '../core/controls/IconButton';
import { TextInput } from '../core/controls/TextInput';
import { usePick } from '../core/texts/lang';
import type { TagPanel } from '../model/tagPanel';

interface NewBoardFormProps {
  /** False when the name is refused. */
  onCreate: (name: string, layout: TagPanel['layout']) => boolean;
  onClose: () => void;
}

export function NewBoardForm({ onCreate, onClose }: NewBoardFormProps) {
  const pick = usePick();
  const [name, setName] = useState('');
  const [layout, setLayout] = useState<TagPanel['layout']>('grid');
  const isFree = layout === 'free';
  const create = (event: FormEvent) => {
    event.preventDefault();
    if (onCreate(name, layout)) onClose();
  };
  const label = pick('New board name…', 'اسم اللوحة الجديدة…');
  return (
    <form onSubmit={create} className="flex shrink-0 items-center gap-1">
      <TextInput
        autoFocus
        dir="auto"
        aria-label={label}
        placeholder={label}
        value={name}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && onClose()}
        className="flex-1"
      />
      <IconButton
        icon={isFree ? <LayoutDashboard /> : <LayoutGrid />}
        label={
          isFree
            ? pick('Free board — click for grid', 'لوحة حرة — اضغط للشبكة')
            : pick('Grid — click for free board', 'شبكة — اضغط للوحة حرة')
        }
        onClick={() => setLayout(isFree ? 'grid' : 'free')}
      />
      <Button type="submit" variant="primary">
        {pick('Create', 'إنشاء')}
      </Button>
      <IconButton icon={<X />} label={pick('Cancel', 'إلغاء')} onClick={onClose} />
    </form>
  );
}
