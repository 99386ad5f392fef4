import { createContext, useContext } from 'react';
import type { MatchVideo } from './matchVideos';
import { useVideoSource } from './VideoSourceProvider';
import { WHOLE_MATCH_LABEL } from './videoLabels';

/** Whether the figures below count all videos of the match, and not the open one. */
export const CountsWholeMatch = createContext(false);

/** The open video; undefined when the match has but one. */
export function useOneOfSeveralVideos(): MatchVideo | undefined {
  const { videos, activeVideoId } = useVideoSource();
  return videos.length > 1 ? videos.find(({ id }) => id === activeVideoId) : undefined;
}

/**
 * With several videos the figures are about one of them, or about all: without its name, half a match would look like a
 * whole one. Undefined when the match has but one.
 */
export function useCountedVideoLabel(): string | undefined {
  const isWholeMatch = useContext(CountsWholeMatch);
  const video = useOneOfSeveralVideos();
  return video && (isWholeMatch ? WHOLE_MATCH_LABEL : video.label);
}
