import { useEffect, useRef } from 'react';
import type { MatchEvent } from '../../../core/data/records';
import { useMatchPart } from '../../MatchContext';
import { useVideoSource } from '../../videos/VideoSourceProvider';
import type { Playback } from '../playback';
import { trimOfEvent } from './trimRange';

interface ClipScopeInput {
  /** The event to whose clip playback keeps. */
  event: MatchEvent | undefined;
  playback: Playback;
  setLoop: (loop: boolean) => void;
}

/**
 * An event that is opened for work stands still at the start of its clip, unless that is being played. After a presentation
 * work goes on where that ended.
 */
export function useClipScope({ event, playback, setLoop }: ClipScopeInput) {
  const { videoSrc } = useVideoSource();
  const playedId = useMatchPart('clipPlayback')?.eventId;
  const latest = useRef({ event, playedId });
  latest.current = { event, playedId };
  const id = event?.id;
  const openedWith = useRef(id);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another file has to be brought there too
  useEffect(() => {
    const wasOpen = openedWith.current === id;
    openedWith.current = undefined;
    const { event, playedId } = latest.current;
    if (!event) return;
    setLoop(false);
    if (playedId === id) return;
    const { start, end } = trimOfEvent(event);
    const time = playback.position();
    playback.standAt(wasOpen && time >= start && time <= end ? time : start);
  }, [id, videoSrc, playback, setLoop]);
}
