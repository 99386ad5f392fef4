/*
 * Puts together the playlist panel: choosing or naming a playlist, adding the selected events, and
 * the clips of the playlist shown. The playlists themselves live in the context; the panel holds
 * only whether a name is being typed, and for what. The chooser, the actions and the clip list all
 * get the same shown playlist, so they stay in step.
 */
import { ListVideo, X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { PlaylistActions } from './PlaylistActions';
import { PlaylistChoice } from './PlaylistChoice';
import { PlaylistClips } from './PlaylistClips';
import { PlaylistNameField } from './PlaylistNameField';
import { usePlaylist } from './PlaylistProvider';
import { useAddToPlaylist } from './useAddToPlaylist';

interface PlaylistsPanelProps {
  onClose?: () => void;
  /** What is selected in the list of events beside the panel. */
  selectedEventIds?: readonly string[];
  onClearSelection?: () => void;
}

/** The playlists of the open match: collect clips, play them one after the other, and write them into files. */
export function PlaylistsPanel({ onClose, selectedEventIds = [], onClearSelection }: PlaylistsPanelProps) {
  const { t } = useLang();
  const pick = usePick();
  const { playlists, activePlaylistId, setActivePlaylistId, createPlaylist, renamePlaylist } = usePlaylist();
  // The second value is an element that has to be rendered, which happens at the end of the
  // section.
  const [addToPlaylist, question] = useAddToPlaylist();
  // Null shows the chooser. Otherwise this is also the key of the name field, so changing the mode
  // would mount it anew with the right starting text.
  const [naming, setNaming] = useState<'create' | 'rename' | null>(null);

  // Falls back to the first playlist while no id is active or the active one is not in the list;
  // undefined when there are no playlists.
  const shown = playlists.find(({ id }) => id === activePlaylistId) ?? playlists[0];
  const firstId = playlists[0]?.id;
  // Turns the fallback into the stored choice, since adding to 'active' goes by the context and
  // not by what is shown here. It runs only while no id is set, so it does not override a choice.
  useEffect(() => {
    if (!activePlaylistId && firstId) setActivePlaylistId(firstId);
  }, [activePlaylistId, firstId, setActivePlaylistId]);

  const newName = pick('New playlist', 'قائمة جديدة');

  async function addSelected() {
    // The selection is cleared only after the adding has succeeded, so the user keeps it for
    // another try.
    if (await addToPlaylist(selectedEventIds, 'active')) onClearSelection?.();
  }

  function confirmName(typed: string) {
    // The new state arrives with the next render, so naming below still tells which mode was
    // confirmed.
    setNaming(null);
    if (naming === 'rename') {
      // An empty name leaves the playlist as it was, whereas a new playlist gets the default name
      // below.
      if (shown && typed) renamePlaylist(shown.id, typed);
      return;
    }
    const name = typed || newName;
    createPlaylist(name);
    showNotice({
      kind: 'success',
      en: `Created “${isolated(name)}”`,
      ar: `تم إنشاء «${isolated(name)}»`,
    });
  }

  return (
    <section aria-label={t('playlists')} className="flex min-h-0 flex-col gap-1.5">
      <header className="flex items-center gap-2">
        <ListVideo className="size-4 text-muted-foreground" aria-hidden />
        <h2 className="font-semibold">{t('playlists')}</h2>
        {shown && <span className="text-muted-foreground tabular-nums">({shown.clips.length})</span>}
        {onClose && (
          <IconButton
            size="sm"
            icon={<X />}
            label={pick('Close', 'إغلاق')}
            onClick={onClose}
            className="ms-auto"
          />
        )}
      </header>
      {naming ? (
        <PlaylistNameField
          key={naming}
          start={naming === 'rename' ? (shown?.name ?? '') : newName}
          onConfirm={confirmName}
          onCancel={() => setNaming(null)}
        />
      ) : (
        <PlaylistChoice
          shown={shown}
          onCreate={() => setNaming('create')}
          onRename={() => setNaming('rename')}
        />
      )}
      <PlaylistActions
        shown={shown}
        selectedCount={naming ? 0 : selectedEventIds.length}
        onAdd={() => void addSelected()}
      />
      <PlaylistClips shown={shown} />
      {question}
    </section>
  );
}
