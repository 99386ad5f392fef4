/*
 * Starts clip exports, for one event or for a selection, and has their end told in a notice. Both
 * ways prepare the clips at the moment of the call, build them with eventClip and hand them to
 * exports.run with a saver and an ending callback. They differ in the saver: a single clip is
 * saved by itself, a selection goes through a saver picked beforehand.
 */
import { useCallback } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { pickBulkSaver, saveFileToDevice } from '../../core/files/saveToDevice';
import { useStore } from '../../core/store';
import { inBothLanguages, pickNow } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { BulkExportOptions } from '../../session/clips/bulkExportOptions';
import { useClipExports } from '../../session/clips/ClipExportProvider';
import { hasPlayableVideo } from '../../session/clips/clipSource';
import { eventClip } from '../../session/clips/eventClip';
import { useEventClips } from '../../session/clips/useEventClips';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { type ClipChoice, QUICK_CHOICE } from './clipChoices';
import { tellClipOutcome, tellClipsOutcome } from './exportNotices';

/**
 * There is no folder to name, hence null; each file goes to saveFileToDevice under its own name.
 */
const askForEach = { folderLabel: null, save: (data: Blob, name: string) => saveFileToDevice(data, name) };

/** Writes the clips of events to files, with the drawings that were made on them. */
export function useExportEventClips() {
  const exports = useClipExports();
  const sources = useVideoStore();
  const prepare = useEventClips();
  const isExporting = useStore(exports.state, (now) => now !== null);
  // True when the current source can be played or at least one video is in the list.
  const hasVideo = useStore(
    sources.state,
    ({ videoFile, videoSrc, videos }) => hasPlayableVideo(videoFile, videoSrc) || videos.length > 0,
  );

  const exportEventClip = useCallback(
    async (event: MatchEvent, choice: ClipChoice) => {
      const { withDrawings, includeAudio, done } = choice;
      // Checked before anything is prepared, so a missing video gives one notice and no run.
      if (!hasVideo) return showNotice({ kind: 'error', ...inBothLanguages('uploadVideoFirst') });
      const options = { drawings: withDrawings ? 'only' : 'none', audio: includeAudio } as const;
      const prepared = prepare();
      // The choices of the menu say themselves what they leave out.
      const leavesOutDrawings = choice === QUICK_CHOICE && (await prepared.findDrawings(event)) !== null;
      // The lookup of drawings has to end before this, as the ending callback uses its result.
      await exports.run({
        title: { en: 'Exporting video', ar: 'جارٍ تصدير الفيديو' },
        clips: [eventClip({ ...prepared, event, options })],
        saver: askForEach,
        ending: (outcome) => tellClipOutcome(outcome, done, leavesOutDrawings),
      });
    },
    [exports, prepare, hasVideo],
  );

  const exportSelectedClips = useCallback(
    async (events: readonly MatchEvent[], options: BulkExportOptions) => {
      const saver = await pickBulkSaver(pickNow('Choose a folder for the clips', 'اختر مجلداً لحفظ المقاطع'));
      // Without a saver the call ends silently, before any clip is prepared.
      if (!saver) return;
      const prepared = prepare();
      await exports.run({
        title: {
          en: `Exporting ${events.length} ${events.length === 1 ? 'clip' : 'clips'}`,
          ar: `جارٍ تصدير المقاطع (${events.length})`,
        },
        clips: events.map((event, index) => eventClip({ ...prepared, event, index, options })),
        saver,
        ending: (outcome) => tellClipsOutcome(outcome, saver.folderLabel),
      });
    },
    [exports, prepare],
  );

  return { exportEventClip, exportSelectedClips, hasVideo, isExporting };
}
