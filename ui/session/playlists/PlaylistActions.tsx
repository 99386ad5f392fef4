/*
 * Shows what can be done with the selected items and the shown playlist: add, play, step through
 * clips, stop and export. Whether a playlist plays is known to the playlist provider, so the play
 * buttons change with it and keep no state of their own. Exporting goes through a hook that also
 * supplies the dialog, which is rendered beside the button.
 */
import { ChevronLeft, ChevronRight, Download, ListPlus, Play, Square } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { IconButton } from '../../core/controls/IconButton';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { useStore } from '../../core/store';
import { inBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { useClipExports } from '../clips/ClipExportProvider';
import { hasPlayableVideo } from '../clips/clipSource';
import { useMatchOperations } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { usePlaylist } from './PlaylistProvider';
import type { Playlist } from './playlists';
import { useExportPlaylist } from './useExportPlaylist';

interface PlaylistActionsProps {
  shown: Playlist | undefined;
  selectedCount: number;
  onAdd: () => void;
}

/**
 * Adding needs a selection, playing and exporting need clips, and with neither nothing is
 * rendered. A playlist of one clip can be exported whatever the bulkExport feature says; two or
 * more need it visible.
 */
export function PlaylistActions({ shown, selectedCount, onAdd }: PlaylistActionsProps) {
  const { t } = useLang();
  const { visible } = useFeatureVisibility();
  // False for a missing playlist as well as for an empty one.
  const hasClips = Boolean(shown?.clips.length);
  if (selectedCount === 0 && !hasClips) return null;
  return (
    <div className="flex flex-wrap items-center gap-1">
      {selectedCount > 0 && (
        <Button size="sm" variant="ghost" icon={<ListPlus />} onClick={onAdd}>
          {t('addN', { n: selectedCount })}
        </Button>
      )}
      {shown && hasClips && (
        <>
          <PlayButtons shown={shown} />
          {(shown.clips.length === 1 || visible('bulkExport')) && <ExportButton shown={shown} />}
        </>
      )}
    </div>
  );
}

function PlayButtons({ shown }: { shown: Playlist }) {
  const { t } = useLang();
  const pick = usePick();
  const playback = usePlaylist();
  const { clearClipPlayback, setIsPlaying } = useMatchOperations();
  // Three states end here, each by its own call: the run through the playlist, the clip that
  // playback is kept to, and playing itself.
  function stop() {
    playback.stopPlayback();
    clearClipPlayback();
    setIsPlaying(false);
  }
  // While another playlist plays, this one still offers Play, which starts it from its first clip.
  if (playback.playingPlaylistId !== shown.id) {
    return (
      <Button
        size="sm"
        variant="ghost"
        icon={<Play />}
        onClick={() => playback.startPlayback(shown.id, 0)}
        className="text-foreground"
      >
        {t('playPlaylist')}
      </Button>
    );
  }
  // At the first or last clip the arrow that leads nowhere is disabled, while stopping stays
  // possible.
  return (
    <>
      <IconButton
        size="sm"
        icon={<ChevronLeft className="rtl:-scale-x-100" />}
        label={pick('Previous clip', 'المقطع السابق')}
        disabled={!playback.hasPrev}
        onClick={playback.previousClip}
      />
      <Button size="sm" icon={<Square />} onClick={stop}>
        {t('stopPlaylist')}
      </Button>
      <IconButton
        size="sm"
        icon={<ChevronRight className="rtl:-scale-x-100" />}
        label={pick('Next clip', 'المقطع التالي')}
        disabled={!playback.hasNext}
        onClick={playback.advanceClip}
      />
    </>
  );
}

function ExportButton({ shown }: { shown: Playlist }) {
  const { t } = useLang();
  const { videoFile, videoSrc, videos } = useVideoSource();
  // Any running export blocks the button, not only one of this playlist. The selector yields just
  // a yes or no, so progress within an export does not change its result.
  const isExporting = useStore(useClipExports().state, (now) => now !== null);
  const [exportPlaylistClips, dialog] = useExportPlaylist();
  // One of the listed videos is enough, even when none is loaded in the player. With no video the
  // button is disabled and the hint asks for an upload.
  const hasVideo = hasPlayableVideo(videoFile, videoSrc) || videos.length > 0;
  return (
    <>
      <Hint {...inBothLanguages(hasVideo ? 'exportPlaylist' : 'uploadVideoFirst')} asChild={hasVideo}>
        <Button
          size="sm"
          variant="ghost"
          icon={<Download />}
          disabled={!hasVideo || isExporting}
          onClick={() => void exportPlaylistClips(shown)}
          className="ms-auto"
        >
          {t('exportPlaylist')}
        </Button>
      </Hint>
      {dialog}
    </>
  );
}
