/*
 * Places the playlists panel under a list of events, or a single button while folded. The parent
 * holds the open state, and both the button and the panel's close control call the same toggle.
 * Folding unmounts the panel, so a name being typed there is lost.
 */
import { ChevronUp, ListVideo } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { useLang } from '../../core/texts/lang';
import { PlaylistsPanel } from './PlaylistsPanel';

/** The playlists below a list of events: folded, they take one line. */
export function PlaylistsSection({
  isOpen,
  onToggle,
  selectedEvents,
  onClearSelection,
}: {
  isOpen: boolean;
  onToggle: () => void;
  selectedEvents: readonly MatchEvent[];
  onClearSelection: () => void;
}) {
  const { t } = useLang();
  // Keeps the same array until the selection changes, so the panel does not get a new one at every
  // render.
  const selectedEventIds = useMemo(() => selectedEvents.map(({ id }) => id), [selectedEvents]);
  return (
    <div className="-mx-2.5 flex max-h-[46%] shrink-0 flex-col overflow-y-auto border-t px-2.5">
      {isOpen ? (
        <div className="flex min-h-0 flex-col pt-1.5 pb-2">
          <PlaylistsPanel
            selectedEventIds={selectedEventIds}
            onClearSelection={onClearSelection}
            onClose={onToggle}
          />
        </div>
      ) : (
        <button
          type="button"
          onClick={onToggle}
          className="flex h-8 shrink-0 items-center gap-2 font-semibold"
        >
          <ListVideo className="size-4 text-muted-foreground" aria-hidden />
          {t('playlists')}
          <ChevronUp className="ms-auto size-4 text-muted-foreground" aria-hidden />
        </button>
      )}
    </div>
  );
}
