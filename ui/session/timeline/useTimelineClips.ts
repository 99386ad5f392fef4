/*
 * Lets the user mark a range on the timeline, keep it as a named clip and export it as a JSON
 * file. Marking goes from null through an empty range to one with both ends, and only then does
 * saveClip accept it. The clips live in React state alone, so they are gone when the component
 * closes.
 */
import { useState } from 'react';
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
import {
  type ClipRange,
  clipFileName,
  NO_RANGE,
  type TimelineClip,
  timelineClipFile,
  withMark,
} from './timelineClip';

/**
 * Wrapped as left to right so that start and end don't change sides within Arabic text.
 */
export const clipTimes = ({ start, end }: Pick<TimelineClip, 'start' | 'end'>) =>
  leftToRight(`${formatClock(start)} → ${formatClock(end)}`);

/** Parts of the match that are marked on the timeline, and kept while it is open. */
export function useTimelineClips(shownEvents: readonly MatchEvent[], sequences: EventSequences) {
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  const [range, setRange] = useState<ClipRange | null>(null);
  const [name, setName] = useState('');
  const [clips, setClips] = useState<TimelineClip[]>([]);

  return {
    /** Null while no clip is being marked. */
    range,
    name,
    setName,
    clips,
    // Switching off throws away a half marked range; switching on begins with neither end set.
    toggleMarking: () => setRange(range ? null : NO_RANGE),
    // Works on the newest range, so marks made in quick succession build on each other. While
    // nothing is being marked, null stays null.
    mark: (second: number) => setRange((now) => now && withMark(now, second)),
    removeClip: (id: string) => setClips(clips.filter((clip) => clip.id !== id)),

    saveClip() {
      // Compared with null because 0 is a valid start, at the very beginning of the video.
      if (!range || range.start === null || range.end === null) return;
      const { start, end } = range;
      // Used when the name is blank: with two clips kept, the next is "Clip 3".
      const numbered = pick(`Clip ${clips.length + 1}`, `مقطع ${clips.length + 1}`);
      const clip = { id: `clip-${Date.now()}`, label: name.trim() || numbered, start, end };
      setClips([...clips, clip]);
      // Ends the marking and empties the name, so the next clip starts afresh.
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
      // Built from the events that are shown at the moment, so the file and the count in the
      // notice cover the same ones.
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
        showNotice({ kind: 'error', en: 'Export failed', ar: 'فشل التصدير', quote: errorMessage(error) });
      }
    },
  };
}

export type TimelineClips = ReturnType<typeof useTimelineClips>;
