import { useCallback } from 'react';
import { pickBulkSaver } from '../../core/files/saveToDevice';
import { pickNow } from '../../core/texts/lang';
import { useClipExports } from '../clips/ClipExportProvider';
import { clipNumber } from '../clips/exportClips';
import { useMatchOperations } from '../MatchContext';
import { clipVideoId, type Playlist, safeClipFileName } from './playlistClips';

/** Gives the function that writes all clips of a playlist into a folder that the user picks. */
export function useExportPlaylist() {
  const exports = useClipExports();
  const { getEvents } = useMatchOperations();

  return useCallback(
    async function exportPlaylistClips({ name, clips }: Playlist): Promise<void> {
      const saver = await pickBulkSaver(pickNow('Choose a folder for the clips', 'اختر مجلداً لحفظ المقاطع'));
      if (!saver) return;
      const events = getEvents();
      await exports.run({
        title: { en: 'Exporting playlist', ar: 'جارٍ تصدير القائمة' },
        ending: { en: 'Playlist export failed', ar: 'فشل تصدير القائمة' },
        clips: clips.map((clip, index) => ({
          videoId: clipVideoId(clip, events),
          start: clip.start,
          end: clip.end,
          label: clip.label,
          fileName: [safeClipFileName(name), clipNumber(index), safeClipFileName(clip.label)].join('-'),
        })),
        saver,
      });
    },
    [exports, getEvents],
  );
}
