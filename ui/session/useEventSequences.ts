import type { MatchEvent } from '../core/data/records';
import { useStore } from '../core/store';
import { buildEventSequences, type EventSequences } from '../model/eventSequence';
import { useMatchPart } from './MatchContext';
import type { MatchVideo } from './videos/matchVideos';
import { useVideoStore } from './videos/VideoSourceProvider';

const counted = new WeakMap<
  readonly MatchEvent[],
  { videos: readonly MatchVideo[]; sequences: EventSequences }
>();

/** The numbers of the match's events among their like. Player, lists and timeline ask for them: one counts for all. */
export function useEventSequences(): EventSequences {
  const events = useMatchPart('events');
  const videos = useStore(useVideoStore().state, (now) => now.videos);
  const known = counted.get(events);
  if (known?.videos === videos) return known.sequences;
  const sequences = buildEventSequences(events, videos);
  counted.set(events, { videos, sequences });
  return sequences;
}
