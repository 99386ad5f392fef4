import type { MatchVideo } from './matchVideos';
import { useVideoSource } from './VideoSourceProvider';

/**
 * With several videos the figures are about one of them: without its name, half a match would look like a whole one.
 * Undefined when the match has but one.
 */
export function useOneOfSeveralVideos(): MatchVideo | undefined {
  const { videos, activeVideoId } = useVideoSource();
  return videos.length > 1 ? videos.find(({ id }) => id === activeVideoId) : undefined;
}
