/*
 * Keeps the clips of the open timeline and the range that is being marked. Marking is switched on,
 * two presses fill the range, and saving turns it into a clip and switches marking off. Clips live
 * in the state of this hook alone until one is exported as a JSON file.
 */
import { useEffect, useState } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { saveFileToDevice } from '../../core/files/saveToDevice';
import { counted } from '../../core/texts/counted';
import { leftToRight } from '../../core/texts/direction';
import { errorMessage } from '../../core/texts/errors';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { EventSequences } from '../../model/eventSequence';
import { formatClock } from '../../model/format';
import { useMatchPart } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import {
  type ClipRange,
  clipFileName,
  NO_RANGE,
  type TimelineClip,
  timelineClipFile,
  withMark,
} from './timelineClip';

export const clipTimes = ({ start, end }: Pick<TimelineClip, 'start' | 'end'>) =>
  leftToRight(`${formatClock(start)} → ${formatClock(end)}`);

/** Parts of the match that are marked on the timeline, and kept while it is open. */
export function useTimelineClips(shownEvents: readonly MatchEvent[], sequences: EventSequences) {
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  // Null means that marking is off, while NO_RANGE means that it is on and waits for the first
  // press.
  const [range, setRange] = useState<ClipRange | null>(null);
  const [name, setName] = useState('');
  // Holds the clips of every video; what the timeline shows is picked from it below.
  const [allClips, setAllClips] = useState<TimelineClip[]>([]);
  const { activeVideoId } = useVideoSource();
  // A clip saved without a video is shown with each of them.
  const clips = allClips.filter(({ videoId }) => !videoId || videoId === activeVideoId);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a range that was begun in one video does not end in another
  useEffect(() => setRange((now) => now && NO_RANGE), [activeVideoId]);

  return {
    /** Null while no clip is being marked. */
    range,
    name,
    setName,
    clips,
    // Switching off also drops a range that is half or fully marked.
    toggleMarking: () => setRange(range ? null : NO_RANGE),
    // A press while marking is off changes nothing, since null stays null.
    mark: (second: number) => setRange((now) => now && withMark(now, second)),
    // Filters the full list and not the shown one, or the clips of other videos would go too.
    removeClip: (id: string) => setAllClips(allClips.filter((clip) => clip.id !== id)),

    saveClip() {
      // Both ends are compared with null, because second 0 is a valid end and would fail a plain
      // truth test.
      if (!range || range.start === null || range.end === null) return;
      const { start, end } = range;
      // Numbered over all videos: with two clips saved in another one, the next is Clip 3 here
      // too.
      const numbered = pick(`Clip ${allClips.length + 1}`, `مقطع ${allClips.length + 1}`);
      const clip = {
        id: `clip-${Date.now()}`,
        videoId: activeVideoId,
        label: name.trim() || numbered,
        start,
        end,
      };
      setAllClips([...allClips, clip]);
      setRange(null);
      setName('');
      showNotice({
        kind: 'success',
        en: 'Clip saved',
        ar: 'تم حفظ المقطع',
        quote: `${clip.label}: ${clipTimes(clip)}`,
      });
    },

    async exportClip(clip: TimelineClip) {
      // Takes the events shown at the time of the export and not of the saving, so the filters
      // then in force decide what is in the file.
      const content = timelineClipFile(clip, shownEvents, players, sequences);
      const file = new Blob([JSON.stringify(content, null, 2)], { type: 'application/json' });
      const count = content.events.length;
      try {
        // Closing the save dialog is no failure, so it ends without a notice.
        if ((await saveFileToDevice(file, clipFileName(clip.label))) === 'cancelled') return;
        showNotice({
          kind: 'success',
          en: 'Clip exported',
          ar: 'تم تصدير المقطع',
          detail: { en: `${counted(count, 'event')} in clip`, ar: `الأحداث في المقطع: ${count}` },
        });
      } catch (error) {
        // A failed save ends here as a notice and is not thrown on to the caller.
        showNotice({ kind: 'error', en: 'Export failed', ar: 'فشل التصدير', quote: errorMessage(error) });
      }
    },
  };
}

/**
 * Follows what the hook returns, so the components that take the clips need no type kept by hand.
 */
export type TimelineClips = ReturnType<typeof useTimelineClips>;
