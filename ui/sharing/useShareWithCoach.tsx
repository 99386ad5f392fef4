/*
 * Renders the clip of one event and uploads it for the coach instead of saving it to a folder. The
 * hook hands an export job to the clip exporter, whose saver calls `shareClip`; when the job ends,
 * `tellOutcome` picks the one notice to show. An upload error travels past the exporter in a local
 * variable, so that the notice can explain it in the words of sharing. The two menu entries differ
 * only in whether the drawings are included.
 */
import { Share2 } from 'lucide-react';
import { useCallback } from 'react';
import type { MenuEntry } from '../core/controls/Menu';
import { getDataAdapter } from '../core/data/getDataAdapter';
import type { MatchEvent } from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { useFeatureVisibility } from '../core/platform/featureVisibility';
import { type InBothLanguages, inBothLanguages, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { eventClipWindow } from '../model/clipWindow';
import { eventSequenceLabel } from '../model/eventSequence';
import { useClipExports } from '../session/clips/ClipExportProvider';
import type { ClipsOutcome } from '../session/clips/clipNotices';
import { eventClip } from '../session/clips/eventClip';
import { useEventClips } from '../session/clips/useEventClips';
import { liveTagEngine } from '../session/live/liveTagEngine';
import { useMatchPart } from '../session/MatchContext';
import { sharedClipLabel } from './clipLabel';
import { shareClip, sharedClipErrorMessage } from './sharedClips';

/** Sends the clip of an event to the coach, and gives what the menu of the event offers for it. Null: nothing is shared. */
export function useShareWithCoach() {
  const pick = usePick();
  // Read here but acted on after the last hook, because React needs the same hooks in the same
  // order on every render.
  const isOffered = useFeatureVisibility().visible('liveShare');
  const exports = useClipExports();
  const prepare = useEventClips();
  const { id: matchId } = useMatchPart('match');

  const share = useCallback(
    async (event: MatchEvent, withDrawings: boolean) => {
      const prepared = prepare();
      // The bounds are sent along with the file, so the stored clip knows its place in the video.
      const { start, end } = eventClipWindow(event);
      const label = eventSequenceLabel(event, prepared.sequences);
      // One per call, so two shares running at once don't mix up their errors. `save` fills it and
      // `ending` reads it.
      let failure: unknown;
      await exports.run({
        title: withDrawings
          ? { en: 'Share clip with drawings', ar: 'مشاركة مقطع مع الرسم' }
          : { en: 'Share clip without drawings', ar: 'مشاركة مقطع بدون رسم' },
        clips: [
          eventClip({
            ...prepared,
            event,
            options: { drawings: withDrawings ? 'only' : 'none', audio: true },
          }),
        ],
        saver: {
          folderLabel: null,
          // Stands where an ordinary export writes a file. The signal is passed on to `shareClip`,
          // which checks it after the upload and removes the file again if the share was
          // cancelled.
          async save(blob, fileName, signal) {
            try {
              // On the desktop a new match may not have reached the backend yet, which would
              // refuse the clip as `not_synced`. A failed sync is passed over: the share is still
              // tried, and its own error says more.
              if (isDesktop()) {
                await getDataAdapter()
                  .syncNow()
                  .catch(() => {});
              }
              await shareClip({
                matchId,
                eventId: event.id,
                label: sharedClipLabel(label, withDrawings),
                startSeconds: start,
                endSeconds: end,
                blob,
                fileName,
                signal,
              });
            } catch (error) {
              // Kept for the notice, then thrown again so that a failed upload is not reported as
              // `saved`.
              failure = error;
              throw error;
            }
            return 'saved';
          },
        },
        // The object is built when the job ends, so it holds the `failure` of that moment and not
        // the undefined of the start.
        ending: (outcome) => tellOutcome(outcome, { withDrawings, failure, event }),
      });
    },
    [exports, prepare, matchId],
  );
  // Callers must expect null and then leave out both the menu entries and direct sharing.
  if (!isOffered) return null;

  const entries = (event: MatchEvent): MenuEntry[] => [
    {
      icon: <Share2 />,
      label: pick('Share with coach · no drawings', 'مشاركة مع المدرب · بدون رسم'),
      onSelect: () => void share(event, false),
    },
    {
      icon: <Share2 />,
      label: pick('Share with coach · with drawings', 'مشاركة مع المدرب · مع الرسم'),
      onSelect: () => void share(event, true),
    },
  ];
  return { share, entries };
}

/**
 * What `tellOutcome` needs beyond the counts of the exporter.
 */
interface SharedEvent {
  event: MatchEvent;
  withDrawings: boolean;
  /** What went wrong while the clip was sent. */
  failure: unknown;
}

/**
 * The order matters: a cancelled upload also sets `failure`, so cancelling is looked at first, or
 * the user would read of an error after stopping the share. The job has a single clip, so any
 * count above zero speaks of that clip.
 */
function tellOutcome(outcome: ClipsOutcome, { event, withDrawings, failure }: SharedEvent) {
  if (outcome.isCancelled) return showNotice({ kind: 'info', en: 'Share cancelled', ar: 'أُلغيت المشاركة' });
  if (outcome.skipped > 0) {
    return showNotice({
      kind: 'error',
      en: 'No drawings on this clip',
      ar: 'لا توجد رسومات على هذا المقطع',
      detail: {
        en: 'Draw in Analysis first, then share with drawings',
        ar: 'ارسم في التحليل أولاً ثم شارك مع الرسم',
      },
    });
  }
  if (outcome.saved > 0) {
    return showNotice({
      kind: 'success',
      ...(withDrawings
        ? { en: 'Clip with drawings shared with coach', ar: 'تمت مشاركة المقطع مع الرسم للمدرب' }
        : { en: 'Clip without drawings shared with coach', ar: 'تمت مشاركة المقطع بدون رسم للمدرب' }),
      detail: {
        en: 'Coach sees it under Clips — full camera is not streamed',
        ar: 'المدرب يراه في تبويب المقاطع — بدون بث الكاميرا كاملاً',
      },
    });
  }
  // With a `failure`, the clip was made and sending it went wrong. Without one, no file got as far
  // as the upload, and the reason is sought in the video.
  showNotice({
    kind: 'error',
    en: 'Could not share clip',
    ar: 'تعذّرت مشاركة المقطع',
    detail: failure
      ? { en: sharedClipErrorMessage(failure, false), ar: sharedClipErrorMessage(failure, true) }
      : videoProblem(outcome, event),
  });
}

/**
 * Goes from the most telling reason to the most general: a running recording, then a place that
 * can't be written to, then the first failure of the exporter, and at last the hint to add a
 * video.
 */
function videoProblem({ unwritable, failures }: ClipsOutcome, event: MatchEvent): InBothLanguages {
  // An event without a video id is taken to belong to the recording in progress; one with an id
  // must match the recording's.
  const isRecording =
    liveTagEngine.isActive() && (!event.videoId || event.videoId === liveTagEngine.getVideoId());
  if (isRecording) {
    return {
      en: 'Not enough recording to share this clip yet',
      ar: 'لا يوجد تسجيل كافٍ لمشاركة المقطع بعد',
    };
  }
  if (unwritable) return unwritable;
  return failures[0]?.reason ?? inBothLanguages('uploadVideoFirst');
}
