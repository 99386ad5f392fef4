/*
 * Lets the user choose the shown playlist and create, rename or delete one. Choosing and deleting
 * go straight to the playlist provider, while creating and renaming are left to the parent through
 * callbacks. Deleting first waits for an answer to a question, which appears only because its
 * element is rendered at the end of the row.
 */
import { Pencil, Plus, Trash2 } from 'lucide-react';
import { IconButton } from '../../core/controls/IconButton';
import { Name } from '../../core/controls/Name';
import { Select } from '../../core/controls/Select';
import { useConfirm } from '../../core/controls/useConfirm';
import { isolated, leftToRight } from '../../core/texts/direction';
import { useLang } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { usePlaylist } from './PlaylistProvider';
import type { Playlist } from './playlists';

interface PlaylistChoiceProps {
  shown: Playlist | undefined;
  onCreate: () => void;
  onRename: () => void;
}

/**
 * Without a shown playlist only creating is possible; the other controls are disabled.
 */
export function PlaylistChoice({ shown, onCreate, onRename }: PlaylistChoiceProps) {
  const { t } = useLang();
  const { playlists, setActivePlaylistId, deletePlaylist } = usePlaylist();
  const [ask, question] = useConfirm();

  // Id and name are taken at the click, so the playlist deleted is the one named in the question,
  // even if another is shown by then.
  async function remove({ id, name }: Playlist) {
    // Isolated, so that a name in the other writing direction does not reorder the sentence around
    // it.
    const title = t('deletePlaylistConfirm', { name: isolated(name) });
    // Anything but a yes leaves the playlist as it is and shows no notice.
    if (!(await ask({ title, confirmLabel: t('delete'), danger: true }))) return;
    deletePlaylist(id);
    showNotice({ kind: 'success', en: 'Playlist deleted', ar: 'تم حذف القائمة' });
  }

  return (
    <div className="flex items-center gap-0.5">
      <Select
        label={t('playlists')}
        value={shown?.id ?? ''}
        onChange={setActivePlaylistId}
        disabled={!shown}
        placeholder={t('noPlaylistYet')}
        options={playlists.map(({ id, name, clips }) => ({
          value: id,
          label: (
            <span className="flex gap-1">
              <Name className="min-w-0">{name}</Name>
              <span>{leftToRight(`(${clips.length})`)}</span>
            </span>
          ),
        }))}
      />
      <IconButton size="sm" icon={<Plus />} label={t('newPlaylist')} onClick={onCreate} />
      <IconButton
        size="sm"
        icon={<Pencil />}
        label={t('renamePlaylist')}
        disabled={!shown}
        onClick={onRename}
      />
      <IconButton
        size="sm"
        icon={<Trash2 />}
        label={t('deletePlaylist')}
        disabled={!shown}
        onClick={() => shown && void remove(shown)}
      />
      {question}
    </div>
  );
}
