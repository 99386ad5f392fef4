import { useEffect, useRef } from 'react';
import type { MatchEvent } from '../../../core/data/records';
import { useVideoSource } from '../../videos/VideoSourceProvider';
import type { Playback } from '../playback';
import { trimOfEvent } from './trimRange';

interface ClipScopeInput {
  /** The event to whose clip playback keeps. */
  event: MatchEvent | undefined;
  playback: Playback;
  setLoop: (loop: boolean) => void;
}

/** An event that is opened for work stands still at the start of its clip. After a presentation work goes on where that ended. */
export function useClipScope({ event, playback, setLoop }: ClipScopeInput) {
  const { videoSrc } = useVideoSource();
  const latest = useRef(event);
  latest.current = event;
  const id = event?.id;
  const openedWith = useRef(id);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another file has to be brought there too
  useEffect(() => {
    const wasOpen = openedWith.current === id;
    openedWith.current = undefined;
    if (!id || !latest.current) return;
    setLoop(false);
    const { start, end } = trimOfEvent(latest.current);
    const time = playback.position();
    playback.standAt(wasOpen && time >= start && time <= end ? time : start);
  }, [id, videoSrc, playback, setLoop]);
}
