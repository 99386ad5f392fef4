/*
 * Asks for options and a folder, then hands the playlist's clips to the shared export. The
 * questions come first, so cancelling either one ends the call before any clip is prepared. Times
 * and labels are refreshed from the current events before the files are described.
 */
import { type ReactNode, useCallback } from 'react';
import { pickBulkSaver } from '../../core/files/saveToDevice';
import { pickNow } from '../../core/texts/lang';
import { useClipExports } from '../clips/ClipExportProvider';
import { drawnClip } from '../clips/eventClip';
import { clipNumber } from '../clips/exportClips';
import { useAskClipOptions } from '../clips/useAskClipOptions';
import { useEventClips } from '../clips/useEventClips';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useEventSequences } from '../useEventSequences';
import { clipVideoId, type Playlist, safeClipFileName, upToDateClips } from './playlists';

/**
 * Gives the function that writes all clips of a playlist into a folder that the user picks. The screen draws the second value
 * somewhere.
 */
export function useExportPlaylist(): [
  exportPlaylistClips: (playlist: Playlist) => Promise<void>,
  dialog: ReactNode,
] {
  const exports = useClipExports();
  const { getEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  const sequences = useEventSequences();
  const [askOptions, dialog] = useAskClipOptions();
  const prepare = useEventClips();

  const exportPlaylistClips = useCallback(
    async ({ name, clips: collected }: Playlist) => {
      // Nothing chosen means that the user cancelled, and the same holds for the folder below.
      const options = await askOptions({ count: collected.length });
      if (!options) return;
      const saver = await pickBulkSaver(pickNow('Choose a folder for the clips', 'اختر مجلداً لحفظ المقاطع'));
      if (!saver) return;
      // Taken after both dialogs, so corrections made up to then are included.
      const events = getEvents();
      // The playlist holds copies from the time of collecting; these are the corrected ones, still
      // in play order.
      const clips = upToDateClips(collected, events, players, sequences);
      const { findDrawings } = prepare();
      await exports.run({
        title: { en: 'Exporting playlist', ar: 'جارٍ تصدير القائمة' },
        ending: { en: 'Playlist export failed', ar: 'فشل تصدير القائمة' },
        clips: clips.map((clip, index) => {
          const { eventId: id, start, end, label } = clip;
          // A clip collected without a video id takes the one of its event, if that still exists.
          const videoId = clipVideoId(clip, events);
          // Playlist name and label are cleaned and shortened separately, so a long playlist name
          // can't push out the number or the label. The position in between tells apart clips that
          // have the same label.
          const fileName = [safeClipFileName(name), clipNumber(index), safeClipFileName(label)].join('-');
          const includeAudio = options.audio;
          return drawnClip(
            options.drawings,
            // A clip of a plain time range has none.
            async () => (id ? findDrawings({ id, videoId }) : null),
            (drawings) => ({ videoId, start, end, label, fileName, includeAudio, drawings }),
          );
        }),
        saver,
      });
    },
    [exports, getEvents, players, sequences, askOptions, prepare],
  );
  return [exportPlaylistClips, dialog];
}
