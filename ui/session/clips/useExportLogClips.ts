import { type ReactNode, useCallback } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { pickBulkSaver } from '../../core/files/saveToDevice';
import { pickNow } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { buildEventSequences } from '../../model/eventSequence';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { useClipExports } from './ClipExportProvider';
import { eventClip } from './eventClip';
import { useAskClipOptions } from './useAskClipOptions';
import { useFindDrawings } from './useFindDrawings';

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
  const { getEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  const [askOptions, dialog] = useAskClipOptions();
  const prepareDrawings = useFindDrawings();

  const exportLogClips = useCallback(
    async (events: readonly MatchEvent[]) => {
      if (events.length === 0) return;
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
      const sequences = buildEventSequences(getEvents());
      const findDrawings = prepareDrawings();
      await exports.run({
        title: { en: 'Exporting video', ar: 'جارٍ تصدير الفيديو' },
        ending: { en: 'Clip export failed', ar: 'فشل تصدير المقاطع' },
        clips: events.map((event, index) =>
          eventClip({ event, index, players, sequences, options, findDrawings }),
        ),
        saver,
      });
    },
    [exports, sources, getEvents, players, askOptions, prepareDrawings],
  );
  return [exportLogClips, dialog];
}
