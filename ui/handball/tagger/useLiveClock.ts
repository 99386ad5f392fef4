import { useEffect, useRef } from 'react';
import { useStore } from '../../core/store';
import { HB_HALF_LENGTH_SEC, type HbClockReading } from '../../model/handballLive/matchClock';
import { useMatchClock, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import type { LiveDesk } from './useLiveDesk';

/** The match clock; redraws once a second, and when it is set. */
export function useLiveClock(desk: LiveDesk): HbClockReading & { isTicking: boolean } {
  const isPlaying = useMatchClock((clock) => clock.isPlaying);
  useMatchClock((clock) => Math.floor(clock.currentTime));
  useMatchPart('events');
  useStore(desk.session, ({ marks }) => marks);
  useStore(useVideoStore().state, (now) => now.activeVideoId);
  const reading = desk.readClock();
  return { ...reading, isTicking: reading.runs && (isPlaying || desk.isLiveView()) };
}

/** What the clock does by itself: it says when a half is over, and goes on in the next video. */
export function useClockKeeper(desk: LiveDesk, reading: HbClockReading) {
  const videoId = useStore(useVideoStore().state, (now) => now.activeVideoId);
  const last = useRef({ videoId, reading });
  const { half, seconds, runs } = reading;
  useEffect(() => {
    const before = last.current;
    if (before.videoId && videoId && before.videoId !== videoId) desk.carryClock(before.reading);
    else {
      const isOver = seconds >= HB_HALF_LENGTH_SEC && before.reading.runs && before.reading.half === half;
      // A jump over the end says nothing.
      if (isOver && before.reading.seconds > HB_HALF_LENGTH_SEC - 5) desk.tellHalfIsOver(before.reading);
    }
    last.current = { videoId, reading: { half, seconds, runs } };
  }, [desk, videoId, half, seconds, runs]);
}
