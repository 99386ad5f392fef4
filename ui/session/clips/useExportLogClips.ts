/*
 * Leads from a list of events to a running export: check that there is a video, ask for the
 * options, let the user pick a folder, then build one clip per event and hand them all to the
 * export runner. Backing out of either question ends it quietly, before anything has been
 * prepared.
 */
import { type ReactNode, useCallback } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { pickBulkSaver } from '../../core/files/saveToDevice';
import { pickNow } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { useClipExports } from './ClipExportProvider';
import { eventClip } from './eventClip';
import { useAskClipOptions } from './useAskClipOptions';
import { useEventClips } from './useEventClips';

/**
 * Gives the function that writes the clips of events, in the order given, into a folder that the user picks. The screen draws
 * the second value somewhere.
 */
export function useExportLogClips(): [
  exportLogClips: (events: readonly MatchEvent[]) => Promise<void>,
  dialog: ReactNode,
] {
  const exports = useClipExports();
  const sources = useVideoStore();
  const [askOptions, dialog] = useAskClipOptions();
  const prepare = useEventClips();

  const exportLogClips = useCallback(
    async (events: readonly MatchEvent[]) => {
      if (events.length === 0) return;
      // Read from the store at the moment of the call, so a video added since the last render
      // counts.
      if (sources.state.get().videos.length === 0) {
        showNotice({
          kind: 'error',
          en: 'Upload a video file first to export clips',
          ar: 'ارفع ملف فيديو أولاً لتصدير المقاطع',
        });
        return;
      }
      const options = await askOptions({ count: events.length });
      if (!options) return;
      const saver = await pickBulkSaver(pickNow('Choose a folder for the clips', 'اختر مجلداً لحفظ المقاطع'));
      if (!saver) return;
      // Comes after both questions, so the clips are built from the events and videos as they are
      // when the export begins, not when the dialog opened.
      const prepared = prepare();
      await exports.run({
        title: { en: 'Exporting video', ar: 'جارٍ تصدير الفيديو' },
        ending: { en: 'Clip export failed', ar: 'فشل تصدير المقاطع' },
        clips: events.map((event, index) => eventClip({ ...prepared, event, index, options })),
        saver,
      });
    },
    [exports, sources, askOptions, prepare],
  );
  return [exportLogClips, dialog];
}
