import { useEffect, useState } from 'react';
import { whenIdle } from '../../core/page/whenIdle';
import { useStore } from '../../core/store';
import { useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';

/** An analyst who tags pauses for as long now and then; the check would hold up a press. */
const PAUSE_MS = 800;

/**
 * Errors and warnings of the open match, counted in the pauses between tags. What is missing in the event that is asked
 * about is no mistake yet.
 */
export function useFindingCount(askedId: string | undefined): number {
  const events = useMatchPart('events');
  const match = useMatchPart('match');
  const videos = useStore(useVideoStore().state, (now) => now.videos);
  const [count, setCount] = useState(0);
  useEffect(() => {
    let isCurrent = true;
    let stopWaiting = () => {};
    const pause = setTimeout(async () => {
      const { runTagQualityCheck } = await import('./runTagQualityCheck');
      if (!isCurrent) return;
      stopWaiting = whenIdle(() => {
        const answered = events.filter(({ id }) => id !== askedId);
        const { errors, warnings } = runTagQualityCheck(answered, match, {
          videoIds: videos.map(({ id }) => id),
        });
        setCount(errors + warnings);
      });
    }, PAUSE_MS);
    return () => {
      isCurrent = false;
      clearTimeout(pause);
      stopWaiting();
    };
  }, [events, match, videos, askedId]);
  return count;
}
