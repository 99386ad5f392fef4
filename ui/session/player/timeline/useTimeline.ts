import { useEffect, useLayoutEffect, useState } from 'react';
import { useMatchClockStore } from '../../MatchContext';
import type { Playback } from '../playback';
import { createTimeline } from './timelineState';
import type { TimelineRange } from './timelineView';

/** The zoomable view over the range. It starts whole, and again whenever `subject` changes. */
export function useTimeline({ start, end, length }: TimelineRange, subject: string, playback: Playback) {
  const [timeline] = useState(createTimeline);
  const clock = useMatchClockStore();

  useLayoutEffect(() => timeline.setRange({ start, end, length }), [timeline, start, end, length]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject begins with the whole range
  useLayoutEffect(() => timeline.fit(), [timeline, subject]);

  useEffect(
    () => playback.watchPlayhead((seconds) => clock.get().isPlaying && timeline.follow(seconds)),
    [playback, clock, timeline],
  );

  return timeline;
}
