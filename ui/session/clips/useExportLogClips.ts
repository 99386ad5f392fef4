import { useCallback } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { pickBulkSaver } from '../../core/files/saveToDevice';
import { pickNow } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { buildEventSequences, type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import { eventClipWindow } from '../../model/gamePhaseMarkers';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { useClipExports } from './ClipExportProvider';
import { type ClipToExport, clipNumber } from './exportClips';

/** Gives the function that writes the clips of events, in the order given, into a folder that the user picks. */
export function useExportLogClips() {
  const exports = useClipExports();
  const sources = useVideoStore();
  const { getEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');

  return useCallback(
    async function exportLogClips(events: readonly MatchEvent[]): Promise<void> {
      if (events.length === 0) return;
      if (sources.state.get().videos.length === 0) {
        showNotice({
          kind: 'error',
          en: 'Upload a video file first to export clips',
          ar: 'ارفع ملف فيديو أولاً لتصدير المقاطع',
        });
        return;
      }
      const saver = await pickBulkSaver(pickNow('Choose a folder for the clips', 'اختر مجلداً لحفظ المقاطع'));
      if (!saver) return;
      const sequences = buildEventSequences(getEvents(), sources.state.get().videos);
      await exports.run({
        title: { en: 'Exporting video', ar: 'جارٍ تصدير الفيديو' },
        ending: { en: 'Clip export failed', ar: 'فشل تصدير المقاطع' },
        clips: events.map((event, index) => logClip(event, index, players, sequences)),
        saver,
      });
    },
    [exports, sources, getEvents, players],
  );
}

function logClip(
  event: MatchEvent,
  index: number,
  players: readonly Player[],
  sequences: EventSequences,
): ClipToExport {
  const label = eventSequenceLabel(event, sequences);
  const player = players.find(({ id }) => id === event.playerId)?.name.replace(/\s+/g, '_');
  const parts = [clipNumber(index), label.replace(/\s+/g, '-'), player, `${Math.round(event.timestamp)}s`];
  return {
    ...eventClipWindow(event),
    videoId: event.videoId,
    label,
    fileName: parts.filter(Boolean).join('-'),
  };
}
